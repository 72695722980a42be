/*
 * Keeps the player's analytics profile current by comparing the facts of now with those last told.
 * Until `Arrive` has run, and while the gate is closed, `Tell` yields nothing. After that it
 * gathers `Properties` and `Purse`, and `TakeNews` lets through what differs from `told`. When the
 * gate reports agreement `told` is emptied, so the next update tells everything. Level-ups skip
 * this comparison.
 */
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Analytics;

/// <summary>What is true of the player now. It is told when he arrives, and then only what has changed.</summary>
public sealed class PlayerEvents(Moment now, FishingData match, GameplayTime played, ZKServerTime time, EventGate gate) : IEventCatalogue, IBegins
{
    const string ToImplement = "to implement";

    /// <summary>
    /// Holds the names of both `Properties` and `Purse`, so no name may occur in both: one would
    /// hide or falsely change the other.
    /// </summary>
    readonly Dictionary<string, object?> told = [];
    bool hasArrived;

    public IReadOnlyDictionary<EventType, Count> Events => new Dictionary<EventType, Count>
    {
        [EventType.GameFullLoadComplete] = _ => Arrive(),
        [EventType.Player_UpdateData] = _ => Tell(),
        [EventType.OnPlayerLevelUp] = news => Rise(news.GetParam<int>(0), news),
    };

    /// <summary>Who has only just agreed is new.</summary>
    void IBegins.Begin() => gate.Agreed += told.Clear;

    IEnumerable<AnalyticsEventData> Arrive()
    {
        // Set before the events of `Tell` are read, because its first check would otherwise end
        // it.
        hasArrived = true;
        return Tell();
    }

    IEnumerable<AnalyticsEventData> Tell()
    {
        // Leaving before `TakeNews` matters: nothing is marked as told while it can't be sent.
        if (!hasArrived || !gate.IsOpen) yield break;
        played.Keep(); // a power cut shall take little of it along
        if (TakeNews(Properties()) is { Count: > 0 } properties) yield return new("userProperties", properties) { Channel = Channel.Player };
        // Here `TakeNews` only decides whether to tell. If soft goes from 100 to 120 and the rest
        // stays, all three currencies are sent.
        if (TakeNews(Purse()).Count > 0) yield return new("balance", Purse()) { Channel = Channel.Economy };
    }

    IEnumerable<AnalyticsEventData> Rise(int level, EventData news)
    {
        yield return new("playerLevelUp")
        {
            ["gameplay_time"] = played.Take(), ["tickets_earned"] = news.GetParam<int>(1), ["soft_earned"] = news.GetParam<int>(2), ["hard_earned"] = news.GetParam<int>(3),
            ["level_player"] = level,
        };
        // `told` isn't touched here, so a changed purse is still news for the next `Tell`.
        yield return new AnalyticsEventData("levelUp") { Channel = Channel.Economy, ["level"] = level }.AddSuperProperties(Purse());
    }

    List<KeyValuePair<string, object?>> TakeNews(IEnumerable<KeyValuePair<string, object?>> facts)
    {
        // The list must be made before `told` is written: a lazy query read again later would find
        // every fact known and come out empty. `Equals` compares boxed numbers by value, where
        // `!=` would compare references.
        var news = facts.Where(fact => !told.TryGetValue(fact.Key, out var known) || !Equals(known, fact.Value)).ToList();
        foreach (var (name, value) in news) told[name] = value;
        return news;
    }

    IEnumerable<KeyValuePair<string, object?>> Purse() =>
        from currency in new[] { KestroCurrency.Soft, KestroCurrency.Hard, KestroCurrency.BookingTickets }
        select KeyValuePair.Create($"{currency}", (object?)now.Player.Inventory.Currencies[currency]);

    IEnumerable<KeyValuePair<string, object?>> Properties()
    {
        var (purse, boxes, clock) = (now.Player.Inventory.Currencies, now.Player.GearBoxSlots, time.ServerTimeInSeconds);
        yield return new("player_level", now.Level);
        yield return new("soft_balance", purse[KestroCurrency.Soft]);
        yield return new("hard_balance", purse[KestroCurrency.Hard]);
        yield return new("ab_test_group", ToImplement);
        yield return new("segment_group", ToImplement);
        // Whole days, the rest cut off: 47 hours give 1.
        yield return new("days_since_install", (int)(time.ServerTimeNow - DateTimeOffset.FromUnixTimeMilliseconds(now.Player.CreatedAt).UtcDateTime).TotalDays);
        yield return new("free_slot_fish", match.MatchData.AvailableFishingSlots);
        yield return new("free_slot_lootbox", boxes.GetFreeSlotCount());
        yield return new("fishpedia_number", 0);
        yield return new("ticket_balance", purse[KestroCurrency.BookingTickets]);
        // Names count from 1, so slot 0 is "slot_lootbox_1". An empty slot is told as "", so that
        // a box's disappearance counts as a change.
        foreach (var (slot, box) in boxes.Slots.Index())
            yield return new($"slot_lootbox_{slot + 1}", string.IsNullOrEmpty(box.GearBoxId) ? "" : $"{box.GearBoxId}|{boxes.GetSlotStatus(slot, clock)}");
    }
}
