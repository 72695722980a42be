using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Content;
using Kestro.Server.State;

namespace Kestro.Server.Requests;

/// <summary>
/// What a route works with: who calls, the time, chance, the content and the state. It lives for one request, which is one transaction:
/// a route that throws leaves no trace.
/// </summary>
public sealed class Call
{
    readonly Dictionary<long, PlayerState> players = [];
    readonly Func<long, PlayerState?> load;
    readonly Configuration configuration;
    readonly PlayerState? caller;

    internal Call(DateTime now, Random random, Configuration configuration, Accounts accounts, Leaderboards boards, Func<long, PlayerState?> load, PlayerState? caller)
    {
        Now = now;
        Random = random;
        this.configuration = configuration;
        Accounts = accounts;
        Boards = boards;
        this.load = load;
        this.caller = caller;
        if (caller != null) players.Add(caller.Id, caller);
    }

    /// <summary>UTC, the same moment for the whole request.</summary>
    public DateTime Now { get; }

    /// <summary>Decides about fish, boxes, gifts and all else that is worth something. Never draw from it what a game gets to see as it is, such as an id.</summary>
    public Random Random { get; }

    /// <summary>Draws numbers that name things, apart from <see cref="Random"/>.</summary>
    internal Random Ids { get; init; } = SecureRandom.Source;

    public GameContent Content => configuration.Content;

    /// <summary>What the advertisement service says of a receipt.</summary>
    internal Func<string, AdReceipt?> ReceiptOf { get; init; } = _ => null;

    public ICatalogue Catalogue => Content.Catalogue;

    /// <summary>The host that the caller knows this server by.</summary>
    internal string Host { get; init; } = "";

    /// <summary>Who calls.</summary>
    public PlayerState Player => caller ?? throw new BackendException("Sign in first", ResponseStatusType.Unauthorized);

    public bool IsSignedIn => caller != null;

    /// <summary>By which of the player's keys he calls: each of his computers has one of its own. Empty for the server itself.</summary>
    public string Computer { get; internal set; } = "";

    /// <summary>Another account that the caller has the key to; null if he has shown none.</summary>
    public long? FormerAccount { get; internal set; }

    /// <summary>Whether the caller has the developer right, which nobody has by default.</summary>
    public bool IsDeveloper => caller != null && (IsForDevelopers || caller.IsDeveloper);

    internal bool IsForDevelopers { get; init; }

    /// <summary>Whether new players begin with the lessons.</summary>
    internal bool HasLessons { get; init; }

    public Accounts Accounts { get; }

    public Leaderboards Boards { get; }

    /// <summary>Any player by id; refused with 404 if there is none.</summary>
    public PlayerState Other(long id)
    {
        if (!players.TryGetValue(id, out var player))
            players[id] = player = load(id) ?? throw new BackendException($"There is no player {id}", ResponseStatusType.Not_Found);
        return player;
    }

    /// <summary>For routes that name a player: the caller's own state, or anybody's for a developer. Refused with 403 otherwise.</summary>
    public PlayerState Own(long playerId) =>
        playerId == Player.Id || IsDeveloper ? Other(playerId) : throw new BackendException("This is another player's", ResponseStatusType.Forbidden);

    /// <summary>A configuration document as it holds for the caller. It is shared between requests: read it, never change it.</summary>
    public T Config<T>(string name) => configuration.Get<T>(name, Player.Id);

    /// <summary>The documents that the caller may read, and where they lie.</summary>
    internal List<DocumentEntry> Manifest() => configuration.Manifest(Host, Player.Id);

    /// <summary>A text that nothing else is called by.</summary>
    public string NewId()
    {
        var bytes = new byte[16];
        Ids.NextBytes(bytes);
        return Convert.ToHexStringLower(bytes);
    }

    internal void Save()
    {
        foreach (var player in players.Values) player.Save();
    }
}
