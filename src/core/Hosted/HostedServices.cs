namespace Kestro.Core;

/// <summary>May be called without a token.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class WithoutTokenAttribute : Attribute;

/// <summary>Only for accounts with the developer right, which nobody has by default; refused with 403 otherwise.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public sealed class DevelopersOnlyAttribute : Attribute;

// The services that the platform hosts beside the game's two microservices. An operation is a method, its route is the method's name, the
// request's members are the parameters, and the service's name on the wire is the interface's without "IHosted": "hosted_Inventory/GetItems".
// The server implements these interfaces; HostedProxy makes a client of them.

/// <summary>Guest accounts, and the outside identities that lead back to one.</summary>
public interface IHostedAccounts
{
    /// <summary>A new guest account.</summary>
    [WithoutToken] Task<AccountToken> Create();

    /// <summary>The account that the token belongs to.</summary>
    Task<AccountRecord> GetAccount();

    /// <summary>Sends the player to a service that says who he is. What it then says counts once. Refused with 404 when there is none for that kind.</summary>
    Task<SignInTicket> BeginSignIn(AuthThirdParty kind);

    /// <summary>Whether no account holds this outside identity. The credential stays good for what is done next.</summary>
    Task<bool> IsIdentityFree(AuthThirdParty kind, string credential);

    /// <summary>Gives the caller's account an outside identity. Refused with 403 when another account holds it.</summary>
    Task<AccountRecord> AttachIdentity(AuthThirdParty kind, string credential);

    /// <summary>A token for the account that holds the identity; 404 when none does.</summary>
    [WithoutToken] Task<AccountToken> LogIn(AuthThirdParty kind, string credential);
}

/// <summary>What the caller owns.</summary>
public interface IHostedInventory
{
    /// <summary>The owned items of these content types ("items.Rod"), or all of them for null, oldest first.</summary>
    Task<List<OwnedItem>> GetItems(List<string>? contentTypes);

    /// <summary>The balance of each currency id asked for ("currency.Soft"); 0 for one never held.</summary>
    Task<Dictionary<string, long>> GetBalances(List<string> currencyIds);

    /// <summary>What came after that change. Cheap: call it when <see cref="BackendWire.ChangeHeader"/> rises, and every minute or so.</summary>
    Task<InventoryChanges> GetChanges(long after);

    /// <summary>Applies all of the batch or, when one part is impossible (a balance below 0, an item not owned), nothing.</summary>
    [DevelopersOnly] Task Update(InventoryBatch batch);
}

/// <summary>Named texts kept for each player.</summary>
public interface IHostedStatistics
{
    /// <summary>A player's statistics: domain "client", access "public", object type "player". Private ones are the game server's and refused here.</summary>
    Task<Dictionary<string, string>> GetStatistics(string domain, string access, string objectType, long playerId);

    /// <summary>Adds or replaces some of the caller's own public statistics.</summary>
    Task SetStatistics(string access, Dictionary<string, string> values);
}

/// <summary>The configuration documents that hold for the caller: defaults, and variants of the tests that the player takes part in.</summary>
public interface IHostedDocuments
{
    Task<List<DocumentEntry>> GetManifest();
}

/// <summary>The content catalogue. It stays as it is while the server runs, so a client may keep what it has read.</summary>
public interface IHostedContent
{
    /// <summary>The content ids that match "t:" with type names ("t:items.Rod items.Reel") or "id:" with one id, in the catalogue's order.</summary>
    Task<List<string>> Find(string query);

    /// <summary>The contents with these ids, in their order, at most 50 at a time. Unknown ids are left out.</summary>
    Task<List<ContentEntry>> GetContents(List<string> ids);
}

/// <summary>Stores with their listings, and buying from them.</summary>
public interface IHostedCommerce
{
    /// <summary>The configured stores ("stores.LureStore"), in their order.</summary>
    Task<List<string>> GetStores();

    Task<StoreView> GetStore(string storeId);

    /// <summary>Pays the listing's price and hands over what it gives: both or neither. 1000 when the balance is too low, 1008 when it isn't on sale.</summary>
    Task Purchase(string storeId, string listingSymbol);
}

/// <summary>Boards of scores, the highest first. The first rank is 1; of equal scores the earlier one stands higher.</summary>
public interface IHostedLeaderboards
{
    /// <summary>Up to <paramref name="max"/> entries from a position on; 0, 1 and everything below mean the first. 404 for an unknown board.</summary>
    Task<List<RankEntry>> GetPage(string boardId, int from, int max);

    /// <summary>One player's entry; 404 when the player isn't on the board.</summary>
    Task<RankEntry> GetEntry(string boardId, long playerId);

    [DevelopersOnly] Task SetScore(string boardId, double score, List<RankStat> stats);
}

/// <summary>Whether the backend can be reached, and what time it is there.</summary>
public interface IHostedStatus
{
    /// <summary>UTC, in ticks.</summary>
    [WithoutToken] Task<long> GetTime();
}
