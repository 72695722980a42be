using System.Collections;

namespace Kestro.Core;

/// <summary>What a player owns. Several units can share an id; where a unit is asked for, <see cref="AnyInstance"/> stands for any of them.</summary>
public sealed class PlayerInventory
{
    public const long AnyInstance = -1;

    /// <summary>The balances as the game shows them. The server counts in 64 bits; what is beyond an int shows as the highest one.</summary>
    public readonly Dictionary<KestroCurrency, int> Currencies = Enum.GetValues<KestroCurrency>().ToDictionary(currency => currency, _ => 0);
    public readonly List<Lure> Lures = [];
    public readonly List<Line> Lines = [];
    public readonly List<Reel> Reels = [];
    public readonly List<Rod> Rods = [];
    public readonly List<Consumable> Consumables = [];
    public readonly List<Cosmetic> Cosmetics = [];

    /// <summary>A new list of all lines, reels, rods and lures, in this order.</summary>
    public List<GearBase> AllGear => [.. Lines, .. Reels, .. Rods, .. Lures];

    public void AddGear(GearBase gearToAdd) => ListOf(gearToAdd.GearType)?.Add(gearToAdd);

    /// <summary>Removes the unit with this gear's type, id and instance.</summary>
    public void RemoveGear(GearBase gearToRemove)
    {
        var list = ListOf(gearToRemove.GearType);
        int place = LastIndexOf(list, gearToRemove.Id, gearToRemove.InstanceId);
        if (place >= 0) list!.RemoveAt(place);
    }

    /// <summary>The last unit that fits among the gear of a type.</summary>
    public GearBase? FindGear(GearType gearType, string gearId, long instanceId)
    {
        var list = ListOf(gearType);
        int place = LastIndexOf(list, gearId, instanceId);
        return place < 0 ? null : (GearBase)list![place]!;
    }

    /// <summary>The last unit that fits among the lures; if there is none, among the reels, then the rods, then the lines.</summary>
    public GearBase? FindGear(string gearId, long instanceId) =>
        FindLure(gearId, instanceId) ?? FindReel(gearId, instanceId) ?? FindRod(gearId, instanceId) ?? (GearBase?)FindLine(gearId, instanceId);

    public Lure? FindLure(string lureId, long instanceId) => (Lure?)FindGear(GearType.Lure, lureId, instanceId);

    public Line? FindLine(string lineId, long instanceId) => (Line?)FindGear(GearType.Line, lineId, instanceId);

    public Rod? FindRod(string rodId, long instanceId) => (Rod?)FindGear(GearType.Rod, rodId, instanceId);

    public Reel? FindReel(string reelId, long instanceId) => (Reel?)FindGear(GearType.Reel, reelId, instanceId);

    // How many of the same the player has, at any level: for offers that ask whether he needs another one.

    public int FindLureAmount(string lureId) => Lures.Count(lure => lure.Id == lureId);

    public int FindReelAmount(string reelId) => Reels.Count(reel => reel.Id == reelId);

    public int FindLineAmount(string lineId) => Lines.Count(line => line.Id == lineId);

    public int FindRodAmount(string rodId) => Rods.Count(rod => rod.Id == rodId);

    /// <summary>Puts a unit at the front of its list.</summary>
    public void MoveToFront(GearType gearType, string gearId, long instanceId)
    {
        var list = ListOf(gearType);
        int place = LastIndexOf(list, gearId, instanceId);
        if (place <= 0) return;
        var gear = list![place];
        list.RemoveAt(place);
        list.Insert(0, gear);
    }

    /// <summary>For clothes that are worn before the next load of the player.</summary>
    public void AddCosmetic(Cosmetic cosmetic) => Cosmetics.Add(cosmetic);

    public Cosmetic? FindCosmetic(string cosmeticId, long instanceId) =>
        Cosmetics.Find(cosmetic => cosmetic.Id == cosmeticId && (instanceId == AnyInstance || cosmetic.InstanceId == instanceId));

    /// <summary>The hats, or the outfits, that the player owns.</summary>
    public List<Cosmetic> GetCosmeticsByType(CosmeticType cosmeticType) => Cosmetics.FindAll(cosmetic => cosmetic.CosmeticType == cosmeticType);

    public void AddConsumable(Consumable consumable) => Consumables.Add(consumable);

    public int FindConsumableAmount(string consumableId) => Consumables.Count(consumable => consumable.Id == consumableId);

    public Consumable? FindAnyConsumable(string consumableId) => Consumables.Find(consumable => consumable.Id == consumableId);

    /// <summary>Exactly this unit; here no instance id stands for all.</summary>
    public Consumable? FindConsumable(string consumableId, long instanceId) =>
        Consumables.Find(consumable => consumable.Id == consumableId && consumable.InstanceId == instanceId);

    /// <summary>Removes exactly this unit and gives it; null if it isn't owned.</summary>
    public Consumable? RemoveConsumable(string consumableId, long instanceId)
    {
        var consumable = FindConsumable(consumableId, instanceId);
        if (consumable is not null) Consumables.Remove(consumable);
        return consumable;
    }

    /// <summary>Sets a balance, without any check.</summary>
    public Dictionary<KestroCurrency, int> ChangeVirtualCurrency(KestroCurrency type, long newValue)
    {
        Currencies[type] = (int)Math.Clamp(newValue, int.MinValue, int.MaxValue);
        return Currencies;
    }

    /// <summary>Adds to a balance or takes from it. Refused if that would leave less than nothing.</summary>
    public Dictionary<KestroCurrency, int> AddVirtualCurrency(KestroCurrency type, long amount)
    {
        long balance = Currencies[type] + amount;
        if (balance < 0) throw new BackendException("Virtual currency cannot be less than 0", ResponseStatusType.No_Currency);
        return ChangeVirtualCurrency(type, balance);
    }

    IList? ListOf(GearType gearType) => gearType switch
    {
        GearType.Rod => Rods,
        GearType.Line => Lines,
        GearType.Lure => Lures,
        GearType.Reel => Reels,
        _ => null,
    };

    static int LastIndexOf(IList? list, string gearId, long instanceId)
    {
        for (int i = (list?.Count ?? 0) - 1; i >= 0; i--)
            if (list![i] is GearBase gear && gear.Id == gearId && (instanceId == AnyInstance || gear.InstanceId == instanceId))
                return i;
        return -1;
    }
}
