using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>A product as the shop screens show it: one listing, or two that differ only in their price, with the item that they sell.</summary>
public sealed class StoreProduct
{
    /// <summary>The currency of real money. Nothing is sold for it, so it has no name among the others.</summary>
    const KestroCurrency Iap = (KestroCurrency)4;

    public string StoreId = "";

    /// <summary>The listing's id without the ending for its currency.</summary>
    public string ProductId = "";
    /// <summary>A term.</summary>
    public string Title = "";
    /// <summary>The text on its badge.</summary>
    public string Description = "";
    public string CurrencySymbol = "";
    public bool IsActive;
    public DateTime EndTime;
    public StoreProductType ProductType;
    public List<StoreItemReward> ItemsReward = [];
    public List<StoreCurrencyReward> CurrenciesReward = [];
    public Dictionary<KestroCurrency, ProductPrice> Prices = [];
    /// <summary>The catalogue's record of the item; null for a product without one.</summary>
    public ItemContent? InventoryContent;
    public string StoreImage = "";
    public string PopupImage = "";
    public string TitleInEnglish = "";
    public int PriceGroup;
    public int Priority;
    /// <summary>Shown from 1 on, as is the bonus.</summary>
    public int Discount;
    public int Bonus;
    public PromotionalPopupLayoutType PopupLayoutType;
    public bool HideItemsOnPromotion;

    public bool IsFree => Prices.Values.Any(price => price.IsFree);
    public bool IsIAP => GetPrice(Iap) is not null;
    public bool CanBuyWithSoftAndHard => Prices.Count > 1;
    public Rarity RewardRarity => ItemsReward.Count > 0 ? ItemsReward[0].Rarity : Rarity.Common;

    public bool IsGear() => (ProductType & ~StoreProductType.Equipments) == 0 || ProductType == StoreProductType.Lure;

    public ProductPrice? GetPrice(KestroCurrency type) => Prices.Values.FirstOrDefault(price => price.Symbol == type);

    /// <summary>What the product gives, as a reward popup shows it.</summary>
    public RewardDto ToRewardDto()
    {
        var reward = new RewardDto { RewardList = [.. ItemsReward.Select(item => item.Id).Where(id => id != "")] };
        foreach (var currency in CurrenciesReward)
        {
            switch (currency.Symbol)
            {
                case KestroCurrency.Soft: reward.SC = currency.Amount; break;
                case KestroCurrency.Hard: reward.HC = currency.Amount; break;
                case KestroCurrency.BookingTickets: reward.Tickets = currency.Amount; break;
            }
        }
        return reward;
    }
}

/// <summary>An item that a product gives.</summary>
public sealed class StoreItemReward
{
    /// <summary>As in a reward's list: "ID_Rod_1".</summary>
    public string Id = "";
    /// <summary>The content id.</summary>
    public string IdFull = "";
    public int ArtId;
    public Rarity Rarity;
}

/// <summary>Money that a product gives.</summary>
public sealed class StoreCurrencyReward
{
    public KestroCurrency Symbol;
    public int Amount;
}

/// <summary>What a product costs in one currency.</summary>
public sealed class ProductPrice
{
    public KestroCurrency Symbol;
    public int Amount;

    public bool IsFree => Amount == 0;
}
