namespace Kestro.Audio.Vorbis;

/// <summary>
/// Turns frequencies into a block of sound that overlaps with its neighbours (the inverse MDCT). The cosines are folded into a Fourier transform of a
/// quarter of the block, which takes n log n steps.
/// </summary>
sealed class Mdct
{
    readonly int half, quarter;
    readonly float[] turnCos, turnSin; // before and after the transform
    readonly float[] stepCos, stepSin; // within it: those of the step that joins pieces of n lie from n on
    readonly int[] places;

    public Mdct(int blockSize)
    {
        (half, quarter) = (blockSize / 2, blockSize / 4);
        turnCos = new float[quarter];
        turnSin = new float[quarter];
        stepCos = new float[quarter];
        stepSin = new float[quarter];
        places = new int[quarter];
        for (int i = 0; i < quarter; i++)
        {
            var (sin, cos) = Math.SinCos(-Math.PI * (i + 0.125) / half);
            (turnCos[i], turnSin[i]) = ((float)cos, (float)sin);
            if (i > 0) places[i] = places[i / 2] / 2 + (i % 2) * quarter / 2;
        }
        for (int piece = 1; piece < quarter; piece *= 2)
            for (int i = 0; i < piece; i++)
            {
                var (sin, cos) = Math.SinCos(-Math.PI * i / piece);
                (stepCos[piece + i], stepSin[piece + i]) = ((float)cos, (float)sin);
            }
    }

    /// <param name="frequencies">Half a block; lost afterwards.</param>
    /// <param name="work">Half a block of room.</param>
    public void Transform(Span<float> frequencies, Span<float> work, Span<float> block)
    {
        Span<float> real = work[..quarter], imaginary = work[quarter..half];
        for (int i = 0; i < quarter; i++)
        {
            float a = frequencies[2 * i], b = frequencies[half - 1 - 2 * i], cos = turnCos[i], sin = turnSin[i];
            int place = places[i];
            (real[place], imaginary[place]) = (a * cos - b * sin, a * sin + b * cos);
        }

        for (int piece = 1; piece < quarter; piece *= 2)
        {
            ReadOnlySpan<float> cos = stepCos.AsSpan(piece, piece), sin = stepSin.AsSpan(piece, piece);
            for (int start = 0; start < quarter; start += 2 * piece)
                Join(real.Slice(start, piece), imaginary.Slice(start, piece), real.Slice(start + piece, piece), imaginary.Slice(start + piece, piece), cos, sin);
        }

        var wave = frequencies;
        for (int i = 0; i < quarter; i++)
        {
            float a = real[i], b = imaginary[i], cos = turnCos[i], sin = turnSin[i];
            (wave[2 * i], wave[half - 1 - 2 * i]) = (a * cos - b * sin, -a * sin - b * cos);
        }

        // The block is this wave and its mirror images.
        wave[quarter..].CopyTo(block);
        for (int i = 0; i < half; i++) block[quarter + i] = -wave[half - 1 - i];
        for (int i = 0; i < quarter; i++) block[quarter + half + i] = -wave[i];
    }

    static void Join(Span<float> real, Span<float> imaginary, Span<float> otherReal, Span<float> otherImaginary, ReadOnlySpan<float> cos, ReadOnlySpan<float> sin)
    {
        for (int i = 0; i < real.Length; i++)
        {
            float a = otherReal[i] * cos[i] - otherImaginary[i] * sin[i], b = otherReal[i] * sin[i] + otherImaginary[i] * cos[i];
            (otherReal[i], otherImaginary[i]) = (real[i] - a, imaginary[i] - b);
            (real[i], imaginary[i]) = (real[i] + a, imaginary[i] + b);
        }
    }
}
