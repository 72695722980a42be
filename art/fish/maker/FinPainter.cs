/*
 * Gives colour and thickness for one point of a fin, with u across the rays and v from root to
 * edge. Colour starts from the body's colour at the root, blends into the fin's, darkens the rays
 * found by Ray, and then lays the recipe's marks over it in their order. The same cell coordinates
 * are used by FinMesh, so painted rays meet the modelled spines.
 */
using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>
/// The order matters: the number of a place seeds the pattern of its spots, so moving an entry
/// changes them.
/// </summary>
public enum FinPlace { Dorsal, Dorsal2, Anal, Tail, Pectoral, Pelvic }

/// <summary>
/// Colours a fin. Alpha is the fin's thickness: rays are denser than the skin between them.
/// Marks for fins: "fin-spots colour size", "fin-tips colour depth", "fin-dot colour u v size", "fin-solid".
/// </summary>
public sealed class FinPainter(Recipe recipe, Func<float, Vector3> tailRoot)
{
    readonly bool solid = recipe.Marks.Exists(m => m.Kind == "fin-solid");
    readonly List<Part> marks = recipe.Marks.FindAll(m => m.Kind.StartsWith("fin-"));

    public Vector4 Colour(FinPlace place, float u, float v)
    {
        var root = place switch
        {
            FinPlace.Dorsal or FinPlace.Dorsal2 => recipe.Back,
            FinPlace.Tail => tailRoot(u),
            FinPlace.Pectoral => recipe.Side,
            _ => Vector3.Lerp(recipe.Belly, recipe.Side, .4f),
        };
        var fin = place is FinPlace.Anal or FinPlace.Pectoral or FinPlace.Pelvic ? recipe.LowerFins : recipe.Fins;
        // The tail holds the body's colour longer, up to .12, before it blends.
        var colour = Vector3.Lerp(root, fin, place == FinPlace.Tail ? Ease.Step(.12f, .6f, v) : Ease.Step(0, .4f, v));
        float ray = Ray(place, u);
        colour *= 1.04f + .18f * (v - .5f);
        // Multiplying a colour by itself darkens it and deepens its tint. The effect fades in from
        // the root and out towards the edge.
        colour = Vector3.Lerp(colour, colour * colour * 1.05f, (solid ? .15f : .42f) * ray * Ease.Step(0, .2f, v) * Ease.Step(1.05f, .6f, v));
        // Opaque at the root; from .6 outward, .90 on a ray and .74 between two.
        float alpha = solid ? 1 : Ease.Mix(1, .74f + .16f * ray, Ease.Step(.05f, .6f, v));
        foreach (var mark in marks) colour = Mark(colour, mark, place, u, v);
        return new Vector4(colour, alpha);
    }

    /// <summary>1 on a ray, 0 between two.</summary>
    float Ray(FinPlace place, float u)
    {
        int spines = place == FinPlace.Dorsal && recipe.Dorsal.Count > 0 ? (int)recipe.Dorsal[0].Number(3) : 0;
        // Matches the columns of AddSail: with 8 spines the third is column 4 of 16, so u is 4/15,
        // and times 7.5 that is exactly 2.
        float rays = spines > 0 ? spines - .5f : place == FinPlace.Tail ? 18 : 12;
        float distance = MathF.Abs(u * rays - MathF.Round(u * rays));
        return Ease.Step(spines > 0 ? .16f : .42f, .06f, distance);
    }

    static Vector3 Mark(Vector3 colour, Part mark, FinPlace place, float u, float v)
    {
        bool middle = place is not (FinPlace.Pectoral or FinPlace.Pelvic);
        switch (mark.Kind)
        {
            case "fin-spots" when middle:
                float size = mark.Number(1, .3f), columns = place == FinPlace.Dorsal ? 15 : 9;
                var (distance, value) = Noise.Strewn(u * columns, v * 4.5f, .5f, (int)place);
                return Vector3.Lerp(colour, mark.Colour(0), Ease.Step(size + .1f, size - .08f, distance + value * .08f) * .85f);
            case "fin-tips":
                return Vector3.Lerp(colour, mark.Colour(0), Ease.Step(1 - mark.Number(1, .3f), 1, v) * .9f);
            case "fin-dot" when place == FinPlace.Tail:
                // Doubling the distance in u makes the dot half as wide as it is high in cell
                // coordinates.
                float r = new Vector2((u - mark.Number(1, .5f)) * 2, v - mark.Number(2, .3f)).Length();
                return Vector3.Lerp(colour, mark.Colour(0), Ease.Step(mark.Number(3, .2f) + .05f, mark.Number(3, .2f) - .03f, r));
            // Marks whose condition fails, and "fin-solid", which is handled in Colour, change
            // nothing here.
            default: return colour;
        }
    }
}
