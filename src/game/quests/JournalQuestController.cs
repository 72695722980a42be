/*
 * Runs one quest journal, daily or weekly. InitializeManager loads it once the first lessons are
 * over, Show turns the server's answer into live quests, and their events write progress back to
 * the shared store. Claiming, swapping and renewing first wait for the store's upload, so that the
 * server decides on current progress. After the first load, whether it worked or not, LoadNext
 * stays behind as a timer that renews the journal when it is due. Subclasses only fix the journal
 * type.
 */
using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Quests;

/// <summary>
/// One journal of quests. The server chooses them and pays; here they count what the player does. Each change goes into the journal's record, and with it to
/// the server.
/// </summary>
public abstract class JournalQuestController : IQuestControllerV2
{
    /// <summary>
    /// Keeps a failed renewal, or an answer that is already out of date, from being repeated
    /// without a pause.
    /// </summary>
    const double SecondsUntilNextTry = 60;

    readonly QuestSurroundings around;
    /// <summary>
    /// Quests hands out this same list, so its holders see it emptied and filled again by Show and
    /// sorted by RefreshQuestById.
    /// </summary>
    readonly List<IQuest> quests = [];

    protected JournalQuestController(QuestJournalType journal, QuestSurroundings around) => (JournalType, this.around) = (journal, around);

    /// <summary>The quests were loaded anew. Whoever shows them hears it.</summary>
    public Action? OnTimerEnd { get; set; }

    public QuestJournalType JournalType { get; }
    public string Title => $"{JournalType}";
    /// <summary>False as long as the server hasn't said which quests there are.</summary>
    public bool IsLoaded { get; private set; }
    public IReadOnlyList<IQuest> Quests => quests;
    /// <summary>
    /// Holds only those the maker could turn into quests; GetUncollectedRewardCount relies on it to
    /// find a quest's rewards.
    /// </summary>
    public IReadOnlyList<QuestDto> QuestDtoList { get; private set; } = [];
    public QuestsProgress QuestProgression
    {
        get => around.Store[JournalType];
        set => around.Store[JournalType] = value;
    }

    /// <summary>When new quests come.</summary>
    public DateTime NextSpawn => new DateTime(QuestProgression.LastQuestDateTicks, DateTimeKind.Utc).AddMinutes(GetSpawnDurationInMinutes());

    /// <summary>Seconds until the player's next day begins.</summary>
    public double DayEndsIn => (around.Time.LocalMidnight.AddDays(1) - around.Time.LocalTime).TotalSeconds;

    QuestConfig Numbers => around.Numbers.QuestConfigsDto.ConfigOf(JournalType);

    /// <summary>
    /// Also true before the first successful load, whatever NextSpawn says, so that a failed start
    /// is tried again by the timer.
    /// </summary>
    bool IsDue => !IsLoaded || around.Time.ServerTimeNow >= NextSpawn;

    /// <summary>How events call this journal.</summary>
    string Tag => $"{JournalType}Quest";

    // ---- loading

    public Task InitializeManager() => around.Lessons.Then(Load);

    async Task Load()
    {
        try
        {
            await around.Store.ForceSetProgression(JournalType); // what a power cut has kept from the server
            // Comes after the upload, because the fetched record replaces the one in the store.
            await Fetch();
        }
        finally
        {
            // Runs after a failure too; the exception still reaches the caller, while the timer
            // takes care of the next try.
            StartTimer(); // it tries again
        }
    }

    async Task Fetch(bool quietly = false) => Show(await around.Office.Fetch(JournalType, quietly));

    /// <summary>Asks the server again, and tells who shows the quests.</summary>
    /// <param name="quietly">nobody waits for it</param>
    public async Task Renew(bool quietly = false)
    {
        // Show overwrites the progress with the server's, so local changes have to arrive there
        // before the server is asked.
        await around.Store.Uploaded(JournalType, quietly);
        await Fetch(quietly);
        OnTimerEnd?.Invoke();
    }

