using Kestro.Backend.Protocol;
using Kestro.Core;

namespace Kestro.Developer;

/// <summary>The ids of the players that were made, in their order.</summary>
public sealed class Botdata
{
    public List<string> BotPlayerIDS = [];
}

/// <summary>
/// Fills a board with players who don't exist, so that it can be seen full. Each has an account of his own; whoever plays here stays himself all the while.
/// Only developers may give scores: that is the backend's decision.
/// </summary>
public sealed class BotSystem(LiveOpsContext context, Random random, Action<string> log)
{
    const int MostRowsLogged = 100;

    /// <summary>A word of the water, and somebody who goes with it.</summary>
    static readonly string[] Nicknames =
    [
        "Bobber Bob", "Captain Carp", "Trout Tina 7", "Perch Percy", "Lure Laura 21", "Reel Riley", "Salmon Sam 88", "Minnow Minnie", "Hook Hank 4", "Marlin Marla",
        "Pike Pete 33", "Worm Wrangler", "Gill Gilbert", "Tackle Tanya", "Sir Sturgeon", "Walleye Wally 9", "Bait Baron", "Creek Carla", "Spinner Spencer 64", "Lady Lagoon",
        "Cod Cody 5", "River Rita", "Bass Boss X", "Jig Jagger 17", "Lake Luke", "Anchovy Anna 40", "Doctor Drift", "Sinker Sinclair", "Tuna Tony 3", "Delta Della",
        "Catfish Cathy 28", "Grouper Greta", "Fly Caster Flynn", "Herring Harry 71", "Netting Nora", "Professor Plankton", "Snapper Sue 6", "Bream Brian", "Eel Elias 52",
        "Harbour Harriet",
        "Master Mackerel", "Pond Paula 19", "Swivel Swann", "Tarpon Tara", "Wader Wade 8", "Old Oyster Olaf", "Bluegill Bill", "Ripple Robin", "Lonesome Line Leo",
        "Queen Quillback",
    ];

    readonly HashSet<string> usednames = [];

    public Botdata Data { get; } = new();

    /// <summary>Fills the board up to so many rows; one that has them stays as it is.</summary>
    /// <param name="maxScore">is never reached</param>
    /// <returns>how many came</returns>
    public async Task<int> Populate(string board, int minScore, int maxScore, int rows)
    {
        usednames.Clear();
        int before = (await Rows(board, rows)).Count;
        log($"* Before, rowCount={before}");
        for (int row = before; row < rows; row++)
        {
            long player = await Create(context, board, CreateNewRandomAlias(), random.Next(minScore, maxScore));
            log($"PLayer id{player}");
            Data.BotPlayerIDS.Add($"{player}");
        }
        log($"Leaderboard{(await Rows(board, MostRowsLogged)).Count}");
        log($"Json{WireJson.Write(Data)}");
        return Math.Max(0, rows - before);
    }

    public async Task<List<RankEntry>> List(string board, int rows)
    {
        var page = await Rows(board, rows);
        foreach (var row in page) log($"ID{row.PlayerId} {WireJson.Write(row.Stats)}");
        return page;
    }

    /// <summary>Gives whoever plays here a new score for each row; the last one stays.</summary>
    public async Task<List<RankEntry>> Rewrite(string board, int minScore, int maxScore, int rows)
    {
        int count = (await Rows(board, rows)).Count;
        for (int row = 0; row < count; row++) await context.Leaderboards.SetScore(board, random.Next(minScore, maxScore), Named(CreateNewRandomAlias()));
        return await List(board, rows);
    }

    /// <summary>Each only once. When all are taken, they come again with a number.</summary>
    public string CreateNewRandomAlias()
    {
        int round = usednames.Count / Nicknames.Length + 1;
        while (true)
        {
            string name = Nicknames[random.Next(Nicknames.Length)];
            if (round > 1) name = $"{name} {round}";
            if (usednames.Add(name)) return name;
        }
    }

    Task<List<RankEntry>> Rows(string board, int most) => Rows(context, board, most);

    /// <summary>None of a board that nobody is on yet.</summary>
    internal static async Task<List<RankEntry>> Rows(LiveOpsContext context, string board, int most)
    {
        try
        {
            return await context.Leaderboards.GetPage(board, 0, most);
        }
        catch (BackendException refusal) when (refusal.Status == ResponseStatusType.Not_Found)
        {
            return [];
        }
    }

    /// <summary>A new player with a name and a score. Nobody signs in for it, and this device keeps nothing of him.</summary>
    internal static async Task<long> Create(LiveOpsContext context, string board, string alias, int score)
    {
        var player = await context.Accounts.Create();
        await MockDataCreator.SetCurrentUserAlias(context.HostedOf<IHostedStatistics>(player.Token), alias);
        await context.HostedOf<IHostedLeaderboards>(player.Token).SetScore(board, score, Named(alias));
        return player.PlayerId;
    }

    static List<RankStat> Named(string alias) => [new() { Name = "Name", Value = alias }];
}
