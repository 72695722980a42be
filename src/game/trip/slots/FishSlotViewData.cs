using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Trip;

/// <summary>A place for a catch, as screens show it: with a fish, free, or still locked.</summary>
public sealed record FishSlotViewData
{
    public string Name { get; init; } = "";
    public SKImage? FishIcon { get; init; }
    public Rarity Rarity { get; init; }
    public int Score { get; init; }
    /// <summary>Seconds of the fight.</summary>
    public int Time { get; init; }
    /// <summary>Grams.</summary>
    public int Weight { get; init; }
    public bool Locked { get; init; }
    /// <summary>The player's level that opens it; 0 if nobody knows.</summary>
    public int UnlockAtLevel { get; init; }

    public bool IsEmpty => FishIcon == null;
}
