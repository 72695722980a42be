using Kestro.Core;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>A page of a screen that has several.</summary>
public interface IViewBehaviour
{
    /// <param name="onBackKey">leaves the whole screen</param>
    void OpenView(Action onBackKey);
    void CloseView();

    /// <summary>What is new on it.</summary>
    int GetNotificationCount();
}

/// <summary>The journal: quests on one page, the player's fish on the other.</summary>
public sealed class JournalViewController(
    UIManager uiManager, QuestViewController quests, FishpediaViewController fishpedia, HomeWay way, Wallet wallet, IEventSystem events,
    NavigationRecorder navigation)
    : ScreenController<JournalView, JournalViewData>(uiManager), IHomeState
{
    JournalViewType currentTab;

    IViewBehaviour Page => currentTab == JournalViewType.Quest ? quests : fishpedia;

    public int GetNotificationCount() => quests.GetNotificationCount() + fishpedia.GetNotificationCount();

    public void OpenView() => way.Enter(this);

    public void EnterState()
    {
        navigation.Record(nameof(JournalViewController));
        currentTab = JournalViewType.Quest;
        Open(GetData, view =>
        {
            (view.CloseButton, view.OnHome, view.TabButton) = (way.Back, way.GoHome, OpenTab);
            view.Listen(events, EventType.Player_UpdateData, Refresh);
        });
        ShowPage();
    }

    public void ExitState()
    {
        Page.CloseView();
        CloseView();
    }

    void OpenTab(JournalViewType tab)
    {
        Page.CloseView();
        currentTab = tab;
        ShowPage();
        Refresh();
    }

    void ShowPage()
    {
        Page.OpenView(way.Back);
        events.Dispatch(EventType.OnJournalSectionVisit, currentTab == JournalViewType.Quest ? "Quest" : "Collection");
    }

    JournalViewData GetData() => new(currentTab)
    {
        QuestCount = currentTab == JournalViewType.Quest ? 0 : quests.GetNotificationCount(),
        CollectionCount = currentTab == JournalViewType.ZKCollection ? 0 : fishpedia.GetNotificationCount(),
        Money = wallet.Money,
    };
}

/// <summary>From the main menu to the journal.</summary>
sealed class JournalDoor(JournalViewController journal, DailyQuestController quests) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Journal;
    public string Badge => $"{journal.GetNotificationCount()}";
    public DateTime? Until => quests.NextSpawn;
    public string UntilText => "DL_NEXT";

    public void Open(MainMenuViewController menu) => journal.OpenView();
}
