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

    public void VisitDestination(string destinationId)
    {
        var visited = FavoriteDestinations.Find(destination => destination.DestinationId == destinationId);
        if (visited is null) FavoriteDestinations.Add(visited = new() { DestinationId = destinationId });
        visited.TimesVisited++;
    }

    /// <summary>The most visited destination, the first of equals; for a player who has been nowhere the one that all begin at.</summary>
    public PlayerDestinationStatsDto GetFavoriteDestination() =>
        FavoriteDestinations.MaxBy(destination => destination.TimesVisited) ?? new() { DestinationId = LessonPlace.Id, TimesVisited = 1 };

    /// <summary>Keeps what is better than before, each value by itself.</summary>
    public void UpdateFishRecord(FishSpawnDataDto caughtFish, int time, int score, FishpediaStateEnum fishpediaState)
    {
        var record = CaughtFishes.Find(record => record.FishFamily == caughtFish.FishFamily && record.FishRarity == caughtFish.FishRarity);
        if (record is null) CaughtFishes.Add(record = new() { FishFamily = caughtFish.FishFamily, FishRarity = caughtFish.FishRarity });
        if (time < record.Seconds || record.Seconds == 0) record.Seconds = time;
        record.Weight = Math.Max(record.Weight, caughtFish.Weight);
        record.Score = Math.Max(record.Score, score);
        UpdateFishpediaState(caughtFish.FishFamily, fishpediaState);
    }

    /// <summary>A family's state only rises, and not beyond <see cref="FishpediaStateEnum.Caught"/>. Fish of the tutorial count as the real ones.</summary>
    public void UpdateFishpediaState(FishFamilyType fishFamily, FishpediaStateEnum fishpediaState)
    {
        var family = GetMappedFishFamilyType(fishFamily);
        var records = FishPediaRecords ??= [];
        var record = records.Find(record => record.FishFamily == family);
        if (record is null) records.Add(record = new() { FishFamily = family });
        int points = Math.Min((int)fishpediaState, (int)FishpediaStateEnum.Caught);
        if (record.FishpediaPoints >= points) return;
        record.FishpediaPoints = points;
        record.IsModified = true;
    }

    /// <summary>Fills the fishpedia of a player who caught fish before there was one.</summary>
    public void UpdateFishpediaStateForAlreadyCaught()
    {
        if (FishPediaRecords is not null) return;
        FishPediaRecords = [];
        foreach (var record in CaughtFishes)
            if (record.Seconds > 0) UpdateFishpediaState(record.FishFamily, FishpediaStateEnum.Caught);
    }

    /// <summary>The player's heaviest and best-scored catch of a family, and the fastest one of the rarity; 0 where there is none.</summary>
    public (float Weight, int Seconds, int Score) GetRecordByFishFamilyAndRarity(FishFamilyType fishFamily, FishRarityType fishRarity)
    {
        var family = CaughtFishes.FindAll(record => record.FishFamily == fishFamily);
        var rarity = family.Where(record => record.FishRarity == fishRarity);
        return (family.Select(record => record.Weight).DefaultIfEmpty().Max(), rarity.Select(record => record.Seconds).DefaultIfEmpty().Min(),
            family.Select(record => record.Score).DefaultIfEmpty().Max());
    }

    public (float Weight, int Seconds, int Score) GetRecordByCaughtFish(FishSpawnDataDto caughtFish) =>
        GetRecordByFishFamilyAndRarity(caughtFish.FishFamily, caughtFish.FishRarity);

    public static bool IsFTUEFishFamily(FishFamilyType fishFamily) => GetMappedFishFamilyType(fishFamily) != fishFamily;

    /// <summary>The real family that a tutorial fish stands for; any other is itself.</summary>
    public static FishFamilyType GetMappedFishFamilyType(FishFamilyType fishFamily) => fishFamily switch
    {
        FishFamilyType.Ftue or FishFamilyType.Ftue_SpottedBass => FishFamilyType.SpottedBass,
        FishFamilyType.FTUE2 or FishFamilyType.Ftue_YellowPerch => FishFamilyType.YellowPerch,
        FishFamilyType.Ftue_BlackCrappie => FishFamilyType.BlackCrappie,
        FishFamilyType.Ftue_Muskelunge => FishFamilyType.SpottedMuskellunge,
        _ => fishFamily,
    };

    /// <summary>The tutorial fish that stand for a real family.</summary>
    public static List<FishFamilyType> GetMappedFishFamilyTypeReverse(FishFamilyType fishFamily) => fishFamily switch
    {
        FishFamilyType.SpottedBass => [FishFamilyType.Ftue, FishFamilyType.Ftue_SpottedBass],
        FishFamilyType.SpottedMuskellunge => [FishFamilyType.Ftue_Muskelunge],
        FishFamilyType.YellowPerch => [FishFamilyType.FTUE2, FishFamilyType.Ftue_YellowPerch],
        FishFamilyType.BlackCrappie => [FishFamilyType.Ftue_BlackCrappie],
        _ => [],
    };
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

    /// <summary>The game has no states beyond <see cref="FishpediaStateEnum.Caught"/> yet: points above it say nothing.</summary>
    public FishpediaStateEnum GetFishpediaState() => (FishpediaStateEnum)FishpediaPoints switch
    {
        var state and (FishpediaStateEnum.Known or FishpediaStateEnum.Caught) => state,
        _ => FishpediaStateEnum.Unknown,
    };
}

public sealed class PlayerDestinationStatsDto
{
    public string DestinationId = "";
    public int TimesVisited;
}
