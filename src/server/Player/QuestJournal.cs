using System.Text.Json;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>
/// The rules of the caller's daily or weekly quests. New ones come at the player's midnight. The game counts what is done for them; the server takes its
/// word as far as it has seen as many fish, boxes, upgrades and paid journeys itself.
/// </summary>
sealed class QuestJournal
{
    const int MinutesADay = 24 * 60;

    /// <summary>More than the game needs to remember how far an objective has come.</summary>
    const int LongestProgress = 4000;

    readonly Call call;
    readonly QuestJournalType type;
    readonly JournalState state;
    readonly QuestConfigsDto numbers;
    readonly Deeds deeds;

    public QuestJournal(Call call, QuestJournalType type)
    {
        (this.call, this.type, deeds) = (call, type, call.Player.Get<Deeds>());
        var journals = call.Player.Get<QuestJournals>();
        state = type == QuestJournalType.Weekly ? journals.Weekly : journals.Daily;
        numbers = call.Config<QuestConfigsDto>("QuestConfigs");
    }

    public QuestsProgress Progress => state.Progress;

    QuestConfig Rules => type == QuestJournalType.Weekly ? numbers.WeeklyConfig : numbers.DailyConfig;

    public QuestsDataResponse ToDto() => new() { questDtoList = [.. Progress.QuestQPList.Select(quest => Content(quest.Id)!)], questsProgress = Progress };

    public static QuestsProgress Read(string progress)
    {
        try
        {
            using (var written = JsonDocument.Parse(progress)) Route.CheckLists(written.RootElement);
            return WireJson.Read<QuestsProgress>(progress);
        }
        catch (JsonException)
        {
            throw new BackendException("This is no progress", ResponseStatusType.Bad_Request);
        }
    }

    // ---- new quests

    /// <summary>Draws new quests if their day has come. Who was away for long gets those of the latest such day, and none twice for the same one.</summary>
    public void Spawn()
    {
        Progress.QuestQPList.RemoveAll(quest => Content(quest.Id) == null); // designers have taken it away
        int today = call.Today(), days = Math.Max(1, Rules.SpawnDuration / MinutesADay);
        int periods = state.Spawns.IsTaken(today) ? 0 : state.Spawns.Latest == 0 ? 1 : (today - state.Spawns.Latest) / days;
        if (periods > 0) Spawn(state.Spawns.Latest == 0 ? today : state.Spawns.Latest + periods * days, periods);
        Progress.LastQuestDateTicks = call.MidnightOf(state.Spawns.Latest).Ticks; // the player may live by another midnight now
    }

    void Spawn(int day, int periods)
    {
        foreach (var quest in Progress.QuestQPList.Where(quest => quest.State == QuestState.Completed)) LeaveBehind(quest);
        if (state.Spawns.Latest != 0) FadeStreak(periods);
        Progress.QuestQPList.RemoveAll(quest => quest.State > QuestState.Ongoing || new DateTime(quest.StartDateTicks).AddMinutes(Rules.ExpireDuration) <= call.Now);
        state.Spawns.Take(day);
        state.Before = state.Before.Where(one => Progress.QuestQPList.Exists(quest => quest.Id == one.Key)).ToDictionary();
        int free = Math.Min(Rules.MaxSlots - Progress.QuestQPList.Count, Rules.GenerationCount);
        for (; free > 0 && Draw(day) is { } quest; free--) Progress.QuestQPList.Add(quest);
    }

    /// <summary>A quest that fits the player's level. Each one has its turn before one comes again.</summary>
    QuestQP? Draw(int day)
    {
        var list = call.Catalogue.Get<QuestListContent>(ContentIdFinder.QuestLists(call.Rules().GetQuestListNameForCurrentLevel(type)));
        var shown = Progress.QuestQPList.Select(quest => Content(quest.Id)!.Title).ToHashSet();
        var fitting = list.Quests.Select(id => Content(id)!)
            .Where(quest => !shown.Contains(quest.Title) && quest.ObjectiveList.All(objective => ObjectiveKind.Of(objective.ObjectiveType) is { IsDrawn: true })).ToList();
        if (fitting.All(quest => state.Used.Contains(quest.Title))) state.Used.Clear();
        fitting.RemoveAll(quest => state.Used.Contains(quest.Title));
        if (fitting.Count == 0) return null;
        var drawn = fitting.GetRandomElement(call.Random);
        state.Used.Add(drawn.Title);
        state.Before[drawn.Id] = deeds.Copy();
        return new()
        {
            Id = drawn.Id, StartDateTicks = call.MidnightOf(day).Ticks, ObjProgress = [.. drawn.ObjectiveList.Select(objective => new ObjectiveQP { Id = objective.Id })],
        };
    }

