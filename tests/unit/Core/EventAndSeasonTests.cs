/*
 * Checks how stored season and event data turn into what a player sees: the state at a given time,
 * the level for an amount of experience, the leading reward of a level, and quest dates. Some
 * getters also write to their object, so the tests look at the stored value after the call.
 */
using Kestro.Core;
using Xunit;
using Reward = Kestro.Core.SeasonLevelDto.SeasonRewardType;

namespace Kestro.Tests.Core;

public class EventAndSeasonTests
{
    /// <summary>
    /// The end tick still belongs to the event: 200 is Running, 201 is Expired. Running is computed
    /// but not stored, while Expired is written back. An acknowledged expiry wins over the clock,
    /// even at 99, before the start.
    /// </summary>
    [Theory]
    [InlineData(99, LiveEventState.Upcoming, LiveEventState.Upcoming, LiveEventState.Upcoming)]
    [InlineData(200, LiveEventState.Upcoming, LiveEventState.Running, LiveEventState.Upcoming)]
    [InlineData(201, LiveEventState.Upcoming, LiveEventState.Expired, LiveEventState.Expired)]
    [InlineData(99, LiveEventState.ExpiryAcknowledged, LiveEventState.ExpiryAcknowledged, LiveEventState.ExpiryAcknowledged)]
    public void An_event_that_is_over_stays_over(long now, LiveEventState stored, LiveEventState state, LiveEventState storedAfter)
    {
        var item = new EventResponseItem { StartDateTicks = 100, EndDateTicks = 200, EventState = stored };
        var season = new LESeasonResponseItem { StartDateTicks = 100, EndDateTicks = 200, SeasonState = stored };
        // Tuple items are evaluated from left to right, so the stored state is read after the
        // getter had its chance to change it.
        Assert.Equal((state, storedAfter), (item.GetLiveEventState(now), item.EventState));
        Assert.Equal((state, storedAfter), (season.GetSeasonState(now), season.SeasonState));
    }

    /// <summary>
    /// Levels 2 and 3 begin at totals of 100 and 250. Past the list each further level costs the
    /// 100 of MaxLevel, so level 4 begins at 350 and level 5 at 450. Negative experience still
    /// gives level 1.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(99, 1)]
    [InlineData(100, 2)]
    [InlineData(249, 2)]
    [InlineData(349, 3)]
    [InlineData(420, 4)]
    [InlineData(450, 5)]
    [InlineData(-5, 1)]
    public void Experience_gives_the_level_of_the_pass(int xp, int level)
    {
        var season = new SeasonDto
        {
            Levels = [new() { Level = 1 }, new() { Level = 2, RequiredTotalXP = 100 }, new() { Level = 3, RequiredTotalXP = 250 }],
            MaxLevel = new() { RequiredXP = 100 },
        };
        Assert.Equal(level, new PlayerSeasonDto { Xp = xp }.GetLevel(season));
    }

    /// <summary>
    /// The rows pin rank and count together. Tickets and hard currency count as one reward, a box
    /// outranks currency, and gear or a cosmetic outranks a box.
    /// </summary>
    public static TheoryData<SeasonLevelDto, Reward, int> Levels => new()
    {
        { new(), Reward.Empty, 0 },
        { new() { Tickets = 1, HardCurrency = 5 }, Reward.Currency, 1 },
        { new() { GearBoxId = "b", SoftCurrency = 1 }, Reward.Box, 2 },
        { new() { GearId = "g", GearBoxId = "b" }, Reward.Gear, 2 },
        { new() { GearId = "g", GearType = GearType.Consumable }, Reward.Consumable, 1 },
        { new() { CosmeticId = "c", GearBoxId = "b" }, Reward.Cosmetic, 2 },
    };

    [Theory, MemberData(nameof(Levels))]
    public void A_level_is_shown_by_its_best_reward(SeasonLevelDto level, Reward type, int count) =>
        Assert.Equal((type, count), (level.GetRewardType(), level.GetNumberOfRewards()));

    /// <summary>
    /// A text without an offset is taken as UTC; one with +02:00 is converted, so 10 o'clock
    /// becomes 8.
    /// </summary>
    [Theory]
    [InlineData("2026-03-01T10:00:00", 10)]
    [InlineData("2026-03-01T10:00:00Z", 10)]
    [InlineData("2026-03-01T10:00:00+02:00", 8)]
    public void Dates_are_read_in_universal_time(string text, int hour)
    {
        var journal = new QuestJournalDto { Id = "j", StartDate = text };
        Assert.Equal(new DateTime(2026, 3, 1, hour, 0, 0, DateTimeKind.Utc), journal.StartDateTime);
        // A missing end date reads as zero ticks and doesn't throw.
        Assert.Equal(0, journal.EndDateTime.Ticks);

        var progress = new QuestJournalQP { LineProgress = [new()], LastUnclaimedRewards = new() { XP = 3 } };
        // Without a journal the call leaves the line progress alone.
        progress.StartNewProgress(null, 2);
        Assert.Single(progress.LineProgress);
        progress.StartNewProgress(journal, 2);
        // The new journal replaces id, start and level and empties the line progress, but rewards
        // not yet claimed must survive the change.
        Assert.Equal(("j", journal.StartDateTime.Ticks, 2, 3), (progress.Id, progress.StartDateTicks, progress.Difficult_Level, progress.LastUnclaimedRewards.XP));
        Assert.Empty(progress.LineProgress);
    }
}
