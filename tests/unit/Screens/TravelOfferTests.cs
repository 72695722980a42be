/*
 * Holds the offer of TravelOffer.For against what the server does with the same journey. The first
 * test brings a player into the named state, asks for an offer, sends the offer's own hour and
 * weather to CreateGame and compares the tickets before and after. The second compares kinds of
 * offers on local objects alone.
 */
using Kestro.Core;
using Kestro.Runtime.Travel;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Screens;

/// <summary>What the travel button promises, put to the game's own server.</summary>
public sealed class TravelOfferTests : TripStory
{
    [Theory]
    [InlineData("arrives", true, TravelKind.Free)]
    [InlineData("arrives", false, TravelKind.Paid)]
    [InlineData("rested", true, TravelKind.Paid)]
    [InlineData("rested", false, TravelKind.Paid)]
    [InlineData("fishes", true, TravelKind.Move)]
    [InlineData("came back", true, TravelKind.Free)]
    [InlineData("is poor", true, TravelKind.Free)]
    [InlineData("is poor", false, TravelKind.NoTickets)]
    [InlineData("is poor and rested", true, TravelKind.NoTickets)]
    public async Task The_server_takes_what_the_button_shows(string who, bool underItsOwnSky, TravelKind wanted)
    {
        await Join();
        // The words of the case choose the steps, so "is poor and rested" takes both branches. The
        // order matters: tickets are spent before the first journey, and a trip must exist before
        // it can end.
        if (who.Contains("poor")) await SpendTickets();
        if (who != "arrives" && who != "is poor") await Travel();
        if (who.Contains("rested") || who == "came back") await EndTrip();
        // Moves the clock by exactly the cooldown, which is enough for the place to be free again.
        if (who == "came back") Server.Running.Clock.Advance(TimeSpan.FromSeconds(Numbers.DestinationSystem.DestinationCooldown));

        var place = await Map();
        // A status without a trip counts as none, so a player who has rested is not offered a
        // move.
        var trip = (await Status()) is { IsOnTrip: true } status ? status.DestinationStatus : null;
        // Another sky is the first available hour that differs from the place's own; the weather
        // stays the same in both cases.
        var time = underItsOwnSky ? place.TimeOfDay : FishingTripUtility.TimeOfDayAvailable.First(other => other != place.TimeOfDay);
        long tickets = await Balance(KestroCurrency.BookingTickets);
        var offer = TravelOffer.For(place, spot: 1, time, place.WeatherCondition, (int)tickets, trip);
        Assert.Equal(wanted, offer.Kind);

        var journey = new
        {
            destinationId = Meadow, spotIndex = 1, desiredTimeOfDay = (int?)offer.TimeOfDay, desiredWeatherCondition = (int?)offer.Weather,
        };
        if (offer.Kind == TravelKind.NoTickets) await Refused(ResponseStatusType.No_Currency, () => Ask<DestinationStatusDto>("CreateGame", journey));
        else
        {
            var arrived = await Ask<DestinationStatusDto>("CreateGame", journey);
            Assert.Equal((1, time, place.WeatherCondition), (arrived.CurrentSpotIndex, arrived.TimeOfDay, arrived.WeatherCondition));
        }
        // One ticket goes for a paid journey; a free one, a move and a refusal leave the balance
        // as it was.
        Assert.Equal(tickets - (offer.Kind == TravelKind.Paid ? 1 : 0), await Balance(KestroCurrency.BookingTickets));
    }

    [Fact]
    public void Only_the_spot_where_the_player_fishes_is_gone_on_with()
    {
        var place = new DestinationMapDto { DestinationID = Meadow, DestinationStatusType = DestinationStatusType.Fishing };
        TravelKind With(string destination, int spot) =>
            TravelOffer.For(place, 1, TimeOfDay.Day, WeatherCondition.Clear, 0, new() { DestinationId = destination, CurrentSpotIndex = spot }).Kind;
        // The wanted spot is 1 in Meadow. Another index there is a move, and so is index 1
        // elsewhere, so destination and index must both match. With 0 tickets, neither needs one.
        Assert.Equal([TravelKind.Continue, TravelKind.Move, TravelKind.Move], [With(Meadow, 1), With(Meadow, 0), With(Forest, 1)]);
    }

    Task SpendTickets() => Server.Running.Perform(Player.Id, call =>
    {
        call.Player.Inventory.Pay(KestroCurrency.BookingTickets, call.Player.Inventory.Balance(KestroCurrency.BookingTickets));
        return true;
    });
}
