using System.Text.Json;

namespace Kestro.Runtime.Analytics;

/// <summary>An advertisement that was seen, and what it has earned, as the service that has shown it tells of it.</summary>
public sealed record AdsImpressionData
{
    static readonly JsonSerializerOptions InAnyCase = new() { PropertyNameCaseInsensitive = true };

    public string AuctionId { get; init; } = "";
    /// <summary>"rewarded_video", "interstitial" ...</summary>
    public string AdUnit { get; init; } = "";
    public string Country { get; init; } = "";
    public string SegmentName { get; init; } = "";
    public string Placement { get; init; } = "";
    public string AdNetwork { get; init; } = "";
    public string InstanceName { get; init; } = "";
    public string InstanceId { get; init; } = "";
    /// <summary>In dollars.</summary>
    public double Revenue { get; init; }
    public string Precision { get; init; } = "";
    public double LifetimeRevenue { get; init; }
    public string EncryptedCPM { get; init; } = "";
    public int ConversionValue { get; init; }

    public string ToJson() => JsonSerializer.Serialize(this);

    public static AdsImpressionData FromJson(string json) => JsonSerializer.Deserialize<AdsImpressionData>(json, InAnyCase)
        ?? throw new JsonException("There is no impression in it.");
}
