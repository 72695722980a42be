using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Server.Player;
using Kestro.Server.Requests;

namespace Kestro.Server.Competitions;

/// <summary>The caller's live events. One is always on for whoever has reached the level that opens them.</summary>
public sealed class LiveEvents
{
    /// <summary>
    /// In turn an event's fish are announced, and then count double. Together it takes ten hours, so that from day to day the windows come at another time
    /// of the day. The last one ends with the event.
    /// </summary>
    static readonly TimeSpan Window = TimeSpan.FromHours(5);

    /// <summary>For how long a result that the player has seen is still told.</summary>
    internal static readonly TimeSpan Remembered = TimeSpan.FromDays(14);

    readonly Call call;
    readonly Boards boards;
    readonly EventPlan plan;
    readonly List<int> days;
    readonly List<EventProgressData> progress;

    public LiveEvents(Call call)
    {
        (this.call, boards, plan) = (call, new(call), call.Content.Plan);
        (days, progress) = (plan.EventDays(), call.Player.Get<LiveEventsProgressDto>().EventProgressList);
    }

    Turn Now => Calendar.At(days, call.Now);
    PlayerDataDto Player => call.Player.Get<PlayerDataDto>();

    public EventResponse Tell()
    {
        var answer = new EventResponse();
        if (days.Count == 0) return answer;
        var (now, mine) = (Now, Mine());
        var next = Calendar.At(days, now.End);
        answer.EventList.Add(Tell(now, mine == null ? Choose(now) : PartOf(now, mine), mine));
        answer.EventListUpcoming.Add(Tell(next, Choose(next), null));
        foreach (var past in progress.Where(past => past.EventState >= LiveEventState.Expired))
            if (Calendar.Find(days, past.Id) is { } turn) answer.EventListExpired.Add(Tell(turn, PartOf(turn, past), past));
        return answer;
    }

    EventResponseItem Tell(Turn turn, PlannedEvent part, EventProgressData? mine)
    {
        var milestones = MilestonesOf(turn, part);
        return new()
        {
            EventId = turn.Id, SubEventId = $"{part.Level}", StartDateTicks = turn.Start.Ticks, EndDateTicks = turn.End.Ticks,
            Title = part.Id, Description = part.Id + "_Descr", ImageName = part.Image, SpotId = part.SpotId, LeaderboardId = Board.OfEvent(turn.Id, $"{part.Level}"),
            CurrentScore = mine?.CurrentScore ?? 0, EventState = mine?.EventState ?? (turn.Start > call.Now ? LiveEventState.Upcoming : LiveEventState.Running),
            EventFishDatas = [.. Windows(turn, part)], RankRewardList = call.Content.PrizesAt(part.Level, "Event"),
            MilestoneResponse = new()
            {
                Id = milestones.Id, Title = milestones.Title, Description = milestones.Description, Milestones = milestones.Milestones,
                RewardProgressList = mine?.MilestoneProgress.RewardProgressList ?? NoneReached(milestones),
            },
        };
    }

    /// <summary>What the player plays for in the running event; null while events are closed to the player.</summary>
    public EventProgressData? Mine()
    {
        if (days.Count == 0 || !Player.UnlockedFeatures.Contains(nameof(UnlockableFeatureType.LiveEvent))) return null;
        var now = Now;
        if (progress.Find(mine => mine.Id == now.Id) is { } known)
        {
            known.EventState = LiveEventState.Running; // a clock that was ahead for a while has ended nothing
            return known;
        }
        // From now on it stays as it is, whatever level the player reaches before it ends.
        var part = Choose(now);
        var begun = new EventProgressData
        {
            Id = now.Id, SubEventId = $"{part.Level}", EventState = LiveEventState.Running, EndDateTicks = now.End.Ticks,
            MilestoneProgress = new() { Id = part.PrizesId(now.Round), RewardProgressList = NoneReached(MilestonesOf(now, part)) },
        };
        progress.Add(begun);
        return begun;
    }

    /// <summary>The event's part for the highest level that the player has reached, at a spot that is open to the player.</summary>
    PlannedEvent Choose(Turn turn)
    {
        var parts = plan.Parts(turn);
        return parts.FindLast(part => part.Level <= Player.Level && Player.UnlockedFeatures.Contains(part.SpotId)) ?? parts[0];
    }

    PlannedEvent PartOf(Turn turn, EventProgressData mine) => plan.Parts(turn) is var parts && parts.Find(part => $"{part.Level}" == mine.SubEventId) is { } part ? part : parts[0];

    MilestonesContent MilestonesOf(Turn turn, PlannedEvent part) => call.Catalogue.Get<MilestonesContent>(ContentIdFinder.Milestones(part.PrizesId(turn.Round)));

    static List<MilestoneRewardProgress> NoneReached(MilestonesContent milestones) =>
        [.. milestones.Milestones.Select(milestone => new MilestoneRewardProgress { Index = milestone.Index })];

    // ---- fish

    static IEnumerable<EventFishData> Windows(Turn turn, PlannedEvent part)
    {
        int count = (int)Math.Ceiling((turn.End - turn.Start) / (Window * 2));
        for (int i = count - 1; i >= 0; i--)
        {
            var opens = turn.End - Window - Window * 2 * i;
            var fish = part.Fish[(count - 1 - i) % part.Fish.Length];
            yield return new()
            {
                FishFamily = fish, SilhouetteSchedule = Between(opens - Window, opens, $"Silhouette_{(int)fish}"), FishSchedule = Between(opens, opens + Window, $"{(int)fish}"),
            };
        }

        EventFishScheduleData Between(DateTime from, DateTime to, string banner) =>
            new() { StartDateTicks = Math.Max(from.Ticks, turn.Start.Ticks), EndDateTicks = Math.Max(to.Ticks, turn.Start.Ticks), BannerImage = banner };
    }

