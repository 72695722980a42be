/*
 * Checks what SeasonCycle.Of makes of experience beyond the last level: the next level that pays,
 * the rewards that are ready and the progress towards the next one.
 */
using Kestro.Core;
using Kestro.Runtime.Pass;
using Xunit;

namespace Kestro.Tests.Home;

public class SeasonCycleTests
{
    /// <summary>A pass of 50 levels with 10,000 of experience; then each level takes 500, and every fifth pays.</summary>
    [Theory]
    [InlineData(10_000, 0, 55, 0, 0)]
    [InlineData(13_600, 0, 55, 1, 1)]
    [InlineData(13_600, 55, 60, 0, 0.44)]
    [InlineData(15_000, 0, 55, 2, 1)]
    [InlineData(4_000, 0, 55, 0, 0)]
    public void After_the_last_level_one_reward_comes_again_and_again(int xp, int collected, int next, int ready, float progress)
    {
        var season = new SeasonDto
        {
            Levels = [new() { Level = 1 }, .. Enumerable.Range(2, 49).Select(level => new SeasonLevelDto { Level = level, RequiredTotalXP = level * 200 })],
        };
        (season.MaxLevel.RequiredXP, season.MaxLevel.LevelAmountReward) = (500, 5);
        var player = new PlayerSeasonDto { Xp = xp, RewardsCollected = [new() { Level = 50 }, new() { Level = collected }] };
        // 13,600 is 3,600 past level 50. A reward takes 5 * 500 = 2,500, so one is ready at 55.
        // Once 55 is collected, (3,600 - 2,500) / 2,500 = 0.44 of the way to 60 is done.
        var cycle = SeasonCycle.Of(season, player);
        Assert.Equal((next, ready), (cycle.Next, cycle.Ready));
        Assert.Equal(progress, cycle.Progress, 0.001);
    }
}
