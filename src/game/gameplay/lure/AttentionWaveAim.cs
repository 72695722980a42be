using System.Numerics;
using Kestro.Engine;
using Raylib_cs;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// A fan of light at the lure that shows where an aimed wave will go. It leans towards the camera: lying flat in the water it could hardly be seen.
/// </summary>
sealed class AttentionWaveAim : SceneObject
{
    const int Blades = 14;
    const float Inner = 0.25f, Outer = 0.85f, Rises = 0.9f;

    static readonly SKColor Hit = new(255, 196, 40), Miss = new(190, 215, 225);

    Vector3 ahead, side;
    float angle, shown, charge;
    bool isAiming, touchesFish;

    public AttentionWaveAim() => Order = DrawOrder.Glow;

    /// <param name="direction">as seen from above; nothing hides the fan</param>
    /// <param name="arc">of the whole fan, in degrees</param>
    /// <param name="charge">0 to 1: how soon the wave goes out</param>
    /// <param name="touchesFish">gold and bright if it does, pale if it goes into empty water</param>
    public void AimWave(Vector3 lure, Vector2 direction, float arc, float charge, bool touchesFish)
    {
        Position = lure;
        (isAiming, this.charge, this.touchesFish) = (direction != default, charge, touchesFish);
        if (!isAiming) return;
        var flat = Vector2.Normalize(direction);
        (ahead, side, angle) = (Lean(flat), Lean(new(-flat.Y, flat.X)), arc * MathF.PI / 180);
    }

    /// <summary>What lies further away stands higher in the picture.</summary>
    static Vector3 Lean(Vector2 flat) => new(flat.X, flat.Y * Rises, flat.Y * (1 - Rises * 0.5f));

    protected override void LateUpdate(float seconds) => shown += ((isAiming ? 1 : 0) - shown) * Math.Clamp(seconds * 14, 0, 1);

    protected override void Draw(Lens lens)
    {
        if (shown < 0.02f) return;
        float outer = Inner + (Outer - Inner) * shown * (0.75f + 0.25f * charge);
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.Begin(DrawMode.Quads);
        for (int i = 0; i < Blades; i++)
        {
            var (from, to) = (Way(i), Way(i + 1));
            Corner(from * Inner, Strength(i, 1));
            Corner(to * Inner, Strength(i + 1, 1));
            Corner(to * outer, Strength(i + 1, 0));
            Corner(from * outer, Strength(i, 0));
        }
        Rlgl.End();
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
    }

    Vector3 Way(int blade)
    {
        var (sin, cos) = MathF.SinCos((blade / (float)Blades - 0.5f) * angle);
        return ahead * cos + side * sin;
    }

    /// <summary>Brightest at the lure and along both edges.</summary>
    byte Strength(int blade, float near)
    {
        float edge = MathF.Abs(blade / (float)Blades - 0.5f) * 2;
        return (byte)(255 * shown * near * (touchesFish ? 1 : 0.45f) * (0.34f + 0.26f * charge + 0.4f * MathF.Pow(edge, 10)));
    }

    void Corner(Vector3 way, byte strength)
    {
        var at = WorldPosition + way;
        var light = touchesFish ? Hit : Miss;
        Rlgl.Color4ub(light.Red, light.Green, light.Blue, strength);
        Rlgl.Vertex3f(at.X, at.Y, at.Z);
    }
}
