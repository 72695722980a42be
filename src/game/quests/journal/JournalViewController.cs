using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Ui;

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
public sealed class JournalViewController(HomeScreenServices services, QuestViewController quests, FishpediaViewController fishpedia)
    : HomeScreenController<JournalView, JournalViewData>(services)
{
    JournalViewType currentTab;

    IViewBehaviour Page => currentTab == JournalViewType.Quest ? quests : fishpedia;

    public int GetNotificationCount() => quests.GetNotificationCount() + fishpedia.GetNotificationCount();

    public void OpenView() => Way.Enter(this);

    protected override void Prepare(JournalView view) => view.TabButton = OpenTab;

    public override void EnterState()
    {
        currentTab = JournalViewType.Quest;
        base.EnterState();
        ShowPage();
    }

    public override void ExitState()
    {
        Page.CloseView();
        base.ExitState();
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
        Page.OpenView(Way.Back);
        Events.Dispatch(EventType.OnJournalSectionVisit, currentTab == JournalViewType.Quest ? "Quest" : "Collection");
    }

    protected override JournalViewData GetData() => new(currentTab)
    {
        QuestCount = currentTab == JournalViewType.Quest ? 0 : quests.GetNotificationCount(),
        CollectionCount = currentTab == JournalViewType.ZKCollection ? 0 : fishpedia.GetNotificationCount(),
        Money = Money,
    };
}

/// <summary>From the main menu to the journal.</summary>
sealed class JournalDoor(JournalViewController journal, DailyQuestController quests) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Journal;
    public string Badge => $"{journal.GetNotificationCount()}";
    /// <summary>Who has done all of today's sees when there is more. Before that there is something to do, and no hurry.</summary>
    public DateTime? Until => quests.Quests.Any(quest => quest.CurrentState == QuestState.Ongoing) ? null : quests.NextSpawn;
    public Term UntilText => "Q_NEXT";

    public void Open(MainMenuViewController menu) => journal.OpenView();
}
