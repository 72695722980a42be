using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Inventory;

/// <summary>What can be chosen. The names are those under which the device remembers it.</summary>
public enum FilterTypes
{
    Locked, Favorite, Rarity, Fish, LevelOrder, InvertLevelOrder, SortAmount, InvertAmount,
}

/// <summary>What the player wants to see of one type of gear, and in which order.</summary>
public sealed record FilterData
{
    public bool FavoriteFilter { get; init; }
    public bool LockFilter { get; init; }
    /// <summary>The lowest level first. It also turns around what decides between equals.</summary>
    public bool InvertLevelOrder { get; init; }
    public bool LevelOrder { get; init; }
    public bool SortAmount { get; init; }
    /// <summary>The fewest first.</summary>
    public bool InvertAmount { get; init; }
    /// <summary>Empty for all.</summary>
    public IReadOnlyList<Rarity> CurrentRarityFilter { get; init; } = [];
    /// <summary>A lure attracts one of them; empty for all.</summary>
    public IReadOnlyList<FishFamilyType> CurrentFishFamilyFilter { get; init; } = [];

    /// <summary>All is shown, in the usual order.</summary>
    public bool IsEmpty => !(FavoriteFilter || LockFilter || InvertLevelOrder || LevelOrder || SortAmount || InvertAmount)
        && CurrentRarityFilter.Count + CurrentFishFamilyFilter.Count == 0;
}

/// <summary>
/// Turns the player's gear of one type into what he wants to see of it, in his order. Each type has filters of its own, which the device remembers.
/// </summary>
public sealed class FilterUtil
{
    public const string InventoryFilterKey = "InventoryFilters";

    readonly Dictionary<GearType, FilterData> filters = [];
    readonly Store device;

    public FilterUtil(Store device)
    {
        this.device = device;
        foreach (var type in (GearType[])[GearType.Lure, GearType.Line, GearType.Rod, GearType.Reel]) ConfigureFilterData(type);
    }

    public FilterData GetData(GearType type) => filters[type];

    // ---- what the device remembers

    void ConfigureFilterData(GearType type) => SetData(type, device.Get(InventoryFilterKey + type).Split(','));

    /// <summary>Reads what <see cref="GetFilters"/> has written. What nobody knows is left out.</summary>
    public void SetData(GearType type, IReadOnlyCollection<string> tokens)
    {
        bool Has(FilterTypes name) => tokens.Contains($"{name}");
        filters[type] = new()
        {
            FavoriteFilter = Has(FilterTypes.Favorite), LockFilter = Has(FilterTypes.Locked), LevelOrder = Has(FilterTypes.LevelOrder),
            InvertLevelOrder = Has(FilterTypes.InvertLevelOrder), InvertAmount = Has(FilterTypes.InvertAmount), SortAmount = Has(FilterTypes.SortAmount),
            CurrentRarityFilter = Read<Rarity>(tokens, FilterTypes.Rarity, "Error to try parse filter rarity to rarity"),
            CurrentFishFamilyFilter = Read<FishFamilyType>(tokens, FilterTypes.Fish, "Error to try parse filter fish to fishfamilytype"),
        };
    }

    static List<T> Read<T>(IEnumerable<string> tokens, FilterTypes kind, string mistake) where T : struct, Enum
    {
        var found = new List<T>();
        foreach (string token in tokens.Where(token => token.StartsWith($"{kind}_", StringComparison.Ordinal)))
        {
            if (Enum.TryParse<T>(token[$"{kind}_".Length..], out var item) && Enum.IsDefined(item)) found.Add(item);
            else Util.DebugLogError(mistake);
        }
        return found;
    }

    public void SetData(GearType type, FilterData data)
    {
        filters[type] = data;
        SaveFilter(type);
    }

    public List<string> GetFilters(GearType type)
    {
        var data = GetData(type);
        (FilterTypes Name, bool IsOn)[] switches =
        [
            (FilterTypes.Favorite, data.FavoriteFilter), (FilterTypes.Locked, data.LockFilter), (FilterTypes.LevelOrder, data.LevelOrder),
            (FilterTypes.InvertLevelOrder, data.InvertLevelOrder), (FilterTypes.InvertAmount, data.InvertAmount), (FilterTypes.SortAmount, data.SortAmount),
        ];
        return
        [
            .. from each in switches where each.IsOn select $"{each.Name}",
            .. data.CurrentRarityFilter.Select(rarity => $"{FilterTypes.Rarity}_{rarity}"),
            .. data.CurrentFishFamilyFilter.Select(family => $"{FilterTypes.Fish}_{family}"),
        ];
    }

    public void SaveFilter(GearType type) => device.Set(InventoryFilterKey + type, string.Join(',', GetFilters(type)));

    // ---- what is shown

    /// <summary>Something may be left out.</summary>
    public bool HasAnyFilterAdded(GearType type)
    {
        var data = GetData(type);
        return data.LockFilter || data.FavoriteFilter || data.CurrentRarityFilter.Count > 0 || type == GearType.Lure && data.CurrentFishFamilyFilter.Count > 0;
    }

    public List<GearViewData> FilterGearList(GearType type, IEnumerable<GearViewData> gears) => GetSortedGearList(type,
        gears.Where(gear => FilterByRarity(type, gear) && FilterByFamily(type, gear) && FilterByFavorite(type, gear) && FilterByLock(type, gear)));

    public bool FilterByRarity(GearType type, GearViewData gear) => GetData(type).CurrentRarityFilter is not { Count: > 0 } wanted || wanted.Contains(gear.Rarity);

    /// <summary>Only lures attract anybody.</summary>
    public bool FilterByFamily(GearType type, GearViewData gear) =>
        gear.GearType != GearType.Lure || GetData(type).CurrentFishFamilyFilter is not { Count: > 0 } wanted || wanted.Any(gear.AllFishFamilies.Contains);

    public bool FilterByFavorite(GearType type, GearViewData gear) => !GetData(type).FavoriteFilter || gear.IsFavorite;
    public bool FilterByLock(GearType type, GearViewData gear) => !GetData(type).LockFilter || gear.IsLocked;

    /// <summary>
    /// What is new comes first, then the favourites. Then the order that the player has chosen; it means something only if it ranks before rarity. At last
    /// level and id decide, so that two groups never change places by themselves.
    /// </summary>
    public List<GearViewData> GetSortedGearList(GearType type, IEnumerable<GearViewData> gears)
    {
        var data = GetData(type);
        int ByLevel(GearViewData gear) => data.InvertLevelOrder ? gear.Level : -gear.Level;
        var sorted = gears.OrderByDescending(gear => gear.IsNewest).ThenByDescending(gear => gear.IsFavorite);
        if (data.SortAmount || data.InvertAmount) sorted = sorted.ThenBy(gear => data.InvertAmount ? gear.Count : -gear.Count);
        if (data.LevelOrder || data.InvertLevelOrder) sorted = sorted.ThenBy(ByLevel);
        sorted = sorted.ThenByDescending(gear => gear.Rarity).ThenBy(ByLevel);
        return [.. data.InvertLevelOrder ? sorted.ThenByDescending(gear => gear.Id, StringComparer.Ordinal) : sorted.ThenBy(gear => gear.Id, StringComparer.Ordinal)];
    }
}
