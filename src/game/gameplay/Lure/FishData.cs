using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>Where a fish's temperament comes from.</summary>
public interface IFishDataLoader;

/// <summary>One fish of the match: what it is, and how it feels.</summary>
public sealed class FishData
{
    public FishFamilyType FamilyType { get; set; }
    public string DisplayName { get; set; } = "";
    public FishRarityType FishRarity { get; set; }
    public int Weight { get; set; }
    public bool IsHooked { get; set; }

    public FishFamily FishFamilyData { get; private set; } = null!;

    /// <summary>Draws its temperament.</summary>
    public Task LoadFishData(FishFamily fishFamily, IFishDataLoader fishDataLoader)
    {
        FishFamilyData = fishFamily;
        return Task.CompletedTask;
    }
}
