using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>What has to hold between tables so that the game can be played: each rule names what breaks it.</summary>
sealed class WorldRules(Catalogue catalogue, RewardDto newPlayer, IReadOnlyDictionary<string, string> documents, Mistakes mistakes)
{
    const string NewPlayer = "new-player.json", Spots = "places/spots.csv";
    const int FishingSlots = 6, Tiers = 6;
    const string TutorialDestination = "1000";

    public void Check()
    {
        CheckNewPlayer();
        CheckDestinations();
        CheckTutorial();
        CheckFamilies();
        CheckLevels();
        CheckReductions();
        CheckDocuments();
        if (catalogue.Find<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards("ID_WeeklyLogin_0")) == null)
            mistakes.Add("daily-login.csv", "the first week is called ID_WeeklyLogin_0");
    }

    void CheckNewPlayer()
    {
        string[] items = newPlayer.RewardList ?? [];
        foreach (string id in items.Where(id => catalogue.Find<ItemContent>(Items.ContentId(id)) == null)) mistakes.Add(NewPlayer, $"there is no '{id}'");
        foreach (var type in new[] { GearType.Rod, GearType.Reel, GearType.Line, GearType.Lure })
            if (!items.Any(id => id.StartsWith($"ID_{type}_", StringComparison.Ordinal))) mistakes.Add(NewPlayer, $"nobody can fish without a {type.ToString().ToLowerInvariant()}");
        foreach (string id in new[] { "ID_Race_0", "ID_BodyType_0", "ID_OutfitSkin_13", "ID_HeadSkin_0" })
            if (!items.Contains(id)) mistakes.Add(NewPlayer, $"everyone begins in '{id}'");
        foreach (string lure in items.Where(id => id.StartsWith("ID_Lure_", StringComparison.Ordinal)).Take(1)) CheckFirstLure(lure);
    }

    /// <summary>The first lure attracts most of the fish that bite, at every spot that is open at the start, at every time and weather.</summary>
    void CheckFirstLure(string id)
    {
        if (catalogue.Find<LureContent>(Items.ContentId(id)) is not { } lure) return;
        string[] liked = [.. lure.FishFamilies, .. lure.ExtraFishFamilies];
        foreach (var (destination, index, spot) in AllSpots().Where(s => s.Destination != TutorialDestination && IsOpen(s.Destination, s.Index)))
            foreach (var time in spot.FishChance)
                foreach (var weather in spot.WeatherChance)
                {
                    FishFrequency[] biting = [.. time.FishFrequency, .. weather.FishFrequency];
                    float all = biting.Sum(f => f.BaseFrequency), attracted = biting.Where(f => liked.Contains(f.FishFamilyId.ToString())).Sum(f => f.BaseFrequency);
                    if (attracted <= all / 2)
                        mistakes.Add(Spots, $"{id} attracts only {attracted / all:P0} of the fish at spot {index} of {destination}, {time.TimeOfDay}, {weather.Weather}");
                }
    }

    bool IsOpen(string destination, int spot) => newPlayer.UnlockList?.Contains($"{ContentIdFinder.FishingDestination(destination)}_Spot.{spot}") == true;

    IEnumerable<(string Destination, int Index, FishingSpot Spot)> AllSpots() =>
        catalogue.All<FishingDestinationContent>().SelectMany(d => d.Spots.Select((spot, i) => (Id(d), i, spot)));

    static string Id(FishingDestinationContent destination) => destination.ContentId.Split('.')[1];

    void CheckDestinations()
    {
        var destinations = catalogue.All<FishingDestinationContent>().ToList();
        for (int i = 0; i < destinations.Count - 1; i++)
            if (!destinations.Exists(d => Id(d) == i.ToString())) mistakes.Add("places/destinations.csv", $"the map numbers its places without gaps, and {i} is missing");
        foreach (var d in destinations.Where(d => d.ScoreRewardList.Count != Tiers)) mistakes.Add("places/tiers.csv", $"{Id(d)} has {d.ScoreRewardList.Count} tiers, and screens show {Tiers}");
        foreach (var (destination, index, spot) in AllSpots())
            if (spot.FishChance.Exists(c => c.FishFrequency.Count == 0) || spot.WeatherChance.Exists(c => c.FishFrequency.Count == 0) || spot.FishChance.Count == 0)
                mistakes.Add(Spots, $"at some time or weather nothing bites at spot {index} of {destination}");
    }

    void CheckTutorial()
    {
        var spots = AllSpots().Where(s => s.Destination == TutorialDestination).Select(s => s.Spot).ToList();
        if (spots.Count != 4) mistakes.Add(Spots, $"the tutorial walks through 4 spots of {TutorialDestination}, not {spots.Count}");
        else if (spots[2].Shoals[0].Zones.Count < 6) mistakes.Add(Spots, $"the first lesson needs 6 fish in the first shoal of spot 2 of {TutorialDestination}");
    }

    void CheckFamilies()
    {
        var home = AllSpots().SelectMany(s => s.Spot.FishChance).SelectMany(c => c.FishFrequency).Select(f => f.FishFamilyId).ToHashSet();
        var known = catalogue.All<FishFamilyContent>().Select(f => f.FishFamilyType).ToHashSet();
        foreach (var type in Enum.GetValues<FishFamilyType>())
            if (!known.Contains(type)) mistakes.Add("fish/families.csv", $"there is no {type}");
            else if (!home.Contains(type)) mistakes.Add(Spots, $"{type} bites nowhere");
    }

    /// <summary>Every spot opens one day, and so does every fishing slot: each at a level of its own, from the second on.</summary>
    void CheckLevels()
    {
        var levels = catalogue.Find<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression())?.Progression ?? [];
        int first = newPlayer.UnlockList?.Count(u => u == nameof(UnlockableFeatureType.FishingSlot)) ?? 0;
        int later = levels.Skip(1).Count(level => level.Rewards.UnlockList?.Contains(nameof(UnlockableFeatureType.FishingSlot)) == true);
        if (first + later != FishingSlots) mistakes.Add("levels.csv", $"a new player has {first} fishing slots and levels open {later}, which isn't {FishingSlots}");

        foreach (var (destination, index, spot) in AllSpots().Where(s => !IsOpen(s.Destination, s.Index)))
        {
            string id = $"{ContentIdFinder.FishingDestination(destination)}_Spot.{index}";
            if (Array.Find(levels, level => level.Rewards.UnlockList?.Contains(id) == true) is { } level) spot.TextVariables = [level.Level.ToString()];
            else mistakes.Add("levels.csv", $"no level opens '{id}'");
        }
    }

    /// <summary>Shares add up over rod, reel and line: at 1 a fish would stand still.</summary>
    void CheckReductions()
    {
        foreach (var (name, share) in new (string, Func<EquipmentProfileRow, float>)[] { ("FishSpeedReduction", r => r.FishSpeedReduction), ("FishForceReduction", r => r.FishForceReduction) })
        {
            float best = new[] { GearType.Rod, GearType.Reel, GearType.Line }.Sum(type =>
                catalogue.Get<EquipmentInitialProfileContent>(ContentIdFinder.EquipmentInitialProfile(type, false)).InitialProfiles.Select(row => share(row)
                    + (catalogue.Get<EquipmentProgressionProfileContent>(ContentIdFinder.EquipmentProgressionProfile(type)).Find(row.Id)?.ProfileValues.Sum(share) ?? 0))
                    .DefaultIfEmpty().Max());
            if (best >= 1) mistakes.Add("gear", $"the best rod, reel and line have a {name} of {best:P0} together, which must stay below 100%");
        }
    }

    void CheckDocuments()
    {
        if (Document<HookPhaseConfigsDto>("HookPhaseConfigs") is { } hook)
            foreach (var lure in catalogue.All<LureContent>().DistinctBy(lure => lure.Rarity))
            {
                var endurance = lure.Rarity switch
                {
                    Rarity.Rare => hook.LureEndurance.Rare,
                    Rarity.Epic => hook.LureEndurance.Epic,
                    Rarity.Legendary => hook.LureEndurance.Legendary,
                    _ => hook.LureEndurance.Common,
                };
                int levels = catalogue.Get<LurePowerProgressionContent>("LurePowerProgression.PowerProgressionProfiles").Find(lure.Id)?.ProfileValues.Count ?? 0;
                for (int level = 1; level <= levels; level++)
                    if (!endurance.Exists(e => e.Level == level)) mistakes.Add("configuration/HookPhaseConfigs.json", $"a {lure.Rarity} lure of level {level} has no endurance");
            }
        if (Document<GlobalConfigsDto>("GlobalConfigs") is { } global)
        {
            const string Place = "configuration/GlobalConfigs.json";
            if (global.TryAgainSystem.Cost.Count < 10) mistakes.Add(Place, "a player can try again ten times, and each time has a price");
            foreach (string id in new[] { global.InitialItemsSystem.FtueLure, global.InitialItemsSystem.FtueLure2, global.InitialItemsSystem.AfterFtueLure, global.InitialItemsSystem.AfterFtueLure2 })
                if (catalogue.Find<LureContent>(Items.ContentId(id)) == null) mistakes.Add(Place, $"there is no lure '{id}'");
        }
    }

    T? Document<T>(string name) where T : class => documents.GetValueOrDefault(name) is { Length: > 0 } text ? WireJson.Read<T>(text) : null;
}
