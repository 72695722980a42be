using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>What every tab with a grid of goods works with.</summary>
public sealed record StoreShelfServices(
    GameLoop Game, StoreLoadDataService Goods, StoreProductCards Cards, PurchaseItemHandler Purchases, StoreSortController Sorting, INotificationSystem Badges,
    ISoundController Sounds, IEventSystem Events);

/// <summary>A tab of the store with goods side by side. One of them is always chosen: it is shown from all sides, and can be bought.</summary>
/// <param name="parts">the kinds of goods, each with a tab of its own if there are several</param>
public abstract class StoreShelfController(StoreShelfServices services, StoreType store, params (StoreProductType Goods, Tab Tab)[] parts) : IStoreTab
{
    StoreBaseModel[] all = [];
    IReadOnlyList<StoreBaseModel> usable = [], later = [];
    ProductShop? view;

    protected StoreShelfServices Services => services;
    protected StoreSortFilter Filter => services.Sorting.Filter;
    protected StoreProductType Part { get; private set; }
    protected StoreBaseModel? Selected { get; private set; }

    IEnumerable<StoreBaseModel> Shown => usable.Concat(later);

    public virtual int News => parts.Sum(part => services.Badges.NewItemsCountShop(part.Goods));

    // ---- coming and going

    public virtual async Task Load(StoreProductType wanted, string item)
    {
        await LoadPart(parts.FirstOrDefault(part => part.Goods == wanted, parts[0]).Goods);
        if (item != "" && Shown.FirstOrDefault(model => model.StoreProduct.InventoryContent?.Id == item) is { } found) Mark(found);
    }

    async Task LoadPart(StoreProductType part)
    {
        all = await services.Goods.LoadProducts(store, part);
        Part = part;
        Apply();
    }

    public View MakeView()
    {
        view = MakeShop();
        view.OnSelect = card => Select(Find(card));
        view.OnBuy = card => Buy(Find(card));
        view.OnPart = id => ChangePart(parts.First(part => part.Tab.Id == id).Goods);
        view.OnFilter = () => services.Sorting.OpenView(store, all);
        view.OnClearFilter = Filter.Reset;
        view.OnExpand = () => services.Sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
        services.Events.AddListener(EventType.Player_UpdateData, Refresh);
        Filter.OnChange += Sort;
        Apply(); // somebody may have asked for a fish meanwhile
        if (Selected != null) Look(Selected);
        view.Update(GetData());
        return view;
    }

    public virtual void Leave()
    {
        services.Events.RemoveListener(EventType.Player_UpdateData, Refresh);
        Filter.OnChange -= Sort;
        view = null;
    }

    // ---- what the player does

    StoreBaseModel Find(ProductData card) => Shown.First(model => StoreProductCards.IdOf(model.StoreProduct) == card.Id);

    void Select(StoreBaseModel model)
    {
        UISfxType? sound = Part switch
        {
            StoreProductType.Lure => UISfxType.SND_FX_SELECTLURE,
            StoreProductType.Rod => UISfxType.SND_FX_SELECTROD,
            StoreProductType.Reel => UISfxType.SND_FX_SELECTREEL,
            StoreProductType.Line => UISfxType.SND_FX_SELECTLINE,
            _ => null,
        };
        if (sound is { } own) services.Sounds.PlayAudioClip(own);
        Mark(model);
        Look(model);
        Refresh();
    }

    /// <summary>The player looks at it, so it is no news any more.</summary>
    void Look(StoreBaseModel model)
    {
        services.Events.Dispatch(EventType.Store_Item_Click, model);
        Show(model);
    }

    protected virtual void Buy(StoreBaseModel model)
    {
        services.Purchases.PurchaseStoreItem(model, _ =>
        {
            Reload();
            OnBought(model);
        });
    }

    protected virtual void OnBought(StoreBaseModel model) { }

    /// <summary>What is owned or over isn't sold any more.</summary>
    protected void Reload() => services.Game.App.Run(async () =>
    {
        await LoadPart(Part);
        if (Selected != null) Show(Selected);
        Refresh();
    }, key: "store shelf");

    void ChangePart(StoreProductType part)
    {
        services.Sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        services.Game.App.Run(async () =>
        {
            await LoadPart(part);
            if (Selected != null) Look(Selected);
            Refresh();
        }, key: "store shelf");
    }

    void Sort()
    {
        Apply();
        if (Selected != null) Show(Selected);
        Refresh();
    }

    void Apply()
    {
        (usable, later) = (Filter.ApplyFilters(store, all), Filter.FindLater(store, all));
        Mark(Shown.FirstOrDefault(model => model.StoreProduct.ProductId == Selected?.StoreProduct.ProductId) ?? Shown.FirstOrDefault());
    }

    void Mark(StoreBaseModel? model)
    {
        Selected?.IsSelected = false;
        Selected = model;
        Selected?.IsSelected = true;
    }

    // ---- what it shows

    void Refresh(EventData news) => Refresh();

    void Refresh() => view?.Update(GetData());

