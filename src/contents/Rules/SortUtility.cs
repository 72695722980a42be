namespace Kestro.LiveOpsContents;

/// <summary>A random pick by weight.</summary>
public static class SortUtility
{
    /// <summary>The same entries with each one's share of the whole weight.</summary>
    public static List<(T Item, float Ratio)> SetRatio<T>(IReadOnlyCollection<(T Item, float Weight)> frequencies)
    {
        float total = frequencies.Sum(entry => entry.Weight);
        return [.. frequencies.Select(entry => (entry.Item, entry.Weight / total))];
    }

    /// <summary>
    /// The first entry at which the sum of ratios reaches a random share. An entry without a ratio is never picked, unless none has one: then it is the first.
    /// </summary>
    public static T PickRandomItem<T>(IReadOnlyList<(T Item, float Ratio)> ratioList, Random random)
    {
        if (ratioList.Count == 0) throw new ArgumentException("There is nothing to pick from.", nameof(ratioList));
        double left = random.NextDouble();
        var picked = ratioList[0].Item;
        foreach (var (item, ratio) in ratioList)
        {
            if (!(ratio > 0)) continue;
            picked = item;
            left -= ratio;
            if (left <= 0) break;
        }
        return picked;
    }
}
