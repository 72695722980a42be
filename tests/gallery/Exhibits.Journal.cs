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

    static void Event(Stage stage) =>
        Show(stage, Lake, new LiveEventScreen { Data = Sample.Event, OnPrizes = () => stage.Show(new PrizePopup { Data = Sample.Prizes }) });

    static void Season(Stage stage, SeasonRanksData season)
    {
        var screen = new SeasonRanksScreen { Data = season, OnPrizes = () => stage.Show(new PrizePopup { Data = Sample.Prizes }) };
        screen.OnSpot = spot => screen.Update(screen.Data with { Spot = spot });
        Show(stage, Lake, screen);
    }
}
