using Kestro.Core;
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    static void Map(Stage stage, string current, string? trip = null, string? resting = null)
    {
        var view = new WorldMapView { Data = Sample.Map(current, trip, resting) };
        view.OnPinClick = place => view.UpdateData(view.Data with { CurrentDestination = (place + view.Data.Destinations.Count) % view.Data.Destinations.Count });
        stage.Show(view);
    }

    static void Spots(Stage stage, string id, DestinationStatusType status = DestinationStatusType.Open, int spot = 0, TimeOfDay time = TimeOfDay.Day, int tickets = 4, int locked = -1)
    {
        var place = Sample.Place(id, status);
        var view = new FishingSpotSelectorView { Data = Sample.Spots(place, spot, time, tickets, locked) };
        view.OnSpotSelected = other => view.UpdateData(Sample.Spots(place, spot = other, time, tickets, locked));
        view.OnTimeOfDayChange = other => view.UpdateData(Sample.Spots(place, spot, time = other, tickets, locked));
        Show(stage, Lake, view);
    }
}
