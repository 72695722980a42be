using Kestro.Core;

namespace Kestro.Runtime.Pass;

/// <summary>Where a player stands with the reward that comes again and again after the last level.</summary>
/// <param name="Next">the level at which it is due</param>
/// <param name="Ready">how many wait for the player</param>
/// <param name="Progress">0 to 1: the way from the one before to <paramref name="Next"/></param>
public readonly record struct SeasonCycle(int Next, int Ready, float Progress)
{
    public static SeasonCycle Of(SeasonDto season, PlayerSeasonDto player)
    {
        int last = season.Levels[^1].Level, step = season.MaxLevel.LevelAmountReward, reached = player.GetLevel(season);
        int collected = player.RewardsCollected.Select(reward => reward.Level).DefaultIfEmpty().Max();
        int begin = collected > last && step > 0 ? collected - (collected - last) % step : last;
        int from = season.GetRequiredXp(begin), to = season.GetRequiredXp(begin + step);
        return new(begin + step, step > 0 ? Math.Max(0, reached - begin) / step : 0, to > from ? Math.Clamp((player.Xp - from) / (float)(to - from), 0, 1) : 0);
    }
}
