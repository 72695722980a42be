using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Travel;

/// <summary>The choice of a spot, its hour and its weather, and the journey there.</summary>
public sealed class FishingSpotSelectorViewController(
    HomeScreenServices services, Artwork art, SessionData session, FishingTripManager trip, TripSpot here, FtueGeneralModule tutorial, ZKServerTime time, IIconMapProxy icons,
    ChangeDestinationLoadViewController journey, LureEquippedWarningViewController lureWarning, InventoryStateController inventory, NotEnoughCurrencyManager notEnough,
    PromotionalViewController promotions, IErrorUtility errors, IShop? shop = null) : HomeScreenController<FishingSpotSelectorView, FishingSpotSelectorViewData>(services)
{
    DestinationMapDto destination = null!;
    int spot;
    TimeOfDay timeOfDay;
    WeatherCondition weather;

    PlayerData Player => session.PlayerData;
    Lure? EquippedLure => Player.GetEquippedGear(GearType.Lure) as Lure;
    int Tickets => Player.Inventory.Currencies[KestroCurrency.BookingTickets];
    DestinationStatusDto? RunningTrip => trip.IsOnTrip ? trip.CurrentSpotStatusDto : null;
    TravelOffer Offer => TravelOffer.For(destination, spot, timeOfDay, weather, Tickets, RunningTrip);

    // ---- coming and going

    /// <summary>Begins a new choice; the next <see cref="EnterState"/> shows it.</summary>
    /// <param name="spotIndex">null: the spot that the player most likely wants</param>
    public void SetupData(DestinationMapDto shown, int? spotIndex = null)
    {
        (destination, spot) = (shown, spotIndex ?? DefaultSpot(shown));
        // A place that rests has no sky of its own to offer; it would be paid for anyway.
        bool rests = shown.DestinationStatusType == DestinationStatusType.Closed;
        (timeOfDay, weather) = rests ? (TimeOfDay.Day, WeatherCondition.Clear) : (shown.TimeOfDay, shown.WeatherCondition);
    }

    /// <summary>Who comes here from the first spot of this place wants to move on.</summary>
    int DefaultSpot(DestinationMapDto shown) =>
        RunningTrip is { CurrentSpotIndex: 0 } running && running.DestinationId == shown.DestinationID && shown.FishingSpots.Count > 1
            && !FishingTripUtility.IsLockedSpot(Player.UnlockedFeatures, shown.DestinationID, "1") ? 1 : 0;

    protected override void Prepare(FishingSpotSelectorView view)
    {
        view.Listen(Events, EventType.LiveEvent_Fetched, Refresh);
        if (destination.DestinationStatusType == DestinationStatusType.Closed) view.Run(Reopen);
        (view.OnSpotSelected, view.OnTimeOfDayChange, view.OnWeatherConditionChange) = (OnSpotSelected, OnTimeOfDayChange, OnWeatherConditionChange);
        (view.OnGearButton, view.OnTravelButton) = (GotoInventory, UIManager.Once(OnTravelButton));
        view.Run(ShowDestinationPack);
        view.OnGetTickets = UIManager.Once(() => notEnough.Show(KestroCurrency.BookingTickets, 1, PurchaseScreenType.SpotScreen));
    }

    /// <summary>What a new level has offered for this place greets the player at his first visit.</summary>
    async Task ShowDestinationPack()
    {
        if (session.DestinationPack is not { } pack || !pack.destination.StartsWith(ContentIdFinder.FishingDestination(destination.DestinationID) + "_", StringComparison.Ordinal)) return;
        session.DestinationPack = null;
        await promotions.Show([pack.promotion], PurchaseScreenType.SpotScreen);
    }

    double SecondsToRest => Math.Max(0, destination.NextUpdate - time.ServerTimeInSeconds);

    /// <summary>The place has rested while the player was choosing: nobody pays for it any more.</summary>
    async Task Reopen()
    {
        await Wait.RealSeconds(SecondsToRest);
        destination.DestinationStatusType = DestinationStatusType.Open;
        Refresh();
    }

    /// <summary>The tackle box shows what is good for the chosen spot.</summary>
    void GotoInventory()
    {
        here.Goal = Card(spot);
        Way.Enter(inventory);
    }

    // ---- the choice

    void OnSpotSelected(int index)
    {
        if (spot == index) return;
        spot = index;
        Refresh();
        Events.Dispatch(EventType.UI_SpotSelect);
    }

    void OnTimeOfDayChange(TimeOfDay wanted)
    {
        Events.Dispatch(EventType.UI_SpotTimeChangeButton, wanted);
        timeOfDay = wanted;
        Refresh();
    }

    void OnWeatherConditionChange(WeatherCondition wanted)
    {
        Events.Dispatch(EventType.UI_SpotWeatherChangeButton, wanted);
        weather = wanted;
        Refresh();
    }

    protected override FishingSpotSelectorViewData GetData() => new(destination, [.. destination.FishingSpots.Select((_, index) => Card(index))], spot, Offer)
    {
        SelectedTimeOfDay = timeOfDay, SelectedWeatherCondition = weather, Tickets = Tickets, Money = Money,
        DestinationPicture = art.Destination(destination.DestinationID), ReopensIn = SecondsToRest,
        SpotGearData = tutorial.FtueFinished && EquippedLure is { } lure ? GearData(lure) : null,
    };

    SpotInfoCardData Card(int index) => here.Card(destination.DestinationID, destination.FishingSpots, index, timeOfDay, weather);

    SpotGearData GearData(Lure lure) =>
        new(art.Gear(lure), icons.GetItemRarity(lure.Rarity), Player.Inventory.Lures.Count(other => other.Id == lure.Id && other.Level == lure.Level));

    // ---- the journey

    async Task OnTravelButton()
    {
        if (shop == null || !tutorial.FtueFinished || Offer.Kind == TravelKind.Continue || here.CanAffordLure
            || SpotCards.IsValidLureToSpotAvailable(Card(spot), Player.Inventory.Lures)) await Travel();
        else lureWarning.OpenView(new(Button_Type.To_Shop, GotoLureShop), new(Button_Type.Travel, UIManager.Once(Travel)));
    }

    void GotoLureShop()
    {
        shop!.Open(StoreProductType.Lure);
        Events.Dispatch(EventType.Store_LureFilter, true, Card(spot).FishCards.Select(fish => fish.FishFamilyType).ToList());
    }

    async Task Travel()
    {
        Events.Dispatch(EventType.UI_ButtonChangeSpot);
        var offer = Offer;
        if (offer.Kind == TravelKind.Continue)
        {
            Way.GoHome();
            return;
        }
        Sounds.PlayAudioClip(UISfxType.SND_FX_LOADING_SPOT);
        string id = destination.DestinationID == LessonPlace.Id && tutorial.FtueFinished ? LessonPlace.Mere : destination.DestinationID;
        try
        {
            await journey.Behind(destination.DestinationID, spot, timeOfDay, weather, () => offer is { TimeOfDay: { } hour, Weather: { } sky }
                ? trip.ChangeDestination(id, spot, hour, sky) : trip.ChangeDestination(id, spot), Way.GoHome);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            await errors.ShowError(failure); // the choice stays, and the button works again
        }
    }
}
