using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>
/// The one way out for what the game counts. It is open while the feature is on, a player has logged in and has agreed. What comes earlier is gone for good, and
/// so is what the sink can't take: the game goes on.
/// </summary>
public sealed class EventGate(IEventSink sink, SessionData session, ToggleableSystem features, GameLoop game)
{
    /// <summary>The player's own word. Taking it back holds at once, for what was counted before, too.</summary>
    public bool HasConsent
    {
        get => game.Store.Get(PlayerPrefsIdFinder.STATISTICS_ALLOWED_KEY, 0) == 1;
        set
        {
            bool isNews = value != HasConsent;
            game.Store.Set(PlayerPrefsIdFinder.STATISTICS_ALLOWED_KEY, value ? 1 : 0);
            if (!value) game.Store.Delete(PlayerPrefsIdFinder.GAMEPLAY_DURATION_KEY);
            game.Store.Save();
            if (!value) sink.Forget();
            else if (isNews) Agreed?.Invoke();
        }
    }

    /// <summary>The player lets the game count from now on.</summary>
    public event Action? Agreed;

    /// <summary>Without it there is nothing to agree to.</summary>
    public bool IsCounting => features.GetFeature(FeatureType.Analytics);

    /// <inheritdoc cref="IEventSink.StaysHere"/>
    public bool StaysHere => sink.StaysHere;

    public bool IsOpen => HasConsent && session.HasFinishedLogin && IsCounting;

    /// <summary>False if it hasn't passed.</summary>
    public bool Send(AnalyticsEventData news)
    {
        if (!IsOpen) return false;
        try
        {
            sink.Take(news);
            return true;
        }
        catch (Exception failure)
        {
            game.Log.Warn($"{news.Name} isn't counted: {failure.Message}");
            return false;
        }
    }
}
