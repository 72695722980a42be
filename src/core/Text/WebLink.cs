namespace Kestro.Core;

/// <summary>Links that come from outside. Opening one hands it to the system, so only addresses of the web pass.</summary>
public static class WebLink
{
    /// <summary>Null unless the text is a whole http or https address.</summary>
    public static Uri? Parse(string? text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var link) && (link.Scheme == Uri.UriSchemeHttps || link.Scheme == Uri.UriSchemeHttp) ? link : null;
}
