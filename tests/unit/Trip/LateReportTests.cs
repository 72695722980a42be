using Autofac;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Trip;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Trip;

public sealed class LateReportTests : AppTest
{
    [Fact]
    public void A_catch_that_is_reported_late_counts_for_records_and_season_all_the_same()
    {
        Begin();
        var (trip, progression, records) = (Services.Resolve<FishingTripManager>(), Services.Resolve<IProgressionSystem>(), Services.Resolve<ICachedPlayerStats>());
        var session = Services.Resolve<SessionData>();
        int learned = session.CurrentSeason!.PlayerSeason.Xp;
        FishSpawnDataDto fish = null!;
        Finish(async () =>
        {
            await trip.ChangeDestination("2", 0);
            fish = trip.GetTripFishes(-1)[0];
            await trip.DoPlayerCast([]);
            progression.SetupFinishFishingData(EndGameStatus.Win, fish.FishId, 20, [], [fish.FishFamily]);
            await progression.FinishPendingFishing(); // as before the next cast, when the results could not be shown
        });
        Assert.Equal(20, records.GetCurrentBestRecord(fish.FishFamily, fish.FishRarity).Seconds);
        Assert.Single(records.FishingSlotList);
        Assert.True(session.CurrentSeason.PlayerSeason.Xp > learned);
    }
}
