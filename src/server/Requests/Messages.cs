namespace Kestro.Server.Requests;

/// <summary>An HTTP request, as far as it matters here.</summary>
sealed record ServerRequest(string Method, string Host, string Path, byte[] Body)
{
    /// <summary>No honest request comes near this many bytes.</summary>
    public const int LongestBody = 300_000;

    /// <summary>It had a longer body, which was left unread.</summary>
    public bool IsTooLong;

    public string? Token;
    public string? Id;

    /// <summary>Only asks what it was answered when it was carried out.</summary>
    public bool IsAnswerOnly;

    /// <summary>The token of another account of the caller.</summary>
    public string? FormerAccount;

    /// <summary>The last part of the path.</summary>
    public string Route => Path[(Path.LastIndexOf('/') + 1)..];
}

/// <summary>An HTTP answer with a JSON body.</summary>
sealed record ServerAnswer(int Status, byte[] Body)
{
    /// <summary>The number of the caller's latest change; null without a caller.</summary>
    public long? Change;
}
