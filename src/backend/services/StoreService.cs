/*
 * Loads the stores, turns their listings into products, sells them and opens the gear boxes among
 * the player's items. Initialize attaches the listeners and loads the stores if they aren't all
 * there. A refresh runs through RefreshStoreData, UpdateStoreData and MakeProduct and replaces the
 * products of a store as a whole. Purchase sends the order and then refreshes player and stores.
 * Boxes reach OpenGearBoxes from four places: a changed inventory, the end of loading, a purchase
 * and OpenWaitingGearBoxes; boxesInWork keeps these from opening one box twice.
 */
using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Backend.Services;

/// <summary>Keeps what is on sale, buys it, and opens the gear boxes that have been bought.</summary>
public sealed class StoreService(
    LiveOpsUtility liveOps, ILiveOpsContentService contents, InventoryAdapter inventories, IPlayerService playerService, IEventSystem eventSystem,
    IErrorUtility errorUtility, IBackendHost host) : BackendService(eventSystem, host), IStoreService
{
    /// <summary>
    /// By store id. A refresh puts a new list in place of the old one, so a list handed out earlier
    /// keeps its products.
    /// </summary>
    readonly Dictionary<string, List<StoreProduct>> products = [];
    /// <summary>
    /// By InstanceId. The task of an opened box stays here, so that the box isn't opened again if
    /// an older inventory still contains it. A failed one is removed and can be tried again.
    /// </summary>
    readonly Dictionary<long, Task<bool>> boxesInWork = [];
    /// <summary>
    /// Null until the first answer and then kept: later refreshes read the stores in this list, but
    /// not the list itself.
    /// </summary>
    List<string>? stores;
    bool isListening, hasWaitingBoxes;

    public IReadOnlyDictionary<string, List<StoreProduct>> StoreData => products;

    /// <summary>
    /// With two stores of which one has been loaded this is still false, and so it is with a
    /// missing or empty list.
    /// </summary>
    public bool IsShopReady => stores is { Count: > 0 } && stores.TrueForAll(products.ContainsKey);

    /// <summary>
    /// Called when a store has been read, with that store alone and not with all of StoreData.
    /// </summary>
    public Action<IReadOnlyDictionary<string, List<StoreProduct>>>? OnChangeStoreViewData { get; set; }

    public Action<BackendResponse<OpenStoreGearBoxResponse>>? OnStoreGearBoxOpened { get; set; }

    public List<StoreProduct> GetStoreProducts() => [.. products.Values.SelectMany(store => store)];

    public async Task Initialize()
    {
        var context = await liveOps.GetLiveOpsContextReady();
        // Initialize may run again, for instance after a failed load. Without the flag each run
        // would add another pair of listeners.
        if (!isListening)
        {
            isListening = true;
            context.InventoryChanged += changes => Host.Run(() => OpenGearBoxes(changes.Added));
            // Boxes of an earlier game that was closed too early: they open when there is a screen to show them.
            Events.AddListener(EventType.GameFullLoadComplete, _ => Host.Run(async () => await OpenGearBoxes(await inventories.GetAllOwnedItems())));
        }
        if (!IsShopReady) await RefreshStoreData();
    }

    /// <summary>
    /// True if all stores were read afresh, false if at least one kept its former products. A store
    /// that has none yet lets its exception through, which ends the loop: there is nothing older to
    /// show for it.
    /// </summary>
    public async Task<bool> RefreshStoreData()
    {
        var commerce = (await liveOps.GetLiveOpsContextReady()).Commerce;
        stores ??= await liveOps.SendBackendRequestRecursive(commerce.GetStores, errorUtility);
        bool isNew = true;
        foreach (string id in stores)
        {
            try
            {
                await UpdateStoreData(await liveOps.SendBackendRequestRecursive(() => commerce.GetStore(id), errorUtility));
            }
            catch (Exception failure) when (products.ContainsKey(id) && failure is not OperationCanceledException)
            {
                Host.LogError($"The store {id} stays as it was", failure);
                isNew = false;
            }
        }
        return isNew;
    }

    /// <summary>
    /// Null means bought. A refusal gives the backend's status as a number together with its
    /// message, another failure gives NoAnswer, and cancellation reaches the caller as an
    /// exception.
    /// </summary>
    public async Task<StoreError?> Purchase(StoreProduct product, PurchaseScreenType purchaseScreenType, bool payWithHardCurrency)
    {
        if (!product.IsActive) return new(StoreError.NotActive, "Product not active");
        // The type is tested as a set of flags. Currencies and bundles are bought under their
        // ProductId; for the others payWithHardCurrency decides which listing of the product is
        // meant.
        bool hasOneListing = (product.ProductType & (StoreProductType.Currencies | StoreProductType.Bundle)) != 0;
        string listing = hasOneListing ? product.ProductId : ContentIdFinder.OriginalStoreProductId(product.ProductId, payWithHardCurrency);
        try
        {
            await liveOps.SendOnce(async sender =>
            {
                await HostedProxy.Make<IHostedCommerce>(sender).Purchase(product.StoreId, listing);
                return true;
            }, errorUtility: null, gift: product.ProductType == StoreProductType.GearBox ? null : product.ToRewardDto()); // a box opens by itself
        }
        catch (BackendException refusal)
        {
            // A refusal for lack of currency suggests that the purse on the screen is out of date,
            // so player and inventory are read again. After other refusals nothing is.
            if (refusal.Status == ResponseStatusType.No_Currency)
                await LogFailure("The purse is shown as before", () => playerService.DispatchUpdateEvent(null, forceUpdateInventory: true));
            return new((int)refusal.Status, "Refused", refusal.Message);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            return new(StoreError.NoAnswer, "Exception");
        }

        // The player has paid and owns it: whatever fails from here on is made good by the next read.
        if (!product.IsFree && product.InventoryContent is { } item)
            await LogFailure("The new item gets no badge", () => playerService.SaveNewEntities([item.ContentId]));
        DispatchTransaction(product, purchaseScreenType, payWithHardCurrency);
        await LogFailure("The player is shown as before the purchase", () => playerService.DispatchUpdateEvent(null, forceUpdateInventory: true));
        await LogFailure("The stores are shown as before the purchase", RefreshStoreData);
        // The changed inventory may have started the same boxes already. Then boxesInWork makes
        // this call wait for them instead of opening them anew.
        if (product.ItemsReward.Exists(item => IsGearBox(item.IdFull)))
            await LogFailure("The gear box opens later", async () => await OpenGearBoxes(await inventories.GetAllOwnedItems()));
        return null;
    }

    static bool IsGearBox(string contentId) => ContentTypes.Of(contentId) == typeof(GearBoxContent);

    public async Task OpenWaitingGearBoxes()
    {
        if (!hasWaitingBoxes) return;
        // Cleared before the work, because OpenGearBoxes sets it again for a box that fails;
        // cleared afterwards, that box would be forgotten.
        hasWaitingBoxes = false;
        await OpenGearBoxes(await inventories.GetAllOwnedItems());
    }

    void DispatchTransaction(StoreProduct product, PurchaseScreenType screen, bool payWithHardCurrency)
    {
        string tag = product.ProductId.Replace("listings.", "");
        var currency = payWithHardCurrency ? KestroCurrency.Hard : KestroCurrency.Soft;
        // Free products, and those without a price in this currency, count as 0. Only one side is
        // charged: a price of 50 in hard currency gives HardSpent 50 and SoftSpent 0.
        int price = product.IsFree ? 0 : product.GetPrice(currency)?.Amount ?? 0;
        var earned = product.ToRewardDto();
        Dispatch(EventType.OnFinishTransaction, new TransactionEventData
        {
            Name = tag,
            SoftSpent = payWithHardCurrency ? 0 : price, SoftEarned = earned.SC,
            HardSpent = payWithHardCurrency ? price : 0, HardEarned = earned.HC,
            TicketsEarned = earned.Tickets,
            PurchaseType = $"{screen}_{product.ProductType}",
            IsBought = true,
            ItemSource = "Purchased", ItemSourceDetails = tag,
        });
        // One more event for each item, under the same tag as the transaction as a whole.
        foreach (var item in product.ItemsReward) Dispatch(EventType.OnFinishTransactionContent, tag, contents.Known.Find<ItemContent>(item.IdFull));
    }

    async Task UpdateStoreData(StoreView view)
    {
        // MakeProduct looks the items up in contents.Known and passes over those it doesn't find,
        // so they have to be read first.
        await contents.Read(view.Listings.SelectMany(listing => listing.Offer.ObtainItems));
        var ofStore = new OrderedDictionary<string, StoreProduct>();
        foreach (var listing in view.Listings)
        {
            if (listing.Offer is { ObtainCurrencies.Count: 0, ObtainItems.Count: 0 }) continue;
            string key = StoreUtility.HandleScHcSufix(listing.Symbol);
            // Listings with the same key become one product. The first supplies texts, type and
            // rewards, the later ones only add a price, and all must be active for the product to
            // be. So x-SC and x-HC together give x with two prices, and if either is inactive, x
            // is too.
            if (ofStore.TryGetValue(key, out var product)) product.IsActive &= listing.Active;
            else ofStore.Add(key, product = MakeProduct(view.StoreId, key, listing));
            var currency = StoreUtility.ConvertStringSymbolToCurrency(listing.Offer.Price.Symbol);
            // Add throws if two listings of one product have the same currency. The former
            // products of the store then stay, because they are replaced only after the loop.
            product.Prices.Add(currency, new() { Symbol = currency, Amount = listing.Offer.Price.Amount });
        }
        products[view.StoreId] = [.. ofStore.Values];
        OnChangeStoreViewData?.Invoke(new Dictionary<string, List<StoreProduct>> { [view.StoreId] = products[view.StoreId] });
    }

    StoreProduct MakeProduct(string storeId, string key, StoreListing listing)
    {
        var offer = listing.Offer;
        var product = new StoreProduct
        {
            StoreId = storeId,
            ProductId = key,
            Title = offer.Titles.FirstOrDefault(""),
            Description = offer.Descriptions.FirstOrDefault(""),
            IsActive = listing.Active,
            EndTime = new DateTime(listing.EndTime, DateTimeKind.Utc),
            ProductType = StoreUtility.FindProductType(listing.Symbol),
            StoreImage = Text("StoreImage"),
            PopupImage = Text("PopupImage"),
            TitleInEnglish = Text("TitleInEnglish"),
            PriceGroup = Number("PriceGroup"),
            Priority = Number("Priority"),
            Discount = Number("Discount"),
            Bonus = Number("Bonus"),
            PopupLayoutType = Enum.TryParse(Text("PromotionalLayout"), out PromotionalPopupLayoutType layout) ? layout : PromotionalPopupLayoutType.Generic,
            HideItemsOnPromotion = Util.ConvertStringToBool(Text("HideItemsOnPromotion"), false),
        };
        // Only a bundle gives several currencies.
        product.CurrenciesReward.AddRange(offer.ObtainCurrencies.Take(product.ProductType == StoreProductType.Bundle ? int.MaxValue : 1)
            .Select(given => new StoreCurrencyReward { Symbol = StoreUtility.ConvertStringSymbolToCurrency(given.Symbol), Amount = given.Amount }));
        foreach (string id in offer.ObtainItems)
        {
            product.InventoryContent = contents.Known.Find<ItemContent>(id);
            if (product.InventoryContent is not { } item) continue;
            // A consumable has its rarity from its tier, counted from one: tier 1 gives the rarity
            // with the value 0, tier 3 the one with the value 2.
            var rarity = item is ConsumableContent consumable ? (Rarity)(consumable.Tier - 1) : item.Rarity;
            product.ItemsReward.Add(new() { Id = item.Id, IdFull = id, ArtId = item.ArtId, Rarity = rarity });
        }
        return product;

        // A listing needn't have all these names. What is missing reads as empty text, and the
        // number, layout and bool conversions bring their own defaults.
        string Text(string name) => listing.ClientData.GetValueOrDefault(name, "");
        int Number(string name) => Util.ConvertStringToInt(Text(name), 0);
    }

    /// <summary>
    /// Opens the gear boxes among these items, each on its own, and ends when all have been. One that fails is tried again in the main menu, or at the next
    /// start.
    /// </summary>
    async Task OpenGearBoxes(List<OwnedItem> items)
    {
        foreach (var item in items.Where(item => IsGearBox(item.ContentId)))
        {
            // Whoever finds the box in work waits for the same task. The task is stored before it
            // is awaited, so a call that comes in meanwhile sees it.
            if (!boxesInWork.TryGetValue(item.InstanceId, out var opening)) boxesInWork[item.InstanceId] = opening = TryOpen(item);
            // After a failure several callers may be waiting. The first to remove the entry sets
            // the flag, and the |= keeps the others, whose Remove answers false, from clearing it.
            if (!await opening) hasWaitingBoxes |= boxesInWork.Remove(item.InstanceId);
        }
    }

    async Task<bool> TryOpen(OwnedItem item)
    {
        // Stays false if OpenGearBox throws, since the lambda then ends before its last line and
        // LogFailure keeps the exception from the caller.
        bool isOpen = false;
        await LogFailure($"The gear box {item.ContentId} couldn't be shown. If it is still closed, it opens in the main menu, or at the next start", async () =>
        {
            await OpenGearBox(item);
            isOpen = true;
        });
        return isOpen;
    }

    async Task OpenGearBox(OwnedItem item)
    {
        var box = await contents.GetContent<GearBoxContent>(item.ContentId);
        var answer = await playerService.OpenStoreGearBox(box.Id);
        // Comes before the handlers and the event, so that an answer on which ResultOf throws
        // isn't announced as an opened box.
        var opened = ResultOf(answer, nameof(OpenGearBox));
        OnStoreGearBoxOpened?.Invoke(answer);
        Dispatch(EventType.OnLootBoxOpen, new LootBoxOpenEventData(box.Id, opened.Reward.RewardDto) { BoxType = "Instant", BoxCategory = box.Name });
    }
}
