using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>The journal's page with the quests: shows one list at a time, pays out what is done, and brings other quests for money.</summary>
public sealed class QuestViewController(
    UIManager uiManager, DailyQuestController daily, WeeklyQuestController weekly, RefreshPopupController refreshes, Artwork art, QuestPictures pictures, IIconMapProxy icons,
    IPlayerService players, IProgressionSystem progression, StoreRewardViewController rewards, Winnings winnings, GenericPopupViewController popups,
    Requests requests, ZKServerTime time, ISoundController sounds, IEventSystem events)
    : ScreenController<QuestView, QuestViewData>(uiManager), IViewBehaviour, IBegins
{
    const double UntilStreakGrows = 0.5, UntilStreakIsSeen = 1.5;
    const int MinutesAnHour = 60, MinutesADay = 24 * MinutesAnHour;

    readonly HashSet<string> busy = [];

    JournalQuestController shown = daily;
    /// <summary>Of the quests on the page. While the player looks at them they stay where they are, or a quick second press would meet another one.</summary>
    List<string> order = [];
    string? newcomer;
    bool isInfoOpen, isStreakSeen;

    void IBegins.Begin()
    {
        daily.OnTimerEnd += () => NewQuests(daily);
        weekly.OnTimerEnd += () => NewQuests(weekly);
    }

    public int GetNotificationCount() => daily.GetUncollectedRewardCount() + weekly.GetUncollectedRewardCount();

    public void OpenView(Action onBackKey)
    {
        isInfoOpen = false;
        busy.Clear();
        Open(GetData, view =>
        {
            (view.OnClose, view.ShowQuest, view.OnInfoButton) = (onBackKey, ShowQuest, OnInfoButton);
            (view.OnClaim, view.OnRefresh, view.OnExpire) = (id => UIManager.Run(() => Claim(id)), id => UIManager.Run(() => RefreshQuest(id)), Expire);
            view.OnTryAgain = TryAgain;
            sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
            ShowList(daily);
        });
    }

    void ShowQuest(QuestJournalType journal) => ShowList(journal == QuestJournalType.Weekly ? weekly : daily);

    void ShowList(JournalQuestController journal)
    {
        (shown, newcomer, isInfoOpen, isStreakSeen) = (journal, null, false, false);
        order = [.. journal.Quests.OrderBy(quest => quest.CurrentState switch { QuestState.Completed => 0, <= QuestState.Ongoing => 1, _ => 2 }).Select(quest => quest.ID)];
        Refresh();
        UIManager.Run(GreetStreak, key: "streak");
        UIManager.Run(OfferUnclaimed, key: "unclaimed");
        if (!journal.IsLoaded) TryAgain(); // the start could do without them
    }

    void TryAgain() => UIManager.Run(() => requests.Do(shown.Renew), key: "missing quests");

    void NewQuests(JournalQuestController journal)
    {
        if (View != null && journal == shown) ShowList(journal);
    }

    /// <summary>A streak that has grown is counted up before the player's eyes, once, and the rewards with it.</summary>
    async Task GreetStreak()
    {
        if (shown.GetStreakChangedCount() <= 0) return;
        await Wait.Seconds(UntilStreakGrows);
        if (View == null) return; // it will be greeted the next time
        isStreakSeen = true;
        sounds.PlayAudioClip(UISfxType.SND_FX_NEWITEM);
        Refresh();
        await Wait.Seconds(UntilStreakIsSeen);
        shown.ReseStreakNotification();
        Refresh();
    }

    void OnInfoButton(bool isOpen)
    {
        if (isOpen) events.Dispatch(EventType.OnJournalSectionVisit, "QuestInfo");
        isInfoOpen = isOpen;
        Refresh();
    }

    // ---- what the player does with a quest

    IQuest? Find(string id) => shown.Quests.FirstOrDefault(quest => quest.ID == id);

    async Task Claim(string id)
    {
        if (Find(id) is not { } quest || View?.Stage is not { } stage || !busy.Add(id)) return;
        var (journal, place) = (shown, stage.PressedPlace);
        Refresh();
        try
        {
            await requests.Do(quest.ClaimReward, LoaderType.None);
        }
        finally
        {
            busy.Remove(id);
            Refresh();
        }
        if (quest.CurrentState != QuestState.Done) return;
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM);
        if (quest.Rewards is [var reward, ..]) winnings.Fly(journal.GetStreakRewardMultiplier().Times(reward.GetRewards()), place);
    }

    async Task RefreshQuest(string id)
    {
        if (Find(id) is not { } quest || busy.Contains(id)) return;
        var (journal, before) = (shown, shown.Quests.Select(other => other.ID).ToHashSet());
        if (await refreshes.Ask(journal, quest, pictures.Of(quest)) is not { } choice || !busy.Add(id)) return;
        Refresh();
        bool isRefreshed = false;
        try
        {
            isRefreshed = await requests.Ask(async () => await journal.RefreshQuestById(quest, choice == RefreshChoice.Ads) ? journal : null) != null;
        }
        finally
        {
            busy.Remove(id);
            newcomer = isRefreshed ? journal.Quests.FirstOrDefault(other => !before.Contains(other.ID))?.ID : null;
            if (newcomer != null && order.IndexOf(id) is >= 0 and var place) order[place] = newcomer;
            Refresh();
        }
        if (isRefreshed) sounds.PlayAudioClip(UISfxType.SND_FX_NEWITEM);
    }

    /// <summary>What is done can still be claimed.</summary>
    void Expire(string id)
    {
        if (Find(id) is not { CurrentState: <= QuestState.Ongoing } quest || quest.RemainingTime > TimeSpan.Zero) return;
        quest.ForceSetState(QuestState.Failed);
        quest.RemoveAllListener();
        Refresh();
    }

    // ---- what was left behind

    async Task OfferUnclaimed()
    {
        var journal = shown;
        if (journal.GetLastUnlcalimedRewards() is not { } left || !left.HasAnyReward()) return;
        if (!await popups.Ask(new(GenericPopupType.Info, "Q_UNCLAIM_POPUP_TITLE", "Q_UNCLAIM_POPUP_DESCR") { PopupSprite = "gift", MainButtonText = "Q_UNCLAIM_BUTTON_NAME" })) return;
        if (await requests.Ask(() => players.ClaimQuestsLastUnclaimedReward(journal.JournalType)) is not { } answer) return;
        journal.ResetUnclaimedRewards();
        if (answer.AmountXpEarned > 0) progression.ApplyAddXp(answer);
        Refresh();
        rewards.OpenView(left);
    }

    // ---- what it shows

    QuestViewData GetData()
    {
        int change = Math.Max(0, shown.GetStreakChangedCount());
        var multiplier = shown.GetStreakRewardMultiplier();
        JournalQuestController other = shown == daily ? weekly : daily;
        return new(shown.JournalType, [.. shown.Quests.OrderBy(quest => order.IndexOf(quest.ID)).Select(quest => Show(quest, multiplier, isStreakNews: change > 0))])
        {
            Streak = shown.GetStreakCount() - (isStreakSeen ? 0 : change), StreakChange = isStreakSeen ? change : 0, Bonus = (int)MathF.Round((multiplier.SC - 1) * 100),
            DayEndsIn = (time.LocalMidnight.AddDays(1) - time.LocalTime).TotalSeconds, Elsewhere = other.GetUncollectedRewardCount(), IsInfoOpen = isInfoOpen,
            SpawnInfo = new("QUEST_INFO_DESC_2", daily.GetExpirationDurationInMinutes() / MinutesAnHour, weekly.GetExpirationDurationInMinutes() / MinutesADay,
                weekly.GetSpawnDurationInMinutes() / MinutesADay),
            StreakInfo = new("QUEST_INFO_DESC_4", daily.GetStreakResetDuration()),
        };
    }

    QuestItemData Show(IQuest quest, StreakRewardMultiplier multiplier, bool isStreakNews)
    {
        var objectives = quest.Objectives;
        var reward = quest.Rewards.FirstOrDefault()?.GetRewards() ?? new();
        var paid = multiplier.Times(reward);
        return new(quest.ID, pictures.Of(quest), quest.Title, quest.DescriptionKey, objectives.Sum(one => Math.Min(one.Progress, one.Target)), objectives.Sum(one => one.Target),
            quest.CurrentState)
        {
            Rewards =
            [
                .. Amount(icons.GetCurrencyIcon(KestroCurrency.Soft), reward.SC, paid.SC), .. Amount(icons.GetXPIcon(), reward.XP, paid.XP),
                .. Amount(icons.GetCurrencyIcon(KestroCurrency.Hard), reward.HC, paid.HC),
                .. Amount(icons.GetCurrencyIcon(KestroCurrency.BookingTickets), reward.Tickets, paid.Tickets),
            ],
            Fishes = [.. objectives.OfType<IFamilyObjective>().SelectMany(list => list.Families.Select((family, place) =>
                new QuestItemFish(art.Fish(family), list.IsOrdered ? place < list.Caught.Count : list.Caught.Contains(family))))],
            EndsIn = quest.RemainingTime.TotalSeconds, RefreshesLeft = quest.MaxRefreshAvailable - quest.RefreshUsed, IsBusy = busy.Contains(quest.ID),
            IsNew = quest.ID == newcomer,
        };

        IEnumerable<QuestItemReward> Amount(string icon, int amount, int withStreak) =>
            amount == 0 ? [] : isStreakNews ? [new(icon, amount, withStreak - amount)] : [new(icon, withStreak)];
    }
}
