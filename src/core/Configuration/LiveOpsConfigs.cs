namespace Kestro.Core;

/// <summary>The account at the live-ops backend that the developer tools work on. Its values are settings of each deployment.</summary>
public sealed class LiveOpsConfigs
{
    /// <summary>The customer's id.</summary>
    public string CID = "";
    public string RestApiBaseUrl = "";
    public List<Realm> Realms = [];
}

/// <summary>One separate world of players: development, staging, production and so on.</summary>
public sealed class Realm
{
    public string Id = "";
    public string Name = "";
}
