/*
 * Collects what the player earns by playing: daily login, season pass levels, experience and
 * quests. Collecting goes through one of the two Tell overloads, chosen by the type of the answer,
 * which passes the news on to the game before the caller gets it. The experience routes, the quest
 * claims and RefreshQuestDataForType return the whole BackendResponse, so there the caller has to
 * check for success. Quest operations that answer yes or no go through Note, which logs a no.
 */
using Kestro.Core;

namespace Kestro.Backend.Services;

// What comes with time and skill: daily login, season pass, experience, quests.
public sealed partial class PlayerService
{
    public async Task<DailyLoginResponse> DailyLogin()
    {
        var login = await Ask(player => player.DailyLogin());
        // If the answer has no player record, DispatchUpdateEvent reads the player itself. The
        // inventory shown with him is the one last read.
        await DispatchUpdateEvent(login.PlayerDataDto);
        return login;
    }

    public async Task<CollectDailyLoginRewardsResponse> CollectDailyLoginRewards() => await Tell(await Ask(player => player.CollectDailyLoginRewards()));

    public async Task<CollectDailyLoginRewardsResponse> CollectLastWeekDailyLoginRewards() =>
        await Tell(await Ask(player => player.CollectLastWeekDailyLoginRewards()));

    public Task<GetCurrentSeasonResponse> GetCurrentSeason(bool quietly = false) => Ask(player => player.GetCurrentSeason(), quietly: quietly);

    public Task<GetBattlePassSeasonResponse> GetBattlePassSeason(string seasonId) => Ask(player => player.GetBattlePassSeason(seasonId));

    public async Task<CollectBattlePassRewardResponse> CollectBattlePassPreviousSeasonRewards() =>
        Tell(await Ask(player => player.CollectBattlePassPreviousSeasonRewards()));

    public async Task<CollectBattlePassRewardResponse> CollectBattlePassReward(int level) => Tell(await Ask(player => player.CollectBattlePassReward(level)));

    public async Task<CollectBattlePassRewardResponse> CollectAllBattlePassReward() => Tell(await Ask(player => player.CollectAllBattlePassReward()));

    public Task<BuyBattlePassPremiumResponse> BuyBattlePassPremium() => Ask(player => player.BuyBattlePassPremium());

    public Task<BuyBattlePassEliteResponse> BuyBattlePassElite() => Ask(player => player.BuyBattlePassElite());

    /// <summary>
    /// Here and in the next three nothing is dispatched: the caller gets the answer and has to act
    /// on it.
    /// </summary>
    public Task<BackendResponse<ProgressionSystemResponseDto>> AddRandomXp() => Send(player => player.AddRandomXp());

    public Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnUpgradeGear() => Send(player => player.AddXpOnUpgradeGear());

    public Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnCompleteQuests() => Send(player => player.AddXpOnCompleteQuests());

    public Task<BackendResponse<ProgressionSystemResponseDto>> ResetXpAndLevel() => Send(player => player.ResetXpAndLevel());

    public async Task<QuestsDataResponse?> GetQuestDataForType(QuestJournalType journalType, bool quietly = false)
    {
        // The cast sends the number of the enum member, so renumbering QuestJournalType would ask
        // for another journal. The other quest routes get it in the same way.
        var answer = await Send(player => player.GetQuestDataForType((int)journalType), quietly: quietly);
        if (!answer.IsCompletedSuccessfully()) Host.LogError($"GetQuestDataForType>>{journalType}>>{answer.ExceptionMsg}");
        // Handed on after a logged failure too, so callers must be ready for null.
        return answer.Result;
    }

    /// <summary>
    /// Unlike GetQuestDataForType it returns the whole answer, so the caller can see a failure and
    /// its ExceptionMsg, not only a missing result.
    /// </summary>
    public async Task<BackendResponse<QuestsDataResponse>> RefreshQuestDataForType(QuestJournalType journalType, string questId, bool withads)
    {
        Host.Log($"RefreshQuestDataForType>>{journalType}>>{questId}");
        var answer = await Send(player => player.RefreshQuestDataForTypeV2((int)journalType, questId, withads));
        if (!answer.IsCompletedSuccessfully()) Host.LogError($"RefreshQuestDataForType>>{journalType}>>{questId}>>{answer.ExceptionMsg}");
        return answer;
    }

