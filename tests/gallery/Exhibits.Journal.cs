/*
 * Puts journal pages, quest popups and the event and season screens on a stage, and wires their
 * callbacks so that presses change what is shown. Quest and fish pages go through Journal, which
 * lays the journal frame beneath them, while the event and season screens go straight to Show.
 * Callbacks that change data copy the screen's current data with one field replaced, so earlier
 * choices last.
 */
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    static void Journal(Stage stage, JournalViewType tab, View page)
    {
        Show(stage, Lake, new JournalView { Data = Sample.Journal(tab) });
        stage.Show(page);
    }

    static void Quests(Stage stage, QuestViewData data)
    {
        var page = new QuestView { Data = data };
        page.OnInfoButton = isOpen => page.UpdateData(page.Data with { IsInfoOpen = isOpen });
        Journal(stage, JournalViewType.Quest, page);
    }

    static void Swap(Stage stage, RefreshPopupData data)
    {
        Quests(stage, Sample.DailyQuests);
        stage.Show(new RefreshPopup { Data = data });
    }

    static void QuestDone(Stage stage)
    {
        // OverHub shows this view last, so Views[^1] is the same view and the cast below holds.
        // Its tile's offset is cleared only once it is on the stage.
        OverHub(stage, new QuestNotificationPopView { Data = Sample.QuestDone });
        ((QuestNotificationPopView)stage.Views[^1]).Tile.Offset = default;
    }

    static void FishBook(Stage stage, FishpediaViewData data)
    {
        var page = new FishpediaView { Data = data };
        page.OnFish = fish => page.UpdateData(page.Data with { Selected = fish });
        Journal(stage, JournalViewType.ZKCollection, page);
    }

    static void Event(Stage stage, LiveEventViewData data)
    {
        var screen = new LiveEventView { Data = data, OnRankRewardsEnter = () => stage.Show(new PrizePopup { Data = Sample.Prizes }), OnPlayer = _ => { } };
        // Set after construction, because a lambda inside the initialiser could not name screen.
        screen.OnEnterButton = () => screen.Update(screen.Data with { Panel = LiveEventPanel.Leaderboard });
        screen.OnBackButton = () => screen.Update(screen.Data with { Panel = LiveEventPanel.Event });
        Show(stage, Lake, screen);
    }

    static void Season(Stage stage, LESeasonLeaderboardViewData season)
    {
        var screen = new LESeasonLeaderboardView { Data = season, OnRankRewardsEnter = () => stage.Show(new PrizePopup { Data = Sample.Prizes }), OnPlayer = _ => { } };
        // Turns the clicked spot into its index in the starting list, so the third spot gives 2. A
        // spot that is not in that list makes First throw.
        screen.OnDestinationClick = spot => screen.Update(screen.Data with { Spot = season.Spots.Index().First(tab => tab.Item == spot).Index });
        Show(stage, Lake, screen);
    }
}
