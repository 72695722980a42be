/*
 * Runs the store screen with its tabs, and provides the store's button in the main menu. Open
 * notes what is wanted and enters the screen; EnterState then calls OpenTab, which leaves the old
 * tab, refreshes the view and starts Load. Load gets the store's data and the tab's content, and
 * only then sets shown. So open is the tab chosen, shown the content that has loaded, and GetData
 * tells the view about both. Leaving the screen resets the filter.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Shop;

/// <summary>The store's frame: it opens one tab at a time, and leads back to where the player came from.</summary>
public sealed class StoreViewController(
    HomeScreenServices services, StoreTabs tabs, IStoreService store, StoreSortFilter filter, FishingTripManager trip, ZKServerTime time,
    FtueGeneralModule tutorial) : HomeScreenController<StoreScreen, StoreData>(services), IShop, IBegins
{
    /// <summary>What the player wants to see, as long as it isn't there yet.</summary>
    StoreProductType wanted;
    /// <summary>
    /// Handed to the tab's Load and kept until a load succeeds, so that another try still looks for
    /// the item.
    /// </summary>
    string wantedItem = "";
    StoreTab? open;
    /// <summary>
    /// Null while a tab loads and after a failed load, so Leave is called only on content that has
    /// loaded.
    /// </summary>
    IStoreTab? shown;
    bool isMissing;
    /// <summary>The first tab has come.</summary>
    bool hasOpened;
    Action? onReturn;

    void IBegins.Begin() => Events.AddListener(EventType.Store_ChangeTab, news =>
    {
        if (IsViewOpen()) OpenTab(news.GetParam<StoreProductType>(0));
    });

    public void Open(StoreProductType tab, Action? onReturn = null, string item = "")
    {
        wantedItem = item;
        // In the open store the new onReturn is ignored, and the one given on entering stays.
        if (IsViewOpen())
        {
            OpenTab(tab); // a plus in the store itself
            return;
        }
        // Whoever comes in the first lessons comes for money.
        (wanted, this.onReturn) = (tutorial.FinishChangeDestinationSection ? tab : StoreProductType.Currencies, onReturn);
        Way.Enter(this);
    }

    // ---- coming and going

    protected override string PopupName => "Store";

    public override void EnterState()
    {
        Events.Dispatch(EventType.Store_OpenView);
        Sounds.PlayAudioClip(MusicType.SND_MSC_STOREPHASE);
        Sounds.StopClip(Sounds.EnvironmentAmbience, forceStopLoop: true);
        Sounds.StopClip(AmbienceType.SND_AMB_UNDERWATER, forceStopLoop: true);
        (open, hasOpened) = (null, false);
        base.EnterState();
        // As open was set to null above, this loads the tab even if it was the last one shown.
        OpenTab(wanted);
    }

    protected override void Prepare(StoreScreen view)
    {
        (view.OnTab, view.MakeTab, view.Tabs) = (ChooseTab, id => Find(id).Content.MakeView(), [.. tabs.All.Select(tab => tab.Id)]);
        view.Listen(Events, EventType.NewEntities_OnChange, Refresh);
        view.Listen(Events, EventType.Store_FreeItemClaimed, Refresh);
    }

    public override void ExitState()
    {
        if (!IsViewOpen()) return;
        base.ExitState();
        shown?.Leave();
        shown = null;
        filter.Reset();
        Sounds.PlayAboveWater(trip.IsOnTrip);
        Events.Dispatch(EventType.Store_CloseView);
    }

    protected override void Back()
    {
        // Taken out before it runs: the action may call Open with a new onReturn, which clearing
        // the field afterwards would wipe out.
        var returned = onReturn;
        onReturn = null;
        base.Back();
        returned?.Invoke();
    }

    protected override void GoHome()
    {
        onReturn = null;
        base.GoHome();
    }

    // ---- tabs

    StoreTab Find(string id) => tabs.All.First(tab => tab.Id == id);

    void ChooseTab(string id)
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        OpenTab(Find(id).Goods);
    }

    /// <param name="goods">a kind of them; <see cref="StoreProductType.None"/> for the first tab</param>
    void OpenTab(StoreProductType goods)
    {
        var tab = tabs.Selling(goods);
        // Pressing the open tab does nothing unless its load failed. Other goods load the same tab
        // again, for example when only a part of tab.Goods is asked for, or None while the first
        // tab is open.
        if (tab == open && goods == tab.Goods && !isMissing) return;
        wanted = goods; // also for who comes back to the store
        shown?.Leave();
        (open, shown, isMissing) = (tab, null, false);
        Refresh();
        UIManager.Run(() => Load(tab, goods), key: "store");
    }

    async Task Load(StoreTab tab, StoreProductType goods)
    {
        RecordStay(tab.Content.GetType().Name);
        bool isLoaded = await Requests.Do(async () =>
        {
            await store.Initialize(); // in case the start couldn't
            // A default EndTime means no end. One product past its end is enough to refresh the
            // store's data before the tab loads.
            if (store.GetStoreProducts().Exists(product => product.EndTime != default && product.EndTime <= time.ServerTimeNow)) await store.RefreshStoreData();
            await tab.Content.Load(goods, wantedItem);
        });
        // During the await the player may have chosen another tab or left the store; a late result
        // must not overwrite that state.
        if (open != tab || !IsViewOpen()) return;
        isMissing = !isLoaded;
        if (isLoaded) (shown, wantedItem) = (tab.Content, "");
        if (isLoaded && !hasOpened) Sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
        hasOpened |= isLoaded;
        Refresh();
    }

    protected override StoreData GetData() => new(open!.Id, Money)
    {
        IsLoading = shown == null, IsMissing = isMissing, News = tabs.All.ToDictionary(tab => tab.Id, tab => tab.Content.News),
    };
}

/// <summary>From the main menu to the store.</summary>
sealed class StoreDoor(INotificationSystem badges) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.Store;
    public string Badge => badges.HasNewItemsShop ? $"{badges.NewItemsCountShop()}" : "";

    public void Open(MainMenuViewController menu) => menu.OpenStore();
}
