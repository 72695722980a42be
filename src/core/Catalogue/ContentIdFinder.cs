namespace Kestro.Core;

/// <summary>The ids of the content catalogue, the configuration documents and the stores: a type, and mostly a name after a dot.</summary>
public static class ContentIdFinder
{
    public static string Items(string itemType) => "items." + itemType;

    /// <summary>The content id of gear from the last part of it.</summary>
    public static string Equipment(string id, string gearType) => $"items.{gearType}.{id}";

    public static string Equipment(string id, GearType gearType) => Equipment(id, gearType.ToString());

    /// <summary>The last part of an item's content id, by which gear is known everywhere else. An id that is only that part already is given back.</summary>
    public static string InverseEquipment(string contentId) => contentId.Split('.') is [_, _, var id, ..] ? id : contentId;

    public static string Consumable(string id) => "items.Consumable." + id;

    public static string Cosmetic(CosmeticType type, string id) => type switch
    {
        CosmeticType.BodyType => BodyType(id),
        CosmeticType.OutfitSkin or CosmeticType.HeadSkin => CostumeSkin(id),
        CosmeticType.Ethnicity => Ethnicity(id),
        _ => "",
    };

    public static string CostumeSkin(string id) => "items.CostumeSkin." + id;

    public static string BodyType(string id) => "items.BodyType." + id;

    public static string Ethnicity(string id) => "items.RaceSkin." + id;

    public static string GearBox(string id) => "items.GearBox." + id;

    public static string Currency(string currency) => "currency." + currency;

    public static string Currency(KestroCurrency currency) => Currency(currency.ToString());

    public static string FishingDestination(string id) => "FishingDestination." + id;

    public static string FishFamily(string id) => "FishFamily." + id;

    public static string FishAction(string id) => "FishActions." + id;

    public static string FishActionProfile(string id) => "FishActionProfiles." + id;

    public static string EquipmentInitialProfile(GearType gearType, bool withRarity) =>
        $"EquipmentInitialProfile.{gearType}{(withRarity ? "Rarity" : "")}InitialProfile";

    public static string EquipmentProgressionProfile(GearType gearType) => $"EquipmentProgressionProfile.{gearType}ProgressionProfile";

    public static string Season(string id) => "Season." + id;

    public static string Store(StoreType store) => "stores." + store;

    /// <summary>The listing of a product that can be paid in either currency.</summary>
    public static string OriginalStoreProductId(string productId, bool payWithHardCurrency) => productId + (payWithHardCurrency ? "-HC" : "-SC");

    public static string ListingProducts(string bundleId) => "listings." + bundleId;

    public static string Listings() => "listings";

    public static string DailyLoginRewards() => "DailyLoginRewards";

    public static string DailyLoginRewards(string id) => "DailyLoginRewards." + id;

    public static string QuestJournals() => "QuestJournals";

    public static string QuestJournals(string id) => "QuestJournals." + id;

    public static string QuestLines() => "QuestLines";

    public static string QuestLines(string id) => "QuestLines." + id;

    public static string QuestLists() => "QuestLists";

    public static string QuestLists(string id) => "QuestLists." + id;

    public static string Quests() => "Quests";

    public static string Quests(string id) => "Quests." + id;

    public static string QuestObjectives() => "QuestObjectives";

    public static string QuestObjectives(string id) => "QuestObjectives." + id;

    public static string Cohorts() => "Cohorts";

    public static string Cohorts(string id) => "Cohorts." + id;

    public static string Milestones() => "Milestones";

    public static string Milestones(string id) => "Milestones." + id;

    public static string RankRewards() => "RankRewards";

    public static string RankRewards(string id) => "RankRewards." + id;

    public static string ZoneSystem() => "ZoneSystem.ZoneSystemBase";

    public static string PlayerLevelProgression() => "PlayerLevelProgression.PlayerLevelProgression";

    public static string GearMergePoints() => "GearMergePoints.GearMergePoints";

    public static string GearUpgradeCost() => "GearUpgradeCost.GearUpgradeCost";

    // Documents with the rules' settings. Those of offers, events and messages are for tools that edit them: the game gets what comes of them.

    public static string GlobalConfigs() => "GlobalConfigs";

    public static string StoreOffersConfigs() => "StoreOffers";

    public static string PromotionalConfigs() => "PromotionalConfigs";

    public static string DestinationPackConfigs() => "DestinationPackConfigs";

    public static string SmartOfferGroupConfigs() => "SmartOfferConfig";

    public static string QuestConfigs() => "QuestConfigs";

    public static string AdsConfig() => "AdsConfig";

    public static string InboxGlobalMessageConfig() => "InboxGlobalMessageConfig";

    public static string LiveEventConfig() => "EventsConfig";

    public static string LESeasonConfig() => "LESeasonConfig";
}
