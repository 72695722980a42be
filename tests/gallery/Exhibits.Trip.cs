/*
 * Shows the trip's score, its results and its end, from sample data.
 */
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    static void TripScore(Stage stage, int before, int now)
    {
        var view = new FishingSlotScaleView { Data = Sample.TripScore with { CurrentScore = before } };
        Show(stage, Lake, view);
        // The bar is updated only after this, so that it moves from the score before to the score
        // now on a view that is already on the stage.
        Pictures.Settle(stage, 1);
        view.UpdateProgressionBar(now);
    }

    static void Results(Stage stage, ResultsViewData results, FishingSlotsLiteViewData slots)
    {
        Show(stage, Scenery.Home("angler-marlow", 618, 330), new ResultsView { Data = results });
        // A second view over the results, so both are on the stage when Settle runs.
        stage.Show(new FishingSlotsLiteView { Data = slots });
        Pictures.Settle(stage, 3);
    }

    static FishingSlotsReceiveRewardsView TripEnd => new() { Data = Sample.TripEnd };

    /// <summary>
    /// Joins the sample list to itself before taking, so more fish can be shown than it holds: a
    /// list of four gives six as all four and then the first two. Twice the list is the limit.
    /// </summary>
    static FishingSlotsReceiveRewardsView TripEndWith(int fish) =>
        new() { Data = Sample.TripEnd with { FishSlotViewDataList = [.. Sample.TripEnd.FishSlotViewDataList.Concat(Sample.TripEnd.FishSlotViewDataList).Take(fish)] } };
}
