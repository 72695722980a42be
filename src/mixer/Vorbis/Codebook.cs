using System.Buffers.Binary;

namespace Kestro.Audio.Vorbis;

/// <summary>Turns the codes of a packet into numbers, or into groups of them.</summary>
sealed class Codebook
{
    const int FastBits = 8, Marker = 0x564342;

    readonly int[] fast = new int[1 << FastBits]; // by the next bits: entry and length of the short codes
    readonly uint[] codes; // the long ones: first bit highest, in order
    readonly int[] entries; // what they stand for, in the same form as above
    readonly float[] groups = [];

    public Codebook(ref BitReader header)
    {
        if (header.Read(24) != Marker) throw new InvalidDataException("A codebook is missing");
        Dimensions = header.Read(16);
        byte[] lengths = ReadLengths(ref header);
        (codes, entries) = Assign(lengths);
        int kind = header.Read(4);
        if (kind > 0) groups = ReadGroups(ref header, kind, lengths.Length);
    }

    /// <summary>How many numbers form a group.</summary>
    public int Dimensions { get; }

    public bool HasGroups => groups.Length > 0;

    /// <returns>The entry that the next code stands for; -1 at the end of the packet.</returns>
    public int Decode(ref BitReader packet)
    {
        uint bits = packet.Peek();
        int found = fast[bits & ((1 << FastBits) - 1)];
        if (found == 0) found = FindLong(Reverse(bits));
        packet.Skip(found & 63);
        return found == 0 || packet.IsOver ? -1 : found >> 6;
    }

    /// <summary>Empty at the end of the packet.</summary>
    public ReadOnlySpan<float> DecodeGroup(ref BitReader packet)
    {
        int entry = Decode(ref packet);
        return entry < 0 ? default : groups.AsSpan(entry * Dimensions, Dimensions);
    }

    int FindLong(uint code)
    {
        int index = codes.AsSpan().BinarySearch(code);
        if (index < 0) index = ~index - 1;
        return index < 0 ? 0 : entries[index];
    }

    static byte[] ReadLengths(ref BitReader header)
    {
        var lengths = new byte[header.Read(24)];
        if (header.ReadFlag())
        {
            int length = header.Read(5) + 1;
            for (int entry = 0; entry < lengths.Length; length++)
            {
                int count = header.Read(BitsFor(lengths.Length - entry));
                if (length > 32 || count > lengths.Length - entry) throw new InvalidDataException("A codebook makes no sense");
                lengths.AsSpan(entry, count).Fill((byte)length);
                entry += count;
            }
            return lengths;
        }
        bool hasHoles = header.ReadFlag();
        foreach (ref byte length in lengths.AsSpan())
            if (!hasHoles || header.ReadFlag()) length = (byte)(header.Read(5) + 1);
        return lengths;
    }

    /// <summary>Every entry gets the lowest code of its length that is still free.</summary>
    (uint[] Codes, int[] Entries) Assign(byte[] lengths)
    {
        var free = new uint?[33]; // the free branch of each length; there is never more than one
        free[0] = 0;
        var longCodes = new SortedList<uint, int>();
        for (int entry = 0; entry < lengths.Length; entry++)
        {
            int length = lengths[entry], branch = length;
            if (length == 0) continue;
            while (branch >= 0 && free[branch] == null) branch--;
            if (branch < 0) throw new InvalidDataException("A codebook has more codes than there can be");
            uint code = free[branch]!.Value;
            free[branch] = null;
            for (int deeper = branch + 1; deeper <= length; deeper++) free[deeper] = code | (1u << (32 - deeper));
            int found = (entry << 6) | length;
            if (length > FastBits) longCodes.Add(code, found);
            else for (uint bits = Reverse(code); bits < fast.Length; bits += 1u << length) fast[bits] = found;
        }
        return ([.. longCodes.Keys], [.. longCodes.Values]);
    }

    float[] ReadGroups(ref BitReader header, int kind, int entryCount)
    {
        float lowest = header.ReadFloat(), step = header.ReadFloat();
        int bits = header.Read(4) + 1;
        bool addsUp = header.ReadFlag();
        int count = kind == 1 ? Root(entryCount, Dimensions) : entryCount * Dimensions;
        var values = new float[count];
        foreach (ref float value in values.AsSpan()) value = lowest + header.Read(bits) * step;
        var numbers = new float[entryCount * Dimensions];
        for (int entry = 0; entry < entryCount; entry++)
        {
            float last = 0;
            for (int i = 0, rest = entry; i < Dimensions; i++, rest /= count)
            {
                ref float number = ref numbers[entry * Dimensions + i];
                number = last + values[kind == 1 ? rest % count : entry * Dimensions + i];
                if (addsUp) last = number;
            }
        }
        return numbers;
    }

    /// <summary>The largest number whose power isn't above the value.</summary>
    static int Root(int value, int power)
    {
        int root = (int)Math.Pow(value, 1.0 / power);
        return Math.Pow(root + 1, power) <= value ? root + 1 : root;
    }

    /// <summary>How many bits a number up to this one takes.</summary>
    public static int BitsFor(int most) => 32 - int.LeadingZeroCount(most);

    static uint Reverse(uint bits)
    {
        bits = BinaryPrimitives.ReverseEndianness(bits);
        bits = ((bits >> 4) & 0x0F0F0F0F) | ((bits & 0x0F0F0F0F) << 4);
        bits = ((bits >> 2) & 0x33333333) | ((bits & 0x33333333) << 2);
        return ((bits >> 1) & 0x55555555) | ((bits & 0x55555555) << 1);
    }
}
