using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>What designers have written into the content folder, read and checked as a whole.</summary>
public sealed class GameContent
{
    /// <summary>Where it was read.</summary>
    public string Folder { get; init; } = "";

    /// <summary>Every record of the catalogue.</summary>
    public required Catalogue Catalogue { get; init; }

    /// <summary>The configuration documents by name ("GlobalConfigs"), as plain JSON.</summary>
    public required IReadOnlyDictionary<string, string> Documents { get; init; }

    /// <summary>Other versions of them, for the players in a test.</summary>
    public IReadOnlyList<DocumentVariant> Variants { get; init; } = [];

    /// <summary>What the stores sell, in the order in which they show it.</summary>
    public required IReadOnlyList<StoreView> Stores { get; init; }

    /// <summary>Every item with a price. Random gear is drawn from these, so that nobody wins the captain's own lures.</summary>
    public IReadOnlyList<ItemContent> Sold { get; init; } = [];

    /// <summary>What a new player owns and may do. The first rod, reel, line and lure are in hand.</summary>
    public RewardDto NewPlayer { get; init; } = new();

    /// <summary>The letter that waits in a new player's inbox.</summary>
    public InboxMessageInfoDto Welcome { get; init; } = new() { Id = "Welcome", Title = "Welcome" };

    /// <summary>Live events and leaderboard seasons in their order.</summary>
    public EventPlan Plan { get; init; } = new([], [], []);

    /// <summary>How gifts for coming back and prizes of ranks grow with the waters that are open to a player.</summary>
    public IReadOnlyList<GiftGrowth> Gifts { get; init; } = [GiftGrowth.None];

    public SeasonPassRules Pass { get; init; } = new();

    /// <summary>What the tasks of the first lessons pay.</summary>
    public IReadOnlyList<FtueRewardDto> TaskRewards { get; init; } = [];

    /// <summary>The file with every text of the game.</summary>
    public required string TermSheet { get; init; }

    /// <summary>What translators still have to do, a sentence for each language. The game runs all the same.</summary>
    public IReadOnlyList<string> Untranslated { get; init; } = [];

    GiftGrowth GrowthAt(int level) => Gifts.Last(waters => waters.Level <= level);

    /// <summary>The weeks of gifts that can be drawn for a player of this level.</summary>
    public List<(string Id, int Weight)> WeeksAt(int level) =>
        [.. Catalogue.All<DailyLoginRewardsContent>().Where(week => week.Number == GrowthAt(level).Level).Select(week => (week.Id, week.Weight))];

    /// <summary>What ranks pay a player of this level.</summary>
    /// <param name="board">"Event" or "Season"</param>
    public List<RankRewardDto> PrizesAt(int level, string board) =>
        [.. Catalogue.Get<RankRewardContent>(ContentIdFinder.RankRewards(board)).RankRewardList
            .Select(prize => new RankRewardDto { Rank = prize.Rank, Rewards = GrowthAt(level).Of(prize.Rewards) })];

    /// <summary>
    /// Reads a content folder. Throws a <see cref="ContentException"/> that names every mistake, so the game never starts on half a catalogue.
    /// </summary>
    /// <param name="assets">The game's assets, if the pictures are to be checked too.</param>
    /// <param name="documents">Texts of configuration documents that take the place of the folder's, by name.</param>
    public static GameContent Load(string folder, string? assets = null, IReadOnlyDictionary<string, string>? documents = null)
    {
        var mistakes = new Mistakes();
        var draft = new Draft(folder, mistakes);
        var shop = new Shop();
        var rarities = RarityRow.Read(draft);
        EquipmentTables.Read(draft, shop, rarities);
        LureTables.Read(draft, shop, rarities);
        ItemTables.Read(draft, shop);
        shop.ReadPacks(draft);
        PlaceTables.Read(draft, FishTables.Read(draft));
        ProgressTables.Read(draft, rarities);
        QuestTables.Read(draft);
        var gifts = GiftTables.Read(draft);
        var pass = ConfigurationDocuments.Read<SeasonPassRules>(folder, "season-pass.json", mistakes);
        SeasonPassTable.Read(draft, pass);
        var plan = EventTables.Read(draft);
        var tutorial = TutorialTables.Read(draft);
        var terms = new TermSheet(folder, mistakes);
        var configuration = ConfigurationDocuments.Read(folder, documents ?? new Dictionary<string, string>(), mistakes);
        configuration.TryAdd($"TutorialSystem_{tutorial.Data.Version}", WireJson.Write(TutorialTables.Enabled(tutorial.Data)));
        var variants = ConfigurationDocuments.ReadVariants(folder, configuration, mistakes);
        var newPlayer = ConfigurationDocuments.Read<RewardDto>(folder, "new-player.json", mistakes);
        var welcome = ReadWelcome(folder, draft, terms, mistakes);
        draft.Check(terms, assets);
        new WorldRules(draft.Catalogue, shop.Stores, newPlayer, configuration, mistakes).Check();

        if (mistakes.Found.Count > 0) throw new ContentException(mistakes.Found);
        return new GameContent
        {
            Folder = folder, Catalogue = draft.Catalogue, Documents = configuration, Variants = variants, Stores = shop.Stores, Sold = shop.Sold,
            NewPlayer = newPlayer, Welcome = welcome, Plan = plan, Gifts = gifts, Pass = pass, TaskRewards = tutorial.Rewards, TermSheet = terms.Path,
            Untranslated = terms.Unfinished,
        };
    }

    static InboxMessageInfoDto ReadWelcome(string folder, Draft draft, TermSheet terms, Mistakes mistakes)
    {
        const string file = "welcome.json";
        var letter = ConfigurationDocuments.Read<InboxMessageInfoDto>(folder, file, mistakes);
        foreach (string term in new[] { letter.Title, letter.Message })
            if (!terms.Has(term)) mistakes.Add(file, $"terms.csv has no term '{term}'");
        foreach (string id in letter.Rewards.RewardList ?? [])
            if (draft.Catalogue.Find<ItemContent>(Items.ContentId(id)) == null) mistakes.Add(file, $"there is no '{id}'");
        return letter;
    }
}
