using System.Text.Json;
using Kestro.Core;
using Kestro.Server.State;
using Kestro.Server.World;

namespace Kestro.Server.Requests;

/// <summary>An HTTP request, as far as it matters here.</summary>
sealed record ServerRequest(string Method, string Host, string Path, byte[] Body)
{
    /// <summary>No honest request comes near this many bytes.</summary>
    public const int LongestBody = 300_000;

    /// <summary>It had a longer body, which was left unread.</summary>
    public bool IsTooLong;

    public string? Token;

    /// <summary>What follows the path, from its question mark on.</summary>
    public string Query = "";

    /// <summary>What an administrator's request is about.</summary>
    public string? Scope;

    public string? Id;

    /// <summary>Only asks what it was answered when it was carried out.</summary>
    public bool IsAnswerOnly;

    /// <summary>Whose token it was the last time, if that is known: what is kept of him comes with the first question to the database.</summary>
    public long? Player;

    /// <summary>What was kept of him after an earlier request, if it is remembered. It isn't changed.</summary>
    public Kept? Kept;

    /// <summary>The token of another account of the caller.</summary>
    public string? FormerAccount;

    /// <summary>As it came, whichever way.</summary>
    /// <param name="body">null if it was too long</param>
    public static ServerRequest Of(string method, string host, string path, string? query, byte[]? body, Func<string, string?> header)
    {
        const string scheme = BackendWire.TokenScheme + " ";
        return new(method, host, path, body ?? [])
        {
            IsTooLong = body == null,
            Token = header("Authorization") is { } authorization && authorization.StartsWith(scheme, StringComparison.Ordinal) ? authorization[scheme.Length..] : null,
            Query = query ?? "",
            Scope = header(BackendWire.ScopeHeader),
            Id = header(BackendWire.RequestIdHeader),
            IsAnswerOnly = header(BackendWire.AnswerOnlyHeader) != null,
            FormerAccount = header(BackendWire.FormerAccountHeader),
        };
    }

    /// <summary>Whether it needs those who know who somebody is outside of the game.</summary>
    public bool IsAboutIdentities =>
        Route is nameof(IHostedAccounts.BeginSignIn) or nameof(IHostedAccounts.IsIdentityFree) or nameof(IHostedAccounts.AttachIdentity) or nameof(IHostedAccounts.LogIn);

    /// <summary>Whether it asks for a new key to an account, which stays for good.</summary>
    public bool LeavesToken => Route is nameof(IHostedAccounts.Create) or nameof(IHostedAccounts.LogIn);

    /// <summary>Whether it tells how a match has ended, which a player has to play first.</summary>
    public bool EndsMatch => Route.StartsWith(nameof(TripRoutes.FinishFishing), StringComparison.Ordinal);

    /// <summary>The last part of the path.</summary>
    public string Route => Path[(Path.LastIndexOf('/') + 1)..];
}

/// <summary>An HTTP answer with a JSON body.</summary>
sealed record ServerAnswer(int Status, byte[] Body)
{
    /// <summary>Where a lost connection can't be shown as one: the game asks again.</summary>
    public static readonly ServerAnswer None = new(504, JsonSerializer.SerializeToUtf8Bytes(new Refusal { StatusCode = ResponseStatusType.Client_Timeout }, WireJson.Options));

    /// <summary>Whom it was given; null if he isn't known.</summary>
    public long? Player;

    /// <summary>The number of the caller's latest change; null without a caller.</summary>
    public long? Change;

    /// <summary>The same before this request.</summary>
    public long? FormerChange;

    /// <summary>What is kept of the caller from now on; null if it wasn't read.</summary>
    public Kept? Kept;
}
