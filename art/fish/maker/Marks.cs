using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>A spot of skin. Level: 1 on the back, 0 at the side's middle, -1 on the belly. Arc: way down the side, in body lengths.</summary>
public readonly record struct SkinPoint(float Place, float Level, float Arc);

/// <summary>Markings of the skin. Each kind says how much of its colour covers a point; to add one, add a method and its name.</summary>
public static class Marks
{
    delegate float Cover(SkinPoint p, Part mark, int seed);

    /// <summary>Kind, where its colour stands among the words, and the function that places it.</summary>
    static readonly Dictionary<string, (int Colour, Cover Cover)> Kinds = new()
    {
        ["bars"] = (0, Bars), ["spots"] = (0, Spots), ["band"] = (0, Band), ["stripes"] = (0, Stripes),
        ["blotches"] = (0, Blotches), ["dot"] = (0, Dot), ["flush"] = (0, Flush), ["mottle"] = (0, Mottle), ["gills"] = (0, Gills),
    };

    public static Vector3 Paint(Vector3 colour, SkinPoint p, IReadOnlyList<Part> marks)
    {
        for (int i = 0; i < marks.Count; i++)
            if (!PaintedElsewhere(marks[i].Kind) && marks[i].Find(Kinds) is var kind)
                colour = Vector3.Lerp(colour, marks[i].Colour(kind.Colour), Math.Clamp(kind.Cover(p, marks[i], i * 17 + 3), 0, 1));
        return colour;
    }

    /// <summary>The painters of skin and fins look after these themselves.</summary>
    static bool PaintedElsewhere(string kind) => kind is "scales" or "line" || kind.StartsWith("fin-");

    static float Between(float low, float high, float soft, float x) =>
        Ease.Step(low - soft, low + soft, x) * Ease.Step(high + soft, high - soft, x);

    /// <summary>bars colour count front rear lowest highest width wobble</summary>
    static float Bars(SkinPoint p, Part m, int seed)
    {
        float count = m.Number(1), front = m.Number(2), rear = m.Number(3), width = m.Number(6, .5f), wobble = m.Number(7, .3f);
        float along = (p.Place - front) / (rear - front) * count;
        along += wobble * (Noise.Soft(p.Place * 9, p.Arc * 22, seed) - .5f) + wobble * .5f * (Noise.Soft(p.Place * 34, p.Arc * 50, seed) - .5f);
        if (along < -.2f || along > count + .2f) return 0;
        int index = (int)MathF.Floor(along);
        float taper = .45f + .55f * Ease.Step(m.Number(4), m.Number(4) + .9f, p.Level);
        float own = .8f + .4f * Noise.Hash(index, 5, seed);
        float distance = MathF.Abs(along - index - .5f);
        float low = m.Number(4) + wobble * .5f * (Noise.Hash(index, 9, seed) - .5f);
        return Ease.Step(width * .5f * taper * own + .07f, width * .5f * taper * own - .07f, distance)
            * Between(low, m.Number(5), .14f, p.Level) * .88f;
    }

    /// <summary>spots colour spacing size lowest highest front rear: size and spacing in body lengths</summary>
    static float Spots(SkinPoint p, Part m, int seed)
    {
        float spacing = m.Number(1), size = m.Number(2) / spacing;
        var (distance, value) = Noise.Strewn(p.Place / spacing, p.Arc / spacing, .62f, seed);
        float radius = size * (.65f + .6f * value);
        float area = Between(m.Number(3, -1.2f), m.Number(4, 1.2f), .16f, p.Level) * Between(m.Number(5, -1), m.Number(6, 2), .03f, p.Place);
        return Ease.Step(radius + .09f, radius - .05f, distance) * Ease.Step(.35f, .55f, area + value * .2f);
    }

    /// <summary>band colour level thickness roughness front rear: along the side, with ragged edges</summary>
    static float Band(SkinPoint p, Part m, int seed)
    {
        float rough = m.Number(3, .3f);
        float edge = (Noise.Soft(p.Place * 21, 1, seed) - .35f) * rough + (Noise.Soft(p.Place * 48, p.Arc * 40, seed) - .5f) * rough * .5f;
        float distance = MathF.Abs(p.Level - m.Number(1));
        return Ease.Step(m.Number(2) + edge + .08f, m.Number(2) + edge - .08f, distance) * Between(m.Number(4, .04f), m.Number(5, 1.1f), .04f, p.Place) * .88f;
    }

