/*
 * Computes the texture pixel by pixel. Paint walks through the cells and gives Fill a colour
 * function for each, which gets coordinates within the cell. BodyColour layers the skin from base
 * colours up to the face, FinPainter handles the fins, and EyeColour draws the eye. The fields are
 * set once from the recipe and only read afterwards, which the parallel rows in Fill rely on.
 */
using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>Paints a fish's texture: the body's side above, fins, eye and small parts below.</summary>
public sealed class SkinPainter(Recipe recipe)
{
    readonly BodyShape body = new(recipe);
    /// <summary>
    /// Just in front of the pectoral fin's root. Scales, side line and gill cover all take their
    /// place from it, so moving that fin moves them too.
    /// </summary>
    readonly float gillPlace = recipe.Pectoral.Number(0) - .012f;
    readonly Part? scales = recipe.Marks.Find(m => m.Kind == "scales");
    readonly Part? sideLine = recipe.Marks.Find(m => m.Kind == "line");
    /// <summary>
    /// Gill slits replace the cover, so a recipe with a "gills" mark gets none.
    /// </summary>
    readonly bool hasGillCover = recipe.Marks.TrueForAll(m => m.Kind != "gills");

    public byte[] Paint()
    {
        var pixels = new byte[Cell.TextureWidth * Cell.TextureHeight * 4];
        Fill(pixels, Cell.Body, BodyColour);
        var fins = new FinPainter(recipe, TailRoot);
        Fill(pixels, Cell.Dorsal, (u, v) => fins.Colour(FinPlace.Dorsal, u, v));
        Fill(pixels, Cell.Dorsal2, (u, v) => fins.Colour(FinPlace.Dorsal2, u, v));
        Fill(pixels, Cell.Anal, (u, v) => fins.Colour(FinPlace.Anal, u, v));
        Fill(pixels, Cell.Tail, (u, v) => fins.Colour(FinPlace.Tail, u, v));
        Fill(pixels, Cell.Pectoral, (u, v) => fins.Colour(FinPlace.Pectoral, u, v));
        Fill(pixels, Cell.Pelvic, (u, v) => fins.Colour(FinPlace.Pelvic, u, v));
        Fill(pixels, Cell.Eye, EyeColour);
        var barbel = recipe.Extras.Find(e => e.Kind is "barbels" or "horns" or "threads");
        // The colour is the last word, whatever number of words the kind has before it. Without
        // such an extra the back colour fills the cell.
        var barbelColour = barbel?.Colour(barbel.Words.Length - 1) ?? recipe.Back;
        Fill(pixels, Cell.Barbel, (_, v) => new Vector4(Vector3.Lerp(barbelColour, recipe.Side, v * .3f), 1));
        Fill(pixels, Cell.Tooth, (_, v) => new Vector4(Vector3.Lerp(new(.93f, .86f, .74f), new(1, 1, .97f), v), 1));
        return pixels;
    }

    /// <summary>
    /// Rows run in parallel and each writes only its own bytes, so a paint function must not change
    /// shared state.
    /// </summary>
    static void Fill(byte[] pixels, Cell cell, Func<float, float, Vector4> paint) =>
        Parallel.For((int)cell.Y, (int)(cell.Y + cell.Height), y =>
        {
            for (int x = (int)cell.X; x < cell.X + cell.Width; x++)
            {
                var at = cell.Inside(x, y);
                // Shading can push a colour past 1, which would not survive the cast to byte,
                // hence the clamp first.
                var colour = Vector4.Clamp(paint(at.X, at.Y), Vector4.Zero, Vector4.One) * 255;
                int i = (y * Cell.TextureWidth + x) * 4;
                (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z, (byte)colour.W);
            }
        });

