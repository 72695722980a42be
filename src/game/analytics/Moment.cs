using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Analytics;

/// <summary>What many events say about the moment in which they happen: who plays, where, and with what.</summary>
public sealed class Moment(SessionData session, FishingTripManager trip)
{
    public PlayerData Player => session.PlayerData;
    public int Level => Player.Level;

    public string Destination => trip.FishingDestination?.ContentId.Split('.')[1] ?? "0";
    public string Spot => trip.FishingDestination == null ? "000" : SpotOf(Destination, trip.CurrentSpotStatusDto.CurrentSpotIndex);
    public string SpotAndShoal => $"{Spot}|{ShoalOf(trip.FishingDestination?.Spots[trip.CurrentSpotStatusDto.CurrentSpotIndex].Shoals.Count ?? 0, trip.SelectedShoal)}";
    public string TimeAndWeather => $"{trip.TimeOfDay}|{trip.WeatherCondition}";

    /// <summary>That at the trip's spot; 0 for none.</summary>
    public long LiveEvent => trip.GetEventResponseItem?.EventId ?? 0;

    public string NameOf(GearType type) => Player.GetEquippedGear(type)?.Name ?? "";
    public string Describe(GearType type) => Player.GetEquippedGear(type) is { } gear ? $"{gear.Name}|{gear.Level}" : "";

    /// <summary>Spot 2 of destination 3 is "302".</summary>
    public static string SpotOf(string destination, int spot) => int.TryParse(destination, out int number) ? $"{number}{spot:00}" : "000";

    /// <summary>A player may still have chosen the third shoal of the last spot, where this one has two.</summary>
    public static string ShoalOf(int count, int chosen) => (count, chosen) switch
    {
        (2 or 3, <= 0) => "Left",
        (2, _) or (3, > 1) => "Right",
        _ => "Center",
    };
}
