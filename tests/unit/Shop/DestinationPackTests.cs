/*
 * Checks that the pack offered for a newly opened place is shown on entering that place and then
 * used up. The embedded server opens the spot and its offer is put into SessionData, from which
 * the spot selector takes it.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.App;
using Kestro.Runtime.Player;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Travel;
using Kestro.Server.Player;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Shop;

/// <summary>What a new level offers for a place.</summary>
public sealed class DestinationPackTests : AppTest
{
    public DestinationPackTests() => Begin();

    [Fact]
    public void A_new_place_greets_with_its_pack_once()
    {
        var session = Get<SessionData>();
        Finish(async () => session.DestinationPack = await Get<GameServer>().Embedded!.Perform(
            session.PlayerData.Id, call => new Offers(call).OpenSpot("FishingDestination.3_Spot.0")));
        var selector = Get<FishingSpotSelectorViewController>();
        DestinationMapDto? place = null;
        Finish(async () => place = (await Get<IGameWorldService>().GetWorldMapDestinationsInformation(new Dictionary<string, LurePower>()))
            .Find(found => found.DestinationID == "3"));
        // The selector needs its place before it is entered. Entering shows the offer and clears
        // it from the session, so another visit has nothing to show.
        selector.SetupData(place!);
        selector.EnterState();
        Assert.Equal("ID_bundle_lake", See<PromotionalView>().Data.Offer.Id);
        Assert.Null(session.DestinationPack);
    }
}
