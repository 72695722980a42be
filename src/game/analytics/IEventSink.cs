namespace Kestro.Runtime.Analytics;

/// <summary>Where all that the game counts ends up. Both calls come in the middle of a frame: what takes time is done beside it.</summary>
public interface IEventSink
{
    /// <param name="channel">for whom it is: <see cref="Channel"/></param>
    void Take(string channel, AnalyticsEventData news);

    /// <summary>The player doesn't want it any more: nothing that was taken is kept.</summary>
    void Forget();
}

/// <summary>The readers of an event. Each line names its own, so that nothing is counted twice.</summary>
public static class Channel
{
    /// <summary>What players do.</summary>
    public const string Game = "game";
    /// <summary>Where players come from.</summary>
    public const string Attribution = "attribution";
    public const string Social = "social";
}
