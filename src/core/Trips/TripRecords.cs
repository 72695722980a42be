using System.Diagnostics.CodeAnalysis;

namespace Kestro.Core;

/// <summary>Whether a destination can be travelled to.</summary>
public enum DestinationStatusType
{
    Open = 0,

    /// <summary>The player's trip is there.</summary>
    Fishing = 1,

    /// <summary>It rests after a trip.</summary>
    Closed = 2,
    Locked = 3,
}

public enum Alignment
{
    Bottom = 0,
    Top = 1,
    Left = 2,
    Right = 3,
}

/// <summary>A destination on the world map.</summary>
public sealed class DestinationMapDto
{
    public string DestinationID = "";
    public int CurrentSpot;
    public float RecommendedGear;

    /// <summary>Of its pin on the map.</summary>
    public Float2Custom Position;

    /// <summary>On which side of the pin its name stands.</summary>
    public Alignment Alignment;
    public DestinationStatusType DestinationStatusType;

    /// <summary>The server's time when it answered, Unix seconds.</summary>
    public long CurrentTime;

    /// <summary>When the destination has rested, Unix seconds.</summary>
    public long NextUpdate;

    /// <summary>Filled in by the client, from the spots' fish and the equipped lure.</summary>
    public WorldMapFishData[] Fishes = [];
    public List<FishingSpot> FishingSpots = [];
    public TimeOfDay TimeOfDay;
    public WeatherCondition WeatherCondition;
}

public struct Float2Custom
{
    public float X;
    public float Y;
}

/// <summary>A fish on a map pin, with the power that the player's lure has over it.</summary>
public sealed class WorldMapFishData
{
    public FishFamilyType FamilyType;
    public float LurePower;
}

/// <summary>The player's trip at one destination.</summary>
public sealed class DestinationStatusDto
{
    public string TripId = "";
    public string DestinationId = "";
    public int CurrentSpotIndex;
    public TimeOfDay TimeOfDay;
    public WeatherCondition WeatherCondition;

    /// <summary>When the destination has rested, Unix seconds; 0 while it needn't.</summary>
    public long NextUpdate;

    /// <summary>Casts made on this trip.</summary>
    public int PlayerCasts;
    public List<SpotStatusDto> Spots = [];

    /// <summary>Whether the destination still rests, at a time in Unix seconds.</summary>
    public bool IsInCooldown(long now) => now < NextUpdate;

    /// <summary>Whether the destination has rested, at a time in Unix seconds; false if it didn't have to.</summary>
    public bool NeedUpdate(long now) => NextUpdate != 0 && now >= NextUpdate;

    public bool ExistsSpotStatus(int spotIndex) => FindSpot(spotIndex) is not null;

    public bool TryGetCurrentSpot([NotNullWhen(true)] out SpotStatusDto? spot) => (spot = FindSpot(CurrentSpotIndex)) is not null;

    public SpotStatusDto? FindSpot(int spotIndex) => Spots.Find(spot => spot.SpotIndex == spotIndex);
}

/// <summary>The fish at a spot.</summary>
public sealed class SpotStatusDto
{
    public int SpotIndex;
    public List<FishFamilyType> FishFamilies = [];
    public List<FishSpawnDataDto> SpawnedFishes = [];
}

/// <summary>A catch that the player keeps until the trip ends.</summary>
public sealed class FishingSlotDto
{
    public FishFamilyType FishFamilyType;
    public FishRarityType FishRarity;
    public int Score;

    /// <summary>Seconds that the fight took.</summary>
    public int Time;
    public int Weight;
}
