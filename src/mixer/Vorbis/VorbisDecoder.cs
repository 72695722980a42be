namespace Kestro.Audio.Vorbis;

/// <summary>Unpacks a file from start to end, packet by packet. Allocates nothing while it does.</summary>
internal sealed class VorbisDecoder
{
    private readonly VorbisFile _file;
    private readonly Mdct _shortMdct, _longMdct;
    private readonly float[] _shortRise, _longRise; // how a block fades in where it overlaps with the one before
    private readonly float[] _frequencies, _woven, _work;
    private readonly float[][] _blocks, _tails;
    private readonly int[][] _heights;
    private readonly bool[] _heard;
    private readonly byte[] _kinds;
    private int _next, _start, _tail;

    public VorbisDecoder(VorbisFile file)
    {
        _file = file;
        int half = file.LongBlock / 2;
        (_shortMdct, _longMdct) = (new Mdct(file.ShortBlock), new Mdct(file.LongBlock));
        (_shortRise, _longRise) = (Rise(file.ShortBlock / 2), Rise(half));
        (_frequencies, _woven, _work) = (new float[file.Channels * half], new float[file.Channels * half], new float[half]);
        (_blocks, _tails, _heights) = (ForEach(() => new float[file.LongBlock]), ForEach(() => new float[half]), ForEach(() => new int[Floor.MostPoints]));
        (_heard, _kinds) = (new bool[file.Channels], new byte[file.Channels * half]);

        T[] ForEach<T>(Func<T> make) => [.. Enumerable.Range(0, file.Channels).Select(_ => make())];
    }

    /// <summary>No packet is longer.</summary>
    public int MostFrames => _file.LongBlock;

    public void Restart() => (_next, _tail) = (0, 0);

    /// <summary>Unpacks the next packet. After the last one there is silence.</summary>
    /// <returns>How many frames it has brought; the first one none.</returns>
    public int Next()
    {
        if (_next == _file.Count)
        {
            foreach (float[] block in _blocks) Array.Clear(block);
            _start = 0;
            return MostFrames;
        }

        bool isFirst = _next == 0;
        BitReader packet = _file[_next++];
        bool isSound = !packet.ReadFlag();
        int mode = packet.Read(Codebook.BitsFor(_file.Modes.Length - 1));
        if (!isSound || mode >= _file.Modes.Length) return 0;

        (bool isLong, VorbisFile.Mapping mapping) = _file.Modes[mode];
        bool risesLong = isLong && packet.ReadFlag(), fallsLong = isLong && packet.ReadFlag();
        int size = isLong ? _file.LongBlock : _file.ShortBlock;
        float[] rise = risesLong ? _longRise : _shortRise, fall = fallsLong ? _longRise : _shortRise;
        Unpack(ref packet, mapping, size / 2);

        int end = size * 3 / 4 - fall.Length / 2;
        _start = isFirst ? size / 2 : size / 4 - rise.Length / 2;
        for (int channel = 0; channel < _blocks.Length; channel++)
        {
            float[] block = _blocks[channel], tail = _tails[channel];
            (isLong ? _longMdct : _shortMdct).Transform(_frequencies.AsSpan(channel * size / 2, size / 2), _work, block);
            for (int i = 0; i < Math.Min(_tail, rise.Length); i++) block[_start + i] = block[_start + i] * rise[i] + tail[i];
            for (int i = 0; i < fall.Length; i++) tail[i] = block[end + i] * fall[^(i + 1)];
        }
        _tail = fall.Length;
        return end - _start;
    }

    /// <summary>What the last packet has brought.</summary>
    public ReadOnlySpan<float> Samples(int channel) => _blocks[channel].AsSpan(_start);

    private void Unpack(ref BitReader packet, VorbisFile.Mapping mapping, int size)
    {
        Span<bool> isSilent = stackalloc bool[_heard.Length];
        for (int channel = 0; channel < _heard.Length; channel++)
        {
            _heard[channel] = mapping.Floor.Read(ref packet, _heights[channel]);
            isSilent[channel] = !_heard[channel];
        }
        bool isAnyHeard = _heard.Contains(true);
        if (mapping.IsPaired) Array.Fill(_heard, isAnyHeard);

        Span<float> all = _frequencies.AsSpan(0, size * _heard.Length);
        all.Clear();
        if (isAnyHeard && mapping.Residue.IsWoven)
        {
            Span<float> woven = _woven.AsSpan(0, all.Length);
            woven.Clear();
            mapping.Residue.Read(ref packet, _kinds, woven, [true]);
            for (int channel = 0; channel < _heard.Length; channel++)
                for (int i = 0; i < size; i++) all[channel * size + i] = woven[i * _heard.Length + channel];
        }
        else if (isAnyHeard) mapping.Residue.Read(ref packet, _kinds, all, _heard);

        if (mapping.IsPaired) Part(all.Slice(mapping.Louder * size, size), all.Slice((1 - mapping.Louder) * size, size));
        for (int channel = 0; channel < _heard.Length; channel++)
        {
            Span<float> frequencies = all.Slice(channel * size, size);
            if (isSilent[channel]) frequencies.Clear();
            else mapping.Floor.Apply(_heights[channel], frequencies);
        }
    }

    /// <summary>A pair is written as the louder one and the difference, whose sign says which of the two is louder.</summary>
    private static void Part(Span<float> louder, Span<float> difference)
    {
        for (int i = 0; i < louder.Length; i++)
        {
            float one = louder[i], by = difference[i], other = one > 0 ? one - Math.Abs(by) : one + Math.Abs(by);
            (louder[i], difference[i]) = by > 0 ? (one, other) : (other, one);
        }
    }

    private static float[] Rise(int length)
    {
        var rise = new float[length];
        for (int i = 0; i < length; i++)
        {
            double sin = Math.Sin(Math.PI / 2 * (i + 0.5) / length);
            rise[i] = (float)Math.Sin(Math.PI / 2 * sin * sin);
        }
        return rise;
    }
}
