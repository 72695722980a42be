namespace Kestro.LiveOpsContents;

/// <summary>Gear that is given away is of use at once, where that can be.</summary>
public static class GearGifts
{
    /// <summary>Of these pieces, the ones that a player of this level can use at once, or else soonest.</summary>
    public static List<ItemContent> UsableSoonest(IReadOnlyCollection<ItemContent> pieces, int level)
    {
        int LevelsToGo(ItemContent piece) => Math.Max(0, piece.UsableFrom - level);
        return [.. pieces.Where(piece => LevelsToGo(piece) == pieces.Min(LevelsToGo))];
    }
}
