using Kestro.Core;

namespace Kestro.Runtime.Travel;

public enum TravelKind
{
    /// <summary>The trip is right here: the player goes back to it.</summary>
    Continue,
    /// <summary>To another spot of the trip's destination.</summary>
    Move,
    Free,
    /// <summary>For a ticket.</summary>
    Paid,
    /// <summary>It would take a ticket, and there is none.</summary>
    NoTickets,
}

/// <summary>
/// What a press on the travel button does. What the button says and what the server is asked for both come from here, so that nobody pays another price than
/// the one shown.
/// </summary>
/// <param name="TimeOfDay">the hour that the player pays for; null: that of the destination</param>
/// <param name="Weather">likewise</param>
public sealed record TravelOffer(TravelKind Kind, TimeOfDay? TimeOfDay = null, WeatherCondition? Weather = null)
{
    /// <summary>The journey costs a ticket, whether the player has one or not.</summary>
    public bool IsPaid => Kind is TravelKind.Paid or TravelKind.NoTickets;

    /// <summary>The key of the button's text.</summary>
    public string Text => Kind switch
    {
        TravelKind.Continue => "FSS_ON_TRIP_SAME_SPOT",
        TravelKind.Move => "FSS_ON_TRIP_TEXT",
        TravelKind.Free => "FSS_FREE_TRAVEL_TEXT",
        TravelKind.Paid => "FSS_PAID_TRAVEL_TEXT",
        _ => "FSS_NO_TICKETS",
    };

    /// <summary>
    /// Another spot of the trip's destination costs nothing, and neither does an open destination under its own sky. A destination that rests and a sky
    /// of one's own choice take a ticket.
    /// </summary>
    /// <param name="time">the player's choice</param>
    /// <param name="trip">the running trip, if there is one</param>
    public static TravelOffer For(DestinationMapDto place, int spot, TimeOfDay time, WeatherCondition weather, int tickets, DestinationStatusDto? trip)
    {
        if (place.DestinationStatusType == DestinationStatusType.Fishing)
            return new(trip?.DestinationId == place.DestinationID && trip.CurrentSpotIndex == spot ? TravelKind.Continue : TravelKind.Move);
        bool isOwnSky = (time, weather) == (place.TimeOfDay, place.WeatherCondition);
        if (place.DestinationStatusType != DestinationStatusType.Closed && isOwnSky) return new(TravelKind.Free);
        return new(tickets > 0 ? TravelKind.Paid : TravelKind.NoTickets, time, weather);
    }
}