    public void ForgetUsed() => state.Used.Clear();

    /// <summary>The new quest takes the place of the old one, and lasts as long as one that came this morning.</summary>
    public void Reroll(string questId, bool withAds)
    {
        int place = Progress.QuestQPList.IndexOf(Find(questId));
        var old = Progress.QuestQPList[place];
        if (old.State > QuestState.Ongoing) throw new BackendException($"{questId} is over", ResponseStatusType.Invalid_Operation);
        if (old.RefreshUsed >= Rules.MaxRefreshPerSlot) throw new BackendException("This place has had its last quest", ResponseStatusType.Invalid_Operation);
        int platinum = numbers.RefreshCostPerAttemptInHC(type, old.RefreshUsed);
        if (withAds) AdRewards.Take(call, type == QuestJournalType.Daily ? AdsPlacementType.QUEST_REFRESH_DAILY : AdsPlacementType.QUEST_REFRESH_WEEKLY);
        else if (platinum > 0) call.Player.Inventory.Pay(KestroCurrency.Hard, platinum);
        else call.Player.Inventory.Pay(KestroCurrency.Soft, numbers.RefreshCostPerAttemptInSC(type, old.RefreshUsed));
        var quest = Draw(call.Today()) ?? throw new BackendException("There is no other quest", ResponseStatusType.Not_Found);
        quest.RefreshUsed = old.RefreshUsed + 1;
        Progress.QuestQPList[place] = quest;
    }

    // ---- progress

    /// <summary>Takes over what has grown of the quests that are here. Nothing ever goes back.</summary>
    public void Take(QuestsProgress told)
    {
        foreach (var quest in Progress.QuestQPList)
        {
            if (quest.State > QuestState.Ongoing) continue;
            if (told.QuestQPList.Find(other => other.Id == quest.Id && other.StartDateTicks == quest.StartDateTicks) is not { } news) continue;
            foreach (var (objective, progress) in Objectives(quest))
            {
                if (news.ObjProgress.Find(other => other.Id == progress.Id)?.ProgressData is not { Length: <= LongestProgress } data) continue;
                if (ObjectiveCount.Done(objective, data) >= ObjectiveCount.Done(objective, progress.ProgressData)) progress.ProgressData = data;
            }
            if (news.State >= QuestState.Ongoing) quest.State = QuestState.Ongoing;
            if (news.State is QuestState.Completed or QuestState.Done && IsDone(quest)) Complete(quest);
        }
    }

    bool IsDone(QuestQP quest) => Objectives(quest).All(one =>
    {
        int done = ObjectiveCount.Done(one.Objective, one.Progress.ProgressData), target = ObjectiveCount.Target(one.Objective);
        return target > 0 && done >= target && ObjectiveKind.Of(one.Objective.ObjectiveType) is { } kind
            && target <= deeds.Since(state.Before.GetValueOrDefault(quest.Id) ?? new(), kind.Deed);
    });

    IEnumerable<(QuestObjectiveDto Objective, ObjectiveQP Progress)> Objectives(QuestQP quest) =>
        Content(quest.Id)!.ObjectiveList.Select(objective => (objective, quest.ObjProgress.Find(progress => progress.Id == objective.Id) ?? new()));

    /// <summary>The first quest that is done in a day, or a week, makes the streak longer.</summary>
    void Complete(QuestQP quest)
    {
        quest.State = QuestState.Completed;
        bool isFirst = !state.HasCompleted, canGrow = Progress.StreakCount < numbers.LongestStreak;
        (state.HasCompleted, state.PeriodsMissed) = (true, 0);
        if (isFirst && canGrow) Progress.StreakCount++;
        if (isFirst || !canGrow) Progress.StreakChangedDateTicks = call.Now.Ticks;
    }

