using System.Runtime.ExceptionServices;

namespace Kestro.Core;

/// <summary>Hears an event. Two handlers are equal when they are the same method of the same object, so a fresh one can take an old one back.</summary>
public delegate void ListenerHandler(EventData data);

public enum EventPriority
{
    Normal = 0,

    /// <summary>Called before all others.</summary>
    High = 1,
}

/// <summary>How the parts of the game tell each other what has happened, at once and on the caller's thread.</summary>
public interface IEventSystem
{
    /// <summary>A handler added twice is called twice. During a dispatch of the same type it waits for the next one.</summary>
    void AddListener(EventType type, ListenerHandler listener, EventPriority priority = EventPriority.Normal);

    /// <summary>Takes one registration back; a dispatch that is under way passes it over.</summary>
    void RemoveListener(EventType type, ListenerHandler listener);

    void RemoveAllListeners();

    /// <summary>Calls the listeners of a type. What the entries mean stands beside the <see cref="EventType"/>; listeners read them with exactly that type.</summary>
    void Dispatch(EventType type, params object?[] parameters);

    /// <summary>Sends a typed record, or any other value as the only entry. Costs nothing while nobody listens, so it may go out every frame.</summary>
    void Dispatch<T>(EventType type, T payload);
}

/// <summary>
/// The bus. Listeners may come and go while it speaks, and one that throws doesn't silence the others: its exception reaches the dispatcher after
/// everyone has been called.
/// </summary>
public sealed class EventSystem : IEventSystem
{
    sealed class Registration(ListenerHandler handler, EventPriority priority)
    {
        public readonly ListenerHandler Handler = handler;
        public readonly EventPriority Priority = priority;
        public bool Removed;
    }

    // The arrays are replaced, never changed: a dispatch walks the one it found.
    readonly Dictionary<EventType, Registration[]> listeners = [];

    public void AddListener(EventType type, ListenerHandler listener, EventPriority priority = EventPriority.Normal)
    {
        var before = listeners.GetValueOrDefault(type, []);
        int place = Array.FindIndex(before, other => other.Priority < priority);
        listeners[type] = [.. before[..(place < 0 ? before.Length : place)], new(listener, priority), .. place < 0 ? [] : before[place..]];
    }

    public void RemoveListener(EventType type, ListenerHandler listener)
    {
        if (!listeners.TryGetValue(type, out var before) || Array.Find(before, other => other.Handler == listener) is not { } removed) return;
        removed.Removed = true;
        if (before.Length == 1) listeners.Remove(type);
        else listeners[type] = [.. before.Where(other => other != removed)];
    }

    public void RemoveAllListeners()
    {
        foreach (var registration in listeners.Values.SelectMany(registrations => registrations)) registration.Removed = true;
        listeners.Clear();
    }

    public void Dispatch(EventType type, params object?[] parameters)
    {
        if (listeners.TryGetValue(type, out var registrations)) Call(registrations, parameters, null);
    }

    public void Dispatch<T>(EventType type, T payload)
    {
        if (payload is IEventDataType) Util.DebugLog($"[EventSystem]: Dispatched  -> {type}");
        if (!listeners.TryGetValue(type, out var registrations)) return;
        if (payload is IEventDataType record) Call(registrations, null, record);
        else Call(registrations, [payload], null);
    }

    static void Call(Registration[] registrations, object?[]? parameters, IEventDataType? record)
    {
        List<Exception>? failures = null;
        foreach (var registration in registrations)
        {
            if (registration.Removed) continue;
            try
            {
                registration.Handler(record is null ? new(parameters ?? []) : new(record));
            }
            catch (Exception failure)
            {
                (failures ??= []).Add(failure);
            }
        }
        if (failures is [var only]) ExceptionDispatchInfo.Throw(only);
        if (failures is not null) throw new AggregateException(failures);
    }
}
