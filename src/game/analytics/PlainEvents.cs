/*
 * Renames the entries of a piece of news into the fields of an analytics event. `Events` wraps
 * each row of the static table in a function that hands the raw entries to `Make`, which pairs
 * every key with the entry at the same place. The keys of a row must therefore keep the order in
 * which the news is sent. The player's level is the exception: it is read from `now` when the
 * event is made.
 */
using Kestro.Core;

namespace Kestro.Runtime.Analytics;

/// <summary>The events that say just what the news says. Each row names the news' entries in their order; those without a name are left out.</summary>
public sealed class PlainEvents(Moment now) : IEventCatalogue
{
    /// <summary>
    /// A marker as well as a key: `Make` fills a field of this name from `now`, whatever entry
    /// stands in its place.
    /// </summary>
    const string Level = "level_player";
    /// <summary>
    /// Static fields are set from top to bottom, so the arrays must stay above the fields that
    /// spread them, or those would find null.
    /// </summary>
    static readonly string[] Quest = ["quest_journal_id", "quest_line_id", "quest_list_id", "quest_id"];
    static readonly string[] Offer = ["transactionName", "product_id", "price", "pack_type"];
    static readonly string[] QuestState = [.. Quest, "quest_type", "quest_streak_number", Level];

    /// <summary>
    /// An empty name drops an entry but holds its place: in "questRefreshclicked" entries 5 and 6
    /// are dropped and "quest_type" takes entry 7.
    /// </summary>
    static readonly Dictionary<EventType, (string Name, string[] Keys)> Rows = new()
    {
        [EventType.OnQuestStartedV2] = ("questStarted", QuestState),
        [EventType.OnQuestComplete] = ("questCompleted", QuestState),
        [EventType.OnQuestCompletedV2] = ("questCompleted", QuestState),
        [EventType.OnQuestObjectiveCompleted] = ("questObjectiveCompleted", [.. Quest, "quest_obj_id", "quest_type", "quest_streak_number", Level]),
        [EventType.OnQuestRefreshClicked] = ("questRefreshclicked", [.. Quest, "refresh_attempt", "", "", "quest_type", "quest_streak_number", Level]),
        [EventType.OnQuestRefreshAbandoned] = ("questRefreshAbandoned", [.. Quest, "refresh_attempt", "insufficient_fund", "quest_type", "quest_streak_number"]),
        [EventType.OnQuestRewardCollectedV2] =
            ("questRewardCollected", [.. Quest, "quest_type", "soft_earned", "hard_earned", "earned_xp", "tickets_earned", "quest_streak_number", Level]),
        [EventType.BattlePass_Update] = ("battlePassUpdate", ["bp_rank", "bp_season_id", Level]),
        [EventType.OnLootBoxReceived] = ("lootbox", ["lootbox_id", "item_source", "item_source_details", "lootbox_type", "lootbox_category", Level]),
        [EventType.OnLootBoxOpen] =
            ("lootboxOpened", ["lootbox_id", "time_in_seconds", "soft_earned", "items_earned", "tickets_earned", "lootbox_type", "lootbox_category", Level]),
        [EventType.IAP_Transaction] = ("iapTransaction", [.. Offer, "current_screen", Level]),
        [EventType.IAP_Abandoned] = ("iapAbandoned", Offer),
        [EventType.IAP_PopUpShownHomeScreen] = ("offerPopupShownScreen", [.. Offer, "current_screen", Level]),
        [EventType.Store_Abandoned_Purchase] = ("abandonedPurchase", ["item_id", Level]),
        [EventType.OnJournalSectionVisit] = ("journalSectionVisited", ["journal_section_visited"]),
    };

    public IReadOnlyDictionary<EventType, Count> Events =>
        Rows.ToDictionary(row => row.Key, row => (Count)(news => [Make(row.Value.Name, row.Value.Keys, news.GetParams())]));

    /// <summary>
    /// Empty names are filtered out after the pairing, since doing it before would shift all later
    /// entries. News with too few entries gives null for the missing ones.
    /// </summary>
    AnalyticsEventData Make(string name, string[] keys, object?[] entries) =>
        new(name, keys.Select((key, place) => KeyValuePair.Create(key, key == Level ? now.Level : TextOf(entries.ElementAtOrDefault(place)))).Where(value => value.Key != ""));

    /// <summary>
    /// A list of "a" and "b" becomes "a|b". A single string isn't a sequence of strings, so it
    /// passes unchanged, as null does.
    /// </summary>
    static object? TextOf(object? entry) => entry is IEnumerable<string> several ? string.Join('|', several) : entry;
}
