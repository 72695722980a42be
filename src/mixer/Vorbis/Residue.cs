namespace Kestro.Audio.Vorbis;

/// <summary>The fine structure of the frequencies: what is left when the rough loudness is taken away. It comes in several passes, each finer.</summary>
sealed class Residue
{
    const int Passes = 8;

    readonly int format, begin, end, partSize, kindCount;
    readonly Codebook kindBook;
    readonly Codebook?[][] booksByKind; // by the part's kind and the pass

    public Residue(ref BitReader header, Codebook[] books)
    {
        format = header.Read(16);
        if (format > 2) throw new InvalidDataException("An OGG file has an unknown kind of residue");
        begin = header.Read(24);
        end = header.Read(24);
        partSize = header.Read(24) + 1;
        kindCount = header.Read(6) + 1;
        kindBook = books[header.Read(8)];
        var passes = new int[kindCount];
        foreach (ref int used in passes.AsSpan())
        {
            used = header.Read(3);
            if (header.ReadFlag()) used |= header.Read(5) << 3;
        }
        booksByKind = new Codebook?[kindCount][];
        for (int kind = 0; kind < kindCount; kind++)
        {
            booksByKind[kind] = new Codebook?[Passes];
            for (int pass = 0; pass < Passes; pass++) if ((passes[kind] >> pass & 1) == 1) booksByKind[kind][pass] = books[header.Read(8)];
        }
        if (booksByKind.Any(part => part.Any(book => book is { HasGroups: false }))) throw new InvalidDataException("An OGG file's residue makes no sense");
    }

    /// <summary>All channels lie in each other: left, right, left, ...</summary>
    public bool IsWoven => format == 2;

    /// <summary>Adds up the passes.</summary>
    /// <param name="kinds">Room for the kind of each part.</param>
    /// <param name="channels">The channels' frequencies one after the other, or woven as one.</param>
    /// <param name="heard">Which of them are in the packet.</param>
    public void Read(ref BitReader packet, Span<byte> kinds, Span<float> channels, ReadOnlySpan<bool> heard)
    {
        int size = channels.Length / heard.Length, parts = (Math.Min(end, size) - begin) / partSize, together = kindBook.Dimensions;
        for (int pass = 0; pass < Passes; pass++)
            for (int first = 0; first < parts; first += together)
            {
                int until = Math.Min(first + together, parts);
                for (int channel = 0; pass == 0 && channel < heard.Length; channel++)
                {
                    if (!heard[channel]) continue;
                    int code = kindBook.Decode(ref packet);
                    if (code < 0) return;
                    for (int part = first + together - 1; part >= first; part--, code /= kindCount)
                        if (part < until) kinds[channel * parts + part] = (byte)(code % kindCount);
                }
                for (int part = first; part < until; part++)
                    for (int channel = 0; channel < heard.Length; channel++)
                        if (heard[channel] && booksByKind[kinds[channel * parts + part]][pass] is { } book
                            && !Add(ref packet, book, channels.Slice(channel * size + begin + part * partSize, partSize))) return;
            }
    }

    /// <returns>False at the end of the packet.</returns>
    bool Add(ref BitReader packet, Codebook book, Span<float> part)
    {
        int groups = part.Length / book.Dimensions;
        for (int group = 0; group < groups; group++)
        {
            var numbers = book.DecodeGroup(ref packet);
            if (numbers.IsEmpty) return false;
            if (format == 0) for (int i = 0; i < numbers.Length; i++) part[group + i * groups] += numbers[i];
            else
            {
                var place = part.Slice(group * numbers.Length, numbers.Length);
                for (int i = 0; i < numbers.Length; i++) place[i] += numbers[i];
            }
        }
        return true;
    }
}
