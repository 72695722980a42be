using Kestro.Core;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Home;

/// <summary>Sees to it that the player has at the water what he needs there: asks about a lure that nobody wants, and leads to the store.</summary>
public sealed class Outfitter(
    FishingTripManager trip, TripSpot spot, FtueGeneralModule tutorial, Wallet wallet, LureEquippedWarningViewController warning, IEventSystem events,
    Lazy<IShop> shop)
{
    /// <summary>Where the first lures are bought, with a lesson about it.</summary>
    const string LureLessonPlace = "3";

    /// <summary>Who has a lure on that nobody at the spot wants is asked first, if there is a better one to be had.</summary>
    public void Ask(Action cast, Action toGear)
    {
        var anyway = new LureOption(Button_Type.Play_anyway, cast);
        if (!tutorial.FtueFinished || !spot.IsUselessLureToSpot) cast();
        else if (spot.IsLureToSpotAvailable) warning.OpenView(new(Button_Type.To_Gear, toGear), anyway);
        else if (!wallet.CanShop) cast();
        else if (spot.CanAffordLure && trip.CurrentSpotStatusDto.DestinationId == LureLessonPlace && !tutorial.LureBuySectionComplete) events.Dispatch(EventType.LureBuyTutorial);
        else warning.OpenView(new(Button_Type.To_Shop, () => OpenStore(StoreProductType.Lure)), anyway);
    }

    /// <summary>The store takes the place of the screen that is open; back leads there again.</summary>
    public void OpenStore(StoreProductType tab)
    {
        if (tutorial.LureBuySectionStarted && spot.IsUselessLureToSpot) shop.Value.Open(StoreProductType.Lure); // the lesson is about nothing else
        else
        {
            shop.Value.Open(tab);
            if (tab == StoreProductType.Lure) events.Dispatch(EventType.Store_LureFilter, false);
        }
    }
}
