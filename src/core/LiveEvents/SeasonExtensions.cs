namespace Kestro.Core;

/// <summary>What levels of the season pass give, as one reward.</summary>
public static class SeasonExtensions
{
    /// <summary>The items stand in it by their content ids: "items.Rod.ID_Rod_0".</summary>
    public static RewardDto ToRewardDto(this SeasonLevelDto level) => new()
    {
        HC = level.HardCurrency, SC = level.SoftCurrency, Tickets = level.Tickets,
        RewardList =
        [
            .. level.CosmeticId == "" ? [] : (string[])[ContentIdFinder.Cosmetic(level.CosmeticType, level.CosmeticId)],
            .. level.GearId == "" ? [] : (string[])[ContentIdFinder.Equipment(level.GearId, level.GearType)],
            .. level.GearBoxId == "" ? [] : (string[])[ContentIdFinder.GearBox(level.GearBoxId)],
        ],
    };

    public static RewardDto ToRewardDto(this IEnumerable<SeasonLevelDto> levels) =>
        levels.Aggregate(new RewardDto { RewardList = [] }, (all, level) => all.MergeReward(level.ToRewardDto()));
}
