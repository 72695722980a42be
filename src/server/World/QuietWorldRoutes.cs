/*
 * Gives the quest, event and season calls well-formed answers while there is no content behind
 * them. Lists of events and seasons come back as empty responses, whereas asking for a particular
 * journal or claiming a reward ends in Not_Found. Nothing is stored, and the two helpers at the
 * end supply the errors.
 */
using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.World;

/// <summary>Quest journals, live events and seasons before there are any. Each subject moves into a class of its own with its rules.</summary>
[Microservice("GameWorldMicroService")]
sealed class QuietWorldRoutes
{
    /// <summary>
    /// Reading the property is the check itself, and it runs before any route can. Removing it as
    /// an unused value would remove the check.
    /// </summary>
    public QuietWorldRoutes(Call call) => _ = call.Player; // for signed-in callers only, as everything here will be

    public BackendResponse<QuestJournalDto> GetQuestJournal(string journalId) => throw NoJournal();
    public BackendResponse<QuestJournalDto> GetQuestJournalForType(int journalTypeInt) => throw NoJournal();
    public BackendResponse<QuestJournalQP> GetPlayerQuestProgress(int journalTypeInt) => throw NoJournal();
    /// <summary>
    /// False tells the game that its progress wasn't kept, without failing the call.
    /// </summary>
    public bool SetPlayerQuestProgress(int journalTypeInt, string journalProgress) => false;
    public BackendResponse<NotificationListDto> ClaimQuestLastUnclaimedReward(int journalTypeInt) => throw NoJournal();

    /// <summary>There is nothing to draw quests from, so these have nothing to do.</summary>
    public void GenerateNextQuestsFromClient(int journalTypeInt) { }
    public void GenerateNextQuestDaily() { }
    public void GenerateNextQuestWeekly() { }
    public void StopScheduler(string jobId) { }
    [DevelopersOnly] public object AdminCall_GenerateNextQuestDaily() => throw NoJournal();
    [DevelopersOnly] public object AdminCall_GenerateNextQuest(int journalTypeInt) => throw NoJournal();

    public BackendResponse<EventResponse> GetLiveEvents() => new EventResponse();
    public BackendResponse<MilestoneRewardClaimResponse> ClaimMilestoneReward(long eventId, List<int> milestoneIndexList) => throw NoEvent();
    /// <summary>
    /// An empty list has nothing to mark and succeeds with an empty object. A list with any id,
    /// such as [7], fails, since no event can match it.
    /// </summary>
    public BackendResponse<object> SetLiveEventPostExipryState(List<long> eventIdList) => eventIdList.Count == 0 ? new() { Result = new() } : throw NoEvent();
    [DevelopersOnly] public BackendResponse<EventScoreResponseItem> SetLiveEventScoreCheat(long score) => throw NoEvent();
    public BackendResponse<LESeasonResponse> GetLESeasons() => new LESeasonResponse();
    public BackendResponse<object> SetLESeasonPostExipryState(List<long> seasonIdList) => seasonIdList.Count == 0 ? new() { Result = new() } : throw NoEvent();
    [DevelopersOnly]
    public string SetBotScore(string leaderboardId, int botCount, long minScore, long maxScore, string leaderboradType) => throw NoEvent();

    /// <summary>
    /// These build the exception and leave the throwing to the caller, so one helper fits routes of
    /// every return type.
    /// </summary>
    static BackendException NoJournal() => new("There is no such journal", ResponseStatusType.Not_Found);
    static BackendException NoEvent() => new("There is no such event", ResponseStatusType.Not_Found);
}
