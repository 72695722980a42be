/*
 * Fetches the quests of one journal from the player service and keeps the answer; the two sealed
 * classes only settle which journal is asked for.
 */
using Kestro.Backend.Services;
using Kestro.Core;

namespace Kestro.Runtime.Quests;

/// <summary>The quests of one journal.</summary>
public abstract class QuestController(IPlayerService players, QuestJournalType journal)
{
    /// <summary>
    /// Null until InitializeManager has finished, and each later call replaces it whole.
    /// </summary>
    public QuestsDataResponse? Quests { get; private set; }

    public async Task InitializeManager() => Quests = await players.GetQuestDataForType(journal);
}

public sealed class DailyQuestController(IPlayerService players) : QuestController(players, QuestJournalType.Daily);

public sealed class WeeklyQuestController(IPlayerService players) : QuestController(players, QuestJournalType.Weekly);
