using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    static void FishBook(Stage stage)
    {
        var screen = new FishBookScreen { Data = Sample.FishBook };
        screen.OnFish = fish => screen.Update(screen.Data with { Selected = fish });
        Show(stage, Lake, screen);
    }

    static void Event(Stage stage, LiveEventViewData data)
    {
        var screen = new LiveEventView { Data = data, OnRankRewardsEnter = () => stage.Show(new PrizePopup { Data = Sample.Prizes }), OnPlayer = _ => { } };
        screen.OnEnterButton = () => screen.Update(screen.Data with { Panel = LiveEventPanel.Leaderboard });
        screen.OnBackButton = () => screen.Update(screen.Data with { Panel = LiveEventPanel.Event });
        Show(stage, Lake, screen);
    }

    static void Season(Stage stage, LESeasonLeaderboardViewData season)
    {
        var screen = new LESeasonLeaderboardView { Data = season, OnRankRewardsEnter = () => stage.Show(new PrizePopup { Data = Sample.Prizes }), OnPlayer = _ => { } };
        screen.OnDestinationClick = spot => screen.Update(screen.Data with { Spot = season.Spots.Index().First(tab => tab.Item == spot).Index });
        Show(stage, Lake, screen);
    }
}
