/*
 * Streams 16-bit stereo sound to disk behind a header whose sizes are known only at the end: the
 * constructor writes one for no samples, Add appends, and Dispose overwrites it with the true
 * count.
 */
using Kestro.Audio;

namespace Kestro.Play;

/// <summary>Writes what a player would hear into a WAV file.</summary>
sealed class Recording : IDisposable
{
    const int HeaderSize = 44, Channels = 2, SampleSize = 2;

    readonly BinaryWriter file;

    public Recording(string path)
    {
        file = new(File.Create(path));
        WriteHeader(samples: 0);
    }

    public void Add(float[] samples)
    {
        // A sample of 1.5 would be 49150 and is held at 32767.
        foreach (float sample in samples) file.Write((short)Math.Clamp(sample * 32767, short.MinValue, short.MaxValue));
    }

    public void Dispose()
    {
        // Counts single values, not pairs: 400 bytes of sound are 200 samples.
        int samples = (int)((file.BaseStream.Length - HeaderSize) / SampleSize);
        file.Seek(0, SeekOrigin.Begin);
        WriteHeader(samples);
        file.Dispose();
    }

    void WriteHeader(int samples)
    {
        file.Write("RIFF"u8);
        // The file's length without its first 8 bytes, so 36 when there are no samples.
        file.Write(HeaderSize - 8 + samples * SampleSize);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)Channels);
        file.Write(AudioMixer.SampleRate);
        file.Write(AudioMixer.SampleRate * Channels * SampleSize);
        file.Write((short)(Channels * SampleSize));
        file.Write((short)(SampleSize * 8));
        file.Write("data"u8);
        file.Write(samples * SampleSize);
    }
}
