using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;

namespace Kestro.Runtime.Shop;

public enum SortTypeEnum : byte
{
    None = 0,
    LowToHighRarity = 2,
    HighToLowRarity = 4,
    LowToHighPrice = 8,
    HighToLowPrice = 16,
}

/// <summary>What the player has chosen to see. It holds for every tab of one visit.</summary>
public sealed record StoreSortFilterData
{
    public SortTypeEnum SortType { get; init; }
    /// <summary>Empty for all.</summary>
    public IReadOnlyList<Rarity> RarityFilter { get; init; } = [];
    /// <summary>A lure attracts each of them; empty for all.</summary>
    public IReadOnlyList<FishFamilyType> FishFamiliesType { get; init; } = [];
    /// <summary>Also what the player's level doesn't allow yet, and lures that nobody at the spot likes.</summary>
    public bool ShowUnusableItems { get; init; }
}

/// <summary>Turns all that a tab sells into what the player wants to see of it, in his order.</summary>
public sealed class StoreSortFilter(SessionData session, TripSpot here, INotificationSystem badges, IEventSystem events) : IBegins
{
    /// <summary>A row: who wants to see more of what he can't use yet says so.</summary>
    const int Outlook = 3;

    void IBegins.Begin() => events.AddListener(EventType.Store_LureFilter, OnLureFilter);

    public StoreSortFilterData Current
    {
        get;
        set
        {
            field = value;
            OnChange?.Invoke();
        }
    } = new();

    /// <summary>Who bites at the spot for which the player looks for a lure; it holds for one visit.</summary>
    public IReadOnlyList<FishFamilyType> Wanted { get; private set; } = [];

    /// <summary>Who bites where the player fishes, or is about to; empty while there is no such spot.</summary>
    public IReadOnlyList<FishFamilyType> Here => Wanted.Count > 0 ? Wanted : here.FishFamilies;

    /// <summary>Whom the lures that are shown are for, if the player has asked for them.</summary>
    public IReadOnlyList<FishFamilyType> Families => Current.FishFamiliesType.Count > 0 ? Current.FishFamiliesType : Wanted;

    /// <summary>The player has chosen to see only a part of what this store sells.</summary>
    public bool IsOn(StoreType store) => HasRarities(store) && Current.RarityFilter.Count > 0 || store == StoreType.LureStore && Families.Count > 0;

    /// <summary>One can choose among its goods by their rarity.</summary>
    public static bool HasRarities(StoreType store) => store is not (StoreType.GearboxStore or StoreType.BundleStore or StoreType.ContextualStore);

    public event Action? OnChange;

    void OnLureFilter(EventData news)
    {
        if (!news.GetParam<bool>(0)) return;
        Wanted = news.GetParam<List<FishFamilyType>>(1) ?? [];
        OnChange?.Invoke();
    }

    /// <summary>All is shown again, as at the beginning of a visit.</summary>
    public void Reset() => (Wanted, Current) = ([], new());

    /// <param name="models">stays as it is</param>
    public IReadOnlyList<StoreBaseModel> ApplyFilters(StoreType store, IReadOnlyList<StoreBaseModel> models)
    {
        if (store == StoreType.CurrencyStore) return models;
        return [.. Sort([.. models.Where(model => IsChosen(store, model) && (Current.ShowUnusableItems || IsUsable(model)))])];
    }

    /// <summary>
    /// What to look forward to, apart from what the player can use: first what a badge has promised him, then what will help where he fishes, and of each rarity
    /// one before the others.
    /// </summary>
    public IReadOnlyList<StoreBaseModel> FindLater(StoreType store, IReadOnlyList<StoreBaseModel> models)
    {
        if (Current.ShowUnusableItems) return [];
        var later = models.Where(model => IsChosen(store, model) && !IsUsable(model)).GroupBy(model => model.StoreProduct.RewardRarity).SelectMany(alike => alike.Index())
            .OrderByDescending(model => IsNew(model.Item)).ThenByDescending(model => IsLiked(model.Item)).ThenBy(model => model.Index)
            .ThenBy(model => model.Item.StoreProduct.RewardRarity).Select(model => model.Item).ToList();
        return [.. later.Take(Math.Max(Outlook, later.Count(IsNew)))];
    }

    bool IsNew(StoreBaseModel model) => badges.IsNewGearShop(model.StoreProduct.ProductType, model.StoreProduct.InventoryContent?.Id ?? "");

    bool IsChosen(StoreType store, StoreBaseModel model)
    {
        if (Current.RarityFilter.Count > 0 && HasRarities(store) && !Current.RarityFilter.Contains(model.StoreProduct.RewardRarity)) return false;
        return model is not GearModel { GearData: GearViewData { Gear: Lure } lure } || Current.FishFamiliesType.All(lure.AllFishFamilies.Contains);
    }

    bool IsUsable(StoreBaseModel model) => IsAllowed(model) && IsLiked(model);

    bool IsAllowed(StoreBaseModel model) => model is not GearModel { GearData: GearViewData gear } || session.PlayerData.Level >= gear.RequiredLevel;

    /// <summary>Somebody bites on it where the player fishes, or is about to.</summary>
    bool IsLiked(StoreBaseModel model) => model is not GearModel { GearData: GearViewData { Gear: Lure lure } gear } || Current.FishFamiliesType.Count > 0
        || (Wanted.Count > 0 ? Wanted.Any(gear.AllFishFamilies.Contains) : here.Attracts(lure));

    IEnumerable<StoreBaseModel> Sort(IReadOnlyList<StoreBaseModel> models) => Current.SortType switch
    {
        SortTypeEnum.LowToHighRarity => models.OrderBy(model => model.StoreProduct.RewardRarity),
        SortTypeEnum.HighToLowRarity => models.OrderByDescending(model => model.StoreProduct.RewardRarity),
        SortTypeEnum.LowToHighPrice => ByPrice(models),
        SortTypeEnum.HighToLowPrice => ByPrice(models).Reverse(),
        _ => models,
    };

    /// <summary>What can be had for coins comes first, then what costs platinum, then the rest.</summary>
    static IEnumerable<StoreBaseModel> ByPrice(IReadOnlyList<StoreBaseModel> models) => models.OrderBy(model =>
        model.StoreProduct.GetPrice(KestroCurrency.Soft) is { } coins ? (0, coins.Amount)
        : model.StoreProduct.GetPrice(KestroCurrency.Hard) is { } platinum ? (1, platinum.Amount) : (2, 0));
}
