namespace Kestro.Core;

/// <summary>What levels and rewards can unlock.</summary>
public enum UnlockableFeatureType
{
    MergeSlot = 0,
    ConsumableSlot = 1,
    FishingSlot = 2,
    TimedGearBoxSlot = 3,
    FishingDestination = 4,
    LiveEvent = 5,
    LESeason = 6,
}
