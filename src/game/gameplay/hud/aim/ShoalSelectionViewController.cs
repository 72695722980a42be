/*
 * Lets the player choose a shoal and the consumables for the cast, then records how that ended.
 * OpenView takes stock of the equipped consumables and builds the view data, whose handlers lead
 * to Pack, Cast or GoHome. Cast and GoHome close the view and end in one of the two callbacks
 * given to OpenView; Pack stays at the aim unless the player asks to leave. The view data is built
 * by a lambda over bag and isPacking, so both must be set before Open or Refresh.
 */
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using RarityLook = Kestro.Ui.Rarity;

namespace Kestro.Runtime.Gameplay;

/// <summary>The aim at a shoal. The server is told of the cast before the lure flies; if it refuses, the player is back home.</summary>
public sealed class ShoalSelectionViewController(
    ScreenServices services, SessionData sessionData, GameSetupData setup, FishingData fishingData, FishingTripManager trip, IHapticFeedbackController haptics,
    FtueGeneralModule tutorial, TripSpot spot, ConsumablesEquipViewController castBag, ShoalsController shoals)
    : ScreenController<ShoalSelectionView, ShoalSelectionViewData>(services)
{
    /// <summary>
    /// Clock seconds at which the view opened; Cast and GoHome both hand it to the match data as
    /// the start of this phase.
    /// </summary>
    double openedAt;
    /// <summary>One for each place that the player has; null for a free one, and for one whose consumable is used up.</summary>
    List<ConsumableViewData?> bag = [];
    /// <summary>
    /// True while the bag lies open over the aim. The view data then carries no slot handler, so a
    /// second slot can't be pressed meanwhile.
    /// </summary>
    bool isPacking;

    ConsumableSlots Slots => sessionData.PlayerData.ConsumableSlots;
    long LiveEventId => trip.GetEventResponseItem?.EventId ?? 0;

    /// <param name="onCast">the server knows of the cast: the lure may fly</param>
    /// <param name="onHome">the player has changed his mind, or the server refused</param>
    public void OpenView(Action onCast, Action onHome)
    {
        // Unlocked slots less those the trip already lists: 3 unlocked and 1 listed leave 2.
        fishingData.MatchData.AvailableFishingSlots =
            FishingTripUtility.FishingSlotsUnlocked(sessionData.PlayerData.UnlockedFeaturesAmount) - trip.FishingSlotList.Count;
        (bag, isPacking) = (GetSlotConsumables(), false);
        // Places beyond the bag's length are filled up as locked ones: with MaxSlots 5 and 3 in
        // the bag, 2 locked places follow. Math.Max keeps the count from going below zero, which
        // Enumerable.Repeat would answer with an exception.
        Open(() => new(ShoalsCount, setup.CastPhaseConfig.ShoalsIndicatorSpeed)
        {
            Shoals = [.. spot.CompareShoals(ShoalsCount).Select(choice => new ShoalLook(Art.Fish(choice.Typical), choice.Liking, (RarityLook)choice.Rarest))],
            UselessShoals = [.. Enumerable.Range(0, ShoalsCount).Where(spot.IsUselessLureToShoal)],
            Bag = [.. bag.Select(Show), .. Enumerable.Repeat(new BagSlot(null, IsLocked: true), Math.Max(0, Slots.MaxSlots - bag.Count))],
            OnBagSlot = isPacking ? null : slot => UIManager.Run(() => Pack(slot, onHome), key: "bag"), IsPacking = isPacking, IsFTUEDone = tutorial.FtueFinished,
            CastButtonOnClick = shoal => Game.App.Run(() => Cast(shoal, onCast, onHome)), HomeButtonOnClick = () => GoHome(onHome),
            OnNeedleTurn = () => { if (tutorial.FtueFinished) Sounds.PlayAudioClip(UISfxType.SND_FX_RODRADAR); },
            OnAim = shoals.PointTo,
        }, _ =>
        {
            openedAt = Game.Clock.Seconds;
            if (bag.Exists(item => item != null)) Events.Dispatch(EventType.Ftue_EnterInCastWithConsumables);
            Events.Dispatch(EventType.OnShoalsVisualizationStateChanged, true, 0);
            Events.Dispatch(EventType.Gameplay_StartGame, trip.CurrentSpotStatusDto.TripId, LiveEventId);
        });
    }

    /// <summary>
    /// Shoals at the spot where the trip now stands. Without a destination there are no spots to
    /// look up, and 1 is used.
    /// </summary>
    int ShoalsCount => trip.FishingDestination is { } place ? place.Spots[trip.CurrentSpotStatusDto.CurrentSpotIndex].Shoals.Count : 1;

    /// <summary>The bag opens over the aim; what lies in it then comes along.</summary>
    async Task Pack(int slot, Action onHome)
    {
        // Set and shown before the await, so that the slots are already dead while the bag opens.
        // The finally block reads the bag again and frees them, even if opening it throws.
        isPacking = true;
        Refresh();
        try
        {
            // A false result means that the player wants to go home rather than back to the aim.
            if (!await castBag.OpenView(slot)) GoHome(onHome);
        }
        finally
        {
            (bag, isPacking) = (GetSlotConsumables(), false);
            Refresh();
        }
    }

    List<ConsumableViewData?> GetSlotConsumables()
    {
        var owned = ConsumableViewData.Group(sessionData.PlayerData.Inventory.Consumables);
        // Keeps the order of the slots and one entry for each available place. Find gives null
        // where nothing owned has the slot's id, so three places with the middle one used up
        // become item, null, item.
        return [.. Slots.Slots.Take(Slots.AvailableSlots).Select(slot => owned.Find(item => item.Id == slot.Id))];
    }

    BagSlot Show(ConsumableViewData? item)
    {
        if (item == null) return new(null);
        // Tiers count from 1 and rarities from 0: tier 1 gives 0 and tier 4 gives 3. A tier
        // outside that range is held at the nearer end.
        var rarity = (RarityLook)Math.Clamp(item.Consumable.Tier - 1, 0, 3);
        return new(new(item.Id, "", item.Consumable.Tier, rarity) { Picture = Art.Helper(item.Consumable) });
    }

    async Task Cast(int shoal, Action onCast, Action onHome)
    {
        Events.Dispatch(EventType.OnShoalsVisualizationStateChanged, false, shoal);
        trip.SelectedShoal = shoal;
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SLOT);
        haptics.TriggerTaptic(HapticType.HEAVY);
        // Drops the empty places and makes a list of its own before the await, so that what is
        // sent and what is recorded afterwards are the same items.
        var selected = bag.OfType<ConsumableViewData>().ToList();
        CloseView();
        // The view is already closed while the server decides. Consumables are recorded as used
        // only after it agrees; a refusal takes the way home, which records none.
        if (!await Requests.Do(() => trip.DoPlayerCast([.. selected.Select(item => item.Consumable)])))
        {
            GoHome(onHome, AnalyticsIdFinder.RefusedCastPhase);
            return;
        }
        fishingData.MatchData.SetCastPhaseData(openedAt);
        Events.Dispatch(EventType.OnConsumablesSet, selected);
        fishingData.MatchData.SetConsumablesData(Slots.MaxSlots, [.. selected.Select(item => (item.Id, item.Count))]);
        fishingData.MatchData.SetUseConsumablesData(selected.Select(item => item.Id));
        Events.Dispatch(EventType.OnConsumablesUse, ConsumableUsage.CastPhase);
        onCast();
    }

    /// <summary>The lessons cast for the player, and have told the server.</summary>
    public void CloseWithEmptyBag()
    {
        // Leaves the same consumables records as a cast, but empty. No callback is called and no
        // request is sent: whoever calls this carries on by itself.
        Events.Dispatch(EventType.OnConsumablesSet, new List<ConsumableViewData>());
        fishingData.MatchData.SetConsumablesData(Slots.MaxSlots, []);
        fishingData.MatchData.SetUseConsumablesData([]);
        CloseView();
    }

    /// <summary>
    /// Shared by a change of mind and a refused cast, which differ only in the result recorded.
    /// </summary>
    void GoHome(Action onHome, string result = AnalyticsIdFinder.QuitCastPhase)
    {
        Events.Dispatch(EventType.OnShoalsVisualizationStateChanged, false, 0);
        fishingData.MatchData.SetCastPhaseData(openedAt);
        // Nothing was cast, so no consumables are recorded, whatever lay in the bag.
        fishingData.MatchData.SetConsumablesData(Slots.MaxSlots, []);
        fishingData.MatchData.SetUseConsumablesData([]);
        fishingData.MatchData.FishingResults = result;
        Events.Dispatch(EventType.Gameplay_FishingEnd, new MatchResult { EventId = LiveEventId });
        CloseView();
        onHome();
    }
}
