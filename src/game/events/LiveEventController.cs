using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Events;

/// <summary>Keeps the session's live events up to date, and claims their milestones.</summary>
public sealed class LiveEventController(
    IEventSystem events, SessionData session, IProgressionSystem progression, IGameWorldService world, FtueGeneralModule tutorial, ZKServerTime time,
    IPushNotificationsSystem reminders, LeaderBoardController leaderBoards)
    : CompetitionController(events, session, progression, tutorial, time, reminders, leaderBoards, UnlockableFeatureType.LiveEvent, EventType.LiveEvent_Refreshing,
        EventType.LiveEvent_Fetched)
{
    static readonly TimeSpan LastDay = TimeSpan.FromDays(1);

    /// <summary>For whoever knows that the events have changed before the clock does.</summary>
    public Task FetchEventData() => Fetch();

    protected override async Task<IEnumerable<DateTime>?> Load()
    {
        if (await world.GetLiveEvents() is not { } answer) return null;
        Session.SetLiveEventResponseData(answer);
        foreach (var upcoming in answer.EventListUpcoming) Remind(NotificationType.EventUpcoming, upcoming.StartDate, upcoming.EventId, alsoIfPast: true);
        foreach (var running in answer.EventList)
        {
            Remind(NotificationType.EventOneReamingDays, running.EndDate - LastDay, running.EventId);
            // An event has one reminder of this kind: it is for the next fish, and the following one gets its turn when the list is read again.
            if (running.EventFishDatas.Where(fish => fish.FishSchedule.StartDate > Time.ServerTimeNow).MinBy(fish => fish.FishSchedule.StartDate) is { } next)
                Remind(NotificationType.TwoXFishing, next.FishSchedule.StartDate, running.EventId);
        }
        return answer.EventList.Select(running => running.EndDate).Concat(answer.EventListUpcoming.Select(upcoming => upcoming.StartDate));
    }

    /// <summary>Claims milestones of an event. Null if the server has refused.</summary>
    public async Task<RewardDto?> ClaimMilestoneReward(long eventId, List<int> milestoneIndexes)
    {
        if (await world.ClaimMilestoneReward(eventId, milestoneIndexes) is not { } claimed) return null;
        if (Session.EventResponseDTO?.EventList.Find(running => running.EventId == eventId) is { } claimedOf)
            claimedOf.MilestoneResponse.RewardProgressList = claimed.RewardProgressList;
        return claimed.Reward;
    }

    /// <summary>For whoever tests the game: the player's score in the running event.</summary>
    public async Task SetScore(long score)
    {
        if (await world.SetLiveEventScore(score) is { } answer) Session.UpdateEventScoreResponseItem(answer);
    }
}
