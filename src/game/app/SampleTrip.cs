/*
 * Plays a fishing trip from local content alone. The constructor reads rules, texts and catalogue,
 * makes a player and fills the spot with fish. Cast then hands out one cast at a shoal, with
 * Finish as its report: that scores a landed fish, gives the player the experience and puts new
 * fish in the place of those that are gone. Player and fish live in memory and carry over from one
 * cast to the next.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Screens;
using Kestro.Server.Content;
using Kestro.Ui;

namespace Kestro.Runtime.App;

/// <summary>A new player's trip to the first lake, straight from the content folder and without a server to remember it.</summary>
sealed class SampleTrip
{
    const string Destination = "2";

    readonly Random random;
    /// <summary>
    /// Field initializers run before the constructor's body, so Read and Spot can use the content
    /// there.
    /// </summary>
    readonly GameContent content = GameContent.Load(Path.Combine(Assets.Folder, "..", "content"));
    readonly Dictionary<string, string> terms;
    readonly PlayerData player;
    readonly List<FishSpawnDataDto> fish;

    public SampleTrip(Random random)
    {
        this.random = random;
        // The rules have to be there before CreatePlayer, which takes the hook phase from them.
        Rules = new(Read<LurePhaseConfigsDto>("LurePhaseConfigs"), Read<HookPhaseConfigsDto>("HookPhaseConfigs"), Read<ReelPhaseConfigsDto>("ReelPhaseConfigs"), content.Catalogue);
        Globals = Read<GlobalConfigsDto>("GlobalConfigs");
        // The first row is skipped as the heading. The key is in the first cell and the text in
        // the fourth; a key that occurs twice makes ToDictionary throw.
        terms = Csv.Read(File.ReadAllText(content.TermSheet)).Skip(1).ToDictionary(row => row.Cells[0], row => row.Cells[3]);
        player = CreatePlayer();
        fish = FishSpawnUtility.SpawnSpot(Spot, Place.TimeOfDay, Place.WeatherCondition, content.Catalogue, random);
    }

    public FishingRules Rules { get; }
    GlobalConfigsDto Globals { get; }
    DestinationStatusDto Place { get; } = new() { DestinationId = Destination, TimeOfDay = TimeOfDay.Day };
    /// <summary>
    /// Looked up anew at each use, so it follows Place.CurrentSpotIndex.
    /// </summary>
    FishingSpot Spot => content.Catalogue.Get<FishingDestinationContent>(ContentIdFinder.FishingDestination(Destination)).Spots[Place.CurrentSpotIndex];
    public int Shoals => Spot.Shoals.Count;

    /// <summary>
    /// A key without a text comes back as it is.
    /// </summary>
    public string Translate(string key) => terms.GetValueOrDefault(key, key);

    /// <summary>
    /// The hints are decided when the cast is made: they end with the first catch that leaves the
    /// player with experience.
    /// </summary>
    public Cast Cast(int shoal) => new(Place, fish, shoal, EquippedGear.Of(player)) { ShowsHints = player.Xp == 0, Report = Finish };

    Task<CatchData?> Finish(CastOutcome outcome)
    {
        foreach (string id in outcome.FishToReplace)
        {
            int place = FishingTripUtility.FindFishIndex(id, fish);
            // Scoring has to come before the next line, which overwrites the landed fish in the
            // list. A lost cast replaces its fish without a score.
            if (outcome.HasWon && id == outcome.FishId) outcome = outcome with { Catch = Score(outcome, fish[place]) };
            fish[place] = FishSpawnUtility.ReplaceFish(fish[place], Spot, Place.TimeOfDay, Place.WeatherCondition, content.Catalogue, random);
        }
        return Task.FromResult(outcome.Catch);
    }

    CatchData Score(CastOutcome outcome, FishSpawnDataDto landed)
    {
        int score = FishingTripUtility.CalculateFishScore(landed, outcome.Seconds, Globals, isExpertModeActive: false);
        int xp = FishingTripUtility.CalculateCatchXp(content.Catalogue.Get<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)landed.FishFamily}")).BaseXp,
            landed.FishRarity, score, Globals.ExperienceSystem, isExpertModeActive: false, hasDoubleXp: false);
        // Read before AddXp changes it, for the comparison below.
        int before = player.Xp;
        player.AddXp(xp);
        // XpBefore is never above XpNow, even if AddXp leaves a lower number: 90 before and 15
        // after give 15 for both. The catch must not be null here.
        return outcome.Catch! with { Score = score, Level = player.Level, XpBefore = Math.Min(before, player.Xp), XpNow = player.Xp, XpNext = player.PlayerLevelProgression.RequiredXpForLevel(player.Level) };
    }

    /// <summary>With all that a new player owns, and the first rod, reel, line and lure in hand.</summary>
    PlayerData CreatePlayer()
    {
        // Instance numbers count from 1 in the order of the catalogue, not in that of the reward
        // list.
        var items = content.Catalogue.All<ItemContent>().Where(item => content.NewPlayer.RewardList!.Contains(item.Id))
            .Select((item, i) => new OwnedItem { ContentId = item.ContentId, InstanceId = i + 1, Properties = LiveOpsInventoryUtility.CreateItemDefaultProps() }).ToList();
        var inventory = LiveOpsInventoryUtility.GetInventory(items, new Dictionary<string, long>(), Rules.HookPhase, content.Catalogue, Console.Error.WriteLine);
        // One empty set, so that the gear below has a current set to go into.
        var record = new PlayerDataDto { CustomSetSlots = new() { CustomSets = [new()] } };
        var levels = content.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression());
        var newPlayer = new PlayerData(record, inventory, new() { Progression = levels.Progression });
        foreach (var gear in inventory.AllGear) newPlayer.EquipItemToCurrentSet(gear);
        return newPlayer;
    }

    T Read<T>(string document) where T : class => WireJson.Read<T>(content.Documents[document]);
}
