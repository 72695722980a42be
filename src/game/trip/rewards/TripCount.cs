using Kestro.Backend;
using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Trip;

/// <summary>How many trips the player has made. With the count the server knows that a trip's end was shown; until then it tells of it at every start.</summary>
public sealed class TripCount(LiveOpsStatsUtility statistics, IGameRemoteData numbers, Store device, IBackendHost host, IEventSystem events)
{
    /// <summary>After some trips the player is asked how he likes the game.</summary>
    public void Add()
    {
        int trips = statistics.GetStat(StatsKeys.CompletedTrips, 0);
        if (!device.Has(PlayerPrefsIdFinder.RATE_US_VISITED_KEY) && numbers.GlobalConfigsDto.RateUsSystem.isRateUsAvaliable(trips)) events.Dispatch(EventType.RateUs_Open);
        host.Run(() => Wait.For(statistics.UpdatePlayerStat(new() { [StatsKeys.CompletedTrips] = $"{trips + 1}" })));
    }
}
