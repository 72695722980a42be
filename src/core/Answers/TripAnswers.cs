namespace Kestro.Core;

/// <summary>What landing a fish has done.</summary>
public sealed class FinishFishingResponse
{
    public ProgressionSystemResponseDto ProgressionSystemResponseDto = new();
    public float WeightRecord;
    public int TimeRecord;
    public int ScoreRecord;
    public List<PlayerDestinationStatsDto> FavoriteDestinations = [];
    public DestinationStatusDto DestinationStatus = new();
    public PlayerDataDto PlayerDataDto = new();

    /// <summary>This was the trip's last catch.</summary>
    public bool TripEnded;

    /// <summary>Empty unless the trip has ended with a reward.</summary>
    public FishingTripScoreRewardWonDto FishingTripScoreRewardWon = new();

    /// <summary>This catch, with its score.</summary>
    public FishingSlotDto ResultFishingSlot = new();
    public List<FishingSlotDto> FishingSlotList = [];

    /// <summary>Null while no season runs.</summary>
    public PlayerSeasonDto? PlayerSeason;
    public EventScoreResponse EventScore = new();
    public LESeasonScoreResponse LESeasonScore = new();
}

/// <summary>The end of a trip.</summary>
public sealed class DestinationCooldownResponse
{
    public DestinationStatusDto DestinationStatusDto = new();

    /// <summary>Empty if the trip's score has reached no reward.</summary>
    public FishingTripScoreRewardWonDto FishingTripScoreRewardWon = new();

    /// <summary>The catches as they were at the end.</summary>
    public List<FishingSlotDto> FishingSlotList = [];
    public PlayerDataDto PlayerDataDto = new();
}

/// <summary>The trip that a returning player is on, or that has ended meanwhile.</summary>
public sealed class PlayerTripStatusResponse
{
    /// <summary>Without ids if there was no trip.</summary>
    public DestinationStatusDto DestinationStatus = new();
    public bool TripEnded;
    public bool IsOnTrip;

    /// <summary>Empty unless the trip has ended with a reward.</summary>
    public FishingTripScoreRewardWonDto FishingTripScoreRewardWon = new();
    public List<FishingSlotDto> FishingSlotList = [];
    public PlayerDataDto PlayerDataDto = new();
}

public sealed class TryAgainResponse
{
    /// <summary>The number of the match's next try-again, as <see cref="TryAgainSystem.CostPerAttempt"/> takes it.</summary>
    public int TryCount;
}