    public Task<BackendResponse<ProgressionSystemResponseDto>> ClaimQuestReward(QuestJournalType journalType, string questId) =>
        Send(player => player.ClaimQuestRewardNew((int)journalType, questId));

    public Task<BackendResponse<ProgressionSystemResponseDto>> ClaimQuestsLastUnclaimedReward(QuestJournalType journalType) =>
        Send(player => player.ClaimQuestsLastUnclaimedRewardNew((int)journalType));

    /// <summary>
    /// Returns the progress to go on with: the backend's version if it was accepted, otherwise the
    /// very object that the caller passed in. A refusal shows in the log and not as an exception,
    /// but one thrown by Send reaches the caller.
    /// </summary>
    public async Task<QuestsProgress> SetPlayerQuestsProgress(QuestJournalType journalType, QuestsProgress questProgress, bool quietly = false)
    {
        // Written before the call, so that the lambda sends this state even if questProgress
        // changes before it runs.
        string progress = WireJson.Write(questProgress);
        var answer = await Send(player => player.SetPlayerQuestsProgressWithStreak((int)journalType, progress), quietly: quietly);
        // Neither is enough alone: success without a Result leaves nothing to return, and a Result
        // without success isn't taken over.
        if (answer is { Result: { } accepted } && answer.IsCompletedSuccessfully()) return accepted;
        Host.LogError($"SetQuestJournalProgress Error>>{journalType}");
        return questProgress;
    }

    /// <summary>
    /// Tells only whether the backend has accepted the progress; unlike SetPlayerQuestsProgress it
    /// gives no progress back.
    /// </summary>
    public async Task<bool> SetPlayerQuestsProgressOld(QuestJournalType journalType, QuestsProgress questProgress)
    {
        string progress = WireJson.Write(questProgress);
        return Note(await Send(player => player.SetPlayerQuestsProgress((int)journalType, progress)), "SetQuestJournalProgress", journalType);
    }

    public async Task<bool> ResetQuestRefreshAttempts(QuestJournalType journalType) =>
        Note(await Send(player => player.ResetQuestRefreshAttempts((int)journalType)), nameof(ResetQuestRefreshAttempts), journalType);

    public async Task<bool> ResetQuestStreakNotification(QuestJournalType journalType) =>
        Note(await Send(player => player.ResetQuestStreakNotification((int)journalType), quietly: true), nameof(ResetQuestStreakNotification), journalType);

    public async Task<bool> ClearQuestRefreshList(QuestJournalType journalType) =>
        Note(await Send(player => player.ClearQuestRefreshList((int)journalType)), nameof(ClearQuestRefreshList), journalType);

    /// <summary>
    /// If nothing was collected, there is nothing new to show, and neither event goes out.
    /// Otherwise the player is shown first and then the badges, both before the caller goes on.
    /// </summary>
    async Task<CollectDailyLoginRewardsResponse> Tell(CollectDailyLoginRewardsResponse collected)
    {
        if (!collected.HasCollectedRewards) return collected;
        await DispatchUpdateEvent(collected.PlayerDataDto);
        DispatchNewEntities(collected.NotificationListDto);
        return collected;
    }

    /// <summary>
    /// Passes on badges only, so there is nothing to await. The player in the game stays as he was
    /// until something else refreshes him.
    /// </summary>
    CollectBattlePassRewardResponse Tell(CollectBattlePassRewardResponse collected)
    {
        DispatchNewEntities(collected.NotificationListDto);
        return collected;
    }

    /// <summary>
    /// The value comes back unchanged, so that callers can log a refusal and return the answer in
    /// one expression.
    /// </summary>
    bool Note(bool accepted, string operation, QuestJournalType journalType)
    {
        if (!accepted) Host.LogError($"{operation} Error>>{journalType}");
        return accepted;
    }
}
