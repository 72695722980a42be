using Kestro.Core;
using Kestro.Runtime.Services;
using RarityLook = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Inventory;

// What the screens of the tackle box tell each other, from Inventory_DataLoaded to Inventory_OnOpenView. Where there is no record, the event has nothing to
// say or carries one value as it is; that stands beside the EventType.

/// <summary>Everything that the player owns, made anew (<see cref="EventType.Inventory_DataLoaded"/>).</summary>
public sealed class InventoryDataLoadedEventData : IEventDataType
{
    /// <summary>How each rarity looks, common first.</summary>
    public IReadOnlyList<RarityLook> RaritySprites = [];
    /// <summary>What is in use, by <see cref="GearType"/>; null for what the player doesn't own.</summary>
    public IReadOnlyList<GearViewData?> EquippedGears = [null, null, null, null];
    /// <summary>Who lives where the player fishes; nobody away from a trip.</summary>
    public IReadOnlyList<FishFamilyType> SpotFishFamilies = [];
    public IReadOnlyDictionary<GearType, IReadOnlyList<GearViewData>> Gears = new Dictionary<GearType, IReadOnlyList<GearViewData>>();
    /// <summary>Those of the spot and of all lures, with the power of the lure in use.</summary>
    public IReadOnlyDictionary<FishFamilyType, FishFamilyViewData> AllFishFamilies = new Dictionary<FishFamilyType, FishFamilyViewData>();
    public IReadOnlyDictionary<GearAttribute, string> GearAttributeSprites = new Dictionary<GearAttribute, string>();
    public FilterUtil? Filter;
    public IReadOnlyList<ConsumableViewData> Consumables = [];
    /// <summary>The places of the bag; null for a free or locked one.</summary>
    public IReadOnlyList<ConsumableViewData?> EquippedConsumables = [];

    public void ParseEventData(EventData data)
    {
        (RaritySprites, EquippedGears, SpotFishFamilies) = (data.GetParam(0, RaritySprites), data.GetParam(1, EquippedGears), data.GetParam(2, SpotFishFamilies));
        (Gears, AllFishFamilies, GearAttributeSprites) = (data.GetParam(3, Gears), data.GetParam(4, AllFishFamilies), data.GetParam(5, GearAttributeSprites));
        (Filter, Consumables, EquippedConsumables) = (data.GetParam<FilterUtil>(6), data.GetParam(7, Consumables), data.GetParam(8, EquippedConsumables));
    }

    public object?[] ToObjectArray() =>
        [RaritySprites, EquippedGears, SpotFishFamilies, Gears, AllFishFamilies, GearAttributeSprites, Filter, Consumables, EquippedConsumables];
}

/// <summary>The list of one type opens on a piece (<see cref="EventType.Inventory_OnGearListTabClick"/>).</summary>
public sealed class GearListTabEventData : IEventDataType
{
    public GearType GearType;
    public GearViewData? Gear;

    public void ParseEventData(EventData data) => (GearType, Gear) = (data.GetParam<GearType>(0), data.GetParam<GearViewData>(1));

    public object?[] ToObjectArray() => [GearType, Gear];
}

/// <summary>The server has put a piece on the rod (<see cref="EventType.Inventory_OnEquipGear"/>).</summary>
public sealed class EquipGearEventData : IEventDataType
{
    public GearType GearType;
    public string Id = "";
    public long InstanceId;

    public void ParseEventData(EventData data) => (GearType, Id, InstanceId) = (data.GetParam<GearType>(0), data.GetParam(1, ""), data.GetParam<long>(2));

    public object?[] ToObjectArray() => [GearType, Id, InstanceId];
}

/// <summary>Tell what a piece can do (<see cref="EventType.Inventory_OpenGearInfoView"/>).</summary>
public sealed class GearInfoEventData : IEventDataType
{
    public GearViewData? Gear;
    /// <summary>The piece of the same type that is in use.</summary>
    public GearViewData? EquippedGear;
    /// <summary>The list takes more room.</summary>
    public bool IsExpanded;

