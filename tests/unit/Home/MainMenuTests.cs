/*
 * Starts the app, lets the main menu settle for 20 frames and then works it by taps, events and
 * calls to its controller. Replace swaps in a shop that only notes which tab was asked for and
 * adds a door for offers. The tests then read the doors from the menu's data, look for views in
 * the UIManager or compare what the shop has noted.
 */
using Autofac;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Home;

public sealed class MainMenuTests : AppTest
{
    sealed class Shop : IShop
    {
        public List<StoreProductType> Opened { get; } = [];
        /// <summary>
        /// Never calls onReturn, so the menu is not told that the player has come back.
        /// </summary>
        public void Open(StoreProductType tab, Action? onReturn, string item) => Opened.Add(tab);
    }

    sealed class OfferDoor : IMainMenuDoor
    {
        public MainMenuButton Button => MainMenuButton.Offer;
        public void Open(MainMenuViewController menu) { }
    }

    /// <summary>
    /// C# runs field initialisers before the base constructor, so Replace finds the shop however
    /// early it is called.
    /// </summary>
    readonly Shop shop = new();

    protected override void Replace(ContainerBuilder builder)
    {
        builder.RegisterInstance(shop).As<IShop>();
        builder.RegisterInstance(new OfferDoor()).As<IMainMenuDoor>();
    }

    /// <summary>
    /// Looked up on each use, so HasDoor sees the present data; it throws if no menu stands.
    /// </summary>
    MainMenuView Menu => Get<UIManager>().Find<MainMenuView>()!;

    bool HasDoor(MainMenuButton button) => Menu.Data.Doors.Any(door => door.Button == button);

    [Fact]
    public void A_door_that_opens_or_closes_while_the_menu_stands_is_seen()
    {
        Begin();
        Step(20);
        Assert.True(HasDoor(MainMenuButton.Store));
        Get<MainMenuViewController>().UpdateOfferButton(null);
        Assert.False(HasDoor(MainMenuButton.Offer));
        Get<ToggleableSystem>().SetFeature(FeatureType.Store, false);
        // The switch is followed by this event, on which the menu has to read its doors again. No
        // frame is stepped before the check, so the change must show at once.
        Get<IEventSystem>().Dispatch(EventType.LiveEvent_Fetched);
        Assert.False(HasDoor(MainMenuButton.Store));
        Get<MainMenuViewController>().UpdateOfferButton(new() { Duration = 600 });
        Assert.True(HasDoor(MainMenuButton.Offer));
        Get<MainMenuViewController>().UpdateOfferButton(new() { IsActive = false });
        Assert.False(HasDoor(MainMenuButton.Offer));
    }

    [Fact]
    public void Money_explains_itself_and_its_plus_leads_to_more()
    {
        Begin();
        Step(20);
        Tap("coin");
        StepUntil(() => Get<UIManager>().Find<TooltipView>() != null);
        Assert.Empty(shop.Opened);
        Tap("buy-coin"); // an open explanation stands in nobody's way
        Assert.Equal([StoreProductType.Currencies], shop.Opened);
    }

    [Fact]
    public void An_explanation_goes_when_the_window_changes_its_shape()
    {
        Begin();
        Step(20);
        Tap("coin");
        StepUntil(() => Get<UIManager>().Find<TooltipView>() != null);
        Step(5);
        // Shows that the explanation does not go by itself within these frames, so its end below
        // is owed to the new shape.
        Assert.NotNull(Get<UIManager>().Find<TooltipView>());
        Game.Stage.Resize(1600, 900);
        Step();
        Assert.Null(Get<UIManager>().Find<TooltipView>());
    }

    [Fact]
    public void Who_has_no_lure_for_the_spot_is_led_to_the_store()
    {
        Begin();
        Finish(async () =>
        {
            await Get<FishingTripManager>().ChangeDestination("2", 0);
            Get<HomeController>().Reset();
        });
        // Both lists are emptied for every lure, so none of them suits any fish.
        foreach (var lure in Get<SessionData>().PlayerData.Inventory.Lures) (lure.FishFamilies, lure.ExtraFishFamilies) = ([], []);
        // Starts as null, which Assert.False refuses as well: the test passes only if the event
        // came and carried false.
        bool? isFiltered = null;
        Get<IEventSystem>().AddListener(EventType.Store_LureFilter, news => isFiltered = news.GetParam<bool>(0));
        Tap("play");
        StepUntil(() => Get<UIManager>().Find<LureEquippedWarningView>() != null);
        Tap("toShop");
        Assert.Equal([StoreProductType.Lure], shop.Opened);
        Assert.False(isFiltered);
    }
}
