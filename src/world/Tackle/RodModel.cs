using System.Numerics;
using Kestro.Engine;

namespace Kestro.World;

/// <summary>
/// A rod with its reel. It is limber: swung, its tip comes after; and it bends towards whatever pulls at the line.
/// </summary>
public sealed class RodModel : SceneObject
{
    const float Stiffness = 620, Damping = 13, MostFlex = .62f, Beat = 1 / 120f;

    readonly Material material = new();
    readonly Prop blank;
    readonly TacklePoints points, reelPoints;
    readonly Prop? reel;
    Vector3 tip, speed, flex;
    bool isSwinging;

    /// <param name="art">the number of the rod's model</param>
    /// <param name="reelArt">0 for none</param>
    public RodModel(int art, int reelArt)
    {
        (points, reelPoints) = (TacklePoints.Of("rods", art), TacklePoints.Of("reels", reelArt));
        blank = Add(new Prop($"angler/models/rods/{art}", material));
        if (points.ReelIsAbove) blank.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI);
        if (reelArt > 0) reel = blank.Add(new Prop($"angler/models/reels/{reelArt}") { Position = points.Seat });
    }

    /// <summary>What pulls at the tip, as the way in the world by which it gives.</summary>
    public Vector3 Pull { get; set; }

    public int GuideCount => points.Guides.Length;

    /// <summary>Where the line leaves the reel.</summary>
    public Vector3 LineEnd => reel == null ? WorldPosition : Vector3.Transform(reelPoints.Line, reel.World);

    /// <summary>The place in the world of a ring, as the rod is bent now.</summary>
    public Vector3 Guide(int index) => Vector3.Transform(Bent(points.Guides[index]), blank.World);

    public Vector3 Tip => Guide(GuideCount - 1);

    /// <summary>The same curve as in the shader.</summary>
    Vector3 Bent(Vector3 point)
    {
        float t = Math.Clamp((point.Z / points.Guides[^1].Z - .2f) / .8f, 0, 1);
        return point + flex * (t * t) - new Vector3(0, 0, flex.LengthSquared() * t * t * t * .5f);
    }

    protected override void ActiveChanged(bool active) => isSwinging = false;

    protected override void LateUpdate(float seconds)
    {
        var rest = Vector3.Transform(points.Guides[^1], blank.World);
        if (!isSwinging || Vector3.DistanceSquared(rest, tip) > 4) (tip, speed, isSwinging) = (rest, default, true); // it was put elsewhere
        float passed = MathF.Min(seconds, .1f), beat = passed / MathF.Max(1, MathF.Ceiling(passed / Beat));
        for (float t = 0; t < passed - beat / 2; t += beat)
        {
            speed += ((rest + Pull - tip) * Stiffness - speed * Damping) * beat;
            tip += speed * beat;
        }
        Matrix4x4.Invert(blank.World, out var fromWorld);
        flex = Vector3.TransformNormal(tip - rest, fromWorld) with { Z = 0 };
        if (flex.Length() is > MostFlex and var length) flex *= MostFlex / length;
        material["flex"] = new Vector4(flex, points.Guides[^1].Z);
    }
}
