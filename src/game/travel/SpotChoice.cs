using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Travel;

/// <summary>Where the next journey goes: a spot of a place, with the hour and the weather that the player wants there, and what speaks for it.</summary>
public sealed class SpotChoice(SessionData session, FishingTripManager trip, TripSpot here, FtueGeneralModule tutorial, ZKServerTime time, Artwork art, GearCards cards)
{
    public DestinationMapDto Destination { get; private set; } = null!;
    public int Spot { get; set; }
    public TimeOfDay TimeOfDay { get; set; }
    public WeatherCondition Weather { get; set; }

    /// <summary>What is proposed for a place that rests: it has no sky of its own to offer, and would be paid for anyway.</summary>
    static (TimeOfDay, WeatherCondition) PaidSky => (TimeOfDay.Day, WeatherCondition.Clear);
    PlayerData Player => session.PlayerData;
    int Tickets => Player.Inventory.Currencies[KestroCurrency.BookingTickets];
    DestinationStatusDto? RunningTrip => trip.IsOnTrip ? trip.CurrentSpotStatusDto : null;

    public TravelOffer Offer => TravelOffer.For(Destination, Spot, TimeOfDay, Weather, Tickets, RunningTrip);
    public double SecondsToRest => Math.Max(0, Destination.NextUpdate - time.ServerTimeInSeconds);

    /// <param name="spot">null: the one that the player most likely wants</param>
    public void Begin(DestinationMapDto place, int? spot)
    {
        (Destination, Spot) = (place, spot ?? DefaultSpot(place));
        (TimeOfDay, Weather) = place.DestinationStatusType == DestinationStatusType.Closed ? PaidSky : (place.TimeOfDay, place.WeatherCondition);
    }

    /// <summary>The place has rested. It is free again under its own sky, so that is shown, unless the player has chosen another one himself.</summary>
    public void Reopen()
    {
        Destination.DestinationStatusType = DestinationStatusType.Open;
        if ((TimeOfDay, Weather) == PaidSky) (TimeOfDay, Weather) = (Destination.TimeOfDay, Destination.WeatherCondition);
    }

    /// <summary>Who comes here from the first spot of this place wants to move on.</summary>
    int DefaultSpot(DestinationMapDto place) =>
        RunningTrip is { CurrentSpotIndex: 0 } running && running.DestinationId == place.DestinationID && place.FishingSpots.Count > 1
            && !FishingTripUtility.IsLockedSpot(Player.UnlockedFeatures, place.DestinationID, "1") ? 1 : 0;

    /// <summary>What a new level has offered for this place, once.</summary>
    public PromotionalResponseDto? TakePack()
    {
        if (session.DestinationPack is not { } pack || !pack.destination.StartsWith(ContentIdFinder.FishingDestination(Destination.DestinationID) + "_", StringComparison.Ordinal))
            return null;
        session.DestinationPack = null;
        return pack.promotion;
    }

    /// <summary>From now on the tackle box is about this spot.</summary>
    public void PackFor() => here.Goal = Card;

    /// <summary>The player has a lure for the spot, or the money for one.</summary>
    public bool HasOrAffordsLure => here.CanAffordLure || SpotCards.IsValidLureToSpotAvailable(Card, Player.Inventory.Lures);

    public SpotInfoCardData Card => CardOf(Spot);

    SpotInfoCardData CardOf(int spot) => here.Card(Destination.DestinationID, Destination.FishingSpots, spot, TimeOfDay, Weather);

    public FishingSpotSelectorViewData GetData() => new(Destination, [.. Destination.FishingSpots.Select((_, index) => CardOf(index))], Spot, Offer)
    {
        SelectedTimeOfDay = TimeOfDay, SelectedWeatherCondition = Weather, Tickets = Tickets, DestinationPicture = art.Destination(Destination.DestinationID),
        ReopensIn = SecondsToRest, SpotGearData = tutorial.FtueFinished && Player.GetEquippedGear(GearType.Lure) is Lure lure ? GearData(lure) : null,
    };

    SpotGearData GearData(Lure lure)
    {
        var card = cards.Of(lure);
        return new(card.Picture!, card.Rarity, Player.Inventory.Lures.Count(other => other.Id == lure.Id && other.Level == lure.Level));
    }
}
