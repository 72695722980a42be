using System.Globalization;

namespace Kestro.Core;

/// <summary>Which pool of a gear box an entry draws from.</summary>
[Flags]
public enum GearBoxRewardGroup
{
    GenericGears = 1,
    GenericEquipment = 2,
    GenericLure = 4,
    GenericCosmetic = 8,
    GenericConsumable = 16,
    SpecialConsumable = 32,
    SpecialGears = 64,
    SpecialEquipment = 128,
    SpecialLure = 256,
    SpecialCosmetic = 512,
    CommonLine = 1024,
    CommonReel = 2048,
    CommonRod = 4096,
    CommonLure = 8192,
    RareLine = 16384,
    RareReel = 32768,
    RareRod = 65536,
    RareLure = 131072,
    EpicLine = 262144,
    EpicReel = 524288,
    EpicRod = 1048576,
    EpicLure = 2097152,
    LegendaryLine = 4194304,
    LegendaryReel = 8388608,
    LegendaryRod = 16777216,
    LegendaryLure = 33554432,
    NewFTUE_R = 67108864,
    NewFTUE_LI = 134217728,
    NewFTUE_LU = 268435456,

    // The starter boxes' groups are numbers above the flags, not flags.
    ST1 = 536870913,
    ST2 = 536870914,
    MT1 = 536870915,
    MT2 = 536870916,
    FL1 = 536870917,
    FL2 = 536870918,

    Consumables = GenericConsumable | SpecialConsumable,
    Items = GenericGears | GenericEquipment | GenericLure | GenericCosmetic | SpecialGears | SpecialEquipment | SpecialLure | SpecialCosmetic
        | NewFTUE_R | NewFTUE_LI | NewFTUE_LU,
}

/// <summary>What a gear box draws from one pool.</summary>
public sealed class GearBoxGroupRewardData
{
    public GearBoxRewardGroup Group;

    /// <summary>Item ids with their weights: "[(ID_Rod_1,3):(ID_Rod_2,0.5)]".</summary>
    public string Pool = "";
    public int AmountToDraw;

    List<(string Id, float Weight)>? resultList;

    /// <summary>The pool's entries in their order. A weight that isn't a number counts as 0.</summary>
    public List<(string Id, float Weight)> PoolArray => resultList ??= Pool.Length < 3 ? [] : [.. Pool[1..^1].Split(':').Select(Entry)];

    static (string, float) Entry(string text)
    {
        string[] parts = text.Trim('(', ')').Split(',');
        return (parts[0], float.TryParse(parts.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out float weight) ? weight : 0);
    }
}
