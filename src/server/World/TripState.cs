using Kestro.Core;

namespace Kestro.Server.World;

/// <summary>A cast whose end hasn't been reported yet.</summary>
sealed class OpenCast
{
    public bool IsOpen;

    /// <summary>What the helpers of this cast make of its experience.</summary>
    public int XpFactor = 1;

    /// <summary>Whether it was made in expert mode: what the player chooses meanwhile counts for the next one. Null in older records.</summary>
    public bool? IsExpert;

    /// <summary>Which computer made it, and when, in ticks. Empty in older records.</summary>
    public string Computer = "";
    public long MadeAt;

    /// <summary>How often the lost fish of this match was fought again.</summary>
    public int TriesAgain;
}

/// <summary>The sky over the destinations, each of which has one of its own for some hours.</summary>
sealed class Skies
{
    public List<Sky> List = [];
}

sealed class Sky
{
    public string DestinationId = "";
    public TimeOfDay TimeOfDay;
    public WeatherCondition Weather;

    /// <summary>Ticks.</summary>
    public long ChangesAt;
}

/// <summary>How the last trip ended, until the game has shown that it knows.</summary>
sealed class EndedTrip
{
    public TripEnd? End;

    /// <summary>How many trips the game had shown the end of by then, as it writes it.</summary>
    public string? TripsShown;
}

/// <summary>What a finished trip has brought.</summary>
sealed class TripEnd
{
    public DestinationStatusDto Destination = new();
    public List<FishingSlotDto> Slots = [];
    public FishingTripScoreRewardWonDto Won = new();
}
