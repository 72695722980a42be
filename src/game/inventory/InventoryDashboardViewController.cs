/*
 * Opens the tackle box on the set in use and keeps the place on show, which every action of the
 * player refers to. Leafing changes only this index and refreshes; equipping, renaming and buying
 * go to the player service as requests. The view is also refreshed whenever Inventory_DataLoaded
 * is dispatched.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Shows the player's gear sets, puts one to use, and sells another one.</summary>
public sealed class InventoryDashboardViewController(ScreenServices services, GearSets sets, InventoryInfoViewController help, IPlayerService players)
    : ScreenController<InventoryDashboardView, InventoryDashboardViewData>(services)
{
    /// <summary>
    /// Counts from 0 to Places - 1, the place for sale included.
    /// </summary>
    int shown;
    GearModelViewer? model;

    public Action? OnBackButton { get; set; }
    /// <summary>The player wants another piece of this type.</summary>
    public Action<GearType>? OnGearTypeButton { get; set; }

    public void OpenView()
    {
        if (IsViewOpen()) return;
        Navigation.Record(nameof(InventoryDashboardViewController));
        shown = sets.InUse;
        model = Game.Scenes.Lasting.Add(new GearModelViewer(ofSet: true));
        // Each reading of the data pulls the index back into range: if it is 3 and only three
        // places are left, it becomes 2.
        Open(() => sets.GetData(shown = Math.Min(shown, sets.Places - 1), model), view =>
        {
            view.Listen(Events, EventType.Inventory_DataLoaded, Refresh);
            (view.OnBackButton, view.ChangeSelectedSet, view.OnGearTypeButton) = (() => OnBackButton?.Invoke(), ChangeSelectedSet, OnGearTab);
            (view.EquipCurrentSet, view.FillGaps, view.BuyNewSet) = (UIManager.Once(EquipCurrentSet), UIManager.Once(FillGaps), UIManager.Once(BuyNewSet));
            // The index is read when the name is sent, so it is the set on show at that moment.
            view.ChangeSetNameButtonClick = name => _ = Requests.Do(() => players.RenameCustomSet(shown, name));
            view.InfoButtonClick = help.OpenView;
        }, model);
    }

    // ---- what the player does

    void ChangeSelectedSet(int way)
    {
        // Adding Places keeps the sum from going negative. With four places, -1 from 0 gives (0 -
        // 1 + 4) % 4 = 3, and 1 from 3 gives 8 % 4 = 0.
        shown = (shown + way + sets.Places) % sets.Places;
        bool isForSale = sets.IsForSale(shown);
        if (!isForSale) Sounds.PlayAudioClip(UISfxType.SND_FX_GEARBOX);
        Events.Dispatch(EventType.Inventory_OnChangeSet, new ChangeSetEventData { SetIndex = shown, IsForSale = isForSale });
        Refresh();
    }

    void OnGearTab(GearType type) => OnGearTypeButton?.Invoke(type);

    Task EquipCurrentSet() => Requests.Do(() => players.SelectCustomSet(shown));

    /// <summary>The server fills them when the set is put to use. What the player hasn't got he can buy.</summary>
    Task FillGaps()
    {
        // If nothing is left that the player lacks, equipping is enough. Otherwise he is led to
        // the type that was found.
        if (sets.FindNotOwned(shown) is not { } type) return EquipCurrentSet();
        OnGearTab(type);
        return Task.CompletedTask;
    }

    Task BuyNewSet() => Requests.Do(players.BuyCustomSet);
}
