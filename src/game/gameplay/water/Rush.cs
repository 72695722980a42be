/*
 * Scatters random points once and wraps them round the eye on every draw, so a fixed set fills the
 * water wherever the camera goes. The streaks stand still in the world, and it is the moving eye
 * that passes them. Speed only sets how long and how bright they are.
 */
using System.Numerics;
using Kestro.Engine;
using Raylib_cs;

namespace Kestro.Runtime.Gameplay;

/// <summary>Streaks in the water that show how fast the camera is drawn along.</summary>
public sealed class Rush : SceneObject
{
    const float Wide = 2.6f, Long = 9;

    readonly Vector3[] specks = new Vector3[70];

    public Rush()
    {
        Order = DrawOrder.Glow;
        foreach (ref var speck in specks.AsSpan()) speck = new(Game.Random.NextSingle(), Game.Random.NextSingle(), Game.Random.NextSingle());
    }

    /// <summary>Metres a second along Z.</summary>
    public float Speed { get; set; }

    protected override void Draw(Lens lens)
    {
        // Nothing shows up to 0.6, full light comes from 4.1; 2.35 gives 0.5.
        float fast = Math.Clamp((MathF.Abs(Speed) - 0.6f) / 3.5f, 0, 1);
        if (fast <= 0) return;
        Rlgl.DisableBackfaceCulling();
        Rlgl.Begin(DrawMode.Quads);
        var eye = lens.Pose.Position;
        foreach (var speck in specks)
        {
            var at = new Vector3(Wrap(speck.X * Wide * 2 - eye.X, Wide), Wrap(speck.Y * Wide * 2 - eye.Y, Wide), Wrap(speck.Z * Long - eye.Z, Long / 2) + Long / 2);
            if (at.X * at.X + at.Y * at.Y < 0.35f) continue; // the middle stays clear
            // Fades at both ends of the box, so a speck that wraps doesn't pop.
            float nearness = Math.Clamp(at.Z / 1.5f, 0, 1) * Math.Clamp((Long - at.Z) / 3, 0, 1);
            var half = new Vector3(0, 0, 0.08f + 0.09f * MathF.Abs(Speed));
            var side = Vector3.Normalize(Vector3.Cross(half, at)) * 0.006f;
            Rlgl.Color4ub(205, 245, 255, (byte)(120 * fast * nearness));
            foreach (var corner in (ReadOnlySpan<Vector3>)[at - half - side, at - half + side, at + half + side, at + half - side])
                Rlgl.Vertex3f(eye.X + corner.X, eye.Y + corner.Y, eye.Z + corner.Z);
        }
        Rlgl.End();
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>
    /// The second remainder is for negative values, whose first one stays negative: Wrap(-3, 2.6)
    /// gives 2.2.
    /// </summary>
    static float Wrap(float value, float half) => ((value + half) % (2 * half) + 2 * half) % (2 * half) - half;
}