    Vector4 BodyColour(float u, float v)
    {
        // v runs from the back (0) to the belly (1), so the angle goes from 0 to half a turn and
        // the level from 1 to -1.
        float place = BodyMesh.PlaceOfColumn(u), angle = v * MathF.PI;
        float level = MathF.Cos(angle), half = (body.Top(place) - body.Bottom(place)) / 2;
        float around = (half + body.Width(place)) / 2;
        // Turns the angle into a length down the side, using the mean of half height and width as
        // radius, so marks keep their proportions on slim and deep bodies. With .12 and .06 the
        // radius is .09 and the back lies at 1.571 * .09 = .14.
        var p = new SkinPoint(place, level, (MathF.PI / 2 - angle) * around);

        var colour = Vector3.Lerp(recipe.Belly, recipe.Side, Ease.Step(-.85f, -.12f, level));
        colour = Vector3.Lerp(colour, recipe.Back, Ease.Step(.12f, .86f, level));
        // A faint sheen above the middle: 7% brighter around level .28, half of that at .48,
        // nothing from .63 on.
        colour *= 1 + .07f * Ease.Step(.35f, .05f, MathF.Abs(level - .28f));
        // From here the order is that of the layers: scales shade the marks, the side line lies on
        // the scales, and the face comes last so that nothing covers the mouth.
        colour = Marks.Paint(colour, p, recipe.Marks);
        if (scales != null) colour *= 1 + Scale(p) * scales.Number(1);
        if (sideLine != null) colour = SideLine(colour, p);
        if (hasGillCover) colour = GillCover(colour, p);
        return new Vector4(Face(colour, p, angle), 1);
    }

    Vector3 TailRoot(float u)
    {
        // Samples the body near its rear end. u 0 is the back and 1 the belly; the arc cosine
        // undoes the cosine in BodyColour, so u .5 lands on level 0. The clamp keeps off the
        // outermost edges.
        var colour = BodyColour(.985f, MathF.Acos(Math.Clamp(1 - 2 * u, -.9f, .9f)) / MathF.PI);
        return new Vector3(colour.X, colour.Y, colour.Z);
    }

    /// <summary>-1..1: each scale is a little darker in front, where the next one covers it, and lighter at its edge.</summary>
    float Scale(SkinPoint p)
    {
        float size = scales!.Number(0), row = p.Arc / size * 1.15f;
        float best = 0;
        // Scales reach .62 from their centre, beyond their own row, so the rows above and below
        // are tried too and the strongest wins.
        for (int r = (int)MathF.Floor(row) - 1; r <= (int)MathF.Floor(row) + 1; r++)
        {
            // Odd rows shift by half a scale, like roof tiles.
            float x = p.Place / size + (r & 1) * .5f, centre = MathF.Floor(x) + .5f;
            float distance = new Vector2(x - centre, (row - r - .5f) * .86f).Length();
            best = MathF.Max(best, Ease.Step(.62f, .40f, distance) * (.45f + x - MathF.Floor(x)));
        }
        // A best of .62 leaves the colour as it is, and the gaps between scales get -.93. The
        // steps fade the pattern out on the head and under the belly.
        return (best - .62f) * 1.5f * Ease.Step(gillPlace - .01f, gillPlace + .05f, p.Place) * Ease.Step(-.98f, -.7f, p.Level);
    }

    /// <summary>line colour level width: the line along the side, arched over the gill</summary>
    Vector3 SideLine(Vector3 colour, SkinPoint p)
    {
        // Raised by .22 up to place .2, then sinking to the recipe's level by .55: a level of .1
        // starts at .32.
        float level = sideLine!.Number(1) + .22f * Ease.Step(.55f, .2f, p.Place);
        float cover = Ease.Step(sideLine.Number(2) + .035f, sideLine.Number(2) - .01f, MathF.Abs(p.Level - level)) * Ease.Step(gillPlace - .01f, gillPlace + .02f, p.Place);
        return Vector3.Lerp(colour, sideLine.Colour(0), cover * .8f);
    }

