using Kestro.Core;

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

    /// <summary>Somebody has signed in with an identity that is new to the game.</summary>
    public void LogCompletedRegistrationEvent(string registrationMethod, long playerId) { }
}

/// <summary>Advertisements, and the consent that they need.</summary>
public sealed class AdsController
{
    public Task Initialize() => Task.CompletedTask;

    /// <summary>There is one to be watched for a reward.</summary>
    public bool IsActive(AdsPlacementType placement) => false;

    /// <summary>Minutes that one takes off a gear box's timer.</summary>
    public int GetLootboxSpeedUpTime() => 30;

    /// <param name="onEnd">true: it was watched, and has earned the reward</param>
    public void ShowVideoAd(AdsPlacementType placement, Action<bool> onEnd) => onEnd(false);

    /// <summary>The same to wait for: false if it wasn't watched to its end.</summary>
    public Task<bool> WatchVideoAd(AdsPlacementType placement)
    {
        var watched = new TaskCompletionSource<bool>();
        ShowVideoAd(placement, watched.SetResult);
        return watched.Task;
    }

    /// <summary>Between two trips. Answers at once.</summary>
    public void ShowInterstitialAds() { }
}
