/*
 * Derives pseudo-random numbers from grid coordinates and a seed alone, with no stored state, so a
 * pixel looks the same whichever thread paints it and in whatever order. Soft blends the hashes of
 * a cell's four corners; Strewn compares the points of the 3 by 3 cells around a position.
 */
using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>Repeatable randomness for markings.</summary>
public static class Noise
{
    public static float Hash(int x, int y, int seed = 0)
    {
        uint h = (uint)(x * 374761393 + y * 668265263 + seed * 362437);
        h = (h ^ h >> 13) * 1274126177;
        // Keeps 24 bits, which a float holds exactly, so the result reaches 0 but stays below 1.
        return ((h ^ h >> 16) & 0xffffff) / (float)0x1000000;
    }

    /// <summary>Soft noise, 0..1.</summary>
    public static float Soft(float x, float y, int seed = 0)
    {
        int i = (int)MathF.Floor(x), j = (int)MathF.Floor(y);
        float u = Ease.Step(0, 1, x - i), v = Ease.Step(0, 1, y - j);
        return Ease.Mix(Ease.Mix(Hash(i, j, seed), Hash(i + 1, j, seed), u), Ease.Mix(Hash(i, j + 1, seed), Hash(i + 1, j + 1, seed), u), v);
    }

    /// <summary>Distance to the nearest of points strewn one per cell, and that point's own random value.</summary>
    public static (float Distance, float Value) Strewn(float x, float y, float disorder, int seed = 0)
    {
        int i = (int)MathF.Floor(x), j = (int)MathF.Floor(y);
        float best = 9, value = 0;
        for (int a = i - 1; a <= i + 1; a++)
            for (int b = j - 1; b <= j + 1; b++)
            {
                // Even rows move a quarter cell back and odd rows a quarter forward, which breaks
                // up the square grid before disorder is added.
                float px = a + .5f + (b & 1) * .5f - .25f + (Hash(a, b, seed) - .5f) * disorder, py = b + .5f + (Hash(a, b, seed + 1) - .5f) * disorder;
                float distance = new Vector2(px - x, py - y).Length();
                if (distance < best) (best, value) = (distance, Hash(a, b, seed + 2));
            }
        return (best, value);
    }
}
