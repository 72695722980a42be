using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Ui;
using Rarity = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Shop;

/// <summary>Turns what is on sale into the cards of the store: <c>list.Items = [.. models.Select(cards.Get)]</c>. Ask anew when the player's balance has changed.</summary>
public sealed class StoreProductCards(SessionData session, ILocalizationService texts, IIconMapProxy icons, INotificationSystem badges, ZKServerTime time)
{
    PlayerInventory Inventory => session.PlayerData.Inventory;

    /// <summary>The <see cref="ProductData.Id"/> of its card.</summary>
    public static string IdOf(StoreProduct product) => product.ProductId.Split('.')[^1];

    public ProductData Get(StoreBaseModel model)
    {
        var product = model.StoreProduct;
        string? item = product.InventoryContent?.Id;
        int level = (model as GearModel)?.GearData is GearViewData gear ? gear.RequiredLevel : 0;
        return new(IdOf(product), model.Title, model.Rarity ?? Rarity.Common, [.. product.Prices.Values.Select(GetPrice)])
        {
            Picture = model.ProductImg, Count = Math.Max(1, model.Amount), IsSelected = model.IsSelected,
            IsNew = badges.IsNewGearShop(product.ProductType, item ?? ""), IsOwned = item != null && Inventory.Cosmetics.Exists(cosmetic => cosmetic.Id == item),
            IsSoldOut = !product.IsActive, UsableFrom = level > session.PlayerData.Level ? level : 0, EndsIn = EndsIn(product),
        };
    }

    /// <summary>In seconds; 0 if it stays on sale.</summary>
    public double EndsIn(StoreProduct product) => product.EndTime == default ? 0 : Math.Max(0, (product.EndTime - time.ServerTimeNow).TotalSeconds);

    /// <summary>With what the player can pay now.</summary>
    public Price GetPrice(ProductPrice price) => new(icons.GetCurrencyIcon(price.Symbol), price.Amount) { CanPay = Inventory.Currencies[price.Symbol] >= price.Amount };

    /// <summary>The product's price that a button has shown.</summary>
    public ProductPrice GetPrice(StoreProduct product, Price shown) => product.Prices.Values.First(price => icons.GetCurrencyIcon(price.Symbol) == shown.Currency);

    /// <summary>A sentence about it, or what it gives.</summary>
    public Term Describe(StoreProduct product) => product.InventoryContent is { } item ? $"{item.Id}_Descr"
        : string.Join("   ", product.CurrenciesReward.Select(given => $"<sprite name={icons.GetCurrencyIcon(given.Symbol)}> <b>{given.Amount:N0}</b>"));

    /// <summary>How much of what a gear box gives. Something to wear that the player has isn't counted.</summary>
    public IReadOnlyList<Reward> GetInside(GearBoxContent box) =>
        [.. new Reward[]
        {
            new(box.IsCosmetic ? "t-shirt" : "reel", box.CalculateGearBoxItemsGivenAmount(Inventory.Cosmetics.Select(cosmetic => cosmetic.Id)),
                Name: texts.GetTranslation(box.IsCosmetic ? "SV_LOOKS" : "GBV_ITEMS")),
            new("helper", box.FindAmountGiven(GearBoxRewardGroup.Consumables), Name: texts.GetTranslation("GBV_HELPERS")),
            new(icons.GetCurrencyIcon(KestroCurrency.Soft), box.SoftCurrencyPrize, Name: texts.GetTranslation("CURRENCY_SOFT")),
            new(icons.GetCurrencyIcon(KestroCurrency.BookingTickets), box.TicketPrize, Name: texts.GetTranslation("CURRENCY_BOOKINGTICKETS")),
        }.Where(row => row.Amount > 0)];
}
