/*
 * Compares the loaded content across its tables: starting items, spots, fish, levels, gear, lures
 * and offers. Check runs every group of rules in turn, and each hands what must hold to Must,
 * which adds a mistake and goes on. Typed content comes from the catalogue, while the documents
 * are JSON texts by name that are read when a rule needs them. A document that is missing or empty
 * isn't reported here; its own rules are just skipped.
 */
using System.Text.Json.Nodes;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>What has to hold between tables so that the game can be played.</summary>
sealed class WorldRules(Catalogue catalogue, IReadOnlyList<StoreView> stores, RewardDto newPlayer, IReadOnlyDictionary<string, string> documents, Mistakes mistakes)
{
    const string Beginning = "new-player.json", Spots = "places/spots.csv", Levels = "levels.csv";
    const string Hook = "HookPhaseConfigs", Global = "GlobalConfigs";
    const int FishingSlots = 6, Tiers = 6, TriesAgain = 10;

    /// <summary>
    /// The index is the spot's place in its destination's list, counted from 0. The ids by which
    /// spots are unlocked are built from it, so changing the order of spots changes what a level
    /// opens.
    /// </summary>
    readonly List<(string Destination, int Index, FishingSpot Spot)> spots =
        [.. catalogue.All<FishingDestinationContent>().SelectMany(d => d.Spots.Select((spot, i) => (Id(d), i, spot)))];

