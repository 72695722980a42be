/*
 * Turns the player's gear of one type into the view data of a list. Load takes the pieces and
 * settles which one is selected, Filter narrows down what is shown, and GetData builds the cards
 * and the facts about the selection from both. Load has to come first, as Selected is null until
 * then. Select and Filter only change the state held here, so their effect appears with the next
 * GetData.
 */
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Tutorial;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>The player's gear of one type: what the filters leave of it, the piece that he looks at, and what he can use.</summary>
public sealed class GearList(
    SessionData session, TripSpot here, FtueGeneralModule tutorial, FilterUtil filter, InventoryGearInfoViewController info, GearCards cards, ILocalizationService texts)
{
    /// <summary>
    /// Selected and Equipped are looked up in owned, not in shown, so a piece that the filters hide
    /// stays selected and keeps its facts.
    /// </summary>
    IReadOnlyList<GearViewData> owned = [], shown = [];

    public GearType GearType { get; private set; }
    public GearViewData Selected { get; private set; } = null!;
    /// <summary>After the filters.</summary>
    public int Count => shown.Count;

    GearBase? InUse => session.PlayerData.GetEquippedGear(GearType);
    public GearViewData? Equipped => owned.FirstOrDefault(IsEquipped);

    /// <param name="select">null for the piece in use</param>
    public void Load(GearType type, IReadOnlyList<GearViewData> gears, GearBase? select)
    {
        (GearType, owned) = (type, gears);
        var wanted = select ?? InUse;
        // Matches by id and level, not by the single piece. Without a match the first piece is
        // taken, so gears must not be empty: owned[0] would throw.
        Selected = owned.FirstOrDefault(gear => wanted != null && gear.IsGroupItem(wanted.Id, wanted.Level)) ?? owned[0];
        Filter();
    }

    /// <summary>
    /// The item is a card's id, made of gear id and level. An id that matches nothing leaves the
    /// selection as it was.
    /// </summary>
    public void Select(string item) => Selected = owned.FirstOrDefault(gear => cards.Of(gear.Gear).Id == item) ?? Selected;

    /// <summary>The order is made anew only when it must be: what is no news any more by being looked at stays where it is.</summary>
    public void Filter() => shown = filter.FilterGearList(GearType, owned);

    /// <summary>Another one of the same counts, too.</summary>
    bool IsEquipped(GearViewData gear) => InUse is { } equipped && gear.IsGroupItem(equipped.Id, equipped.Level);

    public bool IsTooGood(GearViewData gear) => session.PlayerData.Level < gear.Gear.RequiredLevel;

    /// <summary>
    /// Only a lure can fail here; other gear passes wherever the player is.
    /// </summary>
    bool Catches(GearViewData gear) => gear.Gear is not Lure lure || here.Attracts(lure);

    bool IsUsable(GearViewData gear) => !IsTooGood(gear) && Catches(gear);

    public InventoryGearListViewData GetData()
    {
        var choice = filter.GetData(GearType);
        // A lookup keeps the order of shown within both groups, and gives an empty group rather
        // than throwing when a key is missing.
        var byUse = shown.ToLookup(IsUsable, Item);
        List<ItemData> usable = [.. byUse[true]], others = [.. byUse[false]];
        var first = usable.Count > 0 ? usable : others;
        // The mark goes to the first usable card, or to the first of the others if none is usable.
        // When the filters leave nothing, no card bears it.
        if (first.Count > 0) first[0] = first[0] with { Identity = (int)UIElementIdentity.InventorySlotFirst };
        // CanEquip leaves the level out, which RequiredLevel reports: at player level 4, a piece
        // that needs 6 gives 6, and one that needs 4 gives null.
        return new(usable, others, Item(Selected))
        {
            Info = info.GetData(Selected), CanEquip = tutorial.FtueFinished || Catches(Selected),
            RequiredLevel = IsTooGood(Selected) ? Selected.Gear.RequiredLevel : null, IsLocked = Selected.IsLocked, IsMaxLevel = Selected.IsMaxLevel,
            Kind = texts.GetTranslation(KindOf(GearType)), HasSpot = here.Wanted != null,
            Filter = !filter.HasAnyFilterAdded(GearType) ? null : choice.LockFilter ? "IV_NO_LOCKED" : choice.FavoriteFilter ? "IV_NO_FAVORITE" : "SV_NOTHING_FITS",
            Sign = TackleTabs.SignOf(GearType.ToString().ToLowerInvariant()),
        };
    }

    static string KindOf(GearType type) => type switch
    {
        GearType.Rod => "STR_EQUIP_ROD_TITLE", GearType.Line => "STR_EQUIP_LINE_TITLE", GearType.Lure => "STR_LURES_TAB_TITLE", _ => "STR_EQUIP_REEL_TITLE",
    };

    ItemData Item(GearViewData gear) => cards.Of(gear.Gear) with
    {
        Count = gear.Count, IsFavorite = gear.IsFavorite, IsSelected = gear == Selected, IsEquipped = IsEquipped(gear), IsUsable = IsUsable(gear), IsNew = gear.IsNewest,
    };
}