    /// <summary>stripes colour count lowest highest width broken front: thin lines from head to tail</summary>
    static float Stripes(SkinPoint p, Part m, int seed)
    {
        float count = m.Number(1), low = m.Number(2), high = m.Number(3);
        float across = (p.Level - low) / (high - low) * count;
        if (across < 0 || across > count) return 0;
        int line = (int)across;
        float gaps = m.Number(5) > 0 ? Ease.Step(m.Number(5) - .08f, m.Number(5) + .04f, Noise.Soft(p.Place * 19 + line * 7.3f, line * 3.1f, seed)) : 1;
        float shift = m.Number(5) > 0 ? (Noise.Hash((int)(p.Place * 9 + line * .4f), line, seed) - .5f) * m.Number(5) * .5f : 0;
        float width = m.Number(4, .3f) / 2;
        return Ease.Step(width + .12f, width - .06f, MathF.Abs(across - line - .5f + shift)) * gaps * Ease.Step(m.Number(6, .2f), m.Number(6, .2f) + .06f, p.Place) * .85f;
    }

    /// <summary>blotches colour count front rear level size height: a row of rounded patches</summary>
    static float Blotches(SkinPoint p, Part m, int seed)
    {
        float count = m.Number(1), front = m.Number(2), rear = m.Number(3), step = (rear - front) / count;
        int index = (int)MathF.Floor((p.Place - front) / step);
        if (index < 0 || index >= count) return 0;
        float x = (p.Place - front - (index + .5f) * step) / m.Number(5), y = (p.Level - m.Number(4)) / m.Number(6, .3f);
        float ragged = (Noise.Soft(p.Place * 40, p.Arc * 40, seed) - .5f) * .5f;
        return Ease.Step(1.12f, .85f, MathF.Sqrt(x * x + y * y) + ragged) * .92f;
    }

    /// <summary>dot colour place level size: one round spot, size in body lengths</summary>
    static float Dot(SkinPoint p, Part m, int seed)
    {
        float level = m.Number(2), x = p.Place - m.Number(1);
        float y = (p.Level - level) * .5f * MathF.Max(MathF.Abs(p.Arc) / MathF.Max(MathF.Abs(p.Level), .05f), .04f);
        float size = m.Number(3);
        return Ease.Step(size * 1.08f, size * .9f, MathF.Sqrt(x * x + y * y * 2.6f));
    }

    /// <summary>flush colour lowest highest front rear strength: a soft breath of colour</summary>
    static float Flush(SkinPoint p, Part m, int seed) =>
        Between(m.Number(1), m.Number(2), .22f, p.Level) * Between(m.Number(3, -1), m.Number(4, 2), .07f, p.Place) * m.Number(5, .85f);

    /// <summary>mottle colour scale amount lowest highest: clouds</summary>
    static float Mottle(SkinPoint p, Part m, int seed)
    {
        float scale = m.Number(1, 12), amount = m.Number(2, .5f);
        float cloud = Noise.Soft(p.Place * scale, p.Arc * scale, seed) * .65f + Noise.Soft(p.Place * scale * 2.3f, p.Arc * scale * 2.3f, seed + 1) * .35f;
        return Ease.Step(1 - amount - .06f, 1 - amount + .12f, cloud) * Between(m.Number(3, -1.5f), m.Number(4, 1.5f), .2f, p.Level) * .8f;
    }

    /// <summary>gills colour front rear: five slits as sharks have them</summary>
    static float Gills(SkinPoint p, Part m, int seed)
    {
        float along = (p.Place - m.Number(1) - p.Level * .02f) / (m.Number(2) - m.Number(1)) * 5;
        if (along < 0 || along > 5) return 0;
        return Ease.Step(.17f, .08f, MathF.Abs(along - MathF.Floor(along) - .5f)) * Between(-.62f, .18f, .08f, p.Level) * .8f;
    }
}
