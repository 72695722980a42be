using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>The store's frame: it opens one tab at a time, and leads back to where the player came from.</summary>
public sealed class StoreViewController(
    UIManager uiManager, HomeWay way, Wallet wallet, FishingTripManager trip, IStoreService store, StoreSortFilter filter, ZKServerTime time, Requests requests,
    ISoundController sounds, NavigationRecorder navigation, IEventSystem events, StoreLureViewController lures, StoreEquipmentViewController equipment,
    StoreGearBoxesViewController boxes, StoreConsumablesViewController consumables, StoreCurrenciesViewController currencies,
    StorePlayerLooksViewController looks, IOffersTab? offers = null) : ScreenController<StoreScreen, StoreData>(uiManager), IHomeState, IShop, IBegins
{
    readonly OrderedDictionary<string, (StoreProductType Goods, IStoreTab Tab)> tabs = [];

    /// <summary>What the player wants to see, as long as it isn't there yet.</summary>
    StoreProductType wanted;
    string wantedItem = "";
    string open = "";
    IStoreTab? shown;
    bool isMissing;
    Action? onReturn;

    void IBegins.Begin()
    {
        if (offers != null) tabs.Add("offers", (StoreProductType.Bundle, offers));
        tabs.Add("lures", (StoreProductType.Lure, lures));
        tabs.Add("gear", (StoreProductType.Equipments, equipment));
        tabs.Add("boxes", (StoreProductType.GearBox, boxes));
        tabs.Add("boosts", (StoreProductType.Consumable, consumables));
        tabs.Add("money", (StoreProductType.Currencies, currencies));
        tabs.Add("looks", (StoreProductType.Skins, looks));
        events.AddListener(EventType.Store_ChangeTab, news =>
        {
            if (IsViewOpen()) OpenTab(news.GetParam<StoreProductType>(0));
        });
    }

    public void Open(StoreProductType tab, Action? onReturn = null, string item = "")
    {
        wantedItem = item;
        if (IsViewOpen())
        {
            OpenTab(tab); // a plus in the store itself
            return;
        }
        (wanted, this.onReturn) = (tab, onReturn);
        way.Enter(this);
    }

    // ---- coming and going

    public void EnterState()
    {
        events.Dispatch(EventType.Store_OpenView);
        sounds.PlayAudioClip(MusicType.SND_MSC_STOREPHASE);
        sounds.StopClip(sounds.EnvironmentAmbience, forceStopLoop: true);
        sounds.StopClip(AmbienceType.SND_AMB_UNDERWATER, forceStopLoop: true);
        open = "";
        Open(GetData, view =>
        {
            (view.OnBackButton, view.OnHome, view.OnTab, view.MakeTab) = (GoBack, GoHome, ChooseTab, id => tabs[id].Tab.MakeView());
            view.Tabs = tabs.Keys;
            view.Listen(events, EventType.Player_UpdateData, Refresh);
            view.Listen(events, EventType.NewEntities_OnChange, Refresh);
        });
        OpenTab(wanted);
    }

    public void ExitState()
    {
        if (!IsViewOpen()) return;
        CloseView();
        shown?.Leave();
        shown = null;
        filter.Reset();
        sounds.PlayAboveWater(trip.IsOnTrip);
        events.Dispatch(EventType.Store_CloseView);
    }

    void GoBack()
    {
        var returned = onReturn;
        onReturn = null;
        way.Back();
        returned?.Invoke();
    }

    void GoHome()
    {
        onReturn = null;
        way.GoHome();
    }

    // ---- tabs

    void ChooseTab(string id)
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        OpenTab(tabs[id].Goods);
    }

    /// <param name="goods">a kind of them; <see cref="StoreProductType.None"/> for the first tab</param>
    void OpenTab(StoreProductType goods)
    {
        string id = tabs.FirstOrDefault(tab => (tab.Value.Goods & goods) != 0, tabs.First()).Key;
        if (id == open && goods == tabs[id].Goods && !isMissing) return;
        wanted = goods; // also for who comes back to the store
        shown?.Leave();
        (open, shown, isMissing) = (id, null, false);
        Refresh();
        UIManager.Run(() => Load(tabs[id].Tab, goods), key: "store");
    }

    async Task Load(IStoreTab tab, StoreProductType goods)
    {
        navigation.Record(tab.GetType().Name);
        bool isLoaded = await requests.Do(async () =>
        {
            await Wait.Until(() => store.IsShopReady);
            if (store.GetStoreProducts().Exists(product => product.EndTime != default && product.EndTime <= time.ServerTimeNow)) await store.RefreshStoreData();
            await tab.Load(goods, wantedItem);
        });
        if (tabs[open].Tab != tab || !IsViewOpen()) return;
        isMissing = !isLoaded;
        if (isLoaded) (shown, wantedItem) = (tab, "");
        Refresh();
    }

    StoreData GetData() => new(open, wallet.Money)
    {
        IsLoading = shown == null, IsMissing = isMissing, News = tabs.ToDictionary(tab => tab.Key, tab => tab.Value.Tab.News),
    };
}