    /// <summary>Makes the quests from what the server says, the latest first.</summary>
    void Show(QuestsDataResponse answer)
    {
        // The old quests must fall silent first: their handlers would otherwise go on writing to
        // entries of the old record.
        foreach (var quest in quests) quest.RemoveAllListener();
        quests.Clear();
        // Has to be set before the quests are made: Make looks up its entries in this record, adds
        // missing ones, and gives them to the handlers.
        QuestProgression = answer.questsProgress;
        IsLoaded = true;
        quests.AddRange(QuestMaker.MakeAll(answer.questDtoList, quest => quest.Id, Make).OrderByDescending(quest => quest.StartTime));
        QuestDtoList = [.. answer.questDtoList.Where(quest => quests.Exists(made => made.ID == quest.Id))];
        // Drops the progress of quests that are no longer in the journal or couldn't be made, so
        // the record doesn't grow with each renewal.
        QuestProgression.QuestQPList.RemoveAll(progress => !quests.Exists(made => made.ID == progress.Id));
        // Only now that the list, the DTOs and the progress agree, as starting a quest can raise
        // events that read them. The copy keeps the loop valid if a handler changes the list.
        foreach (var quest in quests.ToList()) Start(quest);
    }

    Quest Make(QuestDto quest)
    {
        var progress = QuestProgression.QuestQPList.Find(progress => progress.Id == quest.Id);
        // A quest the record doesn't know begins at the player's local midnight, expressed in UTC,
        // and not at the moment of loading.
        if (progress == null) QuestProgression.QuestQPList.Add(progress = new() { Id = quest.Id, StartDateTicks = around.Time.LocalMidnightInUTC.Ticks });
        // Objectives that couldn't be made come back as null, and OfType leaves them out.
        var objectives = quest.ObjectiveList.Select(objective => Make(quest, objective, progress)).OfType<IQuestObjective>().ToList();
        var made = around.Maker.Make(quest, objectives, MakeRewards(quest));
        made.StartTime = new(progress.StartDateTicks, DateTimeKind.Utc);
        // The stored state is restored before the handler below is attached, so that loading is
        // neither saved as progress nor announced.
        made.ForceSetState(progress.State);
        var prices = around.Numbers.QuestConfigsDto;
        // A price in hard currency wins. Only if it is 0 or less for this attempt does the swap
        // cost soft currency.
        int platinum = prices.RefreshCostPerAttemptInHC(JournalType, progress.RefreshUsed);
        if (platinum > 0) made.InitRefreshCount(progress.RefreshUsed, Numbers.MaxRefreshPerSlot, KestroCurrency.Hard, platinum);
        else made.InitRefreshCount(progress.RefreshUsed, Numbers.MaxRefreshPerSlot, KestroCurrency.Soft, prices.RefreshCostPerAttemptInSC(JournalType, progress.RefreshUsed));
        made.OnChangeState += (_, state) => QuestOnChangeState(made, progress, state);
        made.AddTrigger(new QuestDoneTrigger(made));
        // Announces a quest only while its record still says Unavailable. Once another state has
        // been kept, loading it again stays silent.
        if (progress.State == QuestState.Unavailable) Tell(EventType.OnQuestStartedV2, progress.Id, Tag, GetStreakCount());
        return made;
    }

    IQuestObjective? Make(QuestDto quest, QuestObjectiveDto objective, QuestQP questProgress)
    {
        var progress = questProgress.ObjProgress.Find(progress => progress.Id == objective.Id);
        // Stored even if no objective can be made from it below; then it merely keeps its place in
        // the record.
        if (progress == null) questProgress.ObjProgress.Add(progress = new() { Id = objective.Id });
        if (around.Maker.Make(objective) is not { } made) return null;
        // As with the quest, the state is put back before anyone listens, so restoring it triggers
        // no save.
        made.ForceSetState(progress.ProgressData);
        made.OnUpdate += () => Keep(made, progress);
        made.OnCompleted += () =>
        {
            // Saved first, so that whoever hears the event finds the finished objective in the
            // record.
            Keep(made, progress);
            Tell(EventType.OnQuestObjectiveCompleted, quest.Id, progress.Id, Tag, GetStreakRewardMultiplier().StreakIndex);
        };
        return made;
    }

