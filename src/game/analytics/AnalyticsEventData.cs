namespace Kestro.Runtime.Analytics;

/// <summary>Something worth counting: its name, and what there is to say about it, in a fixed order.</summary>
public sealed class AnalyticsEventData(string name, IEnumerable<KeyValuePair<string, object?>>? parameters = null)
{
    public string Name => name;
    public OrderedDictionary<string, object?> Parameters { get; } = new(parameters ?? []);

    public object? this[string key] { set => Parameters[key] = value; }

    /// <summary>Throws for a key that is there already.</summary>
    public AnalyticsEventData AddSuperProperties(IEnumerable<KeyValuePair<string, object?>> more)
    {
        foreach (var (key, value) in more) Parameters.Add(key, value);
        return this;
    }
}
