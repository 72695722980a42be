/*
 * Hands the game's live event requests to one LiveEvents built from the call, which holds all the
 * rules.
 */
using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Competitions;

/// <summary>Live events as the game asks for them.</summary>
[Microservice("GameWorldMicroService")]
sealed class EventRoutes
{
    readonly LiveEvents events;

    public EventRoutes(Call call)
    {
        events = new(call);
        // Tell and Acknowledge treat an event as ended only once this has moved it from Running to
        // Expired.
        events.Close();
    }

    public BackendResponse<EventResponse> GetLiveEvents() => events.Tell();

    public BackendResponse<MilestoneRewardClaimResponse> ClaimMilestoneReward(long eventId, List<int> milestoneIndexList) => events.Claim(eventId, milestoneIndexList);

    public BackendResponse<object> SetLiveEventPostExipryState(List<long> eventIdList)
    {
        events.Acknowledge(eventIdList);
        return new() { Result = new() };
    }

    /// <summary>
    /// Sets the total rather than adding; below 0 counts as 0, and a lower score locks no milestone
    /// again.
    /// </summary>
    [DevelopersOnly] public BackendResponse<EventScoreResponseItem> SetLiveEventScoreCheat(long score) => events.SetScore(score);
}
