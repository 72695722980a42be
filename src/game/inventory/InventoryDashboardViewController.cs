using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Shows the player's gear sets, puts one to use, and sells another one.</summary>
public sealed class InventoryDashboardViewController(
    UIManager uiManager, GameLoop game, Artwork art, SessionData session, TripSpot here, ILocalizationService texts, IIconMapProxy icons, InventoryGearInfoViewController info,
    InventoryInfoViewController help, ISoundController sounds, IPlayerService players, Requests requests, NavigationRecorder navigation, IEventSystem events)
    : ScreenController<InventoryDashboardView, InventoryDashboardViewData>(uiManager)
{
    int shown;
    GearModelViewer? model;

    public Action? OnBackButton { get; set; }
    /// <summary>The player wants another piece of this type.</summary>
    public Action<GearType>? OnGearTypeButton { get; set; }

    CustomSetSlots Slots => session.PlayerData.CustomSetSlots;

    /// <summary>The sets, and one more place while another one can be bought.</summary>
    int Places => Slots.CustomSets.Count + (Slots.CanCreateCustomSet() ? 1 : 0);

    public void OpenView()
    {
        if (IsViewOpen()) return;
        navigation.Record(nameof(InventoryDashboardViewController));
        shown = Slots.CurrentSetIndex;
        model = game.Scenes.Lasting.Add(new GearModelViewer(ofSet: true));
        Open(GetData, view =>
        {
            view.Listen(events, EventType.Inventory_DataLoaded, Refresh);
            (view.OnBackButton, view.ChangeSelectedSet, view.OnGearTypeButton) = (() => OnBackButton?.Invoke(), ChangeSelectedSet, OnGearTab);
            (view.EquipCurrentSet, view.FillGaps, view.BuyNewSet) = (UIManager.Once(EquipCurrentSet), UIManager.Once(FillGaps), UIManager.Once(BuyNewSet));
            view.ChangeSetNameButtonClick = name => _ = requests.Do(() => players.RenameCustomSet(shown, name));
            view.InfoButtonClick = help.OpenView;
        }, model);
    }

    // ---- what the player does

    void ChangeSelectedSet(int way)
    {
        shown = (shown + way + Places) % Places;
        bool isForSale = shown >= Slots.CustomSets.Count;
        if (!isForSale) sounds.PlayAudioClip(UISfxType.SND_FX_GEARBOX);
        events.Dispatch(EventType.Inventory_OnChangeSet, new ChangeSetEventData { SetIndex = shown, IsForSale = isForSale });
        Refresh();
    }

    void OnGearTab(GearType type) => OnGearTypeButton?.Invoke(type);

    Task EquipCurrentSet() => requests.Do(() => players.SelectCustomSet(shown));

    /// <summary>The server fills them when the set is put to use. What the player hasn't got he can buy.</summary>
    Task FillGaps()
    {
        if (NotOwned is not { } type) return EquipCurrentSet();
        OnGearTab(type);
        return Task.CompletedTask;
    }

    /// <summary>A type that the set on show lacks, and of which the player has nothing that he could use.</summary>
    GearType? NotOwned => CustomSetSlots.Needed.Cast<GearType?>().FirstOrDefault(type =>
        FindGear(Slots.CustomSets[shown], type!.Value) == null && session.PlayerData.FindUsable(type.Value) == null);

    Task BuyNewSet() => requests.Do(players.BuyCustomSet);

    // ---- what it shows

    InventoryDashboardViewData GetData()
    {
        shown = Math.Min(shown, Places - 1);
        var set = shown < Slots.CustomSets.Count ? Slots.CustomSets[shown] : null;
        int price = LiveOpsInventoryUtility.CalculateCustomSetCost(session.PlayerData);
        int missing = Math.Max(0, price - session.PlayerData.Inventory.Currencies.GetValueOrDefault(KestroCurrency.Soft));
        var gears = CustomSetSlots.Needed.ToDictionary(type => type, type => set == null ? null : FindGear(set, type));
        var lure = gears[GearType.Lure] is { } owned ? info.GetData(new GearViewData(owned)) : null;
        model?.Show(gears.Values);
        string name = NameOf(set);
        bool isInUse = set != null && set == Slots.CurrentSet;
        return new(shown, Places, set == null ? null : new(name, Item(gears[GearType.Rod]), Item(gears[GearType.Reel]), Item(gears[GearType.Line]), Item(gears[GearType.Lure]))
        {
            Fish = [.. lure?.Fishes.DistinctBy(fish => fish.Name) ?? []],
        })
        {
            LureStats = lure?.Stats ??
            [
                Stat(GearAttribute.Endurance, 0) with { IsFilled = true }, Stat(GearAttribute.RadialWave, 0), Stat(GearAttribute.DirectionalWave, 0),
            ],
            IsEquipped = isInUse, CanFillGaps = set != null && NotOwned == null, NameOfSet = name, Totals = Totals(isForSale: set == null, isInUse), HasSpot = here.Wanted != null, Model = model,
            PriceOfSet = new(icons.GetCurrencyIcon(KestroCurrency.Soft), price) { CanPay = missing == 0 }, MissingMoney = missing,
        };
    }

    /// <summary>A set that the player hasn't named bears its number, as it did when it was for sale.</summary>
    string NameOf(CustomSetData? set) => set is { HasName: true } ? set.Name : $"{texts.GetTranslation("IV_SET")}{shown + 1}";

    GearBase? FindGear(CustomSetData set, GearType type) =>
        set.CustomSet.TryGetValue(type, out var item) ? session.PlayerData.Inventory.FindGear(type, item.Id, item.InstanceId) : null;

    ItemData? Item(GearBase? gear) => gear == null ? null : new(gear.Id, texts.GetTranslation(gear.Name), gear.Level, icons.GetItemRarity(gear.Rarity)) { Picture = art.Gear(gear) };

    Stat Stat(GearAttribute attribute, float value) => new(icons.GetGearAttribute(attribute), $"GA_{attribute}".ToUpperInvariant(), MathF.Round(value), 0);

    /// <summary>Of the set in use, also while another one is on show: then its sum says so.</summary>
    IReadOnlyList<Stat> Totals(bool isForSale, bool isInUse)
    {
        var player = isForSale ? null : session.PlayerData;
        Stat[] all =
        [
            Stat(GearAttribute.Strength, player?.Strength ?? 0), Stat(GearAttribute.Speed, player?.Speed ?? 0), Stat(GearAttribute.Grip, player?.Grip ?? 0),
            Stat(GearAttribute.Recovery, player?.RecoveryGain ?? 0),
        ];
        return [.. all, new("star-fill", isForSale || isInUse ? "IV_SET_SCORE" : "IV_EQUIPPED", all.Sum(stat => stat.Value), 0)];
    }
}
