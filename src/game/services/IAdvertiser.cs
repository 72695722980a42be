using Kestro.Core;

namespace Kestro.Runtime.Services;

/// <summary>
/// An advertisement service. The game comes without one: who has an account with such a service writes this class for it and hands it over in
/// <see cref="AppSettings.Advertiser"/>. A server elsewhere asks the service about receipts by itself.
/// </summary>
public interface IAdvertiser
{
    /// <summary>By which those who count its earnings know the service.</summary>
    string Name { get; }

    /// <summary>Before anything else, once in a start: also the place to ask for consent.</summary>
    Task Initialize();

    bool HasVideo(string placementId);

    /// <summary>The service shows no more of them to this player for now.</summary>
    bool IsCapped(string placementId);

    /// <summary>Covers the game with a video. The receipt if the player has watched it to its end, else null.</summary>
    Task<string?> ShowVideo(string placementId, long playerId);

    /// <summary>What a receipt is good for; null if it isn't one. The embedded server asks this, from any thread.</summary>
    AdReceipt? Check(string receipt);

    /// <summary>An advertisement was seen: the service's own JSON text about it and what it has earned. In the middle of a frame.</summary>
    event Action<string>? ImpressionSeen { add { } remove { } }

    void LoadInterstitial(string placementId);

    void ShowInterstitial(string placementId);
}
