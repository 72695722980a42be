using System.Numerics;
using Kestro.Engine;
using Raylib_cs;

namespace Kestro.Runtime.Gameplay;

/// <summary>Darkens the water, but not what is drawn after it: fish, lure and line shine, as if nothing else were there.</summary>
public sealed class Dusk : SceneObject
{
    public Dusk() => Order = DrawOrder.Backdrop;

    /// <summary>0 day, 1 deep night.</summary>
    public float Strength { get; set; }

    public void FallTo(float strength, float seconds)
    {
        float from = Strength;
        Tween(seconds, t => Strength = float.Lerp(from, strength, t), real: true, key: "fall");
    }

    protected override void Draw(Lens lens)
    {
        const float reach = 4; // beyond the edges of any picture that lies one metre ahead
        if (Strength < 0.01f) return;
        var (middle, up, right) = (lens.Pose.Position + lens.Pose.Forward, lens.Pose.Up * reach, Vector3.Cross(lens.Pose.Forward, lens.Pose.Up) * reach);
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.Multiplied); // what is dark keeps its colour
        Rlgl.Begin(DrawMode.Quads);
        Rlgl.Color4f(1 - 0.96f * Strength, 1 - 0.74f * Strength, 1 - 0.58f * Strength, 1);
        foreach (var corner in (ReadOnlySpan<Vector3>)[up - right, -right - up, right - up, right + up])
            Rlgl.Vertex3f(middle.X + corner.X, middle.Y + corner.Y, middle.Z + corner.Z);
        Rlgl.End();
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableDepthTest();
    }
}
