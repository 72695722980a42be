/*
 * Keeps an on/off switch for each listed feature, loaded from JSON; reading and setting share one
 * lookup by type.
 */
using System.Text.Json.Serialization;

namespace Kestro.Core;

/// <summary>Features that can be switched off as a whole.</summary>
public enum FeatureType
{
    LurePhaseBulletTime = 0,
    ReelPhaseGrid = 1,
    Inventory = 2,
    Store = 3,
    Analytics = 4,
    FishingSlots = 5,
    PlayerCustomization = 6,
    BattlePass = 7,
    Event = 8,
}

public sealed class ToggleableFeature
{
    public FeatureType Type;
    public bool Enabled;
}

/// <summary>Which features are on. One that isn't listed is off.</summary>
public sealed class ToggleableSystem
{
    /// <summary>
    /// Without JsonInclude the serializer would skip this private field, and after loading all
    /// features would read as off.
    /// </summary>
    [JsonInclude, JsonPropertyName("_toggleableFeatures")] List<ToggleableFeature> features = [];

    public bool GetFeature(FeatureType type) => FindFeature(type)?.Enabled ?? false;

    public void SetFeature(FeatureType type, bool enabled)
    {
        // Changes the stored entry in place, so setting a type twice adds no duplicate.
        if (FindFeature(type) is { } feature) feature.Enabled = enabled;
        else features.Add(new() { Type = type, Enabled = enabled });
    }

    /// <summary>
    /// If a document lists a type twice, the first entry counts.
    /// </summary>
    public ToggleableFeature? FindFeature(FeatureType type) => features.Find(feature => feature.Type == type);
}
