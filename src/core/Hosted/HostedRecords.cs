using System.Text.Json;

namespace Kestro.Core;

/// <summary>The kinds of outside identity that an account can hold.</summary>
public enum AuthThirdParty
{
    Facebook = 0,
    FacebookLimited = 1,
    Apple = 2,
    Google = 3,
    GameCenter = 4,
    GameCenterLimited = 5,
    Steam = 6,
    GoogleGamesServices = 7,
}

/// <summary>The key to an account; it stays good until the account is deleted.</summary>
public sealed class AccountToken
{
    public string Token = "";
    public long PlayerId;
}

/// <summary>A service of others that knows who a player is, and speaks OpenID Connect.</summary>
/// <param name="Kind">the button that leads to it</param>
/// <param name="Address">who it says it is; its description lies below</param>
/// <param name="ClientId">what it calls this game</param>
public sealed record IdentityService(AuthThirdParty Kind, Uri Address, string ClientId)
{
    /// <summary>On the way to anywhere but this computer, everybody could read and change what is said.</summary>
    public static bool IsSafe(Uri address) => address.Scheme == Uri.UriSchemeHttps || address is { Scheme: "http", IsLoopback: true };

    /// <summary>Those that the settings name, the same for the game and its server: one for the button "Account", one for "Games service".</summary>
    public static IReadOnlyList<IdentityService> Read(Func<string, string?> setting)
    {
        return [.. From(AuthThirdParty.Google, "KESTRO_ACCOUNT"), .. From(AuthThirdParty.GoogleGamesServices, "KESTRO_GAMES")];

        IEnumerable<IdentityService> From(AuthThirdParty kind, string name)
        {
            string address = setting($"{name}_ADDRESS") ?? "", client = setting($"{name}_CLIENT") ?? "";
            if (address == "" && client == "") return [];
            return client != "" && Uri.TryCreate(address, UriKind.Absolute, out var uri) && IsSafe(uri)
                ? [new(kind, uri, client)]
                : throw new ArgumentException($"Signing in needs both {name}_ADDRESS, which begins with https, and {name}_CLIENT.");
        }
    }
}

/// <summary>The beginning of a sign-in with a service of others: where the player is sent, and with what.</summary>
public sealed class SignInTicket
{
    /// <summary>Stays in the game: only who has begun a sign-in can end it.</summary>
    public string Secret = "";

    /// <summary>The service puts it into its token, which so counts for this ticket alone.</summary>
    public string Nonce = "";
    public string ClientId = "";

    /// <summary>The page on which the player signs in, and where the game then gets the token.</summary>
    public string AuthorizationAddress = "", TokenAddress = "";

    /// <summary>What proves to the backend who the player is.</summary>
    public string CredentialWith(string token) => $"{Secret} {token}";
}

/// <summary>An account as its owner sees it.</summary>
public sealed class AccountRecord
{
    public long Id;

    /// <summary>Names of <see cref="AuthThirdParty"/> values.</summary>
    public List<string> Identities = [];
}

/// <summary>One owned copy of an item.</summary>
public sealed class OwnedItem
{
    /// <summary>"items." + type + "." + id; the content type is all but the last part.</summary>
    public string ContentId = "";
    public long InstanceId;
    public Dictionary<string, string> Properties = [];

    /// <summary>The catalogue no longer offers this content.</summary>
    public bool Deprecated;
}

/// <summary>What has happened to an inventory since a given change.</summary>
public sealed class InventoryChanges
{
    /// <summary>The latest change's number: what to ask with next time. Equal to the one asked with when nothing has changed.</summary>
    public long Latest;

    /// <summary>The items that have come since and are still owned.</summary>
    public List<OwnedItem> Added = [];
}

/// <summary>Changes to an inventory that happen together.</summary>
public sealed class InventoryBatch
{
    public List<ItemAddition> Add = [];
    public List<ItemPropertyChange> Change = [];
    public List<ItemDeletion> Delete = [];
    public List<CurrencyChange> Currencies = [];
}

public sealed class ItemAddition
{
    public string ContentId = "";
    public Dictionary<string, string> Properties = [];
}

/// <summary>New values for some of an owned copy's properties; the others stay.</summary>
public sealed class ItemPropertyChange
{
    public string ContentId = "";
    public long InstanceId;
    public Dictionary<string, string> Properties = [];
}

public sealed class ItemDeletion
{
    public string ContentId = "";
    public long InstanceId;
}

public sealed class CurrencyChange
{
    public string CurrencyId = "";

    /// <summary>Added to the balance; below 0 it is taken.</summary>
    public long Amount;
}

/// <summary>Where one version of a configuration document lies. With neither trial nor cohort it is the default one.</summary>
public sealed class DocumentEntry
{
    /// <summary>The document's name, as in "GlobalConfigs".</summary>
    public string @ref = "";

    /// <summary>Its address without the scheme; a plain GET with no token answers the text.</summary>
    public string uri = "";
    public string trial = "";
    public string cohort = "";
}

/// <summary>One record of the content catalogue.</summary>
public sealed class ContentEntry
{
    public string Id = "";

    /// <summary>The record itself; its class follows from the id's content type.</summary>
    public JsonElement Body;
}

/// <summary>A store as a player sees it now.</summary>
public sealed class StoreView
{
    public string StoreId = "";
    public List<StoreListing> Listings = [];
}

/// <summary>Something on sale for one price. What can be paid in two currencies has two listings, "KEY-SC" and "KEY-HC".</summary>
public sealed class StoreListing
{
    public string Symbol = "";
    public bool Active = true;

    /// <summary>End of the sale: UTC ticks, or 0 when it has none.</summary>
    public long EndTime;

    /// <summary>Texts for the shop screens, such as "StoreImage" or "Priority".</summary>
    public Dictionary<string, string> ClientData = [];
    public StoreOffer Offer = new();
}

/// <summary>What a listing gives and what it costs.</summary>
public sealed class StoreOffer
{
    public List<string> Titles = [];
    public List<string> Descriptions = [];
    public List<CurrencyAmount> ObtainCurrencies = [];

    /// <summary>Content ids.</summary>
    public List<string> ObtainItems = [];
    public CurrencyAmount Price = new();
}

public sealed class CurrencyAmount
{
    /// <summary>"currency.Soft" and the like.</summary>
    public string Symbol = "";
    public int Amount;
}

/// <summary>A row of a leaderboard.</summary>
public sealed class RankEntry
{
    public long PlayerId;
    public long Rank;
    public double Score;
    public List<RankStat> Stats = [];
}

/// <summary>A text beside a score; "Name" is the player's name.</summary>
public sealed class RankStat
{
    public string Name = "";
    public string Value = "";
}
