using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>Top line, bottom line and width of a body. The stations are denser at the head: station = sqrt(place).</summary>
public sealed record Outline(Curve Top, Curve Bottom, Curve Width);

/// <summary>
/// The body of one species in its own units: the nose lies at x = 0, the tail's base at x = -1.
/// A point of the skin is named by its place (0 nose .. 1 tail) and its angle (0 back .. PI belly).
/// </summary>
public sealed class BodyShape
{
    const float RestingMouthAngle = 1.75f;

    readonly Recipe recipe;
    readonly float halfHeight, halfWidth;

    public float MouthStart { get; }
    public float MouthEnd { get; }
    public float Gape { get; }
    public float Underbite { get; }

    public BodyShape(Recipe recipe)
    {
        this.recipe = recipe;
        halfHeight = recipe.Height / 2;
        halfWidth = recipe.Height * recipe.Thickness / 2;
        MouthStart = recipe.Mouth.Number(4);
        MouthEnd = MouthStart + recipe.Mouth.Number(0);
        Gape = recipe.Mouth.Number(2);
        Underbite = recipe.Mouth.Number(3);
    }

    public float Top(float place) => recipe.Outline.Top.At(MathF.Sqrt(place)) * halfHeight;
    public float Bottom(float place) => recipe.Outline.Bottom.At(MathF.Sqrt(place)) * halfHeight;

    public float Width(float place) =>
        recipe.Outline.Width.At(MathF.Sqrt(place)) * halfWidth * MathF.Sqrt(1 - MathF.Pow(place, 14));

    public Vector3 Skin(float place, float angle)
    {
        float top = Top(place), bottom = Bottom(place);
        float stub = .035f * MathF.Pow(place, 18) * MathF.Sin(angle);      // the body ends round, not cut off
        return new Vector3(-place - stub, (top + bottom) / 2 + (top - bottom) / 2 * MathF.Cos(angle), Width(place) * MathF.Sin(angle));
    }

    public Vector3 Normal(float place, float angle)
    {
        const float d = .01f;
        var along = Skin(Math.Min(place + d, 1), angle) - Skin(Math.Max(place - d, 0), angle);
        var around = Skin(place, angle + d) - Skin(place, angle - d);
        return Vector3.Normalize(Vector3.Cross(along, around));
    }

    /// <summary>The angle at which the mouth's line, and behind it the side's middle, runs.</summary>
    public float MouthAngle(float place)
    {
        float inMouth = Math.Clamp((place - MouthStart) / (MouthEnd - MouthStart), 0, 1);
        float y = Top(0) - recipe.Mouth.Number(1) * inMouth;
        float top = Top(place), bottom = Bottom(place), half = Math.Max((top - bottom) / 2, 1e-4f);
        float angle = MathF.Acos(Math.Clamp((y - (top + bottom) / 2) / half, -.95f, .95f));
        if (MouthStart > 0) angle = Ease.Mix(MathF.PI - .25f, 1.95f, MathF.Sqrt(inMouth));
        return Ease.Mix(angle, RestingMouthAngle, Ease.Step(MouthEnd, MouthEnd + .25f, place));
    }

    /// <summary>1 at the front of the mouth, 0 at its corner and behind.</summary>
    public float MouthOpen(float place) =>
        place < MouthStart ? 0 : Math.Clamp((MouthEnd - place) / (MouthEnd - MouthStart), 0, 1);
}
