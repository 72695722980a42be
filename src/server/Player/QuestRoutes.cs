using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Daily and weekly quests.</summary>
[Microservice("PlayerMicroService")]
sealed class QuestRoutes(Call call)
{
    /// <summary>The quests of today or of this week. New ones are drawn when their time has come.</summary>
    public BackendResponse<QuestsDataResponse> GetQuestDataForType(int journalTypeInt)
    {
        var journal = Journal(journalTypeInt);
        journal.Spawn();
        return journal.ToDto();
    }

    /// <summary>Another quest in place of one, for a price or for an advertisement.</summary>
    public BackendResponse<QuestsDataResponse> RefreshQuestDataForTypeV2(int journalTypeInt, string questIdToRefresh, bool withAds)
    {
        var journal = Journal(journalTypeInt);
        journal.Reroll(questIdToRefresh, withAds);
        return journal.ToDto();
    }

    public BackendResponse<QuestsDataResponse> RefreshQuestDataForType(int journalTypeInt, string questIdToRefresh) =>
        RefreshQuestDataForTypeV2(journalTypeInt, questIdToRefresh, withAds: false);

    /// <summary>How far the player has come, as the game has counted it. The answer says what the server has taken of it, and where the streak stands.</summary>
    public BackendResponse<QuestsProgress> SetPlayerQuestsProgressWithStreak(int journalTypeInt, string questsProgress)
    {
        var journal = Journal(journalTypeInt);
        journal.Take(QuestJournal.Read(questsProgress));
        return journal.Progress;
    }

    public bool SetPlayerQuestsProgress(int journalTypeInt, string questsProgress) =>
        SetPlayerQuestsProgressWithStreak(journalTypeInt, questsProgress).IsCompletedSuccessfully();

    public BackendResponse<ProgressionSystemResponseDto> ClaimQuestRewardNew(int journalTypeInt, string questId) => Journal(journalTypeInt).Claim(questId);

    public BackendResponse<NotificationListDto> ClaimQuestReward(int journalTypeInt, string questId) =>
        Journal(journalTypeInt).Claim(questId).NotificationListDto;

    /// <summary>Pays what was finished in earlier days or weeks and never claimed.</summary>
    public BackendResponse<ProgressionSystemResponseDto> ClaimQuestsLastUnclaimedRewardNew(int journalTypeInt) => Journal(journalTypeInt).ClaimLeftBehind();

    public BackendResponse<NotificationListDto> ClaimQuestsLastUnclaimedReward(int journalTypeInt) =>
        Journal(journalTypeInt).ClaimLeftBehind().NotificationListDto;

    /// <summary>The player has seen how the streak has changed.</summary>
    public bool ResetQuestStreakNotification(int journalTypeInt)
    {
        var progress = Journal(journalTypeInt).Progress;
        progress.StreakCountPrev = progress.StreakCount;
        return true;
    }

    [DevelopersOnly]
    public bool ResetQuestRefreshAttempts(int journalTypeInt)
    {
        foreach (var quest in Journal(journalTypeInt).Progress.QuestQPList) quest.RefreshUsed = 0;
        return true;
    }

    /// <summary>Every quest may come again.</summary>
    [DevelopersOnly]
    public bool ClearQuestRefreshList(int journalTypeInt)
    {
        Journal(journalTypeInt).ForgetUsed();
        return true;
    }

    QuestJournal Journal(int type) => (QuestJournalType)type is QuestJournalType.Daily or QuestJournalType.Weekly
        ? new(call, (QuestJournalType)type)
        : throw new BackendException("There is no such journal", ResponseStatusType.Not_Found);
}