    Vector3 GillCover(Vector3 colour, SkinPoint p)
    {
        // The edge is a parabola, furthest back at level -.12. At level .88 the bow is 1 and the
        // edge lies .085 further forward.
        float bow = p.Level + .12f, edge = gillPlace + .012f - .085f * bow * bow;
        float reach = Ease.Step(.92f, .55f, MathF.Abs(bow));
        float behind = p.Place - edge;
        // Soft behind the edge, over .030, but nearly sharp in front, over .004, so the cover
        // seems to lie on top of the body.
        float shadow = behind > 0 ? Ease.Step(.030f, 0, behind) : Ease.Step(-.004f, 0, behind);
        float rim = Ease.Step(-.022f, -.008f, behind) * Ease.Step(0, -.004f, behind);
        // A second, thin line about a tenth of a body length in front of the edge.
        float cheek = Ease.Step(-.105f, -.098f, behind) * Ease.Step(-.080f, -.096f, behind);
        colour *= 1 - .32f * shadow * reach - .10f * cheek * reach;
        return Vector3.Lerp(colour, Vector3.One, .16f * rim * reach);
    }

    Vector3 Face(Vector3 colour, SkinPoint p, float angle)
    {
        float mouth = body.MouthAngle(p.Place), off = MathF.Abs(angle - mouth), open = body.MouthOpen(p.Place);
        if (open > 0)
        {
            var inside = Vector3.Lerp(new(.26f, .07f, .10f), new(.66f, .30f, .30f), Ease.Step(.015f, .08f, off));
            float lip = Ease.Step(.22f, .11f, off);
            colour = Vector3.Lerp(colour, Vector3.Lerp(colour, recipe.Belly, .5f), lip * .40f);
            // With open at .04 the root is .5, so the gap is .0475 instead of .095; from .16 on it
            // stays at full width.
            float gap = .095f * MathF.Sqrt(Math.Min(open / .16f, 1));      // narrows towards the corner
            colour = Vector3.Lerp(colour, inside, Ease.Step(gap + .01f, gap - .01f, off));
        }
        float smile = p.Place - body.MouthEnd;
        if (smile is > -.02f and < .03f)
        {
            // Carries the mouth on past its corner as a thin line. Smaller angles lie nearer the
            // back, so it rises: .02 behind the corner it is .07 higher.
            float line = MathF.Abs(angle - mouth + smile * 3.5f);
            colour *= 1 - .55f * Ease.Step(.07f, .02f, line) * Ease.Step(.03f, .0f, smile) * Ease.Step(-.02f, 0, smile);
        }
        // The angle is scaled by .045 to compare with a length, or the spot would be stretched
        // into a streak.
        float nostril = new Vector2((p.Place - .045f) * 1.0f, (angle - .95f) * .045f).Length();
        return colour * (1 - .5f * Ease.Step(.0075f, .004f, nostril));
    }

    /// <summary>eye place angle radius iris: the light in it is painted, so it always twinkles.</summary>
    Vector4 EyeColour(float u, float v)
    {
        var iris = recipe.Eye.Colour(3);
        // Moves the origin to the middle with y pointing up. The factor lets r reach 1 slightly
        // inside the cell's border.
        float x = u * 2 - 1, y = 1 - v * 2, r = new Vector2(x, y).Length() * 1.06f;
        var colour = Vector3.Lerp(iris * 1.15f, iris * .55f, Ease.Step(-.7f, .8f, y));
        // The layers go from the middle outwards: pupil up to about .54, a bright ring at .63, a
        // dark rim from .84. The lights follow last, so they lie over the pupil.
        colour = Vector3.Lerp(colour, new(.05f, .06f, .10f), Ease.Step(.60f, .54f, r));
        colour = Vector3.Lerp(colour, Vector3.Lerp(iris, Vector3.One, .5f), Ease.Step(.08f, .0f, MathF.Abs(r - .63f)) * .7f);
        colour = Vector3.Lerp(colour, recipe.Back * .32f, Ease.Step(.84f, .93f, r));
        float light = new Vector2(x - .20f, y - .26f).Length(), small = new Vector2(x + .22f, y + .24f).Length();
        colour = Vector3.Lerp(colour, Vector3.One, Ease.Step(.19f, .15f, light) + .55f * Ease.Step(.10f, .06f, small));
        return new Vector4(Vector3.Min(colour, Vector3.One), 1);
    }
}
