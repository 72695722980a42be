namespace Kestro.Audio.Vorbis;

/// <summary>
/// Turns frequencies into a block of sound that overlaps with its neighbours (the inverse MDCT). The cosines are folded into a Fourier transform of a
/// quarter of the block, which takes n log n steps.
/// </summary>
internal sealed class Mdct
{
    private readonly int _half, _quarter;
    private readonly float[] _turnCos, _turnSin; // before and after the transform
    private readonly float[] _stepCos, _stepSin; // within it: those of the step that joins pieces of n lie from n on
    private readonly int[] _place;

    public Mdct(int blockSize)
    {
        (_half, _quarter) = (blockSize / 2, blockSize / 4);
        _turnCos = new float[_quarter];
        _turnSin = new float[_quarter];
        _stepCos = new float[_quarter];
        _stepSin = new float[_quarter];
        _place = new int[_quarter];
        for (int i = 0; i < _quarter; i++)
        {
            (double sin, double cos) = Math.SinCos(-Math.PI * (i + 0.125) / _half);
            (_turnCos[i], _turnSin[i]) = ((float)cos, (float)sin);
            if (i > 0) _place[i] = _place[i / 2] / 2 + (i % 2) * _quarter / 2;
        }
        for (int piece = 1; piece < _quarter; piece *= 2)
            for (int i = 0; i < piece; i++)
            {
                (double sin, double cos) = Math.SinCos(-Math.PI * i / piece);
                (_stepCos[piece + i], _stepSin[piece + i]) = ((float)cos, (float)sin);
            }
    }

    /// <param name="frequencies">Half a block; lost afterwards.</param>
    /// <param name="work">Half a block of room.</param>
    public void Transform(Span<float> frequencies, Span<float> work, Span<float> block)
    {
        Span<float> real = work[.._quarter], imaginary = work[_quarter.._half];
        for (int i = 0; i < _quarter; i++)
        {
            float a = frequencies[2 * i], b = frequencies[_half - 1 - 2 * i], cos = _turnCos[i], sin = _turnSin[i];
            int place = _place[i];
            (real[place], imaginary[place]) = (a * cos - b * sin, a * sin + b * cos);
        }

        for (int piece = 1; piece < _quarter; piece *= 2)
        {
            ReadOnlySpan<float> cos = _stepCos.AsSpan(piece, piece), sin = _stepSin.AsSpan(piece, piece);
            for (int start = 0; start < _quarter; start += 2 * piece)
                Join(real.Slice(start, piece), imaginary.Slice(start, piece), real.Slice(start + piece, piece), imaginary.Slice(start + piece, piece), cos, sin);
        }

        Span<float> wave = frequencies;
        for (int i = 0; i < _quarter; i++)
        {
            float a = real[i], b = imaginary[i], cos = _turnCos[i], sin = _turnSin[i];
            (wave[2 * i], wave[_half - 1 - 2 * i]) = (a * cos - b * sin, -a * sin - b * cos);
        }

        // The block is this wave and its mirror images.
        wave[_quarter..].CopyTo(block);
        for (int i = 0; i < _half; i++) block[_quarter + i] = -wave[_half - 1 - i];
        for (int i = 0; i < _quarter; i++) block[_quarter + _half + i] = -wave[i];
    }

    private static void Join(Span<float> real, Span<float> imaginary, Span<float> otherReal, Span<float> otherImaginary, ReadOnlySpan<float> cos, ReadOnlySpan<float> sin)
    {
        for (int i = 0; i < real.Length; i++)
        {
            float a = otherReal[i] * cos[i] - otherImaginary[i] * sin[i], b = otherReal[i] * sin[i] + otherImaginary[i] * cos[i];
            (otherReal[i], otherImaginary[i]) = (real[i] - a, imaginary[i] - b);
            (real[i], imaginary[i]) = (real[i] + a, imaginary[i] + b);
        }
    }
}
