using System.Text.Json;
using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>Which record a content id stands for: its type name is what stands before the record's own name.</summary>
public static class ContentTypes
{
    const string Items = "items.";

    /// <summary>Every type of content by its type name, items with their "items." before it.</summary>
    public static readonly IReadOnlyDictionary<string, Type> ByName = new Dictionary<string, Type>
    {
        ["items.Rod"] = typeof(RodContent),
        ["items.Reel"] = typeof(ReelContent),
        ["items.Line"] = typeof(LineContent),
        ["items.Lure"] = typeof(LureContent),
        ["items.Consumable"] = typeof(ConsumableContent),
        ["items.GearBox"] = typeof(GearBoxContent),
        ["items.CostumeSkin"] = typeof(CostumeSkinContent),
        ["items.BodyType"] = typeof(BodyTypeContent),
        ["items.RaceSkin"] = typeof(RaceSkinContent),
        ["EquipmentInitialProfile"] = typeof(EquipmentInitialProfileContent),
        ["EquipmentProgressionProfile"] = typeof(EquipmentProgressionProfileContent),
        ["LureInitialProfile"] = typeof(LureInitialProfileContent),
        ["LureInitialPowerProfile"] = typeof(LureInitialPowerProfileContent),
        ["LurePowerProgression"] = typeof(LurePowerProgressionContent),
        ["LureExtraInitialPower"] = typeof(LureExtraInitialPowerContent),
        ["LureExtraPowerProgression"] = typeof(LureExtraPowerProgressionContent),
        ["GearMergePoints"] = typeof(GearMergePointsContent),
        ["GearUpgradeCost"] = typeof(GearUpgradeCostContent),
        ["FishFamily"] = typeof(FishFamilyContent),
        ["FishActionProfiles"] = typeof(FishActionProfilesContent),
        ["FishActions"] = typeof(FishActionsContent),
        ["FishingDestination"] = typeof(FishingDestinationContent),
        ["ZoneSystem"] = typeof(ZoneSystemContent),
        ["PlayerLevelProgression"] = typeof(PlayerLevelProgressionContent),
        ["DailyLoginRewards"] = typeof(DailyLoginRewardsContent),
        ["Season"] = typeof(SeasonContent),
        ["QuestJournals"] = typeof(QuestJournalContent),
        ["QuestLines"] = typeof(QuestLineContent),
        ["QuestLists"] = typeof(QuestListContent),
        ["Quests"] = typeof(QuestContent),
        ["QuestObjectives"] = typeof(QuestObjectiveContent),
        ["Milestones"] = typeof(MilestonesContent),
        ["RankRewards"] = typeof(RankRewardContent),
        ["Cohorts"] = typeof(CohortContent),
    };

    /// <summary>The type name in a content id: "items.Rod" of "items.Rod.Rod_01", "FishFamily" of "FishFamily.6".</summary>
    public static string NameOf(string contentId)
    {
        int start = contentId.StartsWith(Items, StringComparison.Ordinal) ? Items.Length : 0;
        int dot = contentId.IndexOf('.', start);
        return dot < 0 ? contentId : contentId[..dot];
    }

    /// <summary>The record that a content id stands for; null if the catalogue has no such type.</summary>
    public static Type? Of(string contentId) => ByName.GetValueOrDefault(NameOf(contentId));

    /// <summary>The record behind a content id, from its JSON.</summary>
    public static Content Read(string contentId, JsonElement body)
    {
        var type = Of(contentId) ?? throw new ArgumentException($"No content type has the id \"{contentId}\".", nameof(contentId));
        var content = (Content?)body.Deserialize(type, WireJson.Options) ?? throw new JsonException($"\"{contentId}\" is empty.");
        content.ContentId = contentId;
        return content;
    }
}
