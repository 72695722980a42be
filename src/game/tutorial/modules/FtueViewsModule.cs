/*
 * Carries out what steps ask of the results, main menu, shop, upgrade and reward screens. Do works
 * through the wishes of a starting step once, in a fixed order, while Hold keeps the two scroll
 * locks for as long as any running step wants them. LessonMirror gets the whole step and picks out
 * its own part.
 */
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Tutorial;

/// <summary>The screens of the shore, as lessons need them.</summary>
public sealed class FtueViewsModule(
    ResultsViewController results, FishingTripManager trip, MainMenuViewController menu, LessonMirror mirror, StoreCurrenciesViewController money,
    StoreSortController filter, InventoryUpgradeViewController upgrade, SpecialRewardViewController reward) : TutorialModule<TutorialViewsModuleData>
{
    /// <summary>
    /// Only a change reaches the view, so a second step with the same wish doesn't lock again.
    /// </summary>
    bool IsMoneyHeld { get; set { if (field != value) money.LockScroll(field = value); } }
    bool IsUpgradeHeld { get; set { if (field != value) upgrade.LockScroll(field = value); } }

    /// <summary>
    /// A lock needs both flags of the same step: LockScroll without ChangeStoreScrollLock counts
    /// for nothing. When the last such step is left, the lock is released.
    /// </summary>
    protected override void Hold() =>
        (IsMoneyHeld, IsUpgradeHeld) =
            (Any(step => step is { ChangeStoreScrollLock: true, LockScroll: true }), Any(step => step is { ChangeUpgradeScrollLock: true, LockUpgradeScroll: true }));

    protected override void Do(TutorialViewsModuleData step, string section)
    {
        if (step.CloseResultsView) results.CloseAndResetData(openMainMenu: true);
        if (step.CloseResultsIgnoringMainMenu) results.CloseAndResetData(openMainMenu: false);
        mirror.Do(step);
        if (step.ForceEndTripOnHomeButtonAtResults) results.ChangeForceEndTripOnHomeButton(forceEnd: true, ignoreFishSlot: false);
        // Stands after the forcing line, so cancelling wins if a step sets both; the variant that
        // ignores fish slots comes later still and overrides either.
        if (step.CancelForceEndTripOnHomeButtonAtResults) results.ChangeForceEndTripOnHomeButton(forceEnd: false, ignoreFishSlot: false);
        if (step.ForceEndTripOnHomeButtonAtResultsIgnoringFishSlots)
        {
            trip.ForceEndTrip();
            results.ChangeForceEndTripOnHomeButton(forceEnd: true, ignoreFishSlot: true);
        }
        // Handed an empty list, as no real end of a trip stands behind this call.
        if (step.RefreshMainMenu) menu.FtueOnFishingTripEnd(new([]));
        if (step.ShowFTUEFinishedReward) reward.OpenView();
        if (step.PlayButtonAnim) menu.SetPlayButtonAnimActive(true);
        if (step.CloseStoreFilter) filter.CloseView();
    }
}
