/*
 * Carries the loudness curve from the header and a packet to the frequencies. The constructor
 * reads once where the points lie and works out their order and neighbours. For each packet, Read
 * decodes a number per point and lets Unfold turn these into heights; Apply then multiplies the
 * frequencies by the curve, stretch by stretch through Scale. The heights lie in the caller's
 * span, so Apply may only follow a Read that returned true.
 */
namespace Kestro.Audio.Vorbis;

/// <summary>The rough loudness of each frequency: a line through some points, in steps of about half a decibel.</summary>
sealed class Floor
{
    public const int MostPoints = 65;

    /// <summary>
    /// How many heights there are for each factor, from 1 to 4. The highest times its factor stays
    /// within Loudness: 255 * 1, 127 * 2, 85 * 3, 63 * 4.
    /// </summary>
    static readonly int[] Ranges = [256, 128, 86, 64];
    static readonly float[] Loudness = [.. Enumerable.Range(0, 256).Select(step => (float)Math.Pow(10, 7 * (step - 255) / 256.0))];

    readonly record struct Part(int Dimensions, int Bits, Codebook? Main, Codebook?[] Books);

    readonly Part[] parts;
    readonly int factor;
    readonly int[] at; // the points' frequencies
    readonly int[] order; // the points from low to high
    readonly int[] lower, higher; // for each point the neighbours among those before it

    public Floor(ref BitReader header, Codebook[] books)
    {
        if (header.Read(16) != 1) throw new InvalidDataException("This old kind of OGG file can't be played");
        var classes = new int[header.Read(5)];
        foreach (ref int kind in classes.AsSpan()) kind = header.Read(4);
        // The header describes each kind up to the highest one named, even if no part uses it.
        var kinds = new Part[classes.Length == 0 ? 0 : classes.Max() + 1];
        for (int i = 0; i < kinds.Length; i++)
        {
            int dimensions = header.Read(3) + 1, bits = header.Read(2);
            var main = bits > 0 ? books[header.Read(8)] : null;
            var choice = new Codebook?[1 << bits];
            // Stored one too high, as 0 means no book: such a point gets distance 0.
            for (int j = 0; j < choice.Length; j++) choice[j] = header.Read(8) is > 0 and var book ? books[book - 1] : null;
            kinds[i] = new(dimensions, bits, main, choice);
        }
        parts = [.. classes.Select(kind => kinds[kind])];

        factor = header.Read(2) + 1;
        int rangeBits = header.Read(4);
        at = new int[2 + parts.Sum(part => part.Dimensions)];
        if (at.Length > MostPoints) throw new InvalidDataException("An OGG file's loudness has too many points");
        // Points 0 and 1 are the ends. This one lies above all that rangeBits can express, so each
        // later point has a higher neighbour and Between never divides by zero.
        at[1] = 1 << rangeBits;
        for (int i = 2; i < at.Length; i++) at[i] = header.Read(rangeBits);

        order = [.. Enumerable.Range(0, at.Length).OrderBy(point => at[point])];
        // With points at 0, 128, 64 and 32, the last one lies between points 0 and 2. A point at 0
        // has none below it and falls back to point 0.
        lower = [.. at.Select((own, point) => Enumerable.Range(0, point).Where(other => at[other] < own).DefaultIfEmpty().MaxBy(other => at[other]))];
        higher = [.. at.Select((own, point) => Enumerable.Range(0, point).Where(other => at[other] > own).DefaultIfEmpty().MinBy(other => at[other]))];
    }

    /// <param name="heights">Gets the loudness of each point; below zero where the line just passes.</param>
    /// <returns>Whether there is anything to hear.</returns>
    public bool Read(ref BitReader packet, Span<int> heights)
    {
        if (!packet.ReadFlag()) return false;
        int range = Ranges[factor - 1], bits = Codebook.BitsFor(range - 1), point = 2;
        heights[0] = packet.Read(bits);
        heights[1] = packet.Read(bits);
        foreach (var part in parts)
        {
            int choice = part.Main?.Decode(ref packet) ?? 0;
            // The choice holds one digit of part.Bits bits per point, lowest first: with 2 bits, 9
            // picks book 1, then book 2.
            for (int i = 0; i < part.Dimensions; i++, choice >>= part.Bits)
                heights[point++] = part.Books[choice & ((1 << part.Bits) - 1)]?.Decode(ref packet) ?? 0;
        }
        if (packet.IsOver) return false;
        Unfold(heights, range);
        return true;
    }

    /// <summary>Each point was written as its distance from the line through its neighbours.</summary>
    void Unfold(Span<int> heights, int range)
    {
        Span<bool> isBend = stackalloc bool[MostPoints];
        isBend[0] = isBend[1] = true;
        for (int point = 2; point < at.Length; point++)
        {
            int below = lower[point], above = higher[point], distance = heights[point];
            int line = Between(at[below], heights[below], at[above], heights[above], at[point]);
            // Kept even for a point on the line, since later points may measure from it; only the
            // last loop marks it with -1.
            heights[point] = line;
            if (distance == 0) continue;
            isBend[below] = isBend[above] = isBend[point] = true;
            int up = range - line, down = line, both = 2 * Math.Min(up, down);
            heights[point] = distance >= both ? up > down ? distance : range - 1 - distance
                : (distance & 1) == 1 ? line - (distance + 1) / 2 : line + distance / 2;
        }
        for (int point = 0; point < at.Length; point++) if (!isBend[point]) heights[point] = -1;
    }

    static int Between(int x0, int y0, int x1, int y1, int x)
    {
        // Dividing the absolute rise rounds towards y0 in both directions: halfway from 10 to 7 is
        // 9, from 7 to 10 it is 8.
        int rise = Math.Abs(y1 - y0) * (x - x0) / (x1 - x0);
        return y1 < y0 ? y0 - rise : y0 + rise;
    }

    /// <summary>Makes each frequency as loud as the line says.</summary>
    public void Apply(ReadOnlySpan<int> heights, Span<float> frequencies)
    {
        int x = 0, y = heights[0] * factor;
        foreach (int point in order)
        {
            if (heights[point] < 0 || at[point] == 0) continue;
            int nextX = at[point], nextY = heights[point] * factor;
            Scale(frequencies, x, y, nextX, nextY);
            (x, y) = (nextX, nextY);
        }
        Scale(frequencies, x, y, Math.Max(x, frequencies.Length), y);
    }

    static void Scale(Span<float> frequencies, int x0, int y0, int x1, int y1)
    {
        if (x1 <= x0) return;
        // Whole steps plus a remainder that is carried along in integers: from 10 to 7 over two
        // frequencies gives 10, 9. The end itself belongs to the next stretch.
        int width = x1 - x0, step = (y1 - y0) / width, rest = Math.Abs(y1 - y0) - Math.Abs(step) * width, extra = y1 < y0 ? -1 : 1;
        int end = Math.Min(x1, frequencies.Length);
        for (int x = x0, y = y0, error = 0; x < end; x++)
        {
            frequencies[x] *= Loudness[Math.Clamp(y, 0, 255)];
            y += step;
            error += rest;
            if (error < width) continue;
            error -= width;
            y += extra;
        }
    }
}
