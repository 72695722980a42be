/*
 * Turns the packets of a VorbisFile into samples, one block for each channel at a time. Next
 * chooses the block's size and slopes, has Unpack fill the frequencies, transforms them and adds
 * the faded end of the block before, which tails has kept. The finished frames lie in blocks from
 * start on, as many as Next has answered, and the next call writes over them. The calls share
 * these buffers and the place in the file, so each sound being played needs a decoder of its own.
 */
namespace Kestro.Audio.Vorbis;

/// <summary>Unpacks a file from start to end, packet by packet. Allocates nothing while it does.</summary>
sealed class VorbisDecoder
{
    readonly VorbisFile file;
    readonly Mdct shortMdct, longMdct;
    readonly float[] shortRise, longRise; // how a block fades in where it overlaps with the one before
    readonly float[] frequencies, woven, work;
    readonly float[][] blocks, tails;
    readonly int[][] heights;
    readonly bool[] heard;
    readonly byte[] kinds;
    /// <summary>
    /// next is the packet to read, start the first finished frame in blocks, and tailLength how
    /// much of tails counts; 0 means there is nothing to overlap with.
    /// </summary>
    int next, start, tailLength;

    public VorbisDecoder(VorbisFile file)
    {
        this.file = file;
        int half = file.LongBlock / 2;
        (shortMdct, longMdct) = (new Mdct(file.ShortBlock), new Mdct(file.LongBlock));
        (shortRise, longRise) = (Rise(file.ShortBlock / 2), Rise(half));
        (frequencies, woven, work) = (new float[file.Channels * half], new float[file.Channels * half], new float[half]);
        (blocks, tails, heights) = (ForEach(() => new float[file.LongBlock]), ForEach(() => new float[half]), ForEach(() => new int[Floor.MostPoints]));
        (heard, kinds) = (new bool[file.Channels], new byte[file.Channels * half]);

        T[] ForEach<T>(Func<T> make) => [.. Enumerable.Range(0, file.Channels).Select(_ => make())];
    }

    /// <summary>No packet is longer.</summary>
    public int MostFrames => file.LongBlock;

    public void Restart() => (next, tailLength) = (0, 0);

    /// <summary>Unpacks the next packet. After the last one there is silence.</summary>
    /// <returns>How many frames it has brought; the first one none.</returns>
    public int Next()
    {
        if (next == file.Count)
        {
            foreach (float[] block in blocks) Array.Clear(block);
            start = 0;
            return MostFrames;
        }

        bool isFirst = next == 0;
        var packet = file[next++];
        bool isSound = !packet.ReadFlag();
        int mode = packet.Read(Codebook.BitsFor(file.Modes.Length - 1));
        // next has already moved on, so such a packet is passed over, and the tails wait for the
        // one after it.
        if (!isSound || mode >= file.Modes.Length) return 0;

        var (isLong, mapping) = file.Modes[mode];
        bool risesLong = isLong && packet.ReadFlag(), fallsLong = isLong && packet.ReadFlag();
        int size = isLong ? file.LongBlock : file.ShortBlock;
        float[] rise = risesLong ? longRise : shortRise, fall = fallsLong ? longRise : shortRise;
        Unpack(ref packet, mapping, size / 2);

        // Two long blocks of 2048 overlap by 1024: start is 512 - 512 = 0 and end 1536 - 512 =
        // 1024. After a short block of 256, start is 512 - 64 = 448, which leaves 576 frames. The
        // very first block has nothing before it and starts in its middle.
        int end = size * 3 / 4 - fall.Length / 2;
        start = isFirst ? size / 2 : size / 4 - rise.Length / 2;
        for (int channel = 0; channel < blocks.Length; channel++)
        {
            float[] block = blocks[channel], tail = tails[channel];
            (isLong ? longMdct : shortMdct).Transform(frequencies.AsSpan(channel * size / 2, size / 2), work, block);
            // This needs the old tail, which the next loop overwrites.
            for (int i = 0; i < Math.Min(tailLength, rise.Length); i++) block[start + i] = block[start + i] * rise[i] + tail[i];
            for (int i = 0; i < fall.Length; i++) tail[i] = block[end + i] * fall[^(i + 1)];
        }
        tailLength = fall.Length;
        return end - start;
    }

    /// <summary>What the last packet has brought.</summary>
    public ReadOnlySpan<float> Samples(int channel) => blocks[channel].AsSpan(start);

    /// <summary>
    /// Here size counts frequencies, half as many as the block has samples. The channels lie close
    /// together: with a block of 256 the second starts at 128.
    /// </summary>
    void Unpack(ref BitReader packet, VorbisFile.Mapping mapping, int size)
    {
        Span<bool> isSilent = stackalloc bool[heard.Length];
        for (int channel = 0; channel < heard.Length; channel++)
        {
            heard[channel] = mapping.Floor.Read(ref packet, heights[channel]);
            isSilent[channel] = !heard[channel];
        }
        bool isAnyHeard = heard.Contains(true);
        // The difference matters even if only one of a pair is heard, so both are read. isSilent
        // still knows what the floors said.
        if (mapping.IsPaired) Array.Fill(heard, isAnyHeard);

        var all = frequencies.AsSpan(0, size * heard.Length);
        all.Clear();
        if (isAnyHeard && mapping.Residue.IsWoven)
        {
            // All channels form one row here: with two of them, place 5 is frequency 2 of channel
            // 1.
            var interwoven = woven.AsSpan(0, all.Length);
            interwoven.Clear();
            mapping.Residue.Read(ref packet, kinds, interwoven, [true]);
            for (int channel = 0; channel < heard.Length; channel++)
                for (int i = 0; i < size; i++) all[channel * size + i] = interwoven[i * heard.Length + channel];
        }
        else if (isAnyHeard) mapping.Residue.Read(ref packet, kinds, all, heard);

        if (mapping.IsPaired) Part(all.Slice(mapping.Louder * size, size), all.Slice((1 - mapping.Louder) * size, size));
        for (int channel = 0; channel < heard.Length; channel++)
        {
            var spectrum = all.Slice(channel * size, size);
            // Parting a pair may have put something into a silent channel.
            if (isSilent[channel]) spectrum.Clear();
            else mapping.Floor.Apply(heights[channel], spectrum);
        }
    }

    /// <summary>A pair is written as the louder one and the difference, whose sign says which of the two is louder.</summary>
    static void Part(Span<float> louder, Span<float> difference)
    {
        // 5 and 2 become 5 and 3, 5 and -2 become 3 and 5, -5 and 2 become -5 and -3.
        for (int i = 0; i < louder.Length; i++)
        {
            float one = louder[i], by = difference[i], other = one > 0 ? one - Math.Abs(by) : one + Math.Abs(by);
            (louder[i], difference[i]) = by > 0 ? (one, other) : (other, one);
        }
    }

    static float[] Rise(int length)
    {
        var rise = new float[length];
        for (int i = 0; i < length; i++)
        {
            // The squares of the rise and of its mirror image have to add up to 1, or the overlap
            // would change the loudness. Length 2 gives about 0.228 and 0.974, so 0.052 + 0.948.
            double sin = Math.Sin(Math.PI / 2 * (i + 0.5) / length);
            rise[i] = (float)Math.Sin(Math.PI / 2 * sin * sin);
        }
        return rise;
    }
}
