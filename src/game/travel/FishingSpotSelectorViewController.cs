using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Travel;

/// <summary>The choice of a spot, its hour and its weather, and the journey there.</summary>
public sealed class FishingSpotSelectorViewController(
    HomeScreenServices services, SpotChoice choice, FishingTripManager trip, FtueGeneralModule tutorial, ChangeDestinationLoadViewController journey,
    LureEquippedWarningViewController lureWarning, InventoryStateController inventory, NotEnoughCurrencyManager notEnough, PromotionalViewController promotions,
    IShop shop) : HomeScreenController<FishingSpotSelectorView, FishingSpotSelectorViewData>(services)
{
    /// <summary>Begins a new choice; the next <see cref="IHomeState.EnterState"/> shows it.</summary>
    /// <param name="spotIndex">null: the spot that the player most likely wants</param>
    public void SetupData(DestinationMapDto shown, int? spotIndex = null) => choice.Begin(shown, spotIndex);

    protected override void Prepare(FishingSpotSelectorView view)
    {
        view.Listen(Events, EventType.LiveEvent_Fetched, Refresh);
        bool isResting = choice.Destination.DestinationStatusType == DestinationStatusType.Closed;
        if (isResting) view.Run(Reopen);
        (view.OnSpotSelected, view.OnTimeOfDayChange, view.OnWeatherConditionChange) = (OnSpotSelected, OnTimeOfDayChange, OnWeatherConditionChange);
        (view.OnGearButton, view.OnTravelButton) = (GotoInventory, UIManager.Once(OnTravelButton));
        view.Run(async () =>
        {
            await ShowDestinationPack();
            if (isResting) TellSky();
        });
        view.OnGetTickets = UIManager.Once(() => notEnough.Show(KestroCurrency.BookingTickets, 1, PurchaseScreenType.SpotScreen));
    }

    /// <summary>What a new level has offered for this place greets the player at his first visit.</summary>
    async Task ShowDestinationPack()
    {
        if (choice.TakePack() is { } pack) await promotions.Show([pack], PurchaseScreenType.SpotScreen);
    }

    /// <summary>The place has rested while the player was choosing: nobody pays for it any more.</summary>
    async Task Reopen()
    {
        await Wait.Until(() => choice.SecondsToRest <= 0); // by the time of day: the computer may sleep meanwhile
        choice.Reopen();
        Refresh();
    }

    /// <summary>The tackle box shows what is good for the chosen spot.</summary>
    void GotoInventory()
    {
        choice.PackFor();
        Way.Enter(inventory);
    }

    // ---- the choice

    void OnSpotSelected(int index)
    {
        if (choice.Spot == index) return;
        choice.Spot = index;
        Refresh();
        Events.Dispatch(EventType.UI_SpotSelect);
    }

    /// <summary>A place that rests has no sky of its own: one is proposed, and counts as chosen.</summary>
    void TellSky()
    {
        Events.Dispatch(EventType.UI_SpotTimeChangeButton, choice.TimeOfDay);
        Events.Dispatch(EventType.UI_SpotWeatherChangeButton, choice.Weather);
    }

    void OnTimeOfDayChange(TimeOfDay wanted)
    {
        Events.Dispatch(EventType.UI_SpotTimeChangeButton, wanted);
        choice.TimeOfDay = wanted;
        Refresh();
    }

    void OnWeatherConditionChange(WeatherCondition wanted)
    {
        Events.Dispatch(EventType.UI_SpotWeatherChangeButton, wanted);
        choice.Weather = wanted;
        Refresh();
    }

    protected override FishingSpotSelectorViewData GetData() => choice.GetData() with { Money = Money };

    // ---- the journey

    async Task OnTravelButton()
    {
        if (!tutorial.FtueFinished || choice.Offer.Kind == TravelKind.Continue || choice.HasOrAffordsLure) await Travel();
        else lureWarning.OpenView(new(Button_Type.To_Shop, GotoLureShop), new(Button_Type.Travel, UIManager.Once(Travel)));
    }

    void GotoLureShop()
    {
        shop.Open(StoreProductType.Lure);
        Events.Dispatch(EventType.Store_LureFilter, true, choice.Card.FishCards.Select(fish => fish.FishFamilyType).ToList());
    }

    async Task Travel()
    {
        Events.Dispatch(EventType.UI_ButtonChangeSpot);
        var (offer, destination) = (choice.Offer, choice.Destination.DestinationID);
        if (offer.Kind == TravelKind.Continue)
        {
            Way.GoHome();
            return;
        }
        Sounds.PlayAudioClip(UISfxType.SND_FX_LOADING_SPOT);
        string id = destination == LessonPlace.Id && tutorial.FtueFinished ? LessonPlace.Mere : destination;
        // If it is refused, the choice stays, and the button works again.
        await Requests.Do(() => journey.Behind(destination, choice.Spot, choice.TimeOfDay, choice.Weather, () => offer is { TimeOfDay: { } hour, Weather: { } sky }
            ? trip.ChangeDestination(id, choice.Spot, hour, sky) : trip.ChangeDestination(id, choice.Spot), Way.GoHome), LoaderType.None);
    }
}
