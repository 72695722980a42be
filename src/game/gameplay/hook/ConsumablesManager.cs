/*
 * Turns the bag packed for a match into effects, driven by events. Setting the bag fills the
 * pending list; a use event takes the items made for that usage off it, dispatches their effects
 * at once and queues their notices. Begin has to run before the first bag is set, or that bag goes
 * unheard, and Ended takes the same four listeners off again.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>The consumables that the player took along. Each takes effect once, when the phase begins for which it is made, and is shown as it does.</summary>
public sealed class ConsumablesManager(IEventSystem events, ConsumablesNotificationViewController notification) : Owner, IBegins
{
    /// <summary>
    /// Items with an effect that are still unspent; a clear empties this but leaves
    /// SelectedConsumables as it was.
    /// </summary>
    readonly List<Consumable> pending = [];
    Job? notifying;

    void IBegins.Begin()
    {
        events.AddListener(EventType.OnConsumablesSet, SetBag);
        events.AddListener(EventType.OnConsumablesClear, Clear);
        events.AddListener(EventType.OnConsumablesUse, Use);
        events.AddListener(EventType.OnBufferActivated, ShowBuffer);
    }

    /// <summary>The whole bag, those without an effect under water too.</summary>
    public IReadOnlyList<Consumable> SelectedConsumables { get; private set; } = [];

    /// <summary>
    /// Null keeps a type out of the pending list, so Use can take the value unchecked.
    /// </summary>
    static EventType? EffectOf(ConsumableType type) => type switch
    {
        ConsumableType.Shield => EventType.OnShieldConsumableUsed,
        ConsumableType.SpeedUp => EventType.OnFishingDistanceConsumableUsed,
        ConsumableType.DoubleXP => EventType.OnDoubleXPConsumableUsed,
        _ => null,
    };

    void SetBag(EventData data)
    {
        SelectedConsumables = [.. data.GetParam<List<ConsumableViewData>>(0, []).Select(item => item.Consumable)];
        pending.Clear();
        pending.AddRange(SelectedConsumables.Where(consumable => EffectOf(consumable.Type) != null));
    }

    void Clear(EventData data) => pending.Clear();

    void Use(EventData data)
    {
        var usage = data.GetParam<ConsumableUsage>(0);
        var used = pending.FindAll(consumable => consumable.Usage == usage);
        if (used.Count == 0) return;
        // Off the list before any effect goes out, so that a repeated use event finds nothing left
        // to spend.
        pending.RemoveAll(used.Contains);
        foreach (var consumable in used) events.Dispatch(EffectOf(consumable.Type)!.Value, consumable.Value);
        // Held in a local, because the field is about to take the new job, which must wait for the
        // earlier batch and not for itself.
        var before = notifying;
        notifying = Run(async () =>
        {
            if (before != null) await before.Done;
            foreach (var consumable in used) await notification.Notify(consumable);
        });
    }

    void ShowBuffer(EventData data) => notification.OnBufferActivated(data.GetParam<bool>(0));

    protected override void Ended()
    {
        events.RemoveListener(EventType.OnConsumablesSet, SetBag);
        events.RemoveListener(EventType.OnConsumablesClear, Clear);
        events.RemoveListener(EventType.OnConsumablesUse, Use);
        events.RemoveListener(EventType.OnBufferActivated, ShowBuffer);
    }
}
