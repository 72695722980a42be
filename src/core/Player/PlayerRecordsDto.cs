namespace Kestro.Core;

/// <summary>How well the player knows a fish family.</summary>
public enum FishpediaStateEnum
{
    Unknown = -2,
    Known = -1,
    Caught = 0,
    Progressing = 1,
    Complete = 2,
}

/// <summary>The player's best catches, known fish and visited places.</summary>
public sealed class PlayerRecordsDto : MongoDocumentBase
{
    public List<PlayerFishRecordDto> CaughtFishes = [];

    /// <summary>Null in documents from before there was a fishpedia.</summary>
    public List<PlayerFishPediaDto>? FishPediaRecords = [];
    public List<PlayerDestinationStatsDto> FavoriteDestinations = [];
}

/// <summary>The best catches of one family and rarity.</summary>
public sealed class PlayerFishRecordDto
{
    public FishFamilyType FishFamily;
    public FishRarityType FishRarity;
    public float Weight;
    public int Score;

    /// <summary>The fastest fight; 0 while there is none.</summary>
    public int Seconds;
}

/// <summary>What the fishpedia shows of a family.</summary>
public sealed class PlayerFishPediaDto
{
    public FishFamilyType FishFamily;

    /// <summary>A <see cref="FishpediaStateEnum"/>.</summary>
    public int FishpediaPoints = (int)FishpediaStateEnum.Unknown;

    /// <summary>Changed since the player has looked at it.</summary>
    public bool IsModified;
}

public sealed class PlayerDestinationStatsDto
{
    public string DestinationId = "";
    public int TimesVisited;
}
