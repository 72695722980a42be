using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Inventory;

/// <summary>Tells what something is that can be won or bought: <c>info.OpenView("ID_Lure_GoldenKoi", picture, amount)</c>.</summary>
public sealed class GearInfoPopUpViewController(
    ScreenServices services, ILiveOpsContentService contents, InventoryAdapter inventories, InventoryGearInfoViewController facts, IIconMapProxy icons,
    GearboxInfoViewController boxes) : ScreenController<GearInfoPopUpView, GearInfoPopUpViewData>(services, ViewType.PopUp)
{
    GearInfoPopUpViewData data = new("", null, -1, null);

    /// <summary>For the tile of a reward. A gear box shows what it can hold.</summary>
    public void OpenView(Reward reward)
    {
        if (Enum.TryParse(reward.Id, out KestroCurrency currency)) OpenViewCurrency(currency, reward.Amount);
        else if (reward.Id.StartsWith("ID_Gearbox_", StringComparison.Ordinal))
            UIManager.Run(async () => await boxes.OpenView(await contents.GetContent<GearBoxContent>(ContentIdFinder.GearBox(reward.Id))));
        else if (reward.Id != "") OpenView(reward.Id, reward.Picture, reward.Amount);
    }

    /// <param name="id">as in the list of a reward: "ID_Rod_WillowStick"</param>
    /// <param name="count">−1 shows none</param>
    public void OpenView(string id, SKImage? icon, int count = -1)
    {
        if (IsViewOpen()) CloseView(); // each thing has a popup and a model of its own
        var viewer = Game.Scenes.Lasting.Add(new GearModelViewer());
        data = new(id, icon, count, null) { Model = viewer, OnClose = CloseView };
        Open(() => data, view => view.Run(() => SetInfoStates(id, viewer)), viewer);
    }

    public void OpenViewCurrency(KestroCurrency currency, int count = -1)
    {
        if (IsViewOpen()) CloseView();
        data = new(LocalizationTexts.CurrencyKey(currency), null, count, DescriptionOf(currency)) { Icon = icons.GetCurrencyIconBulk(currency), OnClose = CloseView };
        Open(() => data);
    }

    /// <summary>What isn't in the catalogue keeps its picture, and says nothing of itself.</summary>
    async Task SetInfoStates(string id, GearModelViewer viewer)
    {
        var info = await Find(id, viewer);
        if (info == null) return;
        data = data with { Info = info };
        Refresh();
    }

    /// <summary>What a thing can do, for whoever shows it elsewhere. Gear and helpers go onto the stage as models.</summary>
    public async Task<InventoryGearInfoViewData?> Find(string id, GearModelViewer viewer)
    {
        if (!Enum.TryParse(id.Split('_').ElementAtOrDefault(1), out StoreProductType kind)) return null;
        if (kind is StoreProductType.SoftCurrency or StoreProductType.HardCurrency or StoreProductType.BookingTickets)
            return DescriptionOf(kind switch
            {
                StoreProductType.SoftCurrency => KestroCurrency.Soft, StoreProductType.HardCurrency => KestroCurrency.Hard, _ => KestroCurrency.BookingTickets,
            });
        if (new RewardDto { RewardList = [id] }.GetRewardItems() is not [var reward]) return null; // a gear box has a popup of its own
        var item = await contents.GetContent(reward.ContentPath);
        if (item is ConsumableContent content)
        {
            var helper = ConsumableViewData.Of(content);
            viewer.Show(helper);
            return facts.GetData(helper);
        }
        if (item is not (EquipmentContent or LureContent)) return item == null ? null : new(item.Id, icons.GetItemRarity(item.Rarity)) { Text = $"{item.Id}_Descr" };
        if (await inventories.GetGear([(item, 1)]) is not [var gear]) return null;
        viewer.Show(gear);
        return facts.GetData(new GearViewData(gear));
    }

    static InventoryGearInfoViewData? DescriptionOf(KestroCurrency currency)
    {
        string key = "TT_" + LocalizationTexts.CurrencyKey(currency);
        return currency == KestroCurrency.FishingPoints ? null : new(key + "_TITLE", default) { HasRarity = false, Text = key };
    }
}
