namespace Kestro.Runtime.Gameplay;

/// <summary>Draws.</summary>
static class Chance
{
    public static float Between(this Random random, float from, float to) => from + (to - from) * random.NextSingle();

    /// <summary>An index by weights in percent. What they leave of 100 goes to the first one.</summary>
    public static int Pick<T>(Random random, IReadOnlyList<T> items, Func<T, int> weight)
    {
        int draw = random.Next(100), sum = 0;
        for (int i = 0; i < items.Count; i++)
            if (draw < (sum += weight(items[i]))) return i;
        return 0;
    }
}
