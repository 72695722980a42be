using System.Numerics;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Raylib_cs;
using SkiaSharp;

namespace Kestro.Developer;

/// <summary>Draws a ring on which fish swim, once standing and once lying. The stretch on which a curious fish stays is green.</summary>
public sealed class OrbitViewer : SceneObject
{
    /// <summary>The rings are as broad as the fish swim on them, and lie behind each other: only their edges are strong.</summary>
    const byte Inside = 5, Edge = 150;
    const float EdgeWidth = 0.016f;

    static readonly SKColor Ring = new(0, 255, 255), Curious = new(0, 255, 0);

    readonly int segments;
    float width, height;
    Vector2 curiousFishZone;
    Vector3[] standing = [], lying = [];

    public OrbitViewer(int segments = 70) => (this.segments, Order, Active) = (segments, DrawOrder.Clear, false);

    /// <param name="width">of the standing ring's line</param>
    /// <param name="height">of the lying one's</param>
    /// <param name="curiousFishZone">degrees, as <see cref="OrbitData"/> has them</param>
    public void SetupOrbit(float radius, float width, float height, Vector2 curiousFishZone)
    {
        (this.width, this.height, this.curiousFishZone) = (width, height, curiousFishZone);
        (standing, lying) = (new Vector3[segments + 1], new Vector3[segments + 1]);
        for (int i = 0; i <= segments; i++)
        {
            var (sin, cos) = MathF.SinCos((i % segments + 1) * MathF.Tau / segments);
            (standing[i], lying[i]) = (new Vector3(sin, cos, 0) * radius, new Vector3(sin, 0, cos) * radius);
        }
    }

    public void Init() => Active = true;

    public void Dispatch() => Active = false;

    protected override void Draw(Lens lens)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthMask();
        Rlgl.Begin(DrawMode.Quads);
        Draw(lens, standing, width);
        Draw(lens, lying, height);
        Rlgl.End();
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>A ribbon that shows its face to the camera everywhere.</summary>
    void Draw(Lens lens, Vector3[] points, float breadth)
    {
        for (int i = 0; i + 1 < points.Length; i++)
        {
            var (from, to) = (points[i] + WorldPosition, points[i + 1] + WorldPosition);
            var side = Vector3.Cross(to - from, from - lens.Pose.Position);
            if (side.LengthSquared() < 1e-9f) continue;
            side = Vector3.Normalize(side);
            var color = IsCurious(lying[i]) ? Curious : Ring;
            Band(from, to, side, -breadth / 2, breadth / 2, color.WithAlpha(Inside));
            Band(from, to, side, -breadth / 2, EdgeWidth - breadth / 2, color.WithAlpha(Edge));
            Band(from, to, side, breadth / 2 - EdgeWidth, breadth / 2, color.WithAlpha(Edge));
        }
    }

    static void Band(Vector3 from, Vector3 to, Vector3 side, float near, float far, SKColor color)
    {
        Rlgl.Color4ub(color.Red, color.Green, color.Blue, color.Alpha);
        foreach (var corner in (ReadOnlySpan<Vector3>)[from + side * near, from + side * far, to + side * far, to + side * near]) Rlgl.Vertex3f(corner.X, corner.Y, corner.Z);
    }

    bool IsCurious(Vector3 point)
    {
        float angle = Swimming.AngleAround(default, point);
        return angle >= curiousFishZone.X && angle <= curiousFishZone.Y;
    }
}
