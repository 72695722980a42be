using Kestro.Core;
using Kestro.Ui;

namespace Kestro.Runtime.Services;

/// <summary>Where texts and pictures come from beside those that are shipped. Without a content server those serve alone.</summary>
public sealed record ContentServer
{
    const int LargestFile = 20 << 20;

    /// <summary>The sheet that is shipped.</summary>
    public string BuiltInTerms { get; init; } = Path.Combine(Assets.FolderAbove("content"), "terms.csv");

    /// <summary>The content server's base address, always with a slash at its end; empty for none.</summary>
    public string Url { get; init => field = Base(value); } = Base(Environment.GetEnvironmentVariable("KESTRO_CONTENT"));

    /// <summary>
    /// The way there. It is none of the backend's, which may live in this process. Screens wait for their pictures, so a silent server is soon given up, and so is
    /// one that never ends.
    /// </summary>
    public HttpClient Http { get; init; } = new() { Timeout = TimeSpan.FromSeconds(10), MaxResponseContentBufferSize = LargestFile };

    /// <summary>The newest sheet of terms; empty for none.</summary>
    public string DymanicLocalizationLink => Url == "" ? "" : Url + "localization_lite.csv";

    /// <summary>A wrong setting costs the newest texts and pictures, not the game.</summary>
    static string Base(string? address)
    {
        if (string.IsNullOrEmpty(address)) return "";
        if (WebLink.Parse(address) is { } link) return link.AbsoluteUri.TrimEnd('/') + "/";
        Util.DebugLogError($"'{address}' isn't the address of a content server: what is shipped serves alone.");
        return "";
    }
}