    List<IQuestReward> MakeRewards(QuestDto quest)
    {
        if (!quest.Rewards.HasAnyReward()) return [];
        // QuestClaim later reads the quest's id and rewards back from this same RewardData.
        var reward = new QuestReward_Claim<RewardData>(new(null, null, null, quest.Id, quest.Rewards));
        reward.OnQuestReward += QuestClaim;
        return [reward];
    }

    void Start(IQuest quest)
    {
        // Start may set its own time, so the recorded beginning is remembered here and put back
        // afterwards. The end is counted from it: begun at 00:00, a duration of 1440 minutes ends
        // at the next 00:00, however late the quest was loaded.
        var begun = quest.StartTime;
        quest.Start();
        (quest.StartTime, quest.EndTime) = (begun, begun.AddMinutes(Numbers.ExpireDuration));
    }

    // ---- progress

    void Keep(IQuestObjective objective, ObjectiveQP progress)
    {
        // Updates the entry inside the journal's record, then saves the whole journal.
        progress.ProgressData = objective.GetState();
        around.Store.Save(JournalType);
    }

    void QuestOnChangeState(Quest quest, QuestQP progress, QuestState state)
    {
        progress.State = state;
        if (state == QuestState.Done) around.Store.SaveLocal(JournalType); // the server knew it first
        else around.Store.Save(JournalType);
        // Everything below is for the moment of completion only: the toast at once, the event
        // after the upload, in a task of its own so that the state change doesn't wait.
        if (state != QuestState.Completed) return;
        around.Toasts.OpenView(quest);
        around.Game.App.Run(async () =>
        {
            await around.Store.Uploaded(JournalType); // with it comes the streak
            Tell(EventType.OnQuestCompletedV2, quest.ID, Tag, GetStreakCount());
        });
    }

    // ---- rewards and streak

    public RewardDto? GetLastUnlcalimedRewards() => QuestProgression.LastUnclaimedRewards;

    /// <summary>
    /// Only clears the local record; nothing here asks the server.
    /// </summary>
    public void ResetUnclaimedRewards()
    {
        QuestProgression.LastUnclaimedRewards = null;
        around.Store.ForceSetProgressionLocal();
    }

    /// <summary>
    /// Old unclaimed rewards count as one, however many there are. With those, and two completed
    /// quests of which one has no reward, the result is 2.
    /// </summary>
    public int GetUncollectedRewardCount() => (GetLastUnlcalimedRewards()?.HasAnyReward() == true ? 1 : 0)
        + QuestProgression.QuestQPList.Count(progress => progress.State == QuestState.Completed
            && QuestDtoList.Any(quest => quest.Id == progress.Id && quest.Rewards.HasAnyReward()));

    public int GetStreakCount() => QuestProgression.StreakCount;
    /// <summary>
    /// With a streak of 5 and 3 seen, this is 2. ReseStreakNotification makes the two equal, which
    /// brings it to 0.
    /// </summary>
    public int GetStreakChangedCount() => QuestProgression.StreakCount - QuestProgression.StreakCountPrev;
    public int GetStreakResetDuration() => Numbers.MaxStreakMissed;
    public int GetExpirationDurationInMinutes() => Numbers.ExpireDuration;
    public int GetSpawnDurationInMinutes() => Numbers.SpawnDuration;
    public StreakRewardMultiplier GetStreakRewardMultiplier() => around.Numbers.QuestConfigsDto.MultiplierOf(GetStreakCount());

    public void ReseStreakNotification()
    {
        // The server is told as well, since its next answer replaces the local count set below.
        around.Office.MarkStreakSeen(JournalType);
        QuestProgression.StreakCountPrev = QuestProgression.StreakCount;
    }

