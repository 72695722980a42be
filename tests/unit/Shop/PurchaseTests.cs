/*
 * Plays purchases through the real screens against the embedded server, from choosing a product to
 * what the player owns afterwards. Each test starts from the app that the constructor begins. The
 * server holds the true inventory and the session a copy, which follows when an update is
 * dispatched; several tests let the two drift apart on purpose. Others make the server fail,
 * refuse or lose its answer, and count how often the game asks again and how many messages the
 * player gets.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.App;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Shop;

/// <summary>From a shelf to the player's tackle box, with and without money.</summary>
public sealed class PurchaseTests : AppTest
{
    /// <summary>
    /// Counts the calls back from the purchase handler, which Choose passes on; it must stay at
    /// zero while a purchase is open or has failed.
    /// </summary>
    int bought;

    UIManager Ui => Get<UIManager>();
    PlayerInventory Inventory => Get<SessionData>().PlayerData.Inventory;

    public PurchaseTests() => Begin();

    /// <summary>
    /// Sets both balances exactly: what is there is paid away first, then the amount is earned. The
    /// update at the end brings the change from the server into the session, without which the
    /// screens would go on with the old balance.
    /// </summary>
    void Own(int soft, int hard)
    {
        var player = Get<SessionData>().PlayerData;
        var server = Get<GameServer>().Embedded!;
        Finish(async () =>
        {
            await server.Perform(player.Id, call =>
            {
                foreach (var (currency, amount) in new[] { (KestroCurrency.Soft, soft), (KestroCurrency.Hard, hard) })
                {
                    call.Player.Inventory.Pay(currency, call.Player.Inventory.Balance(currency));
                    call.Player.Inventory.Earn(currency, amount);
                }
                return true;
            });
            await Get<IPlayerService>().DispatchUpdateEvent(null, forceUpdateInventory: true);
        });
    }

    StoreBaseModel[] Load(StoreType store, StoreProductType kind)
    {
        StoreBaseModel[] models = [];
        Finish(async () => models = await Get<StoreLoadDataService>().LoadProducts(store, kind));
        return models;
    }

    void Choose(StoreBaseModel model) => Get<PurchaseItemHandler>().PurchaseStoreItem(model, _ => bought++);

    /// <summary>
    /// With one coin too few, one platinum buys ten coins, which leaves price - 1 + 10 = price + 9.
    /// Converting must not buy the lure by itself: the purchase window is still there and takes a
    /// second tap. Before that tap the balance is set to the exact price, which must suffice and
    /// leave zero.
    /// </summary>
    [Fact]
    public void The_exact_price_buys_and_one_coin_less_leads_over_the_converter_back_to_the_purchase()
    {
        var lure = Array.Find(Load(StoreType.LureStore, StoreProductType.Lure), model => model.StoreProduct.GetPrice(KestroCurrency.Soft)?.Amount > 0)!;
        int price = lure.StoreProduct.GetPrice(KestroCurrency.Soft)!.Amount, owned = Inventory.Lures.Count;
        Own(price - 1, hard: 1);
        Choose(lure);
        See<StoreBuyItemPopupView>();
        Tap("coin");
        See<CurrencyConverterPopView>();
        Tap("convert"); // for the last platinum
        StepUntil(() => Ui.Find<CurrencyConverterPopView>() == null, 0.02);
        Assert.Equal((price + 9, 0, owned), (Inventory.Currencies[KestroCurrency.Soft], Inventory.Currencies[KestroCurrency.Hard], Inventory.Lures.Count));
        Assert.Equal(0, bought);
        Own(price, hard: 0);
        See<StoreBuyItemPopupView>();
        Tap("coin");
        See<StoreRewardView>();
        Assert.Equal(1, bought);
        Assert.Null(Ui.Find<StoreBuyItemPopupView>());
        Assert.Equal((0, true), (Inventory.Currencies[KestroCurrency.Soft], Inventory.Lures.Count > owned));
    }

    /// <summary>
    /// The coins go on the server without an update, so the session still shows the full price and
    /// the window lets the player try. The refusal must refresh the balance and open the converter
    /// for the missing 7, without an error message. Then the platinum goes the same way, and this
    /// time there is nothing left to convert, so the player is told.
    /// </summary>
    [Fact]
    public void Who_has_spent_his_coins_on_another_computer_sees_what_is_left_and_what_is_missing()
    {
        var lure = Array.Find(Load(StoreType.LureStore, StoreProductType.Lure), model => model.StoreProduct.GetPrice(KestroCurrency.Soft)?.Amount > 0)!;
        int price = lure.StoreProduct.GetPrice(KestroCurrency.Soft)!.Amount;
        Own(price, hard: 1);
        Choose(lure);
        See<StoreBuyItemPopupView>();
        SpendElsewhere(KestroCurrency.Soft, 7);
        Assert.Equal(price, Inventory.Currencies[KestroCurrency.Soft]);
        Tap("coin");
        Assert.Equal(7, See<CurrencyConverterPopView>().Data.CurrencyValue);
        Assert.Equal((price - 7, 0), (Inventory.Currencies[KestroCurrency.Soft], bought));
        Assert.Null(Ui.Find<GenericPopupView>());

        SpendElsewhere(KestroCurrency.Hard, 1);
        Tap("convert");
        Assert.Equal("ERROR_NO_CURRENCY_TITLE", See<GenericPopupView>().Data.PopupTitleText.Key);
        StepUntil(() => Inventory.Currencies[KestroCurrency.Hard] == 0, 0.02);
    }

    /// <summary>
    /// Unlike Own, this dispatches no update, so the session keeps its outdated balance.
    /// </summary>
    void SpendElsewhere(KestroCurrency currency, int amount) => Finish(() => Server.Perform(Get<SessionData>().PlayerData.Id, call =>
    {
        call.Player.Inventory.Pay(currency, amount);
        return true;
    }));

    /// <summary>
    /// The converter sells coins for platinum, and here coins are wanted to buy platinum. There is
    /// enough platinum to convert, so it is the kind of product that must keep the converter
    /// closed.
    /// </summary>
    [Fact]
    public void Who_is_short_of_coins_for_platinum_is_told_so_and_not_led_round_in_a_ring()
    {
        Own(soft: 0, hard: 100);
        Choose(Load(StoreType.CurrencyStore, StoreProductType.Currencies).First(model => model.StoreProduct.ProductType == StoreProductType.HardCurrency));
        See<StoreBuyItemPopupView>();
        Tap("coin");
        See<NotEnoughCurrencyPopupView>();
        Assert.Null(Ui.Find<CurrencyConverterPopView>());
    }

    [Fact]
    public void An_offer_turns_gold_or_white_with_the_balance_while_the_player_looks_at_it()
    {
        Finish(() => Server.Perform(Get<SessionData>().PlayerData.Id, call => call.Player.Get<PlayerDataDto>().Level = 5));
        Get<IShop>().Open(StoreProductType.Bundle);
        // Goes from rich to poor and back, so the button has to change both ways while the shop
        // stays open. It is looked up anew in each step, since the shelf may rebuild it.
        foreach (int platinum in new[] { 10_000, 0, 10_000 })
        {
            Own(soft: 0, platinum);
            StepUntil(() => (Game.Stage.Find("buy-ID_bundle_picnic") as Button)?.Skin == (platinum > 0 ? Theme.GoldButton : Theme.WhiteButton), 0.02);
        }
    }

    /// <summary>
    /// The failure must close the purchase window, show a message and leave the count at zero.
    /// After the faults are cleared, the same model must go through, so nothing may still hold it
    /// as being bought.
    /// </summary>
    [Fact]
    public void A_failed_purchase_is_told_and_the_same_thing_can_be_bought_again()
    {
        var helper = Load(StoreType.ConsumableStore, StoreProductType.Consumable).First(model => model.StoreProduct.GetPrice(KestroCurrency.Soft)?.Amount > 0);
        Own(100_000, 0);
        var faults = Get<GameServer>().Embedded!.Faults;
        faults.Fail(100, "Purchase");
        Choose(helper);
        See<StoreBuyItemPopupView>();
        Tap("coin");
        See<GenericPopupView>();
        Assert.Equal(0, bought);
        Assert.Null(Ui.Find<StoreBuyItemPopupView>());
        faults.Clear();
        Ui.CloseAll(ViewType.PopUp);
        Step(20);
        Choose(helper);
        See<StoreBuyItemPopupView>();
        Tap("coin");
        StepUntil(() => bought == 1, 0.02);
    }

    /// <summary>The server fails at this box alone: all else that is asked meanwhile has an answer.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_box_that_fails_is_tried_again_when_the_player_comes_back_to_the_menu_and_not_for_ever(bool isAnswered)
    {
        const string route = "OpenStoreGearBox_V2";
        See<MainMenuView>();
        var faults = Server.Faults;
        // In one case the server answers with an error, in the other the request fails without
        // one. Both last far longer than the test, so the game has to give up by itself.
        if (isAnswered) faults.Refuse(ResponseStatusType.Internal_Server_Error, 10_000, route);
        else faults.Fail(10_000, route);
        Finish(() => Server.Perform(Get<SessionData>().PlayerData.Id, call => call.Player.Inventory.Give("items.GearBox.ID_Gearbox_TackleBox")));
        // The box was given on the server alone; this update lets the game notice it and try to
        // open it.
        Finish(() => Get<IPlayerService>().DispatchUpdateEvent(null, forceUpdateInventory: true));
        var (asked, dialogs) = GiveUp(route);
        // At least one request proves that the game tried, and the upper bound that it stopped. It
        // may show one message at most.
        Assert.InRange(asked, 1, 10);
        Assert.InRange(dialogs, 0, 1);

        faults.Clear();
        SeeBoxBackInTheMenu();
    }

    /// <summary>The server has opened it, and nobody hears what was in it.</summary>
    [Fact]
    public void A_box_whose_content_never_comes_leaves_the_player_in_peace_until_he_comes_back_to_the_menu()
    {
        OpenBoxUnheard();
        Assert.InRange(GiveUp(OpenSlot).Dialogs, 1, 2);

        Server.Faults.Clear();
        SeeBoxBackInTheMenu();
    }

    /// <summary>
    /// Here the app begins again while the box is still unheard, and the fault names no route, so
    /// all requests fail. Once the line is back, the box must appear without a detour through
    /// another screen.
    /// </summary>
    [Fact]
    public void A_box_that_a_dead_line_keeps_from_him_at_the_start_is_shown_when_the_line_is_back()
    {
        OpenBoxUnheard();
        Step(15, seconds: 0.02);
        Begin();
        Server.Faults.Clear();
        Server.Faults.Fail(100_000);
        GiveUp(OpenSlot);

        Server.Faults.Clear();
        See<GearboxView>();
    }

    const string OpenSlot = "OpenGearboxSlot";

    void OpenBoxUnheard()
    {
        See<MainMenuView>();
        // A duration of 1 that started at 1 has long run out, so the slot can be opened at once.
        Finish(() => Server.Perform(Get<SessionData>().PlayerData.Id, call =>
            call.Player.Get<PlayerDataDto>().GearBoxSlots!.Slots[0] = new() { GearBoxId = "ID_Gearbox_27", Duration = 1, TimerStartedAt = 1 }));
        Finish(() => Get<IPlayerService>().DispatchUpdateEvent(null));
        // Set before the tap, so the very first answer is lost: the server has opened the box, but
        // the game doesn't learn what was in it.
        Server.Faults.LoseAnswer(10_000, OpenSlot);
        Get<GearboxSlotsViewController>().GetData(() => { }).OnTap!(0, null!);
    }

    /// <summary>He wants none of it again, whatever he is asked. The counts are those of the requests and of the messages to him.</summary>
    (int Asked, int Dialogs) GiveUp(string route)
    {
        // Watches 300 steps of 0.02 seconds, six seconds of game time. Requests are collected
        // after each step. A message is closed as soon as it takes input, and the set keeps one
        // that stays on screen for several steps from being counted or closed twice.
        int asked = 0;
        var dialogs = new HashSet<GenericPopupView>();
        for (int i = 0; i < 300; i++)
        {
            Step(seconds: 0.02);
            Thread.Sleep(1); // the server works beside the game
            asked += Server.Faults.TakeSeen().Count(seen => seen == route);
            if (Ui.Find<GenericPopupView>() is { Interactable: true } popup && dialogs.Add(popup)) popup.OnBackKey();
        }
        return (asked, dialogs.Count);
    }

    /// <summary>
    /// The menu has to be left first, because it is the return to it that makes the game try the
    /// box again.
    /// </summary>
    void SeeBoxBackInTheMenu()
    {
        Get<HomeWay>().Enter(Get<InventoryStateController>());
        See<InventoryDashboardView>();
        Get<HomeWay>().GoHome();
        See<GearboxView>();
    }

    /// <summary>
    /// Goes through pairs of store and kind. An empty shelf fails by name, a title that begins with
    /// "ID_" is a product without a text, and rods and lures must be offered at level 1.
    /// </summary>
    [Fact]
    public void Every_shelf_shows_what_it_sells_with_a_picture()
    {
        foreach (var (store, kind) in new[]
        {
            (StoreType.EquipmentStore, StoreProductType.Rod), (StoreType.EquipmentStore, StoreProductType.Line), (StoreType.EquipmentStore, StoreProductType.Reel),
            (StoreType.LureStore, StoreProductType.Lure), (StoreType.ConsumableStore, StoreProductType.Consumable), (StoreType.GearboxStore, StoreProductType.GearBox),
            (StoreType.CosmeticStore, StoreProductType.HeadSkin), (StoreType.CosmeticStore, StoreProductType.OutfitSkin), (StoreType.CurrencyStore, StoreProductType.Currencies),
            (StoreType.BundleStore, StoreProductType.Bundle), (StoreType.ContextualStore, StoreProductType.Bundle),
        })
        {
            var models = Load(store, kind);
            Assert.True(models.Length > 0, $"{store} has no {kind}");
            Assert.All(models, model => Assert.False(model.Title.StartsWith("ID_", StringComparison.Ordinal), model.Title));
            if (kind is StoreProductType.Rod or StoreProductType.Lure) Assert.All(models.Cast<GearModel>(), model => Assert.Equal(1, model.GearData.Level));
        }
        // A missing picture shows up as a line about a placeholder in the log, so one look at the
        // end covers the shelves loaded above.
        Assert.DoesNotContain(Logged, line => line.Contains("placeholder"));
    }
}
