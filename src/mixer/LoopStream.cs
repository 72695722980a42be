using Kestro.Audio.Vorbis;

namespace Kestro.Audio;

/// <summary>
/// A long loop for one voice, pass after pass without an end. One thread decodes ahead, another one plays; neither waits for the other.
/// </summary>
internal sealed class LoopStream
{
    public const int Mask = Capacity - 1;
    private const int Capacity = 1 << 16; // 1.5 s

    private readonly VorbisDecoder _decoder;
    private readonly int _frames, _seam;
    private readonly short[] _first; // the loop's first frame
    private long _written, _ready, _played;
    private int _position; // in the pass that is being decoded

    public LoopStream(VorbisFile file)
    {
        _decoder = new VorbisDecoder(file);
        (_frames, _seam, _first) = (file.Frames, AudioClip.SeamOf(file.Frames), new short[file.Channels]);
        Samples = new short[Capacity * file.Channels];
    }

    /// <summary>The moments around the one that is played. A frame lies where <see cref="Mask"/> puts it.</summary>
    public short[] Samples { get; }

    /// <summary>The frame up to which the voice may read.</summary>
    public long Ready => Volatile.Read(ref _ready);

    /// <summary>The voice needs nothing before this frame any more.</summary>
    public void Release(long frame) => Volatile.Write(ref _played, frame);

    /// <summary>Decodes as far ahead as there is room.</summary>
    public void Fill()
    {
        while (_written + _decoder.MostFrames <= Volatile.Read(ref _played) + Capacity)
        {
            int frames = Math.Min(_decoder.Next(), _frames - _position);
            for (int channel = 0; channel < _first.Length; channel++) Write(channel, _decoder.Samples(channel)[..frames]);
            if (_position == 0 && frames > 0) Samples.AsSpan((int)(_written & Mask) * _first.Length, _first.Length).CopyTo(_first);
            _written += frames;
            _position += frames;
            if (_position == _frames)
            {
                AudioClip.CloseLoop(Samples, Mask, _written, _first, _seam);
                _position = 0;
                _decoder.Restart();
            }
            // The end of a pass is heard only after it has been made to meet the start.
            Volatile.Write(ref _ready, _written - Math.Max(0, _position - (_frames - _seam)));
        }
    }

    private void Write(int channel, ReadOnlySpan<float> samples)
    {
        for (int i = 0; i < samples.Length; i++)
            Samples[((int)(_written + i) & Mask) * _first.Length + channel] = (short)Math.Clamp(MathF.Round(samples[i] * 32768), short.MinValue, short.MaxValue);
    }
}
