/*
 * Keeps what the quest page shows and carries out what the player does there. The state is the
 * shown journal, the fixed order of its ids, the ids with a request under way, the newcomer and
 * two flags; GetData turns it into a new QuestViewData. Handlers change this state or the quests
 * and then call Refresh. ShowList is the way into either list: it resets the state, fixes the
 * order, and starts the streak greeting and the offer of unclaimed rewards. Claim and RefreshQuest
 * hold their journal in a local, since the player may switch lists while they wait.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>The journal's page with the quests: shows one list at a time, pays out what is done, and brings other quests for money.</summary>
public sealed class QuestViewController(
    ScreenServices services, DailyQuestController daily, WeeklyQuestController weekly, QuestCards cards, RefreshPopupController refreshes,
    UnclaimedRewards unclaimed, Winnings winnings) : ScreenController<QuestView, QuestViewData>(services), IViewBehaviour, IBegins
{
    const double UntilStreakGrows = 0.5, UntilStreakIsSeen = 1.5;
    const int MinutesAnHour = 60, MinutesADay = 24 * MinutesAnHour;

    /// <summary>
    /// Ids of quests with a claim or refresh under way. Add returns false for an id that is already
    /// in it, which stops a second request for the same quest.
    /// </summary>
    readonly HashSet<string> busy = [];

    JournalQuestController shown = daily;
    /// <summary>Of the quests on the page. While the player looks at them they stay where they are, or a quick second press would meet another one.</summary>
    List<string> order = [];
    /// <summary>
    /// Id of the quest that the last refresh brought, so its row can be marked as new. Choosing a
    /// list clears it.
    /// </summary>
    string? newcomer;
    bool isInfoOpen, isStreakSeen;

    void IBegins.Begin()
    {
        // These handlers are added and not taken off again, so a second call of Begin would make
        // NewQuests run twice for each timer.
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
            Sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
            ShowList(daily);
        });
    }

    void ShowQuest(QuestJournalType journal) => ShowList(journal == QuestJournalType.Weekly ? weekly : daily);

    void ShowList(JournalQuestController journal)
    {
        shown = journal;
        newcomer = null;
        isInfoOpen = false;
        isStreakSeen = false;
        // Completed quests come first, then those up to Ongoing, then the rest. OrderBy is stable,
        // so quests of equal rank keep the journal's order.
        order = [.. journal.Quests.OrderBy(quest => quest.CurrentState switch { QuestState.Completed => 0, <= QuestState.Ongoing => 1, _ => 2 }).Select(quest => quest.ID)];
        Refresh();
        UIManager.Run(GreetStreak, key: "streak");
        UIManager.Run(async () =>
        {
            if (await unclaimed.Offer(journal)) Refresh();
        }, key: "unclaimed");
        if (!journal.IsLoaded) TryAgain(); // the start could do without them
    }

    void TryAgain() => UIManager.Run(() => Requests.Do(() => shown.Renew()), key: "missing quests");

    void NewQuests(JournalQuestController journal)
    {
        // A list that isn't on the page needs no work now, because ShowList reads its quests anew
        // when it is chosen.
        if (View == null || journal != shown) return;
        refreshes.CloseView(); // it asks about a quest of yesterday
        ShowList(journal);
    }

    /// <summary>A streak that has grown is counted up before the player's eyes, once, and the rewards with it.</summary>
    async Task GreetStreak()
    {
        // Two steps before the player's eyes: until isStreakSeen is set, GetData shows the old
        // number, then the new one with its change. The notification is reset after that, and the
        // last Refresh shows the page without the change.
        if (shown.GetStreakChangedCount() <= 0) return;
        await Wait.Seconds(UntilStreakGrows);
        if (View == null) return; // it will be greeted the next time
        isStreakSeen = true;
        Sounds.PlayAudioClip(UISfxType.SND_FX_NEWITEM);
        Refresh();
        await Wait.Seconds(UntilStreakIsSeen);
        shown.ReseStreakNotification();
        Refresh();
    }

    void OnInfoButton(bool isOpen)
    {
        if (isOpen) Events.Dispatch(EventType.OnJournalSectionVisit, "QuestInfo");
        isInfoOpen = isOpen;
        Refresh();
    }

    // ---- what the player does with a quest

    IQuest? Find(string id) => shown.Quests.FirstOrDefault(quest => quest.ID == id);

    async Task Claim(string id)
    {
        // busy.Add has to stand last: if an earlier check failed after it, the id would stay busy
        // and the quest could not be claimed.
        if (Find(id) is not { } quest || View?.Stage is not { } stage || !busy.Add(id)) return;
        // Both are read before the wait. By the time the answer is there, the player may have
        // pressed elsewhere or opened the other list.
        var (journal, place) = (shown, stage.PressedPlace);
        Refresh();
        try
        {
            await Requests.Do(quest.ClaimReward, LoaderType.None);
        }
        finally
        {
            busy.Remove(id);
            Refresh();
        }
        if (quest.CurrentState != QuestState.Done) return;
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM);
        // The first reward flies, multiplied by the streak of the journal it was claimed in. A
        // quest without rewards shows nothing.
        if (quest.Rewards is [var reward, ..]) winnings.Fly(journal.GetStreakRewardMultiplier().Times(reward.GetRewards()), place);
    }

    async Task RefreshQuest(string id)
    {
        if (Find(id) is not { } quest || busy.Contains(id)) return;
        // The ids before the refresh are how the new quest is recognised afterwards: it is the one
        // that isn't among them.
        var (journal, before) = (shown, shown.Quests.Select(other => other.ID).ToHashSet());
        // The quest isn't marked busy while the popup asks, so busy.Add checks once more after the
        // answer.
        if (await refreshes.Ask(journal, quest) is not { } choice || !busy.Add(id)) return;
        Refresh();
        bool isRefreshed = false;
        try
        {
            // Ask tells success by a result that isn't null, so the bool is turned into the
            // journal or null.
            isRefreshed = await Requests.Ask(async () => await journal.RefreshQuestById(quest, choice == RefreshChoice.Ads) ? journal : null) != null;
        }
        finally
        {
            busy.Remove(id);
            newcomer = isRefreshed ? journal.Quests.FirstOrDefault(other => !before.Contains(other.ID))?.ID : null;
            // The newcomer takes over the old quest's place: [a, b, c] with b replaced by d
            // becomes [a, d, c]. If the other list is shown by now, IndexOf gives -1 and its order
            // stays as it is.
            if (newcomer != null && order.IndexOf(id) is >= 0 and var place) order[place] = newcomer;
            Refresh();
        }
        if (isRefreshed) Sounds.PlayAudioClip(UISfxType.SND_FX_NEWITEM);
    }

    /// <summary>What is done can still be claimed.</summary>
    void Expire(string id)
    {
        if (Find(id) is not { CurrentState: <= QuestState.Ongoing } quest || quest.RemainingTime > TimeSpan.Zero) return;
        quest.ForceSetState(QuestState.Failed);
        quest.RemoveAllListener();
        Refresh();
    }

    // ---- what it shows

    QuestViewData GetData()
    {
        int change = Math.Max(0, shown.GetStreakChangedCount());
        var multiplier = shown.GetStreakRewardMultiplier();
        JournalQuestController other = shown == daily ? weekly : daily;
        // An id missing from order has index -1 and would stand on top, which is why a refresh
        // must write the newcomer into order.
        return new(shown.JournalType, [.. shown.Quests.OrderBy(quest => order.IndexOf(quest.ID))
            .Select(quest => cards.Of(quest, multiplier, isStreakNews: change > 0) with { IsBusy = busy.Contains(quest.ID), IsNew = quest.ID == newcomer })])
        {
            // With a count of 5 and a change of 1, the page shows 4 and no change, then 5 and +1
            // once isStreakSeen is set. The bonus is rounded because a float of 1.15 gives
            // slightly less than 15, which a plain cast would cut to 14.
            Streak = shown.GetStreakCount() - (isStreakSeen ? 0 : change), StreakChange = isStreakSeen ? change : 0, Bonus = (int)MathF.Round((multiplier.SC - 1) * 100),
            DayEndsIn = shown.DayEndsIn, Elsewhere = other.GetUncollectedRewardCount(), IsInfoOpen = isInfoOpen,
            SpawnInfo = new("QUEST_INFO_DESC_2", daily.GetExpirationDurationInMinutes() / MinutesAnHour, weekly.GetExpirationDurationInMinutes() / MinutesADay,
                weekly.GetSpawnDurationInMinutes() / MinutesADay),
            StreakInfo = new("QUEST_INFO_DESC_4", daily.GetStreakResetDuration()),
        };
    }
}
