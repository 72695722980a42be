using Kestro.Core;
using SkiaSharp;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Boxes;

/// <summary>One of the main menu's places for gear boxes, as it stands at this moment.</summary>
public sealed record SlotData(int SlotId, GearboxSlotStatus SlotStatus = GearboxSlotStatus.Empty)
{
    /// <summary>Its own term.</summary>
    public string GearBoxId { get; init; } = "";
    public Rarity Rarity { get; init; }
    public SKImage? GearboxSprite { get; init; }

    /// <summary>Seconds that its timer needs.</summary>
    public int Duration { get; init; }

    /// <summary>Seconds until it opens for nothing; all of them while its timer hasn't been started.</summary>
    public long RemainingTime { get; init; }

    /// <summary>What the player would pay in platinum to open it now, and how much of that is missing.</summary>
    public int PriceToOpen { get; init; }
    public double PricePerMinute { get; init; }
    public int MissingCurrency { get; init; }

    public int TotalItems { get; init; }
    public int TotalConsumables { get; init; }
    public int TotalCoins { get; init; }
    public int TotalTickets { get; init; }
}