    public void Check()
    {
        CheckNewPlayer();
        CheckDestinations();
        CheckFamilies();
        CheckLevels();
        CheckReductions();
        CheckOffers();
        // An empty text stands for no document and has to be left out, since it can't be parsed as
        // JSON.
        foreach (var (name, text) in documents.Where(document => document.Value != "")) CheckKeys(name, JsonNode.Parse(text));
        if (Document<HookPhaseConfigsDto>(Hook) is { } hook) CheckEndurance(hook.LureEndurance);
        if (Document<GlobalConfigsDto>(Global) is { } global) CheckGlobal(global);
        Must(catalogue.Find<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards("ID_WeeklyLogin_0")) != null, "daily-login.csv",
            "the first week is called ID_WeeklyLogin_0");
    }

    /// <summary>In every list of a document each entry is there once. The name of an entry is the first of these that it has.</summary>
    void CheckKeys(string document, JsonNode? node)
    {
        if (node is JsonArray list)
            foreach (string key in (string[])["Precision", "Level", "PlacementType", "Id"])
            {
                // The order of the keys matters, for only the first one found in a list is
                // compared. Entries with both Level and Id may share an Id as long as their levels
                // differ. Lists with none of these keys aren't compared.
                var entries = list.OfType<JsonObject>().Where(entry => entry.ContainsKey(key)).ToList();
                // Values are compared as text, so the number 1 and the string "1" are the same
                // entry.
                foreach (var twice in entries.CountBy(entry => $"{entry[key]}").Where(entry => entry.Value > 1))
                    mistakes.Add(document, $"{list.GetPath()} has {key} {twice.Key} more than once");
                if (entries.Count > 0) break;
            }
        // Goes down into lists and objects; plain values and null have nothing inside and end it.
        // Each list is judged alone, so an Id may appear again in another one.
        foreach (var inner in node switch { JsonArray entries => entries, JsonObject members => members.Select(member => member.Value), _ => [] }) CheckKeys(document, inner);
    }

    /// <summary>
    /// The sentence is built before the call, even if all is well, so whatever is put into it must
    /// work in both cases.
    /// </summary>
    void Must(bool holds, string place, string otherwise)
    {
        if (!holds) mistakes.Add(place, otherwise);
    }

    void CheckNewPlayer()
    {
        string[] items = newPlayer.RewardList ?? [];
        foreach (string id in items) Must(catalogue.Find<ItemContent>(Items.ContentId(id)) != null, Beginning, $"there is no '{id}'");
        foreach (string kind in new[] { "Rod", "Reel", "Line", "Lure" })
            Must(items.Any(id => Items.Kind(id) == kind), Beginning, $"nobody can fish without a {kind.ToLowerInvariant()}");
        foreach (string id in new[] { "ID_Race_0", "ID_BodyType_0", "ID_OutfitSkin_13", "ID_HeadSkin_0" })
            Must(items.Contains(id), Beginning, $"everyone begins in '{id}'");
        // Only the first lure in the order of the list is judged. If it is unknown, that has been
        // told above.
        if (items.FirstOrDefault(id => Items.Kind(id) == "Lure") is { } first && catalogue.Find<LureContent>(Items.ContentId(first)) is { } lure)
            CheckFirstLure(lure);
    }

    /// <summary>
    /// The first lure attracts two of three fish that bite, at every spot that is open at the start, at every time and weather: with fewer, newcomers cast at
    /// shoals in which nobody cares for it.
    /// </summary>
    void CheckFirstLure(LureContent lure)
    {
        string[] liked = [.. lure.FishFamilies, .. lure.ExtraFishFamilies];
        // Each time is combined with each weather: 4 times and 3 weathers make 12 checks of one
        // spot.
        foreach (var (destination, index, spot) in spots.Where(s => IsOpenAtFirst(s.Destination, s.Index)))
            foreach (var time in spot.FishChance)
                foreach (var weather in spot.WeatherChance)
                {
                    FishFrequency[] biting = [.. time.FishFrequency, .. weather.FishFrequency];
                    float attracted = biting.Where(f => liked.Contains(PlayerRecordsDto.GetMappedFishFamilyType(f.FishFamilyId).ToString())).Sum(f => f.BaseFrequency);
                    // With 40 liked of 60 by time and 20 of 40 by weather the share is 60 of 100,
                    // which is too little. The limit lies just under two thirds, so that rounding
                    // doesn't fail an exact 2 of 3. If nothing bites, 0 / 0 is NaN, which isn't
                    // greater and is reported, too.
                    float share = attracted / biting.Sum(f => f.BaseFrequency);
                    Must(share > .65f, Spots,
                        $"{lure.Id} attracts only {share:P0} of the fish at spot {index} of {destination}, {time.TimeOfDay}, {weather.Weather}");
                }
    }

    void CheckDestinations()
    {
        // Two destinations with the same id would throw here instead of being reported.
        var destinations = catalogue.All<FishingDestinationContent>().ToDictionary(Id);
        // One place may have a name that is no number: of five, '0' to '3' have to exist and the
        // fifth is free.
        for (int i = 0; i < destinations.Count - 1; i++)
            Must(destinations.ContainsKey(i.ToString()), "places/destinations.csv", $"the map numbers its places without gaps, and {i} is missing");
        foreach (var (id, destination) in destinations)
            Must(destination.ScoreRewardList.Count == Tiers, "places/tiers.csv", $"{id} has {destination.ScoreRewardList.Count} tiers, not {Tiers}");
        // Time and weather each need fish of their own; one doesn't make up for the other.
        foreach (var (destination, index, spot) in spots)
            Must(spot.FishChance.TrueForAll(c => c.FishFrequency.Count > 0) && spot.WeatherChance.TrueForAll(c => c.FishFrequency.Count > 0), Spots,
                $"at some time or weather nothing bites at spot {index} of {destination}");

        var lessons = spots.FindAll(s => s.Destination == LessonPlace.Id);
        Must(lessons.Count == 4, Spots, $"the lessons lead through 4 spots of {LessonPlace.Id}, not {lessons.Count}");
        // Index 2 is the third spot. With fewer than three the wrong count has been told already,
        // and the first condition keeps the index from failing.
        Must(lessons.Count < 3 || lessons[2].Spot.Shoals[0].Zones.Count >= 6, Spots, "the first lesson needs 6 fish in the first shoal of spot 2");
    }

    void CheckFamilies()
    {
        // Only the fish by time of day count as being at home; a family that comes with a weather
        // alone is reported as biting nowhere.
        var home = spots.SelectMany(s => s.Spot.FishChance).SelectMany(c => c.FishFrequency).Select(f => f.FishFamilyId).ToHashSet();
        var known = catalogue.All<FishFamilyContent>().Select(f => f.FishFamilyType).ToHashSet();
        // Walks the enum and not the table, so a new member needs both a row and a spot where it
        // bites.
        foreach (var type in Enum.GetValues<FishFamilyType>())
        {
            Must(known.Contains(type), "fish/families.csv", $"there is no {type}");
            Must(home.Contains(type), Spots, $"{type} bites nowhere");
        }
    }

    /// <summary>Every spot opens one day, and so does every fishing slot: each at a level of its own, from the second on.</summary>
    void CheckLevels()
    {
        const string Slot = nameof(UnlockableFeatureType.FishingSlot);
        // One list of unlocks for each level, in order; a level without any gives an empty one,
        // which keeps the positions right.
        string[][] opened = [.. (catalogue.All<PlayerLevelProgressionContent>().FirstOrDefault()?.Progression ?? []).Select(l => l.Rewards.UnlockList ?? [])];
        // The first entry is skipped, as a new player's own slots are counted from his starting
        // unlocks. Levels are counted, not slots: with 2 at first, 4 later levels have to name
        // one, and a level that names it twice counts once.
        int first = newPlayer.UnlockList?.Count(unlock => unlock == Slot) ?? 0, later = opened.Skip(1).Count(unlocks => unlocks.Contains(Slot));
        Must(first + later == FishingSlots, Levels, $"a new player has {first} fishing slots and levels open {later}, which isn't {FishingSlots}");
        foreach (var (destination, index, _) in spots.Where(s => !IsOpenAtFirst(s.Destination, s.Index)))
            Must(opened.Any(unlocks => unlocks.Contains(SpotId(destination, index))), Levels, $"no level opens '{SpotId(destination, index)}'");
    }

    /// <summary>Shares add up over rod, reel and line: at 1 a fish would stand still.</summary>
    void CheckReductions()
    {
        // Speed and force are each sought for themselves, so the best set may be different gear
        // for each.
        float speed = Best(row => row.FishSpeedReduction), force = Best(row => row.FishForceReduction);
        Must(speed < 1 && force < 1, "gear", $"the best set takes {speed:P0} of a fish's speed and {force:P0} of its force, and some must be left");

        // For each of the three types it takes the piece with the highest share when fully grown,
        // and adds them up: .3 + .25 + .35 is .9, which leaves the fish a tenth.
        float Best(Func<EquipmentProfileRow, float> share) => new[] { GearType.Rod, GearType.Reel, GearType.Line }.Sum(type =>
        {
            var growths = catalogue.Get<EquipmentProgressionProfileContent>(ContentIdFinder.EquipmentProgressionProfile(type));
            // Growth is stored in steps, so all of them are added to the initial share; a piece
            // without growth keeps that share. DefaultIfEmpty makes a type without rows count 0,
            // where Max would throw.
            return catalogue.Get<EquipmentInitialProfileContent>(ContentIdFinder.EquipmentInitialProfile(type, false)).InitialProfiles
                .Select(row => share(row) + (growths.Find(row.Id)?.ProfileValues.Sum(share) ?? 0)).DefaultIfEmpty().Max();
        });
    }

    void CheckEndurance(LureEndurancePerRarityConfig endurance)
    {
        var growths = catalogue.All<LurePowerProgressionContent>().First();
        // One lure stands for its whole rarity, so all lures of a rarity are expected to have the
        // same number of levels.
        foreach (var lure in catalogue.All<LureContent>().DistinctBy(lure => lure.Rarity))
        {
            // A rarity without a case of its own uses the common list.
            var levels = lure.Rarity switch
            {
                Rarity.Rare => endurance.Rare,
                Rarity.Epic => endurance.Epic,
                Rarity.Legendary => endurance.Legendary,
                _ => endurance.Common,
            };
            // Counts down from the highest level to 1, and each needs an entry. A lure without
            // growth has 0 levels and asks for nothing.
            for (int level = growths.Find(lure.Id)?.ProfileValues.Count ?? 0; level > 0; level--)
                Must(levels.Exists(e => e.Level == level), Hook, $"a {lure.Rarity} lure of level {level} has no endurance");
        }
    }

    void CheckGlobal(GlobalConfigsDto global)
    {
        Must(global.TryAgainSystem.Cost.Count >= TriesAgain, Global, $"a player can try again {TriesAgain} times, and each time has a price");
        var items = global.InitialItemsSystem;
        foreach (string id in new[] { items.FtueLure, items.FtueLure2, items.AfterFtueLure, items.AfterFtueLure2 })
            Must(catalogue.Find<LureContent>(Items.ContentId(id)) != null, Global, $"there is no lure '{id}'");
    }

    /// <summary>A misspelt pack would only be missed on the day on which it is offered.</summary>
    void CheckOffers()
    {
        // Listings carry full symbols and the offers short ids, so Offered turns each id into a
        // symbol before it looks it up.
        var sold = stores.SelectMany(store => store.Listings).Select(listing => listing.Symbol).ToHashSet();
        Offered("StoreOffers", Document<OfferMetaListDto>("StoreOffers")?.OffersList.Select(offer => offer.OfferId));
        Offered("PromotionalConfigs", Document<PromotionalMetaListDto>("PromotionalConfigs")?.PromotionList.SelectMany(promotion => promotion.ItemList).Select(item => item.Id));
        Offered("DestinationPackConfigs", Document<DestinationPackMetaListDto>("DestinationPackConfigs")?.DestinationPackList.Select(pack => pack.PackId));
        Offered("ContextualOfferConfig",
            Document<ContextualMetaListDto>("ContextualOfferConfig")?.ContextualMetaDtos.SelectMany(range => new[] { range.JustEnoughID, range.BiggerSavingID }));

        // A missing document gives null and offers nothing.
        void Offered(string document, IEnumerable<string>? packs)
        {
            foreach (string id in packs ?? []) Must(sold.Contains(ContentIdFinder.ListingProducts(id)), document, $"packs.csv has no '{id}'");
        }
    }

    T? Document<T>(string name) where T : class => documents.GetValueOrDefault(name) is { Length: > 0 } text ? WireJson.Read<T>(text) : null;

    /// <summary>
    /// Without an unlock list no spot is open: the first lure is then judged nowhere, and
    /// CheckLevels wants a level for every spot.
    /// </summary>
    bool IsOpenAtFirst(string destination, int spot) => newPlayer.UnlockList?.Contains(SpotId(destination, spot)) == true;

    /// <summary>
    /// The part after the first dot of the content id; an id without a dot would throw.
    /// </summary>
    static string Id(FishingDestinationContent destination) => destination.ContentId.Split('.')[1];

    /// <summary>
    /// Has to match the unlock texts of levels and new players letter for letter: for index 1 it
    /// ends in '_Spot.1'.
    /// </summary>
    static string SpotId(string destination, int spot) => $"{ContentIdFinder.FishingDestination(destination)}_Spot.{spot}";
}
