using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>Says what gear and helpers can do, compared with what the player uses: for the tackle box, the store and whoever else shows one.</summary>
public sealed class InventoryGearInfoViewController(SessionData session, TripSpot here, Artwork art, ILocalizationService texts, IIconMapProxy icons)
{
    /// <summary>What works together, in the order in which it is shown.</summary>
    static readonly GearType[] Scored = [GearType.Rod, GearType.Reel, GearType.Line];

    GearViewData? Equipped(GearType type) => session.PlayerData.GetEquippedGear(type) is { } gear ? new(gear) : null;

    /// <param name="wanted">who bites at the spot that the player has in mind, if that isn't where he is</param>
    /// <param name="before">the same piece at the level that it has: what changes is shown. Null: it is compared with what is in use</param>
    public InventoryGearInfoViewData GetData(GearViewData gear, GearViewData? before = null, IReadOnlyList<FishFamilyType>? wanted = null) =>
        new(gear.Id, icons.GetItemRarity(gear.Rarity))
    {
        Level = gear.Level, IsMaxLevel = gear.IsMaxLevel, Stats = [.. StatsOf(gear, before ?? Equipped(gear.GearType) ?? gear)],
        Fishes = [.. FishesOf(gear, before ?? gear, wanted ?? here.FishFamilies)],
        IsUselessLure = gear.Gear is Lure lure && !here.Attracts(lure),
        Scores = gear.GearType == GearType.Lure ? [] :
        [
            .. from type in Scored
               let isShown = type == gear.GearType
               select new SetScore(icons.GetGearTypeIcon(type), (isShown ? gear : Equipped(type))?.Score ?? 0, isShown),
        ],
        GearScore = EquipmentStats.Sum(Scored.Select(type => type == gear.GearType ? gear.Gear : session.PlayerData.GetEquippedGear(type)).OfType<Equipment>()
            .Select(piece => piece.Stats).OfType<EquipmentStats>()).GetGearScore(),
    };

    public InventoryGearInfoViewData GetData(ConsumableViewData item) => new(LocalizationTexts.GetConsumableLocalizationKey(item.Id), icons.GetItemRarity(item.Rarity))
    {
        Text = new($"CE_{item.Type}".ToUpperInvariant(), item.Value),
    };

    IEnumerable<Stat> StatsOf(GearViewData gear, GearViewData used) => gear.GearType == GearType.Lure
        ?
        [
            Stat(GearAttribute.Endurance, gear.Endurance, used.Endurance) with { IsFilled = true }, Stat(GearAttribute.RadialWave, gear.Range, used.Range),
            Stat(GearAttribute.DirectionalWave, gear.Frequency, used.Frequency),
        ]
        :
        [
            Stat(GearAttribute.Strength, gear.Strength, used.Strength), Stat(GearAttribute.Speed, gear.Speed, used.Speed),
            Stat(GearAttribute.Grip, gear.Grip, used.Grip), Stat(GearAttribute.Recovery, gear.Recovery, used.Recovery),
        ];

    Stat Stat(GearAttribute attribute, int value, int used) => new(icons.GetGearAttribute(attribute), $"GA_{attribute}".ToUpperInvariant(), value, value - used);

    /// <summary>Those that bite at the spot come first; away from one nobody is left out.</summary>
    IEnumerable<FishCardData> FishesOf(GearViewData gear, GearViewData before, IReadOnlyList<FishFamilyType> spot)
    {
        if (gear.Gear is not Lure lure) return [];
        return from family in gear.AllFishFamilies.Distinct()
               let isHere = spot.Count == 0 || spot.Contains(family)
               orderby isHere descending
               let power = PowerOf(lure, family)
               let gain = power - PowerOf((Lure)before.Gear, family)
               select new FishCardData(texts.GetTranslation(family.ToString()), art.Fish(family))
               {
                   Note = gain > 0 ? $"{power:00} +{gain}" : $"{power:00}", IsElsewhere = !isHere,
               };

        static int PowerOf(Lure lure, FishFamilyType family) => (int)(lure.Stats?.GetPowerByFishFamily(family.ToString()).Radial ?? 0);
    }
}
