using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Melts down gear for a better piece. <see cref="GearMerge"/> says what that brings; the server does it.</summary>
public sealed class InventoryUpgradeViewController(
    HomeScreenServices services, GearCards cards, GearWorkshop workshop, InventoryGearInfoViewController info,
    InventoryEnhanceConfirmationViewController confirmation, FtueGeneralModule tutorial, NotEnoughCurrencyManager notEnough, IShop shop, Winnings winnings)
    : HomeScreenController<InventoryUpgradeView, InventoryUpgradeViewData>(services), IBegins
{
    /// <summary>After a merge the next one waits for so long: a hasty second press melts nothing.</summary>
    const double Rest = 0.5;

    /// <summary>Kinds of ordinary gear that the player has agreed to melt down since the screen has opened: more of the same goes without a question.</summary>
    readonly HashSet<string> agreed = [];
    /// <summary>All that the player owns, as the tackle box has counted it last.</summary>
    IEnumerable<GearViewData> gears = [];
    GearMerge merge = null!;
    MergePreview preview = null!;
    InventoryGearInfoViewData abilities = null!;
    Action<GearViewData>? onReturn;
    GearModelViewer? model;
    int slot;
    bool isMelting, isScrollLocked;

    void IBegins.Begin()
    {
        Events.AddListener(EventType.Inventory_DataLoaded, OnLoadData);
        Events.AddListener(EventType.OnTagApply, _ => OnChange());
    }

    /// <summary>Opens within the tackle box, which goes on standing behind it.</summary>
    /// <param name="onReturn">when the player leaves it again: with the piece as it is by then</param>
    public void OpenView(GearViewData gear, Action<GearViewData> onReturn)
    {
        (this.onReturn, slot) = (onReturn, -1);
        agreed.Clear();
        merge = workshop.Begin();
        SetGears(gear.Gear);
        SetPreview(merge.Preview(), merge.Target);
        ChangeModelVisibility(isHidden: false);
        EnterState();
    }

    protected override IDisposable MakeBelonging()
    {
        model = Game.Scenes.Lasting.Add(new GearModelViewer());
        model.Show(merge.Target);
        return model;
    }

    protected override void Prepare(InventoryUpgradeView view)
    {
        (view.OnMergeSlotClick, view.OnMaterialSlotClick) = (OnMergeSlotClick, OnMaterialSlotClick);
        view.EnhanceButtonClick = UIManager.Once(OnEnhanceButtonClick);
        view.OnGearBoxes = Money.OnBuy == null ? null : () => OpenStore(StoreProductType.GearBox);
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
        if (!IsViewOpen() || workshop.Find(merge.Target) is not { } target) return;
        SetGears(target);
        ShowChange();
    }

    void SetGears(GearBase target) => workshop.LayOut(merge, target, gears);

    // ---- what the player does

    void OnMergeSlotClick(int index)
    {
        OpenSlot(slot == index ? -1 : index);
        Refresh();
        Events.Dispatch(EventType.Ftue_OnUpgradeSelectSlot);
    }

    void OpenSlot(int index)
    {
        slot = index;
        ChangeModelVisibility(isHidden: slot >= 0);
    }

    void ChangeModelVisibility(bool isHidden)
    {
        Events.Dispatch(EventType.Inventory_ChangeModelVisibility, isHidden);
        if (isHidden) Events.Dispatch(EventType.Inventory_CloseGearInfoView);
        else Events.Dispatch(EventType.Inventory_OpenGearInfoView, new GearInfoEventData { Gear = new(merge.Target), EquippedGear = new(merge.Target) });
    }

    void OnMaterialSlotClick(ItemData item)
    {
        if (slot < 0 || merge.Materials.FirstOrDefault(material => IdOf(material.Gear) == item.Id) is not { } material) return;
        int before = merge.Units.Count;
        merge.Choose(slot, material);
        if (merge.Units.Count > before) OpenSlot(merge.FreePlace); // the next one needn't be pressed
        ShowChange();
        Events.Dispatch(EventType.Ftue_OnUpgradeSelectMaterial);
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
        SetPreview(next, next.IsUpgrading ? await workshop.GetAtLevel(merge.Target, next.Level) : merge.Target);
    }

    void SetPreview(MergePreview next, GearBase improved) => (preview, abilities) = (next, info.GetData(new(improved), before: new(merge.Target)));

    /// <summary>What a lesson costs, the game pays.</summary>
    int MissingCoins => tutorial.InventoryUpgradeSectionComplete ? workshop.MissingCoins(preview.Cost) : 0;

    async Task OnEnhanceButtonClick()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK_V2);
        bool isLesson = !tutorial.InventoryUpgradeSectionComplete;
        if (MissingCoins is > 0 and var missing)
        {
            await notEnough.Show(KestroCurrency.Soft, missing, PurchaseScreenType.GearScreen);
            return;
        }
        var shown = GetData();
        Events.Dispatch(EventType.Inventory_OnEnhanceButtonClick, shown);
        List<string> kinds = [.. merge.Units.Select(unit => unit.Id)];
        if ((shown.Warning != null || !agreed.IsSupersetOf(kinds)) && !await confirmation.Ask(shown))
        {
            Events.Dispatch(EventType.Ftue_OnUpgradeSelectMaterial); // his choice still stands there: a lesson goes on from it
            return;
        }
        if (shown.Warning == null) agreed.UnionWith(kinds);
        Events.Dispatch(EventType.Inventory_OnConfirmEnhance);
        if (isLesson && workshop.MissingCoins(preview.Cost) > 0 && !await Requests.Do(() => workshop.PayForLesson(preview.Cost))) return;
        isMelting = true;
        try
        {
            await OnConfirmEnhance();
        }
        finally
        {
            isMelting = false;
            ShowChange();
        }
    }

    /// <summary>Whatever the server refuses, the player is told of, and nothing is counted.</summary>
    async Task OnConfirmEnhance()
    {
        var (work, before, done) = (merge, new GearViewData(merge.Target), preview); // the player may have another piece before him when this ends
        List<GearBase?> melted = [.. work.Chosen];
        var used = Enumerable.Range(0, GearMerge.Places).Select(merge.In).OfType<MergeMaterial>().Select(material => (BaseItemViewData)material.Gear).ToList();
        if (!await Requests.Do(() => workshop.Melt(merge))) return;
        int levels = done.IsUpgrading ? done.Level - before.Level : 0;
        Events.Dispatch(EventType.OnGearUpgrade, new GearUpgradeEventData
        {
            MergePoints = done.Points, Gear = before, SoftCurrencySpent = done.Cost, LevelsGained = levels, Materials = used,
        });
        slot = -1;
        merge.Clear();
        SetPreview(merge.Preview(), merge.Target);
        Refresh();
        View?.Celebrate(levels);
        model?.Rejoice();
        Sounds.PlayAudioClip(UISfxType.SND_SFX_REWARDS);
        Events.Dispatch(EventType.Inventory_OnChangeSelectedGear, new SelectedGearEventData { Gear = new(merge.Target), IsAvailable = true });
        workshop.CountMedal(merge.Target);
        int learned = 0;
        if (levels > 0 && await Requests.Do(async () => learned = await workshop.AddXp()) && View is { } view) winnings.Fly(new() { XP = learned }, view.PieceOnStage);
        await Wait.Seconds(Rest);
        if (slot < 0) work.Refill(melted); // otherwise the player chooses already
    }

    // ---- ways out

    protected override void Back()
    {
        CloseView();
        onReturn?.Invoke(new(merge.Target));
    }

    protected override void GoHome()
    {
        Events.Dispatch(EventType.Inventory_OnHomeButtonClick);
        base.GoHome();
    }

    /// <summary>From there the way leads back to the list.</summary>
    void OpenStore(StoreProductType goods)
    {
        Events.Dispatch(EventType.Inventory_OnCloseViews);
        shop.Open(goods, onReturn: () => Events.Dispatch(EventType.Inventory_OnOpenView));
    }

    // ---- what it shows

    static string IdOf(GearViewData gear) => $"{gear.Id}-{gear.Level}";

    /// <summary>To which a lesson points: the first good one, or the first.</summary>
    MergeMaterial? First => merge.Materials.FirstOrDefault(material => material.Gear.Rarity > Core.Rarity.Rare) ?? merge.Materials.FirstOrDefault();

    protected override InventoryUpgradeViewData GetData() => new(cards.Of(merge.Target), abilities, preview.Level)
    {
        Points = merge.Target.MergePoints, NewPoints = merge.Target.MergePoints + preview.Points, From = preview.From, Goal = preview.Goal,
        IsUpgrading = preview.IsUpgrading, IsMaxLevel = merge.IsMaxLevel, IsMelting = isMelting && !merge.IsMaxLevel,
        Slot = slot, Cost = preview.Cost, MissingCoins = MissingCoins, LockScroll = isScrollLocked, Model = model,
        Chosen = [.. merge.Chosen.Select(unit => unit == null ? null : cards.Of(unit))],
        Warning = merge.Dearest is { } dearest ? new("IUV_MELTS_DEAR", merge.WhyPrecious(dearest)!, cards.Of(dearest).Name) : null,
        Materials =
        [
            .. from material in merge.Materials
               let chosen = merge.CountChosen(material)
               select cards.Of(material.Gear.Gear) with
               {
                   Id = IdOf(material.Gear), Count = material.Spare.Count - chosen, IsSelected = chosen > 0, IsNew = material.Gear.IsNewest,
                   Identity = material == First ? (int)UIElementIdentity.InventorySlotFirst : 0,
               },
        ],
        Money = Money with { OnBuy = Money.OnBuy == null ? null : () => OpenStore(StoreProductType.Currencies) },
    };
}