    /// <summary>One day, or week, without a finished quest is forgiven. Then the streak shrinks with each one, and soon ends.</summary>
    void FadeStreak(int periods)
    {
        for (int missed = state.HasCompleted ? periods - 1 : periods; missed > 0 && Progress.StreakCount > 0; missed--)
        {
            state.PeriodsMissed++;
            if (state.PeriodsMissed > Rules.MaxStreakMissed) Progress.StreakCount = 0;
            else if (state.PeriodsMissed > 1) Progress.StreakCount--;
        }
        Progress.StreakCountPrev = Math.Min(Progress.StreakCountPrev, Progress.StreakCount);
        state.HasCompleted = false;
    }

    // ---- rewards

    public ProgressionSystemResponseDto Claim(string questId)
    {
        var quest = Find(questId);
        if (quest.State == QuestState.Ongoing && IsDone(quest)) Complete(quest);
        if (quest.State != QuestState.Completed) throw new BackendException($"{questId} has nothing to claim", ResponseStatusType.Invalid_Operation);
        quest.State = QuestState.Done;
        return Pay(RewardOf(quest));
    }

    public ProgressionSystemResponseDto ClaimLeftBehind()
    {
        var reward = Progress.LastUnclaimedRewards ?? new();
        Progress.LastUnclaimedRewards = null;
        return Pay(reward);
    }

    void LeaveBehind(QuestQP quest) => Progress.LastUnclaimedRewards = (Progress.LastUnclaimedRewards ?? new()).MergeReward(RewardOf(quest));

    RewardDto RewardOf(QuestQP quest) => numbers.MultiplierOf(Progress.StreakCount).Times(Content(quest.Id)!.Rewards);

    ProgressionSystemResponseDto Pay(RewardDto reward)
    {
        Rewards.Give(call, reward);
        return Rewards.AddXp(call, reward.XP);
    }

    QuestQP Find(string questId) =>
        Progress.QuestQPList.Find(quest => quest.Id == questId) ?? throw new BackendException($"There is no quest {questId}", ResponseStatusType.Not_Found);

    /// <summary>Null if the catalogue doesn't have it any more.</summary>
    QuestDto? Content(string id) => call.Catalogue.Find<QuestContent>(ContentIdFinder.Quests(id)) is not { } quest ? null : new()
    {
        Id = quest.Id, Title = quest.Title, IsHard = quest.Difficulty == QuestDifficulty.Hard, Rewards = quest.Rewards,
        ObjectiveList = [.. quest.Objectives.Select(objective => call.Catalogue.Get<QuestObjectiveContent>(ContentIdFinder.QuestObjectives(objective)))
            .Select(objective => new QuestObjectiveDto
            {
                Id = objective.Id, ObjectiveType = objective.ObjectiveType, MacroType = objective.MacroType, ParamsList = objective.ParamsList,
            })],
    };
}

/// <summary>What is stored of a player's quests.</summary>
public sealed class QuestJournals
{
    public JournalState Daily = new(), Weekly = new();
}

public sealed class JournalState
{
    public QuestsProgress Progress = new() { LastUnclaimedRewards = null };

    /// <summary>The days on which new quests have come.</summary>
    public DaysTaken Spawns = new();

    /// <summary>Titles of the quests that have had their turn since all had.</summary>
    public List<string> Used = [];

    /// <summary>What the player had done when a quest began.</summary>
    public Dictionary<string, Deeds> Before = [];

    /// <summary>A quest was finished since new ones came.</summary>
    public bool HasCompleted;

    /// <summary>Days or weeks in a row without a finished quest.</summary>
    public int PeriodsMissed;
}

/// <summary>What the server has seen a player do, all in all.</summary>
public sealed class Deeds
{
    public int Fishes, Boxes, Upgrades, PaidTrips;

    public Deeds Copy() => (Deeds)MemberwiseClone();

#pragma warning disable CS8524 // every deed has a name

    /// <summary>How much of it has been done.</summary>
    public int Since(Deeds before, Deed deed) => deed switch
    {
        Deed.LandFish => Fishes - before.Fishes,
        Deed.OpenBox => Boxes - before.Boxes,
        Deed.UpgradeGear => Upgrades - before.Upgrades,
        Deed.PayForTrip => PaidTrips - before.PaidTrips,
    };

#pragma warning restore CS8524
}
