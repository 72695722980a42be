using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>
/// A week of presents for coming back. A day begins at the player's own midnight, and counts once, whatever time zone the player moves to. Missed days
/// use up the week's breaks; when there are none left, a new week begins. What a week leaves uncollected waits as last week's rewards.
/// </summary>
[Microservice("PlayerMicroService")]
sealed class DailyLoginRoutes(Call call)
{
    const int DaysOfWeek = 7;

    readonly PlayerData player = call.Rules();
    readonly LatestLogin latest = call.Player.Get<LatestLogin>();

    PlayerDailyLogin Week => player.DailyLogin;

    public BackendResponse<DailyLoginResponse> DailyLogin()
    {
        var now = new DateTimeOffset(call.Now);
        int today = call.Today(), breaks = call.Config<GlobalConfigsDto>("GlobalConfigs").DailyLoginSystem.MaxBreaks;
        RequireGifts(); // the game shows them next
        if (!latest.Taken.IsTaken(today))
        {
            int missed = latest.Taken.Latest == 0 ? 0 : today - latest.Taken.Latest - 1;
            latest.Taken.Take(today);
            if (Week.RestartNextDay || Week.BreaksUsed + missed > breaks) BeginNewWeek(now);
            else
            {
                Week.BreaksUsed += missed;
                Week.IncreaseStreak(now);
            }
            Week.RestartNextDay = Week.Streak >= DaysOfWeek;
        }
        return new DailyLoginResponse { PlayerDataDto = player.ToDto() };
    }

    /// <summary>All days of this week that were reached and not collected.</summary>
    public BackendResponse<CollectDailyLoginRewardsResponse> CollectDailyLoginRewards()
    {
        var due = Uncollected();
        var reward = Together(due);
        Week.RewardsCollected.AddRange(due.Select(day => day.Day));
        return Collect(reward);
    }

    public BackendResponse<CollectDailyLoginRewardsResponse> CollectLastWeekDailyLoginRewards()
    {
        var reward = Week.LastWeekRewards ?? new();
        Week.LastWeekRewards = null;
        return Collect(reward);
    }

    [DevelopersOnly]
    public void PlayerDailyLoginRemoveHours(int hours)
    {
        if (latest.Taken.Latest == 0 || hours is < 0 or > 1000) throw new BackendException("There is no such time to go back to", ResponseStatusType.Bad_Request);
        Week.LastLoginAt -= (long)TimeSpan.FromHours(hours).TotalMilliseconds;
        latest.Days = new() { Days = [call.DayOf(Week.LastLoginAtDate.UtcDateTime)] };
    }

    [DevelopersOnly]
    public void PlayerDailyLoginResetWeek() => BeginNewWeek(new(call.Now));

    void BeginNewWeek(DateTimeOffset now)
    {
        var left = Together(Uncollected());
        if (left.HasAnyReward()) Week.LastWeekRewards = (Week.LastWeekRewards ?? new()).MergeReward(left);
        Week.RestartWeek(call.Content.WeeksAt(player.Level), now, call.Random);
    }

    List<DailyLoginDayRewardsDto> Uncollected() =>
        RequireGifts().Rewards.FindAll(day => day.Day <= Week.Streak && !Week.RewardsCollected.Contains(day.Day));

    /// <summary>What this week gives. If designers have taken that away since it began, the week goes on with other gifts.</summary>
    DailyLoginRewardsContent RequireGifts()
    {
        if (Find() is { } gifts) return gifts;
        Week.DailyLoginRewardsId = call.Content.WeeksAt(player.Level)[0].Id;
        return Find()!;

        DailyLoginRewardsContent? Find() => call.Catalogue.Find<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards(Week.DailyLoginRewardsId));
    }

    static RewardDto Together(IEnumerable<DailyLoginDayRewardsDto> days) => days.Aggregate(new RewardDto(), (all, day) => all.MergeReward(new()
    {
        SC = day.SoftCurrency, HC = day.HardCurrency, Tickets = day.BookingTickets,
        RewardList = [.. Enumerable.Repeat(day.LureId, day.LureAmount), .. day.GearBoxId == "" ? Array.Empty<string>() : [day.GearBoxId]],
    }));

    /// <summary>The reward that is shown also lists what its boxes held.</summary>
    CollectDailyLoginRewardsResponse Collect(RewardDto reward)
    {
        var boxes = Rewards.Give(call, reward);
        foreach (var box in boxes) reward.MergeReward(box.RewardDto);
        return new()
        {
            HasCollectedRewards = reward.HasAnyReward(), Reward = reward, PlayerDataDto = player.ToDto(), NotificationListDto = Badges.Of(call.Player),
            GearboxReward = [.. boxes.Select(box => box.RewardDto)], GearboxIds = [.. boxes.Select(box => box.GearBoxId)],
        };
    }
}

/// <summary>The days that counted, by the player's calendar.</summary>
sealed class LatestLogin
{
    /// <summary>In older records: the latest one and no other; 0 for none.</summary>
    public int Day = 0;
    public DaysTaken? Days;

    public DaysTaken Taken => Days ??= new() { Days = Day > 0 ? [Day] : [] };
}
