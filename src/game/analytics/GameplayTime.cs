using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>How long the player has played for a new level, over all sessions that are counted. Looking away, and what the game sleeps through, isn't playing.</summary>
public sealed class GameplayTime(GameLoop game, EventGate gate)
{
    const string Key = PlayerPrefsIdFinder.GAMEPLAY_DURATION_KEY;

    double since;
    bool isPlaying;

    /// <summary>From now on he plays.</summary>
    public void Begin() => (isPlaying, since) = (true, game.Clock.RealSeconds);

    public void End()
    {
        Keep();
        isPlaying = false;
    }

    /// <summary>What he has played by now is safe.</summary>
    public void Keep()
    {
        if (!isPlaying) return;
        int seconds = (int)(game.Clock.RealSeconds - since);
        since += seconds;
        if (gate.IsOpen) game.Store.Set(Key, game.Store.Get(Key, 0) + seconds);
    }

    /// <summary>All of it, in seconds: the next level begins at 0.</summary>
    public int Take()
    {
        Keep();
        int seconds = game.Store.Get(Key, 0);
        game.Store.Delete(Key);
        return seconds;
    }
}
