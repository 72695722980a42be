using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.World;

/// <summary>The journals of stories, of which there are none yet. Daily and weekly quests have routes of their own.</summary>
[Microservice("GameWorldMicroService")]
sealed class StoryRoutes
{
    public StoryRoutes(Call call) => _ = call.Player; // for signed-in callers only

    public BackendResponse<QuestJournalDto> GetQuestJournal(string journalId) => throw NoJournal();
    public BackendResponse<QuestJournalDto> GetQuestJournalForType(int journalTypeInt) => throw NoJournal();
    public BackendResponse<QuestJournalQP> GetPlayerQuestProgress(int journalTypeInt) => throw NoJournal();
    public bool SetPlayerQuestProgress(int journalTypeInt, string journalProgress) => false;
    public BackendResponse<NotificationListDto> ClaimQuestLastUnclaimedReward(int journalTypeInt) => throw NoJournal();

    /// <summary>There is nothing to draw quests from, so these have nothing to do.</summary>
    public void GenerateNextQuestsFromClient(int journalTypeInt) { }
    public void GenerateNextQuestDaily() { }
    public void GenerateNextQuestWeekly() { }
    public void StopScheduler(string jobId) { }
    [DevelopersOnly] public object AdminCall_GenerateNextQuestDaily() => throw NoJournal();
    [DevelopersOnly] public object AdminCall_GenerateNextQuest(int journalTypeInt) => throw NoJournal();

    static BackendException NoJournal() => new("There is no such journal", ResponseStatusType.Not_Found);
}
