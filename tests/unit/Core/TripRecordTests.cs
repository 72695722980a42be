/*
 * Covers the state a fishing trip keeps per destination: its cooldown, its spots with their fish,
 * and the scores in the slots. The main test follows one trip through successive updates, each
 * step relying on what the earlier ones stored, so their order matters.
 */
using Kestro.Core;
using Xunit;

namespace Kestro.Tests.Core;

public class TripRecordTests
{
    static readonly FishSpawnDataDto Fish = new() { FishId = "a" };

    /// <summary>
    /// A NextUpdate of 0 means neither resting nor due. At exactly 1000 the rest is over and the
    /// update is due.
    /// </summary>
    [Theory]
    [InlineData(0, 1000, false, false)]
    [InlineData(1000, 999, true, false)]
    [InlineData(1000, 1000, false, true)]
    public void A_destination_rests_until_its_time_has_come(long nextUpdate, long now, bool inCooldown, bool needUpdate)
    {
        var status = new DestinationStatusDto { NextUpdate = nextUpdate };
        Assert.Equal((inCooldown, needUpdate), (status.IsInCooldown(now), status.NeedUpdate(now)));
    }

    [Fact]
    public void A_trip_keeps_casts_and_fish_when_the_player_moves_on()
    {
        var trip = new PlayerFishingTripDto { CurrentDestinationId = "7", TripId = "t" };
        trip.UpdateDestinationStatus(new() { DestinationId = "7", TripId = "t", PlayerCasts = 3 });
        trip.UpdateDestinationSpot("7", new() { SpotIndex = 2, SpawnedFishes = [Fish] });
        // This update carries another trip id and no casts, yet the stored id, the 3 casts and the
        // spot's fish must survive; only spot index and weather change.
        trip.UpdateDestinationStatus(new() { DestinationId = "7", TripId = "other", CurrentSpotIndex = 2, WeatherCondition = WeatherCondition.Cloudy });

        var status = Assert.Single(trip.DestinationStatusList);
        Assert.Equal((3, "t", WeatherCondition.Cloudy), (status.PlayerCasts, status.TripId, status.WeatherCondition));
        Assert.True(status.TryGetCurrentSpot(out var spot));
        Assert.Same(Fish, spot.SpawnedFishes[0]);
        Assert.Equal("FishingDestination.7_Spot.2", trip.GetDestinationIdWithSpotIndex());

        // A spot with a known index replaces the stored one instead of being added beside it.
        trip.UpdateDestinationSpot("7", new() { SpotIndex = 2 });
        Assert.Empty(Assert.Single(status.Spots).SpawnedFishes);
        Assert.Throws<InvalidOperationException>(() => trip.UpdateDestinationSpot("8", new()));

        // The status still belongs to trip "t", so its spot index no longer applies and 0 is used.
        trip.TripId = "ended";
        Assert.Equal("FishingDestination.7_Spot.0", trip.GetDestinationIdWithSpotIndex());
    }

    [Fact]
    public void Slots_are_emptied_for_their_score()
    {
        var trip = new PlayerFishingTripDto { FishingSlotList = [new() { Score = 120 }, new() { Score = 80 }] };
        // The total is taken before the slots are emptied: 120 + 80 = 200.
        Assert.Equal(200, trip.ClearFishingSlots());
        Assert.Equal(0, trip.CalculateTotalScore());
    }
}
