using Kestro.Runtime.Player;

namespace Kestro.Runtime.Analytics;

/// <summary>Counts what players do, and says to which test group this one belongs.</summary>
public interface IAnalytics
{
    /// <summary>Ends when the service is there. The test group may follow later (<see cref="SessionData.IsABTestCheckDone"/>).</summary>
    Task Initialize(string userId);
}

/// <summary>Without a collector there is nobody to send anything to, and no test to wait for.</summary>
public sealed class KestroAnalytics(SessionData session) : IAnalytics
{
    public Task Initialize(string userId)
    {
        session.IsABTestCheckDone = true;
        return Task.CompletedTask;
    }
}
