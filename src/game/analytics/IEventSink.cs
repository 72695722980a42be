namespace Kestro.Runtime.Analytics;

/// <summary>Where all that the game counts ends up. Both calls come in the middle of a frame: what takes time is done beside it.</summary>
public interface IEventSink
{
    /// <summary>Nothing leaves the player's computer. Only then may the question of consent come with its answer.</summary>
    bool StaysHere { get; }

    void Take(AnalyticsEventData news);

    /// <summary>The player doesn't want it any more: nothing that was taken is kept.</summary>
    void Forget();
}
