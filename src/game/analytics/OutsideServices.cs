namespace Kestro.Runtime.Analytics;

// What phones bring along and a desktop lacks. Each has its place in the game and nobody behind it.

/// <summary>Messages that the makers send to a device.</summary>
public sealed class KestroMessaging
{
    public Task Initialize() => Task.CompletedTask;
}

/// <summary>Tells a social network what its players do here.</summary>
public sealed class SocialEventsManager
{
    public Task Initialize() => Task.CompletedTask;
}

/// <summary>Advertisements, and the consent that they need.</summary>
public sealed class AdsController
{
    public Task Initialize() => Task.CompletedTask;

    /// <summary>Whether an advertisement can pay for something here.</summary>
    public bool IsActive(Core.AdsPlacementType placement) => false;

    /// <summary>False if it wasn't watched to its end.</summary>
    public Task<bool> ShowVideoAd(Core.AdsPlacementType placement) => Task.FromResult(false);

    /// <summary>Between two trips. Answers at once.</summary>
    public void ShowInterstitialAds() { }
}
