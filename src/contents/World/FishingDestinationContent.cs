using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>A place to travel to, with its spots, its weather and what a trip's score pays.</summary>
public sealed class FishingDestinationContent : Content
{
    public string Name = "";
    public int ArtId;
    public int RecommendedGearScore;
    public Float2Custom WorldMapPosition;
    public Alignment WorldMapAlignment;
    public List<FishingSpot> Spots = [];
    public List<WeatherConditionChance> WeatherChances = [];
    public List<DestinationScoreRewardItem> ScoreRewardList = [];
}

/// <summary>The zones around a lure in which fish swim. A spot's shoals name them by id.</summary>
public sealed class ZoneSystemContent : Content
{
    public ZoneInfoDto[] ZoneInfos = [];
}
