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
