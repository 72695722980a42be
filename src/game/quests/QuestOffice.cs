using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Player;

namespace Kestro.Runtime.Quests;

/// <summary>Where quests are handed out and paid: at the server.</summary>
public sealed class QuestOffice(IPlayerService players, IProgressionSystem progression, IErrorUtility errors, IBackendHost host)
{
    public async Task<QuestsDataResponse> Fetch(QuestJournalType journal, bool quietly) =>
        await players.GetQuestDataForType(journal, quietly) ?? throw new BackendException($"The {journal} quests can't be had.");

    /// <summary>Another quest in place of this one; null if the server refuses.</summary>
    public async Task<BackendResponse<QuestsDataResponse>?> Swap(QuestJournalType journal, string quest, bool withAds) =>
        await players.RefreshQuestDataForType(journal, quest, withAds) is var answer && answer.IsCompletedSuccessfully() ? answer : null;

    /// <summary>False if the server refuses, which the player is told.</summary>
    /// <param name="onPaid">called before anybody hears of a new level</param>
    public async Task<bool> Claim(QuestJournalType journal, string quest, Action onPaid)
    {
        var answer = await players.ClaimQuestReward(journal, quest);
        if (!answer.IsCompletedSuccessfully())
        {
            await errors.ShowError(answer.StatusCode);
            return false;
        }
        onPaid();
        if (answer.Result is { AmountXpEarned: > 0 } progress) progression.ApplyAddXp(progress);
        return true;
    }

    /// <summary>The player has seen how long his streak is. Nobody waits for it: if the server doesn't hear it, he is told once more.</summary>
    public void MarkStreakSeen(QuestJournalType journal) => host.Run(() => players.ResetQuestStreakNotification(journal));
}
