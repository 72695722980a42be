using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Backend.Services;

/// <summary>Something on sale, with all the currencies that it can be paid in.</summary>
public sealed class StoreProduct
{
    public string StoreId = "";

    /// <summary>What its listings have in common: all before "-SC" or "-HC".</summary>
    public string ProductId = "";

    /// <summary>The term of its name.</summary>
    public string Title = "";
    public string Description = "";
    public bool IsActive;

    /// <summary>End of the sale, UTC; null if it has none.</summary>
    public DateTime? EndTime;
    public StoreProductType ProductType;
    public List<StoreItemReward> ItemsReward = [];
    public List<StoreCurrencyReward> CurrenciesReward = [];
    public Dictionary<KestroCurrency, ProductPrice> Prices = [];

    /// <summary>The item sold; of several, the last.</summary>
    public ItemContent? InventoryContent;
    public string StoreImage = "";
    public string PopupImage = "";
    public string TitleInEnglish = "";
    public int PriceGroup;
    public int Priority;
    public int Discount;
    public int Bonus;
    public PromotionalPopupLayoutType PopupLayoutType;
    public bool HideItemsOnPromotion;

    public bool IsFree => Prices.Values.Any(price => price.IsFree);
    public bool CanBuyWithSoftAndHard => Prices.Count > 1;
    public Rarity RewardRarity => ItemsReward.FirstOrDefault()?.Rarity ?? Rarity.Common;
    public bool IsGear => (ProductType & ~StoreProductType.Equipments) == 0 || ProductType == StoreProductType.Lure;

    public ProductPrice? GetPrice(KestroCurrency type) => Prices.GetValueOrDefault(type);

    /// <summary>What buying it gives, as the reward screen shows it.</summary>
    public RewardDto ToRewardDto() => new()
    {
        SC = Gives(KestroCurrency.Soft),
        HC = Gives(KestroCurrency.Hard),
        Tickets = Gives(KestroCurrency.BookingTickets),
        RewardList = [.. ItemsReward.Select(item => item.Id).Where(id => id != "")],
    };

    int Gives(KestroCurrency currency) => CurrenciesReward.Find(reward => reward.Symbol == currency)?.Amount ?? 0;
}

public sealed class StoreItemReward
{
    public string Id = "";
    public string IdFull = "";
    public int ArtId;
    public Rarity Rarity;
}

public sealed class StoreCurrencyReward
{
    public KestroCurrency Symbol;
    public int Amount;
}

public sealed class ProductPrice
{
    public KestroCurrency Symbol;
    public int Amount;

    public bool IsFree => Amount == 0;
}
