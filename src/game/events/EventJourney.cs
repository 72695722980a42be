/*
 * Takes the player from wherever he is to the spot of a running event. Begin goes home if the
 * current trip is already this event's; otherwise it reads the place from the spot id, ends a trip
 * to another destination with the player's consent, and hands over to Travel. Travel asks the
 * server for the destinations and enters either the spot selector or the world map. A refusal or a
 * failed request on the way ends the journey quietly.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Events;

/// <summary>The way to an event's spot.</summary>
public sealed class EventJourney(
    HomeScreenServices services, SessionData session, FishingTripManager trip, FishingSlotsReceiveRewardsViewController tripEnd, IGameWorldService world,
    WorldMapViewController map, FishingSpotSelectorViewController spots, GenericPopupViewController popups)
{
    /// <summary>
    /// The id must split at dots and underscores into exactly four pieces, of which the second and
    /// fourth count: "a_12.b_3" gives ("12", "3"). With any other number of pieces the spot is "0",
    /// which Begin can still parse.
    /// </summary>
    public static (string Destination, string Spot) PlaceOf(EventResponseItem item) =>
        item.SpotId.Split('.', '_') is [_, var destination, _, var spot] ? (destination, spot) : ("", "0");

    /// <summary>
    /// Being on a trip isn't enough; the trip must belong to this event.
    /// </summary>
    public bool IsAt(EventResponseItem? running) => running != null && trip.IsOnTrip && trip.GetEventResponseItem == running;

    /// <summary>
    /// To the spot, or if it is locked, to the map. Within the event's destination one moves on with the same trip; a trip elsewhere ends first, and the player
    /// sees what it has brought.
    /// </summary>
    public async Task Begin(EventResponseItem running)
    {
        if (IsAt(running))
        {
            services.Way.GoHome();
            return;
        }
        var (destination, spot) = PlaceOf(running);
        if (trip.IsOnTrip && trip.CurrentSpotStatusDto.DestinationId != destination)
        {
            // The order matters: the trip is finished only after a yes, and a false from either
            // step returns before Travel.
            if (!await WantsToLeave(destination, spot) || !await tripEnd.FinishTrip(() => { })) return;
        }
        await Travel(destination, int.Parse(spot));
    }

    Task<bool> WantsToLeave(string destination, string spot) =>
        popups.Ask(new(GenericPopupType.ConfirmWarningWithIcon, "LE_TRAVEL_WARNING_TITLE", new("LE_TRAVEL_WARNING_BODY",
            services.Screen.Texts.GetTranslation(LocalizationTexts.GetDestinationName(destination)),
                services.Screen.Texts.GetTranslation(LocalizationTexts.GetSpotName(destination, spot))))
        {
            PopupSprite = "sailboat", MainButtonText = "LE_END_TRIP_POPUP_BUTTON",
        });

    async Task Travel(string destination, int spot)
    {
        // Without an equipped lure, or without its stats, the request goes out with no powers.
        var powers = (session.PlayerData.GetEquippedGear(GearType.Lure) as Lure)?.Stats?.PowerByFishFamily ?? [];
        if (await services.Screen.Requests.Ask(() => world.GetWorldMapDestinationsInformation(powers)) is not { } places) return;
        // A destination that is missing from the answer is treated like a locked one: both lead to
        // the map.
        if (places.Find(place => place.DestinationID == destination) is { DestinationStatusType: not DestinationStatusType.Locked } found)
        {
            spots.SetupData(found, spot);
            services.Way.Enter(spots);
            services.Screen.Events.Dispatch(EventType.UI_WorldMapSideButton);
        }
        else if (await map.LoadAndConfigureData())
        {
            // The map is entered even if the destination is unknown, but then without choosing it.
            if (places.Exists(place => place.DestinationID == destination)) map.SetDestination(destination);
            services.Way.Enter(map);
        }
    }
}