    /// <summary>The fish that counts double now at a spot; null if none does.</summary>
    public FishFamilyType? FishOfTheHour(string spotId)
    {
        if (Mine() is not { } mine || PartOf(Now, mine) is not { } part || part.SpotId != spotId) return null;
        return Windows(Now, part).FirstOrDefault(window => window.FishSchedule.StartDateTicks <= call.Now.Ticks && call.Now.Ticks < window.FishSchedule.EndDateTicks)?.FishFamily;
    }

    // ---- scores

    /// <summary>Adds a catch to the event at its spot. Null if there is none.</summary>
    public EventScoreResponseItem? Add(string spotId, int score, float multiplier)
    {
        if (Mine() is not { } mine || PartOf(Now, mine).SpotId != spotId) return null;
        Set(mine, mine.CurrentScore + score);
        return Answer(mine, multiplier);
    }

    public EventScoreResponseItem SetScore(long score)
    {
        var mine = Mine() ?? throw NoEvent();
        Set(mine, Math.Max(0, score));
        return Answer(mine, 1);
    }

    static EventScoreResponseItem Answer(EventProgressData mine, float multiplier) =>
        new(mine.Id, mine.SubEventId) { CurrentScore = mine.CurrentScore, ScoreMultiplier = multiplier, RewardProgressList = mine.MilestoneProgress.RewardProgressList };

    void Set(EventProgressData mine, long score)
    {
        mine.CurrentScore = score;
        boards.SetScore(Board.OfEvent(mine.Id, mine.SubEventId), score);
        foreach (var milestone in MilestonesOf(Now, PartOf(Now, mine)).Milestones)
            if (milestone.Score <= score
                && mine.MilestoneProgress.RewardProgressList.Find(reward => reward.Index == milestone.Index) is { BasicRewardStats: MilestoneRewardState.Lock } reached)
                reached.BasicRewardStats = MilestoneRewardState.Unlock;
    }

    /// <summary>Pays milestones that are reached and not yet paid.</summary>
    public MilestoneRewardClaimResponse Claim(long eventId, List<int> indexes)
    {
        var mine = Mine() is { } running && running.Id == eventId ? running : throw NoEvent();
        var reward = TakeReached(mine, Now, indexes);
        if (indexes.Count == 0 || !reward.HasAnyReward()) throw new BackendException("There is nothing to claim", ResponseStatusType.Invalid_Operation);
        foreach (var box in Rewards.Give(call, reward)) reward.MergeReward(box.RewardDto);
        return new()
        {
            RewardProgressList = mine.MilestoneProgress.RewardProgressList, Reward = reward, Player = call.Rules().ToDto(), NotificationListDto = Badges.Of(call.Player),
        };
    }

    /// <summary>All that these milestones pay together; from now on they count as claimed.</summary>
    RewardDto TakeReached(EventProgressData mine, Turn turn, IEnumerable<int> indexes)
    {
        var all = new RewardDto();
        var milestones = MilestonesOf(turn, PartOf(turn, mine)).Milestones;
        foreach (int index in indexes.Distinct())
        {
            if (mine.MilestoneProgress.RewardProgressList.Find(reward => reward.Index == index) is not { BasicRewardStats: MilestoneRewardState.Unlock } reached) continue;
            reached.BasicRewardStats = MilestoneRewardState.Claimed;
            if (milestones.Find(milestone => milestone.Index == index) is { } milestone) all.MergeReward(milestone.BasicReward);
        }
        return all;
    }

    // ---- ends

    /// <summary>Pays whatever has ended since, once, into the inbox: the final rank, and milestones that nobody has claimed.</summary>
    public void Close()
    {
        var letters = new Letters(call);
        foreach (var ended in progress.Where(mine => mine.EventState == LiveEventState.Running && mine.EndDateTicks <= call.Now.Ticks))
        {
            ended.EventState = LiveEventState.Expired;
            if (ended.CurrentScore == 0 || Calendar.Find(days, ended.Id) is not { } turn) continue;
            var part = PartOf(turn, ended);
            if (boards.Find(Board.OfEvent(ended.Id, ended.SubEventId), call.Player.Id) is { } entry)
                letters.SendPrize(ContestLetters.OfRank(ended.Id, part.Id, entry.Rank, RankRewardDto.Find(call.Content.PrizesAt(part.Level, "Event"), entry.Rank)));
            var unclaimed = TakeReached(ended, turn, ended.MilestoneProgress.RewardProgressList.Select(reward => reward.Index));
            if (!unclaimed.HasAnyReward()) continue;
            var letter = ContestLetters.OfMilestones(ended.Id, part.Id, unclaimed);
            if (letters.Send(letter)) continue;
            letter.Id += $"_{ended.CurrentScore}"; // the clock was ahead for a while, and the event went on after its first end
            letters.Send(letter);
        }
        // Where the player only looked on, there is no result. What has been seen is kept for a while, so that the game hears of it once more.
        progress.RemoveAll(past => past.EventState == LiveEventState.Expired && past.CurrentScore == 0
            || past.EventState == LiveEventState.ExpiryAcknowledged && past.EndDateTicks < (call.Now - Remembered).Ticks);
    }

    /// <summary>The player has seen how these have ended.</summary>
    public void Acknowledge(List<long> ids)
    {
        foreach (long id in ids.Distinct())
            (progress.Find(past => past.Id == id && past.EventState >= LiveEventState.Expired) ?? throw NoEvent()).EventState = LiveEventState.ExpiryAcknowledged;
    }

    static BackendException NoEvent() => new("There is no such event", ResponseStatusType.Not_Found);
}
