using System.Numerics;
using Kestro.Engine;

namespace Kestro.World;

/// <summary>A lure at the end of a line: it dangles from the rod and flies where it is thrown.</summary>
public sealed class LureModel : SceneObject
{
    public const float Size = .13f;
    const float Gravity = 9.8f, Beat = 1 / 120f, Drag = 2.6f;

    Vector3 before;
    bool hangs;

    public LureModel(int art)
    {
        var points = TacklePoints.Of("lures", art);
        Add(new Prop($"angler/models/lures/{art}") { Scale = new(Size), Position = -points.Line * Size });
    }

    /// <summary>Hangs on so much line below a point that moves, and swings.</summary>
    public void Hang(Vector3 from, float line, float seconds)
    {
        if (!hangs || Vector3.DistanceSquared(from, WorldPosition) > 4) (WorldPosition, before, hangs) = (from - new Vector3(0, line, 0), from - new Vector3(0, line, 0), true);
        var at = WorldPosition;
        float passed = MathF.Min(seconds, .1f), beat = passed / MathF.Max(1, MathF.Ceiling(passed / Beat));
        for (float t = 0; t < passed - beat / 2; t += beat)
        {
            var next = at + (at - before) * (1 - Drag * beat) - new Vector3(0, Gravity * beat * beat, 0);
            (before, at) = (at, from + Vector3.Normalize(next - from) * line);
        }
        WorldPosition = at;
        WorldRotation = Facing.Towards(from - at, WorldRotation);
    }

    /// <summary>At a place of its own, its line ahead.</summary>
    public void Fly(Vector3 to, Vector3 lineFrom)
    {
        hangs = false;
        WorldPosition = to;
        WorldRotation = Facing.Towards(lineFrom - to, WorldRotation);
    }
}
