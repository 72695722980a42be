using Kestro.Backend.Services;
using Kestro.Runtime.Player;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>Hands over what was finished in earlier quests and never claimed.</summary>
public sealed class UnclaimedRewards(
    IPlayerService players, IProgressionSystem progression, StoreRewardViewController rewards, GenericPopupViewController popups, Requests requests)
{
    /// <summary>True if there was something, and the player has it now.</summary>
    public async Task<bool> Offer(JournalQuestController journal)
    {
        if (journal.GetLastUnlcalimedRewards() is not { } left || !left.HasAnyReward()) return false;
        if (!await popups.Ask(new(GenericPopupType.Info, "Q_UNCLAIM_POPUP_TITLE", "Q_UNCLAIM_POPUP_DESCR") { PopupSprite = "gift", MainButtonText = "Q_UNCLAIM_BUTTON_NAME" }))
            return false;
        if (await requests.Ask(() => players.ClaimQuestsLastUnclaimedReward(journal.JournalType)) is not { } answer) return false;
        journal.ResetUnclaimedRewards();
        if (answer.AmountXpEarned > 0) progression.ApplyAddXp(answer);
        rewards.OpenView(left);
        return true;
    }
}
