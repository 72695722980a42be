namespace Kestro.Audio.Vorbis;

/// <summary>The fine structure of the frequencies: what is left when the rough loudness is taken away. It comes in several passes, each finer.</summary>
internal sealed class Residue
{
    private const int Passes = 8;

    private readonly int _kind, _begin, _end, _partSize, _kinds;
    private readonly Codebook _kindBook;
    private readonly Codebook?[][] _books; // by the part's kind and the pass

    public Residue(ref BitReader header, Codebook[] books)
    {
        _kind = header.Read(16);
        if (_kind > 2) throw new InvalidDataException("An OGG file has an unknown kind of residue");
        _begin = header.Read(24);
        _end = header.Read(24);
        _partSize = header.Read(24) + 1;
        _kinds = header.Read(6) + 1;
        _kindBook = books[header.Read(8)];
        var passes = new int[_kinds];
        foreach (ref int used in passes.AsSpan())
        {
            used = header.Read(3);
            if (header.ReadFlag()) used |= header.Read(5) << 3;
        }
        _books = new Codebook?[_kinds][];
        for (int kind = 0; kind < _kinds; kind++)
        {
            _books[kind] = new Codebook?[Passes];
            for (int pass = 0; pass < Passes; pass++) if ((passes[kind] >> pass & 1) == 1) _books[kind][pass] = books[header.Read(8)];
        }
        if (_books.Any(part => part.Any(book => book is { HasGroups: false }))) throw new InvalidDataException("An OGG file's residue makes no sense");
    }

    /// <summary>All channels lie in each other: left, right, left, ...</summary>
    public bool IsWoven => _kind == 2;

    /// <summary>Adds up the passes.</summary>
    /// <param name="kinds">Room for the kind of each part.</param>
    /// <param name="channels">The channels' frequencies one after the other, or woven as one.</param>
    /// <param name="heard">Which of them are in the packet.</param>
    public void Read(ref BitReader packet, Span<byte> kinds, Span<float> channels, ReadOnlySpan<bool> heard)
    {
        int size = channels.Length / heard.Length, parts = (Math.Min(_end, size) - _begin) / _partSize, together = _kindBook.Dimensions;
        for (int pass = 0; pass < Passes; pass++)
            for (int first = 0; first < parts; first += together)
            {
                int end = Math.Min(first + together, parts);
                for (int channel = 0; pass == 0 && channel < heard.Length; channel++)
                {
                    if (!heard[channel]) continue;
                    int code = _kindBook.Decode(ref packet);
                    if (code < 0) return;
                    for (int part = first + together - 1; part >= first; part--, code /= _kinds)
                        if (part < end) kinds[channel * parts + part] = (byte)(code % _kinds);
                }

                for (int part = first; part < end; part++)
                    for (int channel = 0; channel < heard.Length; channel++)
                        if (heard[channel] && _books[kinds[channel * parts + part]][pass] is { } book
                            && !Add(ref packet, book, channels.Slice(channel * size + _begin + part * _partSize, _partSize))) return;
            }
    }

    /// <returns>False at the end of the packet.</returns>
    private bool Add(ref BitReader packet, Codebook book, Span<float> part)
    {
        int groups = part.Length / book.Dimensions;
        for (int group = 0; group < groups; group++)
        {
            ReadOnlySpan<float> numbers = book.DecodeGroup(ref packet);
            if (numbers.IsEmpty) return false;
            if (_kind == 0) for (int i = 0; i < numbers.Length; i++) part[group + i * groups] += numbers[i];
            else
            {
                Span<float> place = part.Slice(group * numbers.Length, numbers.Length);
                for (int i = 0; i < numbers.Length; i++) place[i] += numbers[i];
            }
        }
        return true;
    }
}
