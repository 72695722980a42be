/*
 * Makes sure that each view a lesson points into contains elements with the expected identity
 * numbers. The tests build views with just enough data for those elements to appear, and Expect
 * shows each one on the game's stage, searches it and hides it again. A number that is missing
 * here would leave a lesson with nothing to point at.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Tests.Engine;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Screens;

/// <summary>Lessons find what they point at by its number alone.</summary>
public sealed class IdentityTests : GameTest
{
    static readonly LureData Lure = new("Spoon", null!, default, 5, 5, 0);
    static readonly FishCardData Fish = new("Perch", null);

    /// <summary>
    /// Collects the numbers that were not found and casts them to UIElementIdentity, so a failure
    /// lists them all at once, by name where they have one. Hiding the view afterwards keeps its
    /// elements from answering for the next one.
    /// </summary>
    void Expect(View view, params int[] identities)
    {
        Game.Stage.Show(view, Transition.None);
        Assert.Empty(identities.Where(identity => !Game.Stage.FindAll(identity).Any()).Select(identity => (UIElementIdentity)identity));
        Game.Stage.Hide(view);
    }

    [Fact]
    public void The_match_has_all_that_lessons_point_at()
    {
        Expect(new LureView { Data = new(Game.Cameras, [], () => Vector3.Zero, () => 0) }, 1);
        Expect(new LureHUDView { Data = new(Lure, [Fish]) }, 2, 16, 30);
        Expect(new CatchPhaseView { Data = new() { ShowPrecisionBar = true, ShowRedButton = true } }, 9, 10, 11);
        Expect(new CatchHUDView { Data = new(Lure, Fish) }, 22, 31, 32);
        Expect(new ReelHUDView { Data = new(Fish) }, 25);
        Expect(new InputControllerView { Data = new("", default, "", default, false, HasRodPad: true) }, 12, 13);
        // Some elements depend on the state of the fight, so the grip and the expert mode are set
        // before the view is shown and searched.
        var fight = new ReelPhaseView { Data = new() { CanShowUi = true } };
        fight.ShowGrip(new(2620, 30, 23, 3));
        fight.OnFinishApplyDistanceBonus(isExpertModeActive: true);
        Expect(fight, 4, 5, 6, 7, 8, 23);
    }

    [Fact]
    public void The_shore_has_all_that_lessons_point_at()
    {
        var helper = new BagSlot(new("shield", "", 1, default));
        // The bag holds an empty slot and a filled one, so both kinds are on the stage during the
        // search.
        Expect(new ShoalSelectionView { Data = new(3, 100) { Bag = [new(null), helper] } }, 700, 701, 702, 703, 704, 705);
        Expect(new FishingSlotsLiteView { Data = new([new()], 0, [100]) }, 900);
        Expect(new InventoryView { Data = new(GearType.Lure, null) }, 34, 35, 36, 37, 38, 40);
        var lure = new ItemData("spoon", "", 1, default);
        // This identity belongs to the item and not to the view: the copy of the lure carries 44
        // into the list, where it has to be found again.
        var list = new InventoryGearListView { Data = new([lure with { Identity = 44 }], [], lure) { Info = new("", default) } };
        Expect(list, 39, 41, 42, 44);
        Expect(new InventoryConsumablesView { Data = new([lure], [helper]) }, 46);
        var place = new DestinationMapDto { DestinationID = "0", DestinationStatusType = DestinationStatusType.Open };
        SpotInfoCardData Spot(int index) => new("0", index, "", [new(FishFamilyType.YellowPerch, "", 1, 1)], 1);
        Expect(new FishingSpotSelectorView { Data = new(place, [Spot(0), Spot(1)], 0, TravelOffer.For(place, 0, default, default, 1, null)) { Tickets = 1 } },
            600, 601, 602, 603, 604, 605, 606, 607, 608, 609, 610);
    }

    [Fact]
    public void The_shop_has_all_that_lessons_point_at()
    {
        var lure = new ProductData("spoon", "Spoon", default, [new("coin", 590), new("platinum", 77)]);
        // The shop takes its buy button's identity from the data, so a caller that leaves it out
        // gives lessons nothing to find under 1201.
        Expect(new ProductShop { Data = new([lure], lure) { BuyButton = UIElementIdentity.LureBuyButton } }, 1201);
        Expect(new StoreBuyItemPopupView { Data = new(lure, "") }, 1202);
    }
}
