/*
 * Checks the tackle box and the information popup in a begun game. The first test keeps the latest
 * payload of two inventory events in locals and drives the box by events and direct calls,
 * comparing the payloads with what the box and the store say. The second opens the popup for
 * several ids and sums up what it shows in one line of text.
 */
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Ui;
using Xunit;

namespace Kestro.Tests.App;

public sealed class InventoryTests : AppTest
{
    [Fact]
    public void The_tackle_box_tells_what_is_owned_keeps_its_marks_and_comes_back_from_the_store_as_it_was()
    {
        Begin();
        var (events, box) = (Get<IEventSystem>(), Get<InventoryStateController>());
        (InventoryDataLoadedEventData? data, TagApplyEventData? tag) = (null, null);
        // Both listeners must be in place before the box is entered, or the first load would be
        // missed and data would still be null.
        events.AddListener(EventType.Inventory_DataLoaded, news => data = news.ParseData<InventoryDataLoadedEventData>());
        events.AddListener(EventType.OnTagApply, news => tag = news.ParseData<TagApplyEventData>());

        Get<HomeWay>().Enter(box);
        Step(60, 0.02);
        var lure = data!.Gears[GearType.Lure][0];
        Assert.Same(lure, data.EquippedGears[(int)GearType.Lure]);
        Assert.All(lure.AllFishFamilies, family => Assert.Contains(family, data.AllFishFamilies));

        events.Dispatch(EventType.Inventory_FavoriteButtonClick, new MarkGearEventData { Gear = lure, IsOn = true });
        Assert.Equal((false, true, true), (tag!.Before!.IsFavorite, tag.After!.IsFavorite, box.IsFavorite(lure.Id, lure.InstanceId)));
        // New player data makes the box build its gear objects afresh, so lure is outdated from
        // here on. The mark survives because it is kept by id and instance id, not on the object.
        events.Dispatch(EventType.Player_UpdateData, new PlayerUpdateDataEventData(Get<SessionData>().PlayerData));
        Assert.NotSame(lure, data.Gears[GearType.Lure][0]);
        Assert.True(data.Gears[GearType.Lure][0].IsFavorite);
        // Taking the mark away removes the key from the store instead of writing false under it.
        box.ChangeFavoriteState(lure.Id, lure.InstanceId, false);
        Assert.False(Game.Store.Has(InventoryStateController.GetFavoriteKey(lure.Id, lure.InstanceId)));

        var list = Get<InventoryGearListViewController>();
        box.OpenTab(GearType.Reel);
        // Closing and reopening the views must not reset the tab: Reel was chosen before and is
        // expected again.
        events.Dispatch(EventType.Inventory_OnCloseViews);
        Assert.False(list.IsViewOpen());
        events.Dispatch(EventType.Inventory_OnOpenView);
        Assert.Equal((true, GearType.Reel), (list.IsViewOpen(), list.GearType));
    }

    [Fact]
    public void Anything_that_can_be_won_says_what_it_is()
    {
        Begin();
        var popup = Get<GearInfoPopUpViewController>();
        string Tell(Action open)
        {
            open();
            Step(60, 0.02);
            var shown = Get<UIManager>().Find<GearInfoPopUpView>()!.Data;
            // A missing model and an empty one both count as a picture. The data is read before
            // CloseView, and the popup is closed before returning, so each call of Tell starts
            // without the last one's view.
            var (info, isModel) = (shown.Info, shown.Model is { IsEmpty: false });
            popup.CloseView();
            Step(60, 0.02);
            return info == null ? "nothing"
                : $"{info.Stats.Count} numbers, {(info.Fishes.Count > 0 ? "fish" : "no fish")}, {info.Text?.Key ?? "no text"}, {(isModel ? "a model" : "a picture")}";
        }

        Assert.Equal("4 numbers, no fish, no text, a model", Tell(() => popup.OpenView("ID_Rod_WillowStick", null)));
        Assert.Equal("3 numbers, fish, no text, a model", Tell(() => popup.OpenView("ID_Lure_BrookSpinner", null, 2)));
        Assert.Equal("0 numbers, no fish, CE_SHIELD, a model", Tell(() => popup.OpenView("ID_Consumable_ShellGuard", null)));
        Assert.Equal("0 numbers, no fish, ID_OutfitSkin_3_Descr, a picture", Tell(() => popup.OpenView("ID_OutfitSkin_3", null)));
        // "nothing" means that the popup is there but its Info is null: the view itself must be
        // found, or Tell would fail on its Data.
        Assert.Equal("nothing", Tell(() => popup.OpenView("ID_Gearbox_TideVault", null)));
        Assert.Equal("nothing", Tell(() => popup.OpenView("ID_Rod_Unheard", null)));
        Assert.Equal("0 numbers, no fish, TT_CURRENCY_SOFT, a picture", Tell(() => popup.OpenViewCurrency(KestroCurrency.Soft, 500)));
    }
}
