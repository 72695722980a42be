using Kestro.Core;

namespace Kestro.Server.Content;

/// <summary>What a rarity means for gear: a row of gear/rarities.csv.</summary>
/// <param name="Levels">The highest level.</param>
/// <param name="Growth">What each further level adds, as a share of the stats at level 1.</param>
/// <param name="Worth">How many times the points and coins of common gear a level takes.</param>
/// <param name="MergePoints">What gear of level 1 gives when it is merged away.</param>
/// <param name="LineRecovery">What a line of this rarity adds to its own recovery.</param>
/// <param name="LureRange">What a lure of this rarity adds to its own range.</param>
sealed record RarityRow(int Levels, float Growth, float Worth, int MergePoints, float LineRecovery, float LureRange)
{
    public static Dictionary<Rarity, RarityRow> Read(Draft draft)
    {
        var rarities = new Dictionary<Rarity, RarityRow>();
        foreach (var row in draft.Rows("gear/rarities.csv"))
            rarities[row.One<Rarity>("Rarity")] = new RarityRow(
                row.Whole("Levels"), row.Number("Growth"), row.Number("Worth"), row.Whole("MergePoints"), row.Number("LineRecovery"), row.Number("LureRange"));
        foreach (var missing in Enum.GetValues<Rarity>().Where(rarity => rarity != Rarity.None && !rarities.ContainsKey(rarity)))
        {
            draft.Mistakes.Add("gear/rarities.csv", $"there is no {missing}");
            rarities[missing] = new RarityRow(1, 0, 1, 0, 0, 0); // so that the rest can be read
        }
        return rarities;
    }
}
