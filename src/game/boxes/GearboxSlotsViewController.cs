using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Boxes;

/// <summary>
/// What the player does with the gear boxes in the main menu. One timer runs at a time; a box that is ready opens with one press, any other for platinum.
/// The server decides on all of it: what is shown here is read from the player's record.
/// </summary>
public sealed class GearboxSlotsViewController(
    ScreenServices services, GearBoxManager boxes, GearBoxTimer timer, GearBoxOpener opener, NewGearboxViewController newBox, GearboxInfoViewController odds,
    NotEnoughCurrencyManager notEnough) : ScreenController<GearboxSlotInfo, GearboxSlotInfoData>(services, ViewType.PopUp)
{
    /// <summary>So many seconds the player may look at the first box's popup before the server hears of its timer.</summary>
    const double PatienceWithLesson = 60;

    /// <summary>The server has been asked for what the open popup offers.</summary>
    bool isBusy;

    Action<int> StartTimer => field ??= UIManager.Once<int>(TryStartOpenGearBox);
    Action<int> OpenBox => field ??= UIManager.Once<int>(TryOpenGearBox);
    Action<int> SpeedUp => field ??= UIManager.Once<int>(RewardedAds);

    /// <summary>What the main menu shows, with what its presses do.</summary>
    /// <param name="refresh">has the main menu ask again</param>
    public GearboxSlotsViewData GetData(Action refresh) => new(boxes.Slots) { HaveNewGearBox = boxes.HaveNewGearBox, OnTap = OnTapSlot, OnReady = refresh };

    void OnTapSlot(int slot, Element at)
    {
        Events.Dispatch(EventType.Ftue_OnTapGearSlot);
        switch (boxes.GetSlot(slot).SlotStatus)
        {
            case GearboxSlotStatus.Empty: Tooltip.Show(at, "TT_LOOTBOX_SLOT_TITLE", "TT_LOOTBOX_SLOT"); break;
            case GearboxSlotStatus.Ready: OpenBox(slot); break;
            default: OpenInfo(slot); break;
        }
    }

    // ---- a box that isn't ready

    void OpenInfo(int slot) => Open(() => GetInfo(slot), view =>
    {
        view.Run(() => Follow(slot));
        Events.Dispatch(EventType.Ftue_OnOpenGearBoxInfo);
    });

    GearboxSlotInfoData GetInfo(int slot) => new(boxes.GetSlot(slot))
    {
        Balance = boxes.Balance, IsBusy = isBusy,
        OnSpeedUp = timer.CanSpeedUp ? () => SpeedUp(slot) : null, SpeedUpMinutes = timer.SpeedUpMinutes,
        OnStart = () => StartTimer(slot), OnOpenNow = () => OpenBox(slot),
        OnOdds = () => UIManager.Run(() => odds.OpenView(boxes.LoadContent(boxes.GetSlot(slot).GearBoxId)), key: "odds"), OnClose = () => CloseInfo(slot),
    };

    /// <summary>Time passes while the player looks. When it is over the box opens by itself, once.</summary>
    async Task Follow(int slot)
    {
        while (true)
        {
            await Wait.RealSeconds(1);
            if (isBusy || View is { IsRunningDown: true }) continue;
            if (boxes.GetSlot(slot) is var box && box.Duration - box.RemainingTime > PatienceWithLesson) Tell(slot);
            if (boxes.GetSlot(slot).SlotStatus is GearboxSlotStatus.Empty)
            {
                FindOpened(slot);
                return;
            }
            if (boxes.GetSlot(slot).SlotStatus is GearboxSlotStatus.Ready)
            {
                OpenBox(slot);
                return;
            }
            Refresh();
        }
    }

    void CloseInfo(int slot)
    {
        if (!IsViewOpen()) return;
        CloseView();
        Tell(slot);
        Events.Dispatch(EventType.Ftue_OnCloseGearBoxInfo);
    }

    /// <summary>Starts the timer. The popup stays, and shows it running.</summary>
    async Task TryStartOpenGearBox(int slot)
    {
        if (!await Ask(slot, () => timer.Start(slot))) return;
        Sounds.PlayAudioClip(UISfxType.SND_FX_GEARBOX);
        Events.Dispatch(EventType.Ftue_OnOpenGearBoxInfo); // it shows something else from now on
    }

    /// <summary>The first box stays shut for now: its timer has to run at the server, too.</summary>
    void Tell(int slot)
    {
        if (timer.MustTell(slot)) UIManager.Run(() => timer.Tell(slot), key: "first box");
    }

    /// <summary>A box that gets ready by it opens by itself.</summary>
    async Task RewardedAds(int slot)
    {
        if (!await timer.WatchVideo()) return;
        long before = boxes.GetSlot(slot).RemainingTime;
        if (await Ask(slot, () => timer.SpeedUp(slot))) View?.RunDown(before);
    }

    /// <summary>The popup's button waits meanwhile. False: the server didn't agree, and the player has been told why.</summary>
    async Task<bool> Ask(int slot, Func<Task> request)
    {
        isBusy = true;
        Refresh();
        try
        {
            return await Requests.Do(request, LoaderType.None);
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
            FindOpened(slot);
            return;
        }
        if (box.MissingCurrency > 0)
        {
            await notEnough.Show(KestroCurrency.Hard, box.MissingCurrency, PurchaseScreenType.HomeScreen);
            Refresh(); // the player may be rich now
            return;
        }
        (BoxOpening Box, RewardDto Content)? opened = null;
        if (!await Ask(slot, async () => opened = await opener.Open(box)) || opened is not { } done) return;
        CloseInfo(slot);
        await opener.Show(done.Box, done.Content);
    }

    /// <summary>The server has opened it, and its answer was lost.</summary>
    void FindOpened(int slot)
    {
        CloseInfo(slot);
        UIManager.Run(() => Requests.Do(opener.ShowUnseen, LoaderType.None), key: "unseen box");
    }

    /// <summary>Puts a box that was won into its place, before the player's eyes.</summary>
    /// <param name="menu">where the place is</param>
    /// <param name="refresh">has the main menu show the box</param>
    public void PlaceNewGearBox(MainMenuView menu, Action refresh) => newBox.Place(menu, refresh);
}
