/*
 * Covers two sides of the shop: the way in and out of the store screen, with its music, and
 * StoreSortFilter, which orders goods and holds some back. The constructor calls Begin, so every
 * test finds a started app and takes its services from there through Get. The navigation tests
 * open the store through IShop and leave it again by the back button or HomeWay. The filter tests
 * load products through StoreLoadDataService and compare what ApplyFilters and FindLater return
 * with the full list.
 */
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Shop;

/// <summary>The ways into the store, and what stands on its shelves.</summary>
public sealed class StoreTests : AppTest
{
    UIManager Ui => Get<UIManager>();

    public StoreTests() => Begin();

    [Fact]
    public void Whoever_leads_to_the_store_lands_on_the_right_shelf_and_comes_back()
    {
        // Raised by the callback given to Open, so the final count of eight means one return for
        // each of the eight visits.
        int returns = 0;
        foreach (var (goods, tab) in new[]
        {
            (StoreProductType.Lure, "lures"), (StoreProductType.Reel, "gear"), (StoreProductType.GearBox, "boxes"), (StoreProductType.Consumable, "boosts"),
            (StoreProductType.Currencies, "money"), (StoreProductType.HardCurrency, "money"), (StoreProductType.HeadSkin, "looks"), (StoreProductType.Skins, "looks"),
        })
        {
            Get<IShop>().Open(goods, () => returns++);
            // Waits for the data as well as for input, because the tab is read right afterwards.
            StepUntil(() => Ui.Find<StoreScreen>() is { Interactable: true, Data.IsLoading: false }, 0.02);
            Assert.Equal(tab, Ui.Find<StoreScreen>()!.Data.Tab);
            Assert.Null(Ui.Find<MainMenuView>());
            Step(20); // what covers a change has gone
            Assert.True(Game.Stage.Tap("back"));
            // The menu has to stand again before the next round opens the store from it.
            StepUntil(() => Ui.Find<StoreScreen>() == null && Ui.Find<MainMenuView>() != null, 0.02);
        }
        Assert.Equal(8, returns);
    }

    [Fact]
    public void The_stores_music_ends_with_the_visit_wherever_that_leads()
    {
        var way = Get<HomeWay>();
        way.Enter(Get<JournalViewController>());
        // Opened from the journal and without a callback; a single Back must still bring the
        // menu's music.
        Get<IShop>().Open(StoreProductType.Lure);
        Assert.Equal($"{MusicType.SND_MSC_STOREPHASE}", Game.Sound.Music);
        way.Back();
        Assert.Equal($"{MusicType.SND_MSC_MAINMENU}", Game.Sound.Music);
    }

    [Fact]
    public void An_order_by_price_loses_nothing_and_a_filter_ends_with_the_visit()
    {
        StoreBaseModel[] all = [];
        Finish(async () => all = await Get<StoreLoadDataService>().LoadProducts(StoreType.EquipmentStore, StoreProductType.Rod));
        var filter = Get<StoreSortFilter>();
        // ShowUnusableItems is needed for the equal count below, since goods above the player's
        // level are otherwise left out.
        filter.Current = new() { SortType = SortTypeEnum.HighToLowPrice, ShowUnusableItems = true };
        var sorted = filter.ApplyFilters(StoreType.EquipmentStore, all);
        Assert.Equal(all.Length, sorted.Count);
        // OfType drops the nulls of products without a soft price, so the order is checked only
        // among those that have one.
        var coins = sorted.Select(model => model.StoreProduct.GetPrice(KestroCurrency.Soft)?.Amount).OfType<int>().ToList();
        Assert.Equal(coins.OrderDescending(), coins);

        filter.Current = filter.Current with { RarityFilter = [Rarity.Epic] };
        Assert.All(filter.ApplyFilters(StoreType.EquipmentStore, all), model => Assert.Equal(Rarity.Epic, model.StoreProduct.RewardRarity));
        // The filter counts as on only for the store it was applied to, not for the boxes.
        Assert.Equal([true, false], new[] { StoreType.EquipmentStore, StoreType.GearboxStore }.Select(filter.IsOn));
        filter.Reset();
        Assert.False(filter.IsOn(StoreType.EquipmentStore));
    }

    [Fact]
    public void What_a_beginner_cannot_use_lies_apart_until_he_asks_for_it()
    {
        StoreBaseModel[] all = [];
        Finish(async () => all = await Get<StoreLoadDataService>().LoadProducts(StoreType.EquipmentStore, StoreProductType.Line));
        var filter = Get<StoreSortFilter>();
        int Level(StoreBaseModel model) => ((GearViewData)((GearModel)model).GearData).RequiredLevel;
        // Sequences are compared in order, so the default filter must keep the loaded order too.
        Assert.Equal(all.Where(model => Level(model) <= 1), filter.ApplyFilters(StoreType.EquipmentStore, all));
        var later = filter.FindLater(StoreType.EquipmentStore, all);
        Assert.NotEmpty(later);
        Assert.All(later, model => Assert.True(Level(model) > 1));

        filter.Current = new() { ShowUnusableItems = true };
        Assert.Equal(all, filter.ApplyFilters(StoreType.EquipmentStore, all));
        Assert.Empty(filter.FindLater(StoreType.EquipmentStore, all));
    }
}