    /// <summary>The server pays, as soon as it knows what was done. False if it refuses, which the player is told.</summary>
    async Task<bool> QuestClaim(QuestEventData data)
    {
        var claimed = data.GetParam<RewardData>(0);
        await around.Store.Uploaded(JournalType);
        return await around.Office.Claim(JournalType, claimed.questId!, () =>
        {
            // The base rewards are multiplied by the current streak's factor, so that the event
            // reports what was paid and not what the quest lists.
            var paid = GetStreakRewardMultiplier().Times(claimed.rewards!);
            Tell(EventType.OnQuestRewardCollectedV2, claimed.questId, Tag, paid.SC, paid.HC, paid.XP, paid.Tickets, GetStreakCount());
        });
    }

    /// <summary>
    /// Has the server swap the quest, reports the price, then rebuilds the list with the newcomer
    /// in the old one's place. A refusal returns false and leaves the journal as it was.
    /// </summary>
    public async Task<bool> RefreshQuestById(IQuest quest, bool withads)
    {
        await around.Store.Uploaded(JournalType);
        if (await around.Office.Swap(JournalType, quest.ID, withads) is not { } answer) return false;
        // Read from the old quest before Show replaces it. Only one of the two amounts can differ
        // from 0, depending on the currency.
        var (soft, hard) = quest.RefreshCurrencyType == KestroCurrency.Soft ? (quest.RefreshCost, 0) : (0, quest.RefreshCost);
        Tell(EventType.OnQuestRefreshSuccess, quest.ID, quest.RefreshUsed + 1, soft, hard, Tag, GetStreakCount(), withads);
        // An answer without quests or progress can't be shown, so the present ones stay.
        if (answer.Result is not { questDtoList.Count: > 0, questsProgress.QuestQPList.Count: > 0 } drawn) return false;
        // Show clears the list and sorts it by start time, so the order on screen has to be noted
        // before.
        var order = quests.Select(shown => shown.ID).ToList();
        string? news = drawn.questDtoList.Find(other => !order.Contains(other.Id))?.Id;
        // With a, b, c on show and b swapped for d, the order becomes a, d, c. If there is no new
        // id, it stays as it is.
        if (news != null && order.IndexOf(quest.ID) is >= 0 and var place) order[place] = news;
        Show(drawn);
        quests.Sort((one, other) => order.IndexOf(one.ID).CompareTo(order.IndexOf(other.ID))); // the new one stands where the old one was
        return true;
    }

    // ---- time

    void StartTimer() => around.Game.App.Run(LoadNext, key: $"{Tag} timer");

    /// <summary>Loads the next quests when their time has come, also after the computer has slept, and tries again later if that fails.</summary>
    async Task LoadNext()
    {
        // Ends only through an exception, in practice a cancelled wait: the filter below lets a
        // cancellation through and swallows other failures of Renew.
        while (true)
        {
            await Wait.Until(() => IsDue);
            try
            {
                await Renew(quietly: true);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Util.DebugLog($"{Title}: new quests have to wait: {failure.Message}");
            }
            // After a good renewal the next quests lie ahead and the loop goes straight back to
            // waiting. If they are still due, after a failure or an answer with an old date, it
            // pauses first.
            if (IsDue) await Wait.RealSeconds(SecondsUntilNextTry);
        }
    }

    /// <summary>These events begin with three names that daily and weekly quests don't have.</summary>
    void Tell(EventType news, params object?[] entries) => around.Events.Dispatch(news, ["null", "null", "null", .. entries]);
}

/// <summary>
/// The type picks the numbers and the record, and it makes the Tag in events "DailyQuest".
/// </summary>
public sealed class DailyQuestController(QuestSurroundings around) : JournalQuestController(QuestJournalType.Daily, around);

/// <summary>
/// Shares the surroundings with the daily journal but not the record, which the store keeps by
/// journal type.
/// </summary>
public sealed class WeeklyQuestController(QuestSurroundings around) : JournalQuestController(QuestJournalType.Weekly, around);