    public void ParseEventData(EventData data) =>
        (Gear, EquippedGear, IsExpanded) = (data.GetParam<GearViewData>(0), data.GetParam<GearViewData>(1), data.GetParam<bool>(2));

    public object?[] ToObjectArray() => [Gear, EquippedGear, IsExpanded];
}

/// <summary>The player has chosen another piece (<see cref="EventType.Inventory_OnChangeSelectedGear"/>).</summary>
public sealed class SelectedGearEventData : IEventDataType
{
    public GearViewData? Gear;
    /// <summary>His level allows it.</summary>
    public bool IsAvailable;

    public void ParseEventData(EventData data) => (Gear, IsAvailable) = (data.GetParam<GearViewData>(0), data.GetParam<bool>(1));

    public object?[] ToObjectArray() => [Gear, IsAvailable];
}

/// <summary>The player leafs through his sets (<see cref="EventType.Inventory_OnChangeSet"/>).</summary>
public sealed class ChangeSetEventData : IEventDataType
{
    public int SetIndex;
    /// <summary>The place after the last set, where another one is for sale.</summary>
    public bool IsForSale;

    public void ParseEventData(EventData data) => (SetIndex, IsForSale) = (data.GetParam<int>(0), data.GetParam<bool>(1));

    public object?[] ToObjectArray() => [SetIndex, IsForSale];
}

/// <summary>The player marks a piece (<see cref="EventType.Inventory_FavoriteButtonClick"/>, <see cref="EventType.Inventory_LockButtonClick"/>).</summary>
public sealed class MarkGearEventData : IEventDataType
{
    public GearViewData? Gear;
    public bool IsOn;

    public void ParseEventData(EventData data) => (Gear, IsOn) = (data.GetParam<GearViewData>(0), data.GetParam<bool>(1));

    public object?[] ToObjectArray() => [Gear, IsOn];
}

/// <summary>A piece was marked (<see cref="EventType.OnTagApply"/>).</summary>
public sealed class TagApplyEventData : IEventDataType
{
    public GearViewData? Before, After;

    public void ParseEventData(EventData data) => (Before, After) = (data.GetParam<GearViewData>(0), data.GetParam<GearViewData>(1));

    public object?[] ToObjectArray() => [Before, After];
}

/// <summary>The gear list takes more room or gives it back (<see cref="EventType.Inventory_OnExpandChange"/>).</summary>
public sealed class ExpandChangeEventData : IEventDataType
{
    public float ExtraSize;
    public bool IsExpanded;

    public void ParseEventData(EventData data) => (ExtraSize, IsExpanded) = (data.GetParam<float>(0), data.GetParam<bool>(1));

    public object?[] ToObjectArray() => [ExtraSize, IsExpanded];
}

/// <summary>The gear list shows something else (<see cref="EventType.Inventory_OnGearListTabOpened"/>).</summary>
public sealed class GearListOpenedEventData : IEventDataType
{
    public GearType GearType;
    public GearViewData? SelectedGear;
    public int Count;

    public void ParseEventData(EventData data) =>
        (GearType, SelectedGear, Count) = (data.GetParam<GearType>(0), data.GetParam<GearViewData>(1), data.GetParam<int>(2));

    public object?[] ToObjectArray() => [GearType, SelectedGear, Count];
}

/// <summary>Gear was melted down to make a piece stronger (<see cref="EventType.OnGearUpgrade"/>).</summary>
public sealed class GearUpgradeEventData : IEventDataType
{
    public int MergePoints;
    /// <summary>The piece as it was before.</summary>
    public GearViewData? Gear;
    public int SoftCurrencySpent;
    public int LevelsGained;
    public IReadOnlyList<BaseItemViewData> Materials = [];

    public void ParseEventData(EventData data) => (MergePoints, Gear, SoftCurrencySpent, LevelsGained, Materials) =
        (data.GetParam<int>(0), data.GetParam<GearViewData>(1), data.GetParam<int>(2), data.GetParam<int>(3), data.GetParam(4, Materials));

    public object?[] ToObjectArray() => [MergePoints, Gear, SoftCurrencySpent, LevelsGained, Materials];
}
