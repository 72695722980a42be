/*
 * Checks the pages one by one and closes the gaps that their headers leave, so that each packet
 * lies in one piece at the front of the same array. The constructor does all of this; afterwards
 * the indexer only hands out a new BitReader between two neighbouring ends.
 */
using System.Buffers.Binary;

namespace Kestro.Audio.Vorbis;

/// <summary>The packets of an OGG file, without the pages that carried them. A file with a damaged page is refused as a whole.</summary>
sealed class OggPackets
{
    const int HeaderSize = 27, ChecksumAt = 22;
    const uint Polynomial = 0x04C11DB7;

    static readonly uint[] Remainders = [.. Enumerable.Range(0, 256).Select(Remainder)];

    readonly byte[] file;
    readonly List<int> ends = [0];

    /// <param name="file">Belongs to the packets from now on: they are moved together in it.</param>
    public OggPackets(byte[] file)
    {
        this.file = file;
        int read = 0, written = 0;
        while (read < file.Length)
        {
            var page = file.AsSpan(read);
            if (page.Length < HeaderSize || !page.StartsWith("OggS"u8)) throw new InvalidDataException("Not an OGG file, or damaged");
            int bodyAt = HeaderSize + page[HeaderSize - 1], size = bodyAt;
            if (page.Length >= bodyAt) foreach (byte part in page[HeaderSize..bodyAt]) size += part;
            if (page.Length < size || !IsWhole(page[..size])) throw new InvalidDataException("A page of the OGG file is damaged");

            long frames = BinaryPrimitives.ReadInt64LittleEndian(page[6..]);
            // The last positive position wins; a page on which no packet ends has -1.
            if (frames > 0) Frames = frames;
            foreach (byte part in page[HeaderSize..bodyAt])
            {
                written += part;
                // A length of 255 means that the packet goes on, perhaps on the next page: 600 is
                // 255, 255, 90, and 510 needs a closing 0.
                if (part < byte.MaxValue) ends.Add(written);
            }
            // Only after the lengths were read, as the body may overwrite its own header. It never
            // reaches the next page, because written stays behind read.
            page[bodyAt..size].CopyTo(file.AsSpan(written - (size - bodyAt)));
            read += size;
        }
    }

    public int Count => ends.Count - 1;

    /// <summary>How long the sound is.</summary>
    public long Frames { get; }

    public BitReader this[int index] => new(file, ends[index], ends[index + 1]);

    static bool IsWhole(Span<byte> page)
    {
        uint expected = BinaryPrimitives.ReadUInt32LittleEndian(page[ChecksumAt..]), actual = 0;
        // The checksum was computed with its own field at zero.
        page.Slice(ChecksumAt, sizeof(uint)).Clear();
        foreach (byte value in page) actual = (actual << 8) ^ Remainders[(actual >> 24) ^ value];
        return actual == expected;
    }

    static uint Remainder(int value)
    {
        uint rest = (uint)value << 24;
        for (int bit = 0; bit < 8; bit++) rest = (rest << 1) ^ (rest >> 31) * Polynomial;
        return rest;
    }
}
