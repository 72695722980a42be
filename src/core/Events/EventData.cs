namespace Kestro.Core;

/// <summary>A payload with names: it can turn itself into an event's entries and read itself back from them.</summary>
public interface IEventDataType
{
    /// <summary>Fills the record from an event's entries, by position.</summary>
    void ParseEventData(EventData data);

    /// <summary>A new array with the record's values in the same positions.</summary>
    object?[] ToObjectArray();
}

/// <summary>What a listener receives: the event's entries by position, and the typed record if it was sent as one.</summary>
public sealed class EventData
{
    readonly object?[] parameters;
    IEventDataType? record;

    public EventData(object?[] parameters) => this.parameters = parameters;

    public EventData(IEventDataType record)
    {
        this.record = record;
        parameters = record.ToObjectArray();
    }

    public object?[] GetParams() => parameters;

    /// <summary>Whether there is an entry of this type. Nothing is converted: an enum or a smaller number isn't an int.</summary>
    public bool HasParam<T>(int index) => index >= 0 && index < parameters.Length && parameters[index] is T;

    /// <summary>The entry, or the type's default if there is none of this type.</summary>
    public T? GetParam<T>(int index) => HasParam<T>(index) ? (T)parameters[index]! : default;

    public T GetParam<T>(int index, T defaultValue) => HasParam<T>(index) ? (T)parameters[index]! : defaultValue;

    /// <summary>
    /// The event's typed record: the one that was sent, or one read from the entries, which then stays the same. Throws for a type that can't be made
    /// without its values; such records are only ever sent.
    /// </summary>
    public T ParseData<T>() where T : class, IEventDataType
    {
        if (record is T sent) return sent;
        var parsed = Activator.CreateInstance<T>();
        record = parsed;
        parsed.ParseEventData(this);
        return parsed;
    }
}
