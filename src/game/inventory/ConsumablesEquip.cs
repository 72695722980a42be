using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>The bag over the cast screen, with what the store has for it. The player comes back to the aim, not home.</summary>
public sealed class ConsumablesEquipView : InventoryConsumablesView
{
    /// <summary>What the player can pay with.</summary>
    public Func<Purse> Money { get; set; } = () => Purse.Empty;

    protected override Element Surround(Element content) => new ScreenFrame("GBV_HELPERS", OnBackKey, null) { Content = [content] }
        .With(frame => frame.Find("home")!.Visible = false).Bind(frame => frame.Money = Money());
}

/// <summary>Packs the bag just before a cast, and buys what is missing.</summary>
public sealed class ConsumablesEquipViewController(ScreenServices services, BagPacking bag, HelpersForSale goods, Wallet wallet, HomeWay way)
    : ScreenController<ConsumablesEquipView, InventoryConsumablesViewData>(services)
{
    GearModelViewer? model;

    /// <summary>The player's own by their ids, then what he could buy.</summary>
    List<ConsumableViewData> Shown
    {
        get
        {
            var owned = bag.Owned;
            return [.. owned.OrderBy(item => item.Id, StringComparer.Ordinal), .. goods.Items.Where(item => !owned.Exists(own => own.IsGroupItem(item.Id, item.Level)))];
        }
    }

    /// <returns>ends when it is closed; the server knows by then what the player has packed. False: he has been to the store, and wants home from there</returns>
    public async Task<bool> OpenView(int slot)
    {
        bool wantsMoney = false;
        await goods.Load();
        bag.Begin();
        (bag.Place, bag.Selected) = (slot, bag.In(slot));
        model = Game.Scenes.Lasting.Add(new GearModelViewer());
        var popup = Open(GetData, view =>
        {
            view.Money = () => !wallet.CanShop ? wallet.Balance : wallet.Balance with
            {
                OnBuy = () =>
                {
                    wantsMoney = true;
                    CloseView();
                },
            };
            view.Listen(Events, EventType.Player_UpdateData, Refresh);
            (view.OnBackButton, view.BagSlotButton, view.ConsumableSlotButton) = (CloseView, OnBagSlotButtonClick, OnConsumableSlotButtonClick);
            (view.EquipButton, view.RemoveButton, view.UnlockButton) = (OnEquipButtonClick, OnRemoveButtonClick, OnUnlockButtonClick);
        }, model);
        Navigation.Follow(nameof(ConsumablesEquipViewController), popup);
        await popup.HasClosed();
        await bag.Save();
        return !wantsMoney || await GotoStore() && await OpenView(slot);
    }

    /// <returns>false if the player goes home from there</returns>
    async Task<bool> GotoStore()
    {
        bool? isBack = null;
        way.StartFrom(came => isBack = came);
        wallet.Money.OnBuy!();
        await Wait.Until(() => isBack != null);
        Sounds.PlayAboveWater(isOnTrip: true);
        return isBack == true;
    }

    // ---- what the player does

    void OnBagSlotButtonClick(int index)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SLOT);
        (bag.Place, bag.Selected) = (index, bag.In(index));
        Refresh();
    }

    /// <summary>Aims at the place where it lies, or another one of its kind.</summary>
    void OnConsumableSlotButtonClick(ItemData chosen)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SLOT);
        if (Shown.Find(item => item.Id == chosen.Id) is not { } item) return;
        (bag.Selected, bag.Place) = (item, bag.PlaceOf(item.Id) ?? bag.PlaceOfKind(item.Type) ?? bag.Place);
        Refresh();
    }

    void OnEquipButtonClick()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_APPLYCONS);
        bag.Put(bag.Place);
        Events.Dispatch(EventType.Inventory_OnEquipConsumable);
        Refresh();
    }

    void OnRemoveButtonClick()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_APPLYCONS);
        bag.TakeOut();
        bag.Selected = null;
        Refresh();
    }

    void OnUnlockButtonClick()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_APPLYCONS);
        if (bag.Selected is { } item) goods.Buy(item.Id);
    }

    // ---- what it shows

    InventoryConsumablesViewData GetData()
    {
        var shown = Shown;
        if (bag.Selected is { } before) bag.Selected = shown.Find(item => item.Id == before.Id); // it may be the player's own by now
        var data = bag.GetData(shown, model, bag.Selected is not { } item ? default
            : bag.PlaceOf(item.Id) != null ? PackingState.Packed : item.Count == 0 ? PackingState.ForSale : PackingState.Free);
        return data with { AvailableConsumables = [.. data.AvailableConsumables.Select(item => item.Count == 0 ? goods.WithPrice(item) : item)] };
    }
}
