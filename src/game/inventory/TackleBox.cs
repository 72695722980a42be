/*
 * Gathers the player's gear, consumables and equipped items from the session into one data object
 * for the screens. Load groups the gear by type first, because the equipped pieces and the lures'
 * fish families are both looked up in those groups. Pictures go to the groups as functions, so the
 * art is asked for only when such a function is called. The class keeps no result between calls:
 * each Load groups what the session holds at that moment.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>What the player owns, as the screens of the tackle box show it.</summary>
public sealed class TackleBox(
    SessionData session, TripSpot here, INotificationSystem badges, FilterUtil filter, Artwork art, ILocalizationService texts, IIconMapProxy icons)
{
    static readonly GearType[] GearTypes = [GearType.Rod, GearType.Line, GearType.Lure, GearType.Reel];

    /// <summary>
    /// The equipped entries come out of the same groups as the lists. A type with nothing equipped,
    /// or whose unit is in no group, gives null instead of being skipped, so an index still stands
    /// for its gear type or slot.
    /// </summary>
    public InventoryDataLoadedEventData Load()
    {
        var player = session.PlayerData;
        var gears = GearTypes.ToDictionary(type => type, LoadGear);
        var helpers = ConsumableViewData.Group(player.Inventory.Consumables);
        foreach (var item in helpers) item.SetIcon(() => art.Helper(item.Consumable));
        return new()
        {
            RaritySprites = [.. new[] { Rarity.Common, Rarity.Rare, Rarity.Epic, Rarity.Legendary }.Select(icons.GetItemRarity)],
            EquippedGears = [.. GearTypes.Select(type => player.GetEquippedGear(type) is { } used ? gears[type].FirstOrDefault(gear => gear.Gears.Contains(used)) : null)],
            SpotFishFamilies = here.FishFamilies, Gears = gears, AllFishFamilies = LoadFishFamilies(gears[GearType.Lure]),
            GearAttributeSprites = Enum.GetValues<GearAttribute>().ToDictionary(attribute => attribute, icons.GetGearAttribute), Filter = filter,
            Consumables = helpers,
            EquippedConsumables = [.. player.ConsumableSlots.Slots.Take(player.ConsumableSlots.MaxSlots).Select(place => helpers.Find(item => item.Id == place.Id))],
        };
    }

    IReadOnlyList<GearViewData> LoadGear(GearType type)
    {
        var groups = GearViewData.Group(session.PlayerData.Inventory.AllGear.Where(gear => gear.GearType == type), badges);
        // The loop variable is new in each round, so each function keeps its own group.
        foreach (var group in groups) group.SetIcon(() => art.Gear(group.Gear));
        return groups;
    }

    /// <summary>Those of the spot, then those that the player's lures attract.</summary>
    Dictionary<FishFamilyType, FishFamilyViewData> LoadFishFamilies(IEnumerable<GearViewData> lures)
    {
        var spot = here.FishFamilies;
        // With no lure equipped this is null, and each family then gets a power of 0.
        var power = (session.PlayerData.GetEquippedGear(GearType.Lure) as Lure)?.Stats;
        // Distinct is needed because ToDictionary throws on a repeated key. If the spot has A and
        // B and the lures attract B and C, the result has A, B and C, and only C gets false as its
        // last argument. With an empty spot list all get true.
        return spot.Concat(lures.SelectMany(lure => lure.AllFishFamilies)).Distinct().ToDictionary(family => family, family => new FishFamilyViewData(
            family, texts.GetTranslation($"{family}"), (int)(power?.GetPowerByFishFamily($"{family}").Radial ?? 0), art.Fish(family), spot.Count == 0 || spot.Contains(family)));
    }
}
