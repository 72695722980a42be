using Autofac;
using Kestro.Core;
using Kestro.Ui;

namespace Kestro.Runtime.Services;

/// <summary>How a game is started.</summary>
public sealed record AppSettings
{
    /// <summary>A backend elsewhere; without one the game brings its own.</summary>
    public Uri? Server { get; init; }

    /// <summary>What designers have written, for the game's own backend.</summary>
    public string Content { get; init; } = Assets.FolderAbove("content");

    /// <summary>Played by a script: the game's own backend lives on the game's clock and answers in the same frame.</summary>
    public bool IsScripted { get; init; }

    /// <summary>The script is about the first lessons: its new players begin with them, as everybody else does. In other scripts they count as through them.</summary>
    public bool IsAboutLessons { get; init; }

    /// <summary>Where a newer version is to be had, and where players rate the game.</summary>
    public string StorePage { get; init; } = Environment.GetEnvironmentVariable("KESTRO_STORE_PAGE") ?? "";

    /// <summary>Where players write to, and what they can read on the web. The settings show only what there is.</summary>
    public string SupportMail { get; init; } = Environment.GetEnvironmentVariable("KESTRO_SUPPORT_MAIL") ?? "";
    public string TermsPage { get; init; } = Environment.GetEnvironmentVariable("KESTRO_TERMS_PAGE") ?? "";
    public string PrivacyPage { get; init; } = Environment.GetEnvironmentVariable("KESTRO_PRIVACY_PAGE") ?? "";

    /// <summary>False: nothing is counted, and nobody is asked whether it may be.</summary>
    public bool HasStatistics { get; init; } = Environment.GetEnvironmentVariable("KESTRO_STATISTICS") != "off";

    /// <summary>Services of others that know who the player is. Each is an address and what it calls this game.</summary>
    public IReadOnlyList<IdentityService> SignIns { get; init; } = IdentityService.Read(Environment.GetEnvironmentVariable);

    /// <summary>A folder that can say who the player is, in the place of sign-in services; empty for none.</summary>
    public string SignInFolder { get; init; } = Environment.GetEnvironmentVariable("KESTRO_SIGN_IN_FOLDER") ?? "";

    /// <summary>The game's own backend lets its player do what only developers may. What players get never says so.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>Has videos that players can watch for a reward. Without one the game offers none.</summary>
    public IAdvertiser? Advertiser { get; init; }

    /// <summary>The platform that the game takes itself to be on; null for the real one.</summary>
    public Core.Platform? Platform { get; init; }

    /// <summary>Puts other parts in the place of the game's own, for scripts and tests.</summary>
    public Action<ContainerBuilder>? Replace { get; init; }

    /// <summary>From the command line: <c>--server=https://...</c>, else from the variable KESTRO_SERVER.</summary>
    public static AppSettings Read(string[] arguments)
    {
        const string option = "--server=";
        var settings = new AppSettings();
        string? address = arguments.FirstOrDefault(argument => argument.StartsWith(option))?[option.Length..] ?? Environment.GetEnvironmentVariable("KESTRO_SERVER");
        if (string.IsNullOrEmpty(address)) return settings;
        return Uri.TryCreate(address, UriKind.Absolute, out var server) && server.Scheme is "http" or "https"
            ? settings with { Server = server }
            : throw new ArgumentException($"'{address}' isn't the address of a server: it begins with http or https.");
    }
}
