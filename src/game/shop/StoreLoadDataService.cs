using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using SkiaSharp;

namespace Kestro.Runtime.Shop;

/// <summary>Makes what a store sells into what the screens show. It reads the store anew each time, and leaves out what the player can't use.</summary>
public sealed class StoreLoadDataService(IStoreService store, SessionData session, InventoryAdapter inventories, ILocalizationService texts, IIconMapProxy icons, Artwork art)
{
    /// <summary>The products of a kind, in the store's order. Throws while the store hasn't been read: ask <see cref="IStoreService.IsShopReady"/> first.</summary>
    public async Task<StoreBaseModel[]> LoadProducts(StoreType storeType, StoreProductType productType)
    {
        var models = new List<StoreBaseModel>();
        foreach (var product in store.StoreData[ContentIdFinder.Store(storeType)].Where(product => IsEligible(product, productType)))
            if (await MakeModel(product, productType) is { } model) models.Add(model);
        return [.. models];
    }

    /// <summary>Nobody buys something to wear twice, nor a box of clothes that he has, nor more experience at the top level.</summary>
    bool IsEligible(StoreProduct product, StoreProductType wanted)
    {
        var owned = session.PlayerData.Inventory.Cosmetics.Select(cosmetic => cosmetic.Id);
        return wanted switch
        {
            StoreProductType.HeadSkin or StoreProductType.OutfitSkin => product.IsActive && product.ProductType == wanted && !owned.Contains(product.InventoryContent?.Id),
            StoreProductType.GearBox => product.InventoryContent is not GearBoxContent { IsCosmetic: true } box || box.GearboxHasAvailableCosmetics(owned),
            StoreProductType.Consumable => product.InventoryContent is not ConsumableContent { Type: ConsumableType.DoubleXP } || !session.PlayerData.PlayerIsOnMaxLevel,
            _ => true,
        };
    }

    async Task<StoreBaseModel?> MakeModel(StoreProduct product, StoreProductType wanted)
    {
        if ((product.ProductType & StoreProductType.Currencies) != 0)
            return new CurrencyModel(product, PackTitle(product)) { ProductImg = await GetPicture(product, product.ProductId["listings.ID_".Length..]) };
        if (wanted == StoreProductType.Bundle) return new CurrencyModel(product, PackTitle(product));
        if (product.InventoryContent is not { } item) return null;
        if (wanted == StoreProductType.GearBox)
            return new(product, texts.GetTranslation(item.Id)) { ProductImg = await GetPicture(product, $"{item.ArtId}"), Rarity = icons.GetItemRarity(item.Rarity) };
        var (title, picture) = (texts.GetTranslation(item.Id), await GetPicture(product, $"{item.ArtId}"));
        var (rarity, amount) = (icons.GetItemRarity(product.RewardRarity), product.ItemsReward.Count);
        if (wanted is StoreProductType.HeadSkin or StoreProductType.OutfitSkin) return new(product, title) { ProductImg = picture, Rarity = rarity, Amount = amount };
        return await GetGearData(item, wanted) is { } gear ? new GearModel(product, title, gear) { ProductImg = picture, Rarity = rarity, Amount = amount } : null;
    }

    /// <summary>A lure is one on every shelf; other things stand only on their own.</summary>
    async Task<BaseItemViewData?> GetGearData(ItemContent item, StoreProductType wanted)
    {
        if (item is ConsumableContent helper) return wanted == StoreProductType.Consumable ? ConsumableViewData.Of(helper) : null;
        bool isWanted = item is LureContent || (item, wanted) is (LineContent, StoreProductType.Line) or (ReelContent, StoreProductType.Reel) or (RodContent, StoreProductType.Rod);
        return isWanted && await inventories.GetGear([(item, 1)]) is [var gear] ? new GearViewData(gear) : null;
    }

    string PackTitle(StoreProduct product) => texts.GetTranslation(product.ProductId.Split('.')[1] + "_Title");

    /// <summary>What is missing is a placeholder: one lost picture doesn't close the shop.</summary>
    async Task<SKImage> GetPicture(StoreProduct product, string artId)
    {
        string address = $"{ArtFinder.GetPath($"{product.ProductType}")}{artId}.png";
        return await icons.GetSpriteAddressable(address) ?? art.Picture(address);
    }
}
