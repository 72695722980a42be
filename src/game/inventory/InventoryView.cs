using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <param name="GearType">the part that is open; null for the gear sets</param>
/// <param name="Spot">for which the gear is chosen; null if for none in particular</param>
public sealed record InventoryViewData(GearType? GearType, (Term Destination, Term Name)? Spot)
{
    /// <summary>How many new pieces there are of each type.</summary>
    public IReadOnlyDictionary<GearType, int> NewGears { get; init; } = new Dictionary<GearType, int>();
    /// <summary>While a piece is made stronger there is nothing else to choose.</summary>
    public bool HideMenu { get; init; }
    /// <summary>What the player can spend; nothing while the menu is hidden.</summary>
    public IReadOnlyList<(string Currency, int Amount)> Money { get; init; } = [];
}

/// <summary>
/// The frame around all parts of the tackle box. The part that is open lies on it as a view of its own, in the room that <see cref="Part"/> says.
/// </summary>
public sealed class InventoryView : UIPrefabView<InventoryViewData>
{
    public static readonly GearType[] Types = [GearType.Rod, GearType.Line, GearType.Lure, GearType.Reel, GearType.Consumable];

    /// <summary>The open part in its room on the sheet: there is more of it while no spot is named above.</summary>
    public static SheetRoom Part(Element content, Func<bool> hasSpot) => SheetRoom.BelowTabs(content, () => hasSpot() ? 158 : 124);

    public override bool FillsWindow => true;

    public Action? OnButtonBack { get; set; }
    public Action? OnButtonHome { get; set; }
    /// <summary>Called with null for the gear sets.</summary>
    public Action<GearType?>? OnGearTypeButton { get; set; }
    public Action? OnGotoStore { get; set; }

    public override void OnBackKey() => OnButtonBack?.Invoke();

    static readonly (GearType, UIElementIdentity)[] Identities =
    [
        (GearType.Lure, UIElementIdentity.InventoryTabButtonLure), (GearType.Line, UIElementIdentity.InventoryTabButtonLine),
        (GearType.Reel, UIElementIdentity.InventoryTabButtonReel), (GearType.Rod, UIElementIdentity.InventoryTabButtonRod),
        (GearType.Consumable, UIElementIdentity.InventoryTabButtonConsumables),
    ];

    static string IdOf(GearType? type) => type?.ToString().ToLowerInvariant() ?? "sets";

    protected override Element Build() => new ScreenFrame("IV_TITLE", OnBack, OnButtonHome)
    {
        Ways = (0, (int)UIElementIdentity.InventoryHomeButton), 
        Content = [new Column { LiesWhenWide = true, Gap = Theme.Space.M, Children = [Tabs(), SpotLine()] }],
    }.Bind(frame => (frame.Money, frame.OnBuy) = (Data.Money, OnGotoStore == null ? null : _ => OnGotoStore()));

    TackleTabs Tabs() => new TackleTabs
    {
        OnSelect = id => OnGearTypeButton?.Invoke(Types.Cast<GearType?>().FirstOrDefault(type => IdOf(type) == id)),
    }.With(tabs =>
    {
        foreach (var (type, identity) in Identities) tabs.Find(IdOf(type))!.Identity = (int)identity;
    }).Bind(tabs =>
    {
        (tabs.Selected, tabs.Visible, tabs.Grow) = (IdOf(Data.GearType), !Data.HideMenu, HasWideRoom ? 1 : 0);
        foreach (var type in Types) tabs.SetBadge(IdOf(type), $"{Data.NewGears.GetValueOrDefault(type)}");
    });

    /// <summary>What fits is a matter of the place.</summary>
    Row SpotLine() => new Row
    {
        Align = Align.MiddleBar, Height = 23, Gap = 6, AlignItems = Align.Center,
        Children =
        [
            new Image("jetty", 24),
            new Label(Theme.Strong.Sized(16)).Bind(label => label.Term = Data.Spot?.Destination),
            new Label("·", Theme.Strong.Sized(16)),
            new Label(Theme.Strong.Sized(16)) { Color = Theme.InkSoft }.Bind(label => label.Term = Data.Spot?.Name),
        ],
    }.Bind(line => line.Visible = Data.Spot != null);
}

public sealed class InventoryViewController(
    ScreenServices services, TripSpot here, Wallet wallet, INotificationSystem badges, FtueGeneralModule tutorial, BetterGear better)
    : ScreenController<InventoryView, InventoryViewData>(services)
{
    GearType? open;
    bool hideMenu;

    public Action? OnBackButton { get; set; }
    public Action? OnHomeButton { get; set; }
    public Action<GearType?>? OnGearTypeButton { get; set; }
    public Action? OnGotoStore { get; set; }

    /// <summary>
    /// The gear sets, unless there is a reason to come: nobody at the spot likes the lure in use, or something stronger waits to be used. Who packs for a journey has
    /// reasons of his own.
    /// </summary>
    public (GearType? Tab, GearViewData? Piece) First =>
        tutorial.FtueFinished && here.IsUselessLureToSpot ? (GearType.Lure, null) : here.Goal == null && better.Find() is { } piece ? (piece.GearType, piece) : (null, null);

    public void OpenView(GearType? type)
    {
        (open, hideMenu) = (type, false);
        Open(GetData, view =>
        {
            view.Listen(Events, EventType.Player_UpdateData, Refresh);
            if (tutorial.FtueFinished) view.OnGotoStore = OnGotoStore;
            view.Listen(Events, EventType.NewEntities_OnChange, Refresh);
            (view.OnGearTypeButton, view.OnButtonBack, view.OnButtonHome) = (OnGearTypeButton, GoBack, GoHome);
        });
    }

    public void ShowMenu(bool isShown)
    {
        hideMenu = !isShown;
        Refresh();
    }

    /// <summary>Marks the part that is open.</summary>
    public void ShowTab(GearType? type)
    {
        open = type;
        Refresh();
    }

    public void GoBack()
    {
        Events.Dispatch(EventType.Inventory_OnBackButtonClick);
        OnBackButton?.Invoke();
    }

    void GoHome()
    {
        Events.Dispatch(EventType.Inventory_OnHomeButtonClick);
        OnHomeButton?.Invoke();
    }

    InventoryViewData GetData()
    {
        (Term, Term)? names = here.Wanted is { } spot ? (LocalizationTexts.GetDestinationName(spot.DestinationId), spot.SpotName) : null;
        return new(open, names)
        {
            HideMenu = hideMenu,
            Money = hideMenu ? [] : wallet.Balance,
            NewGears = InventoryView.Types.ToDictionary(type => type, badges.NewEntities.CountGearsOfType),
        };
    }
}
