using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Melts down gear for a better piece. <see cref="GearMerge"/> says what that brings; the server does it.</summary>
public sealed class InventoryUpgradeViewController(
    UIManager uiManager, GameLoop game, Artwork art, SessionData session, IGameRemoteData remote, InventoryAdapter inventories,
    InventoryGearInfoViewController info, InventoryEnhanceConfirmationViewController confirmation, FtueGeneralModule tutorial,
    NotEnoughCurrencyManager notEnough, AchivementsController achievements, IPlayerService players, IProgressionSystem progression, Requests requests,
    ILocalizationService texts, IIconMapProxy icons, ISoundController sounds, NavigationRecorder navigation, IEventSystem events, HomeWay way, Wallet wallet,
    IShop? shop = null) : ScreenController<InventoryUpgradeView, InventoryUpgradeViewData>(uiManager), IGearUpgrade, IBegins
{
    /// <summary>All that the player owns, as the tackle box has counted it last.</summary>
    IEnumerable<GearViewData> gears = [];
    GearMerge merge = null!;
    MergePreview preview = null!;
    InventoryGearInfoViewData abilities = null!;
    Action<GearViewData>? onReturn;
    GearModelViewer? model;
    int slot;
    bool isScrollLocked;

    void IBegins.Begin()
    {
        events.AddListener(EventType.Inventory_DataLoaded, OnLoadData);
        events.AddListener(EventType.OnTagApply, _ => OnChange());
    }

    int Soft => session.PlayerData.Inventory.Currencies.GetValueOrDefault(KestroCurrency.Soft);

    public void OpenView(GearViewData gear, Action<GearViewData> onReturn)
    {
        (this.onReturn, slot) = (onReturn, -1);
        merge = new(remote.GearUpgradeConfigsDto);
        SetGears(gear.Gear);
        navigation.Record(nameof(InventoryUpgradeViewController));
        SetPreview(merge.Preview(), merge.Target);
        model = game.Scenes.Lasting.Add(new GearModelViewer());
        model.Show(merge.Target);
        ChangeModelVisibility(isHidden: false);
        Open(GetData, view =>
        {
            (view.CancelButtonClick, view.OnHome) = (OnCancelButtonClick, GoHome);
            (view.OnMergeSlotClick, view.OnMaterialSlotClick) = (OnMergeSlotClick, OnMaterialSlotClick);
            view.EnhanceButtonClick = UIManager.Once(OnEnhanceButtonClick);
            view.OnGearBoxes = wallet.CanShop ? () => OpenStore(StoreProductType.GearBox) : null;
        }, model);
    }

    /// <summary>A lesson holds the materials still.</summary>
    public void LockScroll(bool isLocked)
    {
        isScrollLocked = isLocked;
        Refresh();
    }

    // ---- what the player owns

    void OnLoadData(EventData news)
    {
        gears = news.ParseData<InventoryDataLoadedEventData>().Gears.Values.SelectMany(list => list);
        OnChange();
    }

    /// <summary>Something was bought, marked or melted down: the piece and the materials are found again.</summary>
    void OnChange()
    {
        if (!IsViewOpen() || session.PlayerData.Inventory.FindGear(merge.Target.GearType, merge.Target.Id, merge.Target.InstanceId) is not { } target) return;
        SetGears(target);
        ShowChange();
    }

    /// <summary>The lures of the first lessons stay.</summary>
    void SetGears(GearBase target)
    {
        var start = remote.GlobalConfigsDto.InitialItemsSystem;
        merge.SetGears(target, gears.Where(gear => gear.Id != start.FtueLure && gear.Id != start.FtueLure2), session.PlayerData.CustomSetSlots.Holds);
    }

    // ---- what the player does

    void OnMergeSlotClick(int index)
    {
        slot = slot == index ? -1 : index;
        ChangeModelVisibility(isHidden: slot >= 0);
        Refresh();
        events.Dispatch(EventType.Ftue_OnUpgradeSelectSlot);
    }

    void ChangeModelVisibility(bool isHidden)
    {
        events.Dispatch(EventType.Inventory_ChangeModelVisibility, isHidden);
        if (isHidden) events.Dispatch(EventType.Inventory_CloseGearInfoView);
        else events.Dispatch(EventType.Inventory_OpenGearInfoView, new GearInfoEventData { Gear = new(merge.Target), EquippedGear = new(merge.Target) });
    }

    void OnMaterialSlotClick(ItemData item)
    {
        if (slot < 0 || merge.Materials.FirstOrDefault(material => IdOf(material.Gear) == item.Id) is not { } material) return;
        merge.Choose(slot, material);
        ShowChange();
        events.Dispatch(EventType.Ftue_OnUpgradeSelectMaterial);
    }

    /// <summary>Only the last preview is shown: one that comes late is dropped.</summary>
    void ShowChange() => UIManager.Run(async () =>
    {
        await OnModifyEnhanceMaterial();
        Refresh();
    }, key: "upgrade");

    async Task OnModifyEnhanceMaterial()
    {
        var next = merge.Preview();
        SetPreview(next, next.IsUpgrading ? await GetAtLevel(merge.Target, next.Level) : merge.Target);
    }

    void SetPreview(MergePreview next, GearBase improved) => (preview, abilities) = (next, info.GetData(new(improved), before: new(merge.Target)));

    async Task<GearBase> GetAtLevel(GearBase gear, int level) =>
        gear is Lure lure ? await inventories.GetLureAttributes(lure, level) : (await inventories.GetGearAttributes(gear, level))!;

    async Task OnEnhanceButtonClick()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK_V2);
        bool isLesson = !tutorial.InventoryUpgradeSectionComplete;
        if (Soft < preview.Cost && !isLesson)
        {
            await notEnough.Show(KestroCurrency.Soft, preview.Cost - Soft, PurchaseScreenType.GearScreen);
            return;
        }
        var shown = GetData();
        events.Dispatch(EventType.Inventory_OnEnhanceButtonClick, shown);
        if (!await confirmation.Ask(shown)) return;
        events.Dispatch(EventType.Inventory_OnConfirmEnhance);
        if (isLesson && Soft < preview.Cost && !await requests.Do(() => players.AddPlayerCurrencies(preview.Cost, 0, 0))) return; // the lesson pays
        await OnConfirmEnhance();
    }

    /// <summary>Whatever the server refuses, the player is told of, and nothing is counted.</summary>
    async Task OnConfirmEnhance()
    {
        var (before, done) = (new GearViewData(merge.Target), preview);
        var used = Enumerable.Range(0, GearMerge.Places).Select(merge.In).OfType<MergeMaterial>().Select(material => (BaseItemViewData)material.Gear).ToList();
        if (!await requests.Do(() => players.MergeItems(merge.Target, merge.Units))) return;
        int levels = done.IsUpgrading ? done.Level - before.Level : 0;
        events.Dispatch(EventType.OnGearUpgrade, new GearUpgradeEventData
        {
            MergePoints = done.Points, Gear = before, SoftCurrencySpent = done.Cost, LevelsGained = levels, Materials = used,
        });
        slot = -1;
        merge.Clear();
        SetPreview(merge.Preview(), merge.Target);
        Refresh();
        View?.Celebrate(levels);
        model?.Rejoice();
        sounds.PlayAudioClip(UISfxType.SND_SFX_REWARDS);
        events.Dispatch(EventType.Inventory_OnChangeSelectedGear, new SelectedGearEventData { Gear = new(merge.Target), IsAvailable = true });
        achievements.AchivementdataDelegate(Achivementtype.Any_Gear_Upgrade, new EventData([merge.Target.Level]));
        if (levels > 0) await requests.Do(progression.AddXpOnUpgradeGear);
    }

    // ---- ways out

    void OnCancelButtonClick()
    {
        CloseView();
        onReturn?.Invoke(new(merge.Target));
    }

    void GoHome()
    {
        events.Dispatch(EventType.Inventory_OnHomeButtonClick);
        way.GoHome();
    }

    /// <summary>From there the way leads back to the list.</summary>
    void OpenStore(StoreProductType goods)
    {
        events.Dispatch(EventType.Inventory_OnCloseViews);
        shop!.Open(goods, onReturn: () => events.Dispatch(EventType.Inventory_OnOpenView));
    }

    // ---- what it shows

    static string IdOf(GearViewData gear) => $"{gear.Id}-{gear.Level}";

    /// <summary>To which a lesson points: the first good one, or the first.</summary>
    MergeMaterial? First => merge.Materials.FirstOrDefault(material => material.Gear.Rarity > Core.Rarity.Rare) ?? merge.Materials.FirstOrDefault();

    InventoryUpgradeViewData GetData() => new(Item(merge.Target), abilities, preview.Level)
    {
        Points = merge.Target.MergePoints, NewPoints = merge.Target.MergePoints + preview.Points, From = preview.From, Goal = preview.Goal,
        IsUpgrading = preview.IsUpgrading, IsMaxLevel = merge.IsMaxLevel, Slot = slot, Cost = preview.Cost, LockScroll = isScrollLocked, Model = model,
        Chosen = [.. merge.Chosen.Select(unit => unit == null ? null : Item(unit))],
        Materials =
        [
            .. from material in merge.Materials
               let chosen = merge.CountChosen(material)
               select Item(material.Gear.Gear) with
               {
                   Id = IdOf(material.Gear), Count = material.Spare.Count - chosen, IsSelected = chosen > 0, IsNew = material.Gear.IsNewest,
                   Identity = material == First ? (int)UIElementIdentity.InventorySlotFirst : 0,
               },
        ],
        Money = wallet.Money with { OnBuy = wallet.CanShop ? () => OpenStore(StoreProductType.Currencies) : null },
    };

    ItemData Item(GearBase gear) => new($"{gear.Id}-{gear.Level}", texts.GetTranslation(gear.Name), gear.Level, icons.GetItemRarity(gear.Rarity)) { Picture = art.Gear(gear) };
}
