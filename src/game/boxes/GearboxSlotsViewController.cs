using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Boxes;

/// <summary>
/// What the player does with the gear boxes in the main menu. One timer runs at a time; a box that is ready opens with one press, any other for platinum.
/// The server decides on all of it: what is shown here is read from the player's record. A box that the game was closed over is shown at the next start.
/// </summary>
public sealed class GearboxSlotsViewController(
    UIManager uiManager, GearBoxManager boxes, GearboxViewController contents, GearboxInfoViewController odds, IPlayerService players, SessionData session,
    IPushNotificationsSystem reminders, IEventSystem events, Requests requests, ISoundController sounds, TooltipViewController tooltips,
    UniversalLoaderViewController loader, FishingTripManager trip, UnseenGearBox unseen, NotEnoughCurrencyManager notEnough, AdsController ads)
    : ScreenController<GearboxSlotInfo, GearboxSlotInfoData>(uiManager, ViewType.PopUp), ILaunchPopup
{
    const double PauseBeforeNewBox = 0.6;

    /// <summary>The server has been asked for what the open popup offers.</summary>
    bool isBusy;
    bool isShowing;
    Job? placing;

    Action<int> Start => field ??= UIManager.Once<int>(TryStartOpenGearBox);
    Action<int> OpenOnce => field ??= UIManager.Once<int>(TryOpenGearBox);
    Action<int> SpeedUp => field ??= UIManager.Once<int>(RewardedAds);

    /// <summary>What the main menu shows, with what its presses do.</summary>
    /// <param name="refresh">has the main menu ask again</param>
    public GearboxSlotsViewData GetData(Action refresh) => new(boxes.Slots) { HaveNewGearBox = boxes.HaveNewGearBox, OnTap = OnTapSlot, OnReady = refresh };

    void OnTapSlot(int slot, Element at)
    {
        events.Dispatch(EventType.Ftue_OnTapGearSlot);
        switch (boxes.GetSlot(slot).SlotStatus)
        {
            case GearboxSlotStatus.Empty: tooltips.OpenView(new(at, "TT_LOOTBOX_SLOT_TITLE", "TT_LOOTBOX_SLOT")); break;
            case GearboxSlotStatus.Ready: OpenOnce(slot); break;
            default: OpenInfo(slot); break;
        }
    }

    // ---- a box that isn't ready

    void OpenInfo(int slot) => Open(() => GetInfo(slot), view =>
    {
        view.Run(() => Follow(slot));
        events.Dispatch(EventType.Ftue_OnOpenGearBoxInfo);
    });

    GearboxSlotInfoData GetInfo(int slot) => new(boxes.GetSlot(slot))
    {
        Balance = session.PlayerData.Inventory.Currencies.GetValueOrDefault(KestroCurrency.Hard), IsBusy = isBusy,
        OnSpeedUp = ads.IsActive(AdsPlacementType.LOOTBOX_SPEEDUP) ? () => SpeedUp(slot) : null, SpeedUpMinutes = ads.GetLootboxSpeedUpTime(),
        OnStart = () => Start(slot), OnOpenNow = () => OpenOnce(slot),
        OnOdds = () => UIManager.Run(() => odds.OpenView(boxes.LoadContent(boxes.GetSlot(slot).GearBoxId)), key: "odds"), OnClose = CloseInfo,
    };

    /// <summary>Time passes while the player looks. When it is over the box opens by itself, once.</summary>
    async Task Follow(int slot)
    {
        while (true)
        {
            await Wait.RealSeconds(1);
            if (isBusy) continue;
            if (boxes.GetSlot(slot).SlotStatus is GearboxSlotStatus.Empty)
            {
                FindOpened();
                return;
            }
            if (boxes.GetSlot(slot).SlotStatus is GearboxSlotStatus.Ready)
            {
                OpenOnce(slot);
                return;
            }
            Refresh();
        }
    }

    void CloseInfo()
    {
        if (!IsViewOpen()) return;
        CloseView();
        events.Dispatch(EventType.Ftue_OnCloseGearBoxInfo);
    }

    /// <summary>Starts the timer. The popup stays, and shows it running.</summary>
    async Task TryStartOpenGearBox(int slot)
    {
        if (!await Ask(slot, () => players.StartGearBox(slot))) return;
        sounds.PlayAudioClip(UISfxType.SND_FX_GEARBOX);
        events.Dispatch(EventType.Ftue_OnOpenGearBoxInfo); // it shows something else from now on
        Remind(slot);
    }

    void Remind(int slot) => reminders.RegisterNotification(NotificationType.TimedBox, TimeSpan.FromSeconds(boxes.GetSlot(slot).RemainingTime), slot);

    /// <summary>An advertisement that was watched to its end makes the timer shorter. A box that gets ready by it opens by itself.</summary>
    async Task RewardedAds(int slot)
    {
        var box = boxes.GetSlot(slot);
        if (!await ads.WatchVideoAd(AdsPlacementType.LOOTBOX_SPEEDUP) || !await Ask(slot, () => players.ReduceGearBoxTime(slot))) return;
        events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData("LootBoxSpeedUp", box.GearBoxId) { WithRewardedAd = true });
        Remind(slot);
    }

    /// <summary>The popup's button waits meanwhile. False: the server didn't agree, and the player has been told why.</summary>
    async Task<bool> Ask(int slot, Func<Task> request)
    {
        isBusy = true;
        Refresh();
        try
        {
            return await requests.Do(request);
        }
        finally
        {
            isBusy = false;
            if (boxes.GetSlot(slot).SlotStatus != GearboxSlotStatus.Empty) Refresh();
        }
    }

    // ---- opening

    async Task TryOpenGearBox(int slot)
    {
        var box = boxes.GetSlot(slot);
        if (box.SlotStatus == GearboxSlotStatus.Empty)
        {
            FindOpened();
            return;
        }
        if (box.MissingCurrency > 0)
        {
            await notEnough.Show(KestroCurrency.Hard, box.MissingCurrency, PurchaseScreenType.HomeScreen);
            Refresh(); // the player may be rich now
            return;
        }
        var opening = unseen.Begin(session.PlayerData.Id, slot, box.GearBoxId, ItemsOf(session.PlayerData.Inventory));
        OpenGearboxResponse? opened = null;
        if (!await Ask(slot, async () => opened = await Open(opening))) return;
        Tell(box, opened!.Reward);
        CloseInfo();
        await Show(opening, opened.Reward);
    }

    async Task<OpenGearboxResponse> Open(BoxOpening box)
    {
        try
        {
            var opened = await players.OpenGearBox(box.Slot, box.RequestId);
            if (box.WasAskedBefore) await players.DispatchUpdateEvent(null); // the answer tells of the player as he was then
            return opened;
        }
        catch (BackendException refusal) when (!refusal.CanSucceedLater())
        {
            unseen.Forget();
            throw;
        }
    }

    async Task Show(BoxOpening box, RewardDto content)
    {
        if (isShowing) return;
        isShowing = true;
        try
        {
            await contents.OpenView(box.GearBoxId, content, box.KnownItems, onSeen: unseen.Forget);
        }
        finally
        {
            isShowing = false;
        }
    }

    /// <summary>The server has opened it, and its answer was lost.</summary>
    void FindOpened()
    {
        CloseInfo();
        UIManager.Run(() => requests.Do(ShowUnseen, LoaderType.None), key: "unseen box");
    }

    public LaunchPopup Turn => LaunchPopup.OpenedBox;

    /// <summary>The server has handed over what was in the box, and says so again. One that still lies in its slot was never opened.</summary>
    public Task Show(MainMenuViewController menu) => ShowUnseen();

    async Task ShowUnseen()
    {
        if (unseen.Find(session.PlayerData.Id) is not { } box || UIManager.Find<GearboxView>() != null) return;
        if (boxes.GetSlot(box.Slot).SlotStatus != GearboxSlotStatus.Empty) return;
        var opened = await loader.Behind(() => Open(box));
        await Show(box, opened.Reward);
    }

    /// <summary>The ids of all that the player owns: what a box gives beside them is new.</summary>
    public static HashSet<string> ItemsOf(PlayerInventory inventory) =>
        [.. inventory.AllGear.Select(gear => gear.Id), .. inventory.Consumables.Select(helper => helper.Id), .. inventory.Cosmetics.Select(look => look.Id)];

    void Tell(SlotData box, RewardDto reward)
    {
        if (box.SlotStatus == GearboxSlotStatus.Opening) reminders.CancelRegisteredNotifications(NotificationType.TimedBox);
        if (box.PriceToOpen > 0)
            events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData("LootBoxSpeedUp", box.GearBoxId) { HardSpent = box.PriceToOpen });
        events.Dispatch(EventType.OnLootBoxOpen, new LootBoxOpenEventData(box.GearBoxId, reward)
        {
            SecondsWaited = (int)(box.Duration - box.RemainingTime), BoxType = "Timed", BoxCategory = boxes.LoadContent(box.GearBoxId).Name,
        });
    }

    // ---- a new box

    /// <summary>Puts a box that was won into its place, before the player's eyes. Nothing happens without one, or before its trip's end was seen.</summary>
    /// <param name="menu">where the place is</param>
    /// <param name="refresh">has the main menu show the box</param>
    public void PlaceNewGearBox(MainMenuView menu, Action refresh)
    {
        if (boxes.HaveNewGearBox && !trip.HasUnseenEnd && placing is not { IsRunning: true }) placing = UIManager.Run(() => AddToAvailableSlot(menu, refresh));
    }

    async Task AddToAvailableSlot(MainMenuView menu, Action refresh)
    {
        await Wait.RealSeconds(PauseBeforeNewBox);
        var won = boxes.NewGearBoxAvailable!;
        if (won.NoFreeSlotsAvailable)
        {
            boxes.ForgetNewGearBox();
            ToastMessage.ShowToastMessage("GBV_NO_ROOM", ToastDuration.LENGTH_LONG);
        }
        else if (menu.Find($"box{won.SlotIndex}") is { Stage: not null } place)
        {
            await ShowNewGearBox(boxes.LoadContent(won.GearBox!.GearBoxId!), place, refresh);
        }
    }

    async Task ShowNewGearBox(GearBoxContent box, Element place, Action refresh)
    {
        await UIManager.OpenAdditiveView<NewGearboxView>(ViewType.AutoManaged, ViewPresetType.Overlay).RegisterOnLoadViewScene(view => view.UpdateData(
            new(box.Id, boxes.LoadGearSprite(box), place)
            {
                OnSound = sounds.PlayAudioClip,
                OnPlaced = () =>
                {
                    boxes.ForgetNewGearBox();
                    refresh(); // it lies in its place before the flying one has gone
                    UIManager.CloseView(view);
                },
            })).HasClosed();
    }
}
