using Kestro.Audio.Vorbis;

namespace Kestro.Audio;

/// <summary>
/// A long loop for one voice, pass after pass without an end. One thread decodes ahead, another one plays; neither waits for the other.
/// </summary>
sealed class LoopStream
{
    public const int Mask = Capacity - 1;
    const int Capacity = 1 << 16; // 1.5 s

    readonly VorbisDecoder decoder;
    readonly int frames, seam;
    readonly short[] first; // the loop's first frame
    long written, ready, played;
    int position; // in the pass that is being decoded

    public LoopStream(VorbisFile file)
    {
        decoder = new VorbisDecoder(file);
        (frames, seam, first) = (file.Frames, AudioClip.SeamOf(file.Frames), new short[file.Channels]);
        Samples = new short[Capacity * file.Channels];
    }

    /// <summary>The moments around the one that is played. A frame lies where <see cref="Mask"/> puts it.</summary>
    public short[] Samples { get; }

    /// <summary>The frame up to which the voice may read.</summary>
    public long Ready => Volatile.Read(ref ready);

    /// <summary>The voice needs nothing before this frame any more.</summary>
    public void Release(long frame) => Volatile.Write(ref played, frame);

    /// <summary>Decodes as far ahead as there is room.</summary>
    public void Fill()
    {
        while (written + decoder.MostFrames <= Volatile.Read(ref played) + Capacity)
        {
            int decoded = Math.Min(decoder.Next(), frames - position);
            for (int channel = 0; channel < first.Length; channel++) Write(channel, decoder.Samples(channel)[..decoded]);
            if (position == 0 && decoded > 0) Samples.AsSpan((int)(written & Mask) * first.Length, first.Length).CopyTo(first);
            written += decoded;
            position += decoded;
            if (position == frames)
            {
                AudioClip.CloseLoop(Samples, Mask, written, first, seam);
                position = 0;
                decoder.Restart();
            }
            // The end of a pass is heard only after it has been made to meet the start.
            Volatile.Write(ref ready, written - Math.Max(0, position - (frames - seam)));
        }
    }

    void Write(int channel, ReadOnlySpan<float> samples)
    {
        for (int i = 0; i < samples.Length; i++)
            Samples[((int)(written + i) & Mask) * first.Length + channel] = (short)Math.Clamp(MathF.Round(samples[i] * 32768), short.MinValue, short.MaxValue);
    }
}