    ProductShopData GetData()
    {
        var data = new ProductShopData([.. usable.Select(services.Cards.Get)], Selected == null ? null : services.Cards.Get(Selected))
        {
            Later = [.. later.Select(services.Cards.Get)],
            Kind = parts.First(part => part.Goods == Part).Tab.Text, Part = parts.First(part => part.Goods == Part).Tab.Id,
            Parts = parts.Length == 1 ? [] : [.. parts.Select(part => (part.Tab, services.Badges.NewItemsCountShop(part.Goods)))],
            IsFiltered = Filter.IsOn(store), Filter = store == StoreType.LureStore ? services.Sorting.Families : "",
        };
        return Selected == null ? data : Describe(Selected, data);
    }

    /// <summary>A view for the tab, with what it shows beside the goods.</summary>
    protected abstract ProductShop MakeShop();

    /// <summary>The player looks at this one now.</summary>
    protected virtual void Show(StoreBaseModel model) { }

    /// <summary>Says what the chosen one can do.</summary>
    protected virtual ProductShopData Describe(StoreBaseModel model, ProductShopData data) => data;
}

/// <summary>A tab with things that turn beside what they can do.</summary>
/// <param name="onInfo">explains the numbers of the part that is open</param>
public abstract class StoreModelShelf(StoreShelfServices services, StoreType store, Action<StoreProductType>? onInfo, params (StoreProductType Goods, Tab Tab)[] parts)
    : StoreShelfController(services, store, parts)
{
    GearModelViewer? viewer;

    protected override ProductShop MakeShop()
    {
        viewer = Services.Game.Scenes.Lasting.Add(new GearModelViewer());
        return new() { Model = viewer, Belonging = viewer, OnInfo = onInfo == null ? null : _ => onInfo(Part) };
    }

    protected override void Show(StoreBaseModel model) => viewer?.Show((model as GearModel)?.GearData);

    public override void Leave()
    {
        viewer = null; // it ends with its view
        base.Leave();
    }
}

/// <summary>What the store says of gear: what it can do, and whether that helps the player where he is.</summary>
public sealed class GearAdvice(InventoryGearInfoViewController facts, StoreSortFilter filter, FishingTripManager trip)
{
    public ProductShopData AddTo(ProductShopData data, GearViewData gear)
    {
        var info = facts.GetData(gear, wanted: filter.Here);
        return data with { Stats = info.Stats, Fish = info.Fishes, Warning = info.IsUselessLure ? "IV_USELESS_LURE" : WarningOf(data.Selected!, gear) };
    }

    /// <summary>Only a trip makes it urgent: at home it is something to look forward to.</summary>
    Term? WarningOf(ProductData product, GearViewData gear) =>
        gear.GearType != GearType.Lure && product.UsableFrom > 0 && trip.IsOnTrip ? new Term("BPV_USABLE_FROM", product.UsableFrom) : null;
}

/// <summary>A tab with gear.</summary>
public abstract class StoreGearShelf(
    StoreShelfServices services, GearAdvice advice, InventoryInfoViewController help, StoreType store, params (StoreProductType Goods, Tab Tab)[] parts)
    : StoreModelShelf(services, store, part => help.OpenView(part == StoreProductType.Lure), parts)
{
    protected override ProductShopData Describe(StoreBaseModel model, ProductShopData data) =>
        model is GearModel { GearData: GearViewData gear } ? advice.AddTo(data, gear) : data;
}

public sealed class StoreLureViewController(StoreShelfServices services, GearAdvice advice, InventoryInfoViewController help, FtueGeneralModule tutorial)
    : StoreGearShelf(services, advice, help, StoreType.LureStore, (StoreProductType.Lure, new("lure", "STR_LURES_TAB_TITLE")))
{
    /// <summary>What Odette has kept back for her lesson, and for how many of the fish at the spot.</summary>
    const string LessonLure = "ID_Lure_14_1";
    const int LessonFish = 2;

    public override async Task Load(StoreProductType wanted, string item)
    {
        bool isLesson = tutorial is { LureBuySectionStarted: true, LureBuySectionComplete: false };
        await base.Load(wanted, isLesson ? LessonLure : item);
        if (isLesson && Selected is GearModel { GearData: GearViewData lure })
            Filter.Current = new() { FishFamiliesType = [.. Filter.Here.Where(lure.AllFishFamilies.Contains).Take(LessonFish)] };
    }

    protected override ProductShopData Describe(StoreBaseModel model, ProductShopData data) => base.Describe(model, data) with { BuyButton = UIElementIdentity.LureBuyButton };
}

public sealed class StoreEquipmentViewController(StoreShelfServices services, GearAdvice advice, InventoryInfoViewController help)
    : StoreGearShelf(services, advice, help, StoreType.EquipmentStore, (StoreProductType.Line, new("line", "STR_EQUIP_LINE_TITLE")),
        (StoreProductType.Rod, new("rod", "STR_EQUIP_ROD_TITLE")), (StoreProductType.Reel, new("reel", "STR_EQUIP_REEL_TITLE")));

public sealed class StoreConsumablesViewController(StoreShelfServices services, InventoryGearInfoViewController facts)
    : StoreModelShelf(services, StoreType.ConsumableStore, null, (StoreProductType.Consumable, new("consumable", "STR_CONSUMABLE_TAB_TITLE")))
{
    protected override ProductShopData Describe(StoreBaseModel model, ProductShopData data) =>
        model is GearModel { GearData: ConsumableViewData helper } ? data with { Text = facts.GetData(helper).Text } : data;
}
