namespace Kestro.Runtime.Analytics;

/// <summary>The readers of an event. Each line names its own, so that nothing is counted twice.</summary>
public enum Channel
{
    /// <summary>What players do.</summary>
    Game,
    /// <summary>What is true of this player from now on.</summary>
    Player,
    /// <summary>What players earn, pay and own.</summary>
    Economy,
    /// <summary>Where players come from.</summary>
    Attribution,
    Social,
}

/// <summary>Something worth counting: its name, and what there is to say about it, in a fixed order.</summary>
public sealed class AnalyticsEventData(string name, IEnumerable<KeyValuePair<string, object?>>? parameters = null)
{
    public string Name => name;
    public Channel Channel { get; init; }
    public OrderedDictionary<string, object?> Parameters { get; } = new(parameters ?? []);

    public object? this[string key] { set => Parameters[key] = value; }

    /// <summary>Throws for a key that is there already.</summary>
    public AnalyticsEventData AddSuperProperties(IEnumerable<KeyValuePair<string, object?>> more)
    {
        foreach (var (key, value) in more) Parameters.Add(key, value);
        return this;
    }
}
