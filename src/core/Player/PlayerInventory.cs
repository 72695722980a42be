namespace Kestro.Core;

/// <summary>What a player owns. An instance id of -1 stands for any unit of an item.</summary>
public sealed class PlayerInventory
{
    public const long AnyInstance = -1;

    public readonly Dictionary<KestroCurrency, int> Currencies = Enum.GetValues<KestroCurrency>().ToDictionary(currency => currency, _ => 0);
    public readonly List<Lure> Lures = [];
    public readonly List<Line> Lines = [];
    public readonly List<Reel> Reels = [];
    public readonly List<Rod> Rods = [];
    public readonly List<Consumable> Consumables = [];
    public readonly List<Cosmetic> Cosmetics = [];

    /// <summary>A new list of all lines, reels, rods and lures, in this order.</summary>
    public List<GearBase> AllGear => [.. Lines, .. Reels, .. Rods, .. Lures];
}
