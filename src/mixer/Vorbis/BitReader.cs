using System.Buffers.Binary;

namespace Kestro.Audio.Vorbis;

/// <summary>Reads a packet bit by bit, the lowest of each byte first. After its end there are only zeros.</summary>
struct BitReader(byte[] data, int start, int end)
{
    readonly long limit = 8L * end;
    long position = 8L * start;

    /// <summary>More was read than there is.</summary>
    public readonly bool IsOver => position > limit;

    /// <summary>The next 32 bits, without going on.</summary>
    public readonly uint Peek()
    {
        long left = limit - position;
        if (left <= 0) return 0;
        int at = (int)(position >> 3);
        ulong bits;
        if (at + sizeof(ulong) <= data.Length) bits = BinaryPrimitives.ReadUInt64LittleEndian(data.AsSpan(at));
        else
        {
            bits = 0;
            for (int i = data.Length - 1; i >= at; i--) bits = (bits << 8) | data[i];
        }
        uint next = (uint)(bits >> (int)(position & 7));
        return left >= 32 ? next : next & ((1u << (int)left) - 1);
    }

    public void Skip(int bits) => position += bits;

    public int Read(int bits)
    {
        uint next = Peek();
        position += bits;
        return (int)(bits == 32 ? next : next & ((1u << bits) - 1));
    }

    public bool ReadFlag() => Read(1) == 1;

    /// <summary>A number in the format's own 32 bits: sign, exponent, mantissa.</summary>
    public float ReadFloat()
    {
        int bits = Read(32);
        double mantissa = bits & 0x1FFFFF;
        return (float)Math.ScaleB(bits < 0 ? -mantissa : mantissa, ((bits >> 21) & 0x3FF) - 788);
    }
}
