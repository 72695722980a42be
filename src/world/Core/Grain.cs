using System.Numerics;

namespace Kestro.World;

/// <summary>A repeating, uneven grid of cells.</summary>
sealed class Grain
{
    readonly int cells;
    /// <summary>Of each cell, from 0 to 1: where its middle lies, its tone, and from which side it is lit.</summary>
    readonly Vector4[] chances;

    public Grain(int cells, int seed)
    {
        this.cells = cells;
        float Chance(int cell, int kind) => Paint.Noise(cell / cells, cell % cells, seed * 5 + kind) * .5f + .5f;
        chances = [.. Enumerable.Range(0, cells * cells).Select(cell => new Vector4(Chance(cell, 0), Chance(cell, 1), Chance(cell, 2), Chance(cell, 3)))];
    }

    /// <summary>The cell in which a point lies.</summary>
    /// <returns>1 in its middle and 0 at its border, the cell's own tone, and how far the point is on its lit side, mostly the upper one</returns>
    public (float Middle, float Tone, float Lit) At(float u, float v)
    {
        float x = u * cells, y = v * cells, nearest = 9, second = 9, tone = 0, lit = 0;
        for (int i = (int)x - 1; i <= (int)x + 1; i++)
            for (int k = (int)y - 1; k <= (int)y + 1; k++)
            {
                var chance = chances[(i + cells) % cells * cells + (k + cells) % cells];
                float dx = x - i - .15f - .7f * chance.X, dy = y - k - .15f - .7f * chance.Y, distance = MathF.Sqrt(dx * dx + dy * dy);
                if (distance < nearest)
                {
                    (nearest, second) = (distance, nearest);
                    tone = chance.Z;
                    lit = dx * (chance.W * 2 - 1) - dy * .6f;
                }
                else if (distance < second) second = distance;
            }
        return (Math.Clamp((second - nearest) * 1.6f, 0, 1), tone, lit);
    }
}
