/*
 * Loads the content folder once and turns it into the rules, places, texts and prices that the
 * simulated players share. The order in the constructor counts: the reel document must be read
 * before Setup and FishDataLoader take it, and Levels must stand before Places, whose opening
 * levels are looked up there. A Place ties one spot to its destination and to the level that opens
 * it. DestinationPacks and Items are built only when first asked for.
 */
using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Kestro.Server.Content;

namespace Kestro.Simulate;

/// <summary>A spot that can be fished.</summary>
/// <param name="OpensAt">the player's level</param>
sealed record Place(FishingDestinationContent Destination, int Index, int OpensAt)
{
    public FishingSpot Spot => Destination.Spots[Index];
    /// <summary>
    /// The part after the first dot: "FishingDestination.1000" gives "1000". Spots of one
    /// destination share it, and so share the cooldown in Career.
    /// </summary>
    public string DestinationId => Destination.ContentId.Split('.')[1];
    /// <summary>How much of what bites there is of a family, over the whole day.</summary>
    public float ShareOf(FishFamilyType family)
    {
        // The lists of all chances are joined without weighing one against another. A family with
        // 10 in one list and 40 in another, out of 80 in total, has 50 of 80.
        var fish = Spot.FishChance.SelectMany(chance => chance.FishFrequency).ToList();
        return fish.Where(one => one.FishFamilyId == family).Sum(one => one.BaseFrequency) / fish.Sum(one => one.BaseFrequency);
    }

    /// <summary>
    /// Must keep the form that the constructor passes to OpeningLevel, since unlock lists are
    /// searched for exactly this text.
    /// </summary>
    public string Feature => $"{Destination.ContentId}_Spot.{Index}";
}

/// <summary>The content folder, with the rules that everybody plays by.</summary>
sealed class GameWorld
{
    const string Tutorial = "FishingDestination.1000";

    readonly Dictionary<string, string> terms;

    public GameWorld(string folder)
    {
        Content = GameContent.Load(folder);
        Remote.LurePhaseConfigsDto = Read<LurePhaseConfigsDto>("LurePhaseConfigs");
        Remote.HookPhaseConfigsDto = Read<HookPhaseConfigsDto>("HookPhaseConfigs");
        Remote.ReelPhaseConfigsDto = Read<ReelPhaseConfigsDto>("ReelPhaseConfigs");
        Setup.LoadReelPhaseBackendData(Remote.ReelPhaseConfigsDto);
        FishDataLoader = new(Catalogue, Remote.ReelPhaseConfigsDto.FishStaminaMultipliers);
        Globals = Read<GlobalConfigsDto>("GlobalConfigs");
        Quests = Read<QuestConfigsDto>("QuestConfigs");
        Levels = new() { Progression = Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression };
        Upgrades = new(Catalogue.Get<GearUpgradeCostContent>(ContentIdFinder.GearUpgradeCost()).UpgradeCost,
            Catalogue.Get<GearMergePointsContent>(ContentIdFinder.GearMergePoints()).MergePointsGiven);
        // Favourite, Choose and Newcomer search from the end and take the last match as the
        // newest, so this order must stay. Spots that open at the same level go by index, and
        // remaining ties keep the catalogue's order.
        Places = [.. Catalogue.All<FishingDestinationContent>().Where(destination => destination.ContentId != Tutorial)
            .SelectMany(destination => destination.Spots.Select((_, i) => new Place(destination, i, OpeningLevel($"{destination.ContentId}_Spot.{i}"))))
            .OrderBy(place => place.OpensAt).ThenBy(place => place.Index)];
        // Skips the heading row, then maps the first column to the fourth. A key that occurs twice
        // throws here.
        terms = Csv.Read(File.ReadAllText(Content.TermSheet)).Skip(1).ToDictionary(row => row.Cells[0], row => row.Cells[3]);
        // Only listings whose symbol ends in "-SC" count. The first title is the key and must be
        // unique among them; the cast drops any fraction of the price.
        Prices = Content.Stores.SelectMany(store => store.Listings).Where(listing => listing.Symbol.EndsWith("-SC", StringComparison.Ordinal))
            .ToDictionary(listing => listing.Offer.Titles[0], listing => (int)listing.Offer.Price.Amount);
    }

    public GameContent Content { get; }
    public Catalogue Catalogue => Content.Catalogue;
    /// <summary>The documents as the game has them. Nothing is asked of a server.</summary>
    public IGameRemoteData Remote { get; } = new GameRemoteData(null!, null!);
    public GameSetupData Setup { get; } = new();
    public FishDataLocalLoader FishDataLoader { get; }
    public GlobalConfigsDto Globals { get; }
    public QuestConfigsDto Quests { get; }
    public List<DestinationPackMetaDto> DestinationPacks => field ??= Read<DestinationPackMetaListDto>("DestinationPackConfigs").DestinationPackList;
    public PlayerLevelProgression Levels { get; }
    public GearUpgradeConfigsDto Upgrades { get; }
    /// <summary>The first to open stands first.</summary>
    public IReadOnlyList<Place> Places { get; }
    public IReadOnlyDictionary<string, ItemContent> Items => field ??= Catalogue.All<ItemContent>().ToDictionary(item => item.Id);
    /// <summary>In coins, by item.</summary>
    public IReadOnlyDictionary<string, int> Prices { get; }

    /// <summary>The text that players read.</summary>
    public string Say(string key) => terms.GetValueOrDefault(key, key);
    public string Say(Place place) => $"{Say(place.Destination.Name)}, {Say(place.Spot.Name)}";

    /// <summary>
    /// The first level that unlocks the feature wins. A feature that no level unlocks counts as
    /// open from level 1, and a level below 1 is raised to 1.
    /// </summary>
    int OpeningLevel(string feature) => Math.Max(1, Array.Find(Levels.Progression, level => level.Rewards.UnlockList?.Contains(feature) == true)?.Level ?? 1);

    T Read<T>(string document) where T : class => WireJson.Read<T>(Content.Documents[document]);
}
