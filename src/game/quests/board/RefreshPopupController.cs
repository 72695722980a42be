/*
 * Asks how the player wants to pay for another quest and returns the answer. Ask works out the
 * balance, opens the popup, waits until it has closed and then acts on the choice. Watching a
 * video and adding funds happen here and may lead to a new round of Ask with fresh numbers. The
 * refresh itself is left to the caller, which gets Refresh, Ads or null.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>Asks whether another quest is wanted, and whether there is enough money for it.</summary>
public sealed class RefreshPopupController(
    ScreenServices services, QuestPictures pictures, SessionData session, ZKServerTime time, IIconMapProxy icons, AdsController ads,
    NotEnoughCurrencyManager notEnough) : ScreenController<RefreshPopup, RefreshPopupData>(services, ViewType.PopUp)
{
    /// <summary>What pays for it; null if the player leaves it.</summary>
    public async Task<RefreshChoice?> Ask(JournalQuestController journal, IQuest quest)
    {
        // A currency without an entry counts as 0. A cost of 50 with a balance of 30 leaves 20
        // missing; with a balance of 80 it is -30, and zero or less means the player can pay.
        int balance = session.PlayerData.Inventory.Currencies.GetValueOrDefault(quest.RefreshCurrencyType), missing = quest.RefreshCost - balance;
        var (soft, hard) = quest.RefreshCurrencyType == KestroCurrency.Soft ? (quest.RefreshCost, 0) : (0, quest.RefreshCost);
        string tag = $"{journal.JournalType}Quest";
        // RefreshUsed counts those already done, so the one asked about now is one more.
        int attempt = quest.RefreshUsed + 1, streak = journal.GetStreakCount();
        Events.Dispatch(EventType.OnQuestRefreshClicked, "null", "null", "null", quest.ID, attempt, soft, hard, tag, streak);

        // The new quest gets what is left of today, and all the days after it that a quest has.
        var lifetime = TimeSpan.FromMinutes(journal.GetExpirationDurationInMinutes()) - (time.LocalTime - time.LocalMidnight);
        var placement = journal.JournalType == QuestJournalType.Daily ? AdsPlacementType.QUEST_REFRESH_DAILY : AdsPlacementType.QUEST_REFRESH_WEEKLY;
        // Stands if the popup is closed without an answer, as QuestViewController does when new
        // quests arrive. That then counts as abandoned.
        var choice = RefreshChoice.Abandon;
        // The message names the new quest's lifetime: with 1440 minutes at 09:00 local time, 24 -
        // 9 = 15 hours are left.
        await Open(() => new(pictures.Of(quest), new(missing > 0 ? "Q_REFRESH_CONFIRM_ADD_FUNDS_DESC" : "Q_REFRESH_CONFIRM_DESC", CountdownChip.Format(lifetime.TotalSeconds)),
            new("QUEST_REFRESH_DESC", quest.RefreshUsed, quest.MaxRefreshAvailable),
            icons.GetCurrencyIcon(quest.RefreshCurrencyType), quest.RefreshCost) { CanPay = missing <= 0, HasAds = ads.IsActive(placement) }, view => view.OnChoose = chosen =>
        {
            // The choice must be stored before closing, because the code after HasClosed reads it.
            choice = chosen;
            CloseView();
        }).HasClosed();
        switch (choice)
        {
            case RefreshChoice.Refresh:
                return choice;
            case RefreshChoice.Ads:
                // If the video doesn't count as watched, the player is asked again and can choose
                // another way.
                return await ads.WatchVideoAd(placement) ? choice : await Ask(journal, quest);
            case RefreshChoice.AddFunds:
                await notEnough.Show(quest.RefreshCurrencyType, missing, PurchaseScreenType.QuestScreen);
                // The balance is read again, since the purchase may have changed it. If it is
                // enough now, the player is asked once more and so still confirms the price;
                // otherwise the matter ends with null.
                return session.PlayerData.Inventory.Currencies.GetValueOrDefault(quest.RefreshCurrencyType) >= quest.RefreshCost ? await Ask(journal, quest) : null;
            case RefreshChoice.Abandon:
                Events.Dispatch(EventType.OnQuestRefreshAbandoned, "null", "null", "null", quest.ID, attempt, missing > 0, tag, streak);
                return null;
            default:
                return null;
        }
    }
}
