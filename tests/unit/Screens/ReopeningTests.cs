/*
 * Checks how the travel offer changes when a closed place reopens under the player's eyes:
 * SpotChoice begins on it, may get another hour, and is then reopened.
 */
using Kestro.Core;
using Kestro.Runtime.Travel;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Screens;

/// <summary>A place has rested while the player looks at it.</summary>
public sealed class ReopeningTests : AppTest
{
    public ReopeningTests() => Begin();

    [Theory]
    [InlineData(null, TravelKind.Free)]
    [InlineData(TimeOfDay.Dawn, TravelKind.Paid)]
    public void Only_a_sky_that_the_player_has_chosen_himself_still_costs_a_ticket(TimeOfDay? chosen, TravelKind after)
    {
        var choice = Get<SpotChoice>();
        choice.Begin(new()
        {
            DestinationID = "3", DestinationStatusType = DestinationStatusType.Closed, TimeOfDay = TimeOfDay.Dusk, WeatherCondition = WeatherCondition.Cloudy,
        }, spot: 0);
        // Without a choice the place keeps its own Dusk and becomes free; Dawn differs from it, so
        // it stays paid.
        if (chosen is { } hour) choice.TimeOfDay = hour;
        Assert.Equal(TravelKind.Paid, choice.Offer.Kind);

        choice.Reopen();
        Assert.Equal(after, choice.Offer.Kind);
    }
}
