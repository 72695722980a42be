/*
 * Reads the heads of a Vorbis sound once, in the constructor, and from then on only hands out its
 * packets. The parts of the last head follow one another without a length, so each has to be read
 * to its last bit and in this order: mappings pick from floors and residues, modes from mappings.
 * Block sizes, channel counts and mappings that VorbisDecoder isn't made for are refused here with
 * an InvalidDataException.
 */
namespace Kestro.Audio.Vorbis;

/// <summary>A packed piece of sound with everything that is needed to unpack it. Several decoders may read it at once.</summary>
sealed class VorbisFile
{
    const int Heads = 3, MostChannels = 2;

    /// <param name="Louder">One channel of a pair that is written as what both share and how they differ; -1 without pairs.</param>
    internal sealed record Mapping(bool IsPaired, int Louder, Floor Floor, Residue Residue);

    internal readonly record struct Mode(bool IsLong, Mapping Mapping);

    readonly OggPackets packets;

    /// <param name="file">Belongs to this object from now on.</param>
    public VorbisFile(byte[] file)
    {
        packets = new OggPackets(file);
        if (packets.Count <= Heads) throw new InvalidDataException("An OGG file without sound");

        var head = Open(0, kind: 1);
        int version = head.Read(32);
        (Channels, SampleRate) = (head.Read(8), head.Read(32));
        head.Skip(3 * 32);
        (ShortBlock, LongBlock) = (1 << head.Read(4), 1 << head.Read(4));
        // Both exponents have 4 bits, of which 6 to 13 are let through: 8 and 11 make blocks of
        // 256 and 2048.
        if (version != 0 || Channels is < 1 or > MostChannels || ShortBlock < 64 || LongBlock < ShortBlock || LongBlock > 8192)
            throw new InvalidDataException("An OGG file of an unknown kind, or with more than two channels");
        Frames = checked((int)packets.Frames);
        if (Frames == 0) throw new InvalidDataException("An OGG file without sound");

        // Packet 1 is passed over, as nothing here needs it.
        head = Open(2, kind: 5);
        var books = ReadAll(ref head, 8, (ref reader) => new Codebook(ref reader));
        // The values are dropped, but have to be read to get to the floors.
        ReadAll(ref head, 6, (ref reader) => reader.Read(16));
        var floors = ReadAll(ref head, 6, (ref reader) => new Floor(ref reader, books));
        var residues = ReadAll(ref head, 6, (ref reader) => new Residue(ref reader, books));
        var mappings = ReadAll(ref head, 6, (ref reader) => ReadMapping(ref reader, floors, residues));
        Modes = ReadAll(ref head, 6, (ref reader) =>
        {
            bool isLong = reader.ReadFlag();
            reader.Skip(2 * 16);
            return new Mode(isLong, mappings[reader.Read(8)]);
        });
        if (!head.ReadFlag() || head.IsOver) throw new InvalidDataException("The head of an OGG file is incomplete");
    }

    /// <summary>
    /// A Func can't take its argument by ref, and each part has to read on where the last one
    /// stopped.
    /// </summary>
    delegate T Reading<out T>(ref BitReader head);

    public int Channels { get; }
    public int SampleRate { get; }
    public int Frames { get; }
    public int ShortBlock { get; }
    public int LongBlock { get; }
    public Mode[] Modes { get; }

    /// <summary>How many packets of sound there are.</summary>
    public int Count => packets.Count - Heads;

    public BitReader this[int packet] => packets[Heads + packet];

    BitReader Open(int packet, int kind)
    {
        var head = packets[packet];
        if (head.Read(8) != kind) throw new InvalidDataException("Not a sound in the Vorbis format");
        head.Skip(8 * "vorbis".Length);
        return head;
    }

    static T[] ReadAll<T>(ref BitReader head, int countBits, Reading<T> read)
    {
        // The count is written less one: 6 bits stand for 1 to 64, so there is at least one of
        // everything.
        var all = new T[head.Read(countBits) + 1];
        foreach (ref var one in all.AsSpan()) one = read(ref head);
        return all;
    }

    Mapping ReadMapping(ref BitReader head, Floor[] floors, Residue[] residues)
    {
        // If the 16 bits aren't 0, the flag stays unread and what follows is out of step, but then
        // it is refused below anyway.
        bool isSupported = head.Read(16) == 0 && !head.ReadFlag();
        // Without a pair louder stays 0, which is also a channel, so IsPaired has to be asked
        // first.
        int pairs = head.ReadFlag() ? head.Read(8) + 1 : 0, channelBits = Codebook.BitsFor(Channels - 1), louder = 0;
        for (int i = 0; i < pairs; i++)
        {
            louder = head.Read(channelBits);
            // A pair needs two different channels, since the decoder takes 1 - Louder for the
            // other one.
            isSupported &= head.Read(channelBits) != louder;
        }
        if (!isSupported || pairs > 1 || head.Read(2) != 0) throw new InvalidDataException("The channels of an OGG file are mapped in an unknown way");
        head.Skip(8);
        return new(pairs == 1, louder, floors[head.Read(8)], residues[head.Read(8)]);
    }
}
