using System.Text.Json;
using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Quests;

/// <summary>
/// Holds how far the player has come in the daily and weekly quests, and brings it to the server: one upload at a time, the newest state last. What hasn't
/// arrived yet lies on the device and goes out with the next start.
/// </summary>
public sealed partial class QuestProgressionLoadSave(
    GameLoop game, IPlayerService players, IGameWorldService worlds, SessionData session, IGameRemoteData numbers, IPushNotificationsSystem reminders, ZKServerTime time)
{
    sealed class Journal
    {
        public QuestsProgress Progress = new();
        public bool HasNews;
        public Task Upload = Task.CompletedTask;
    }

    readonly Dictionary<QuestJournalType, Journal> journals = new() { [QuestJournalType.Daily] = new(), [QuestJournalType.Weekly] = new() };

    public QuestsProgress DailyQuestProgression => this[QuestJournalType.Daily];
    /// <summary>For tools that read a player's week.</summary>
    public QuestsProgress WeeklyQuestProgression => this[QuestJournalType.Weekly];

    public QuestsProgress this[QuestJournalType journal]
    {
        get => journals[journal].Progress;
        set
        {
            var before = this[journal];
            journals[journal].Progress = value;
            if (journal == QuestJournalType.Daily && HasMoved(before, value)) SchedulePushNotification();
        }
    }

    static string KeyOf(QuestJournalType journal) => $"{journal}Quest_V2";

    /// <summary>Whose progress on the device the server doesn't know yet.</summary>
    static string OwnerKeyOf(QuestJournalType journal) => $"{KeyOf(journal)}_Owner";

    public void SaveLocal(QuestJournalType journal) => game.Store.Set(KeyOf(journal), WireJson.Write(this[journal]));

    public void ForceSetProgressionLocal()
    {
        foreach (var journal in journals.Keys) SaveLocal(journal);
    }

    /// <summary>To the device at once, and to the server with all that changes in the same moment.</summary>
    public void Save(QuestJournalType type)
    {
        SaveLocal(type);
        game.Store.Set(OwnerKeyOf(type), $"{session.PlayerData.Id}");
        journals[type].HasNews = true;
        Upload(type, quietly: true);
    }

    /// <summary>What can't be brought now goes out with the next change, before the next claim, or at the next start.</summary>
    void Upload(QuestJournalType type, bool quietly)
    {
        var journal = journals[type];
        if (!journal.Upload.IsCompleted) return;
        var done = new TaskCompletionSource();
        journal.Upload = done.Task;
        game.App.Run(async () =>
        {
            try
            {
                await Upload(type, journal, quietly);
            }
            catch (Exception failure) when (failure.IsFailedRequest())
            {
                journal.HasNews = true;
                Util.DebugLog($"The server doesn't know of the {type} quests yet: {failure.Message}");
            }
            finally
            {
                done.SetResult();
            }
        });
    }

    /// <summary>Ends when the server knows everything, or can't be told.</summary>
    /// <param name="quietly">the player doesn't wait for it</param>
    public async Task Uploaded(QuestJournalType type, bool quietly = false)
    {
        var journal = journals[type];
        await Wait.Until(() => journal.Upload.IsCompleted);
        if (!journal.HasNews) return;
        Upload(type, quietly);
        await Wait.Until(() => journal.Upload.IsCompleted);
    }

    async Task Upload(QuestJournalType type, Journal journal, bool quietly)
    {
        while (journal.HasNews)
        {
            await Wait.Frame();
            journal.HasNews = false;
            var answer = await players.SetPlayerQuestsProgress(type, journal.Progress, quietly);
            if (!journal.HasNews) game.Store.Delete(OwnerKeyOf(type));
            TakeStreak(type, answer);
        }
    }

    void TakeStreak(QuestJournalType type, QuestsProgress answer)
    {
        var progress = this[type];
        bool hasMoved = HasMoved(progress, answer);
        (progress.StreakCount, progress.StreakCountPrev, progress.StreakChangedDateTicks) = (answer.StreakCount, answer.StreakCountPrev, answer.StreakChangedDateTicks);
        if (type == QuestJournalType.Daily && hasMoved) SchedulePushNotification();
    }

    static bool HasMoved(QuestsProgress before, QuestsProgress now) =>
        (before.StreakCount, before.StreakChangedDateTicks) != (now.StreakCount, now.StreakChangedDateTicks);

    /// <summary>Sends what an earlier start of the game couldn't.</summary>
    public async Task ForceSetProgression(QuestJournalType type)
    {
        if (game.Store.Get(OwnerKeyOf(type)) != $"{session.PlayerData.Id}") return;
        try
        {
            var stored = WireJson.Read<QuestsProgress>(game.Store.Get(KeyOf(type)));
            if (stored.LastQuestDateTicks != 0) await players.SetPlayerQuestsProgress(type, stored);
        }
        catch (JsonException failure)
        {
            Util.DebugLog($"The {type} quests on this device can't be read, and are forgotten: {failure.Message}");
        }
        game.Store.Delete(OwnerKeyOf(type));
    }

    /// <summary>Reminds the player before the daily streak shrinks, and before it ends.</summary>
    public void SchedulePushNotification()
    {
        var progress = DailyQuestProgression;
        if (progress.StreakCount == 0)
            foreach (var reminder in (NotificationType[])[NotificationType.QuestStreakReset, NotificationType.QuestStreakReduced1, NotificationType.QuestStreakReduced2])
                reminders.CancelRegisteredNotifications(reminder);
        if (progress.StreakCount <= 0) return;
        var rules = numbers.QuestConfigsDto.DailyConfig;
        Remind(NotificationType.QuestStreakReduced1, 2, rules.StreakMissedPN1Time);
        Remind(NotificationType.QuestStreakReduced2, 2, rules.StreakMissedPN2Time);
        if (progress.StreakCount >= rules.MaxStreakMissed) Remind(NotificationType.QuestStreakReset, rules.MaxStreakMissed + 1, rules.StreakResetPNTime);

        void Remind(NotificationType type, int days, int minutesBefore) =>
            reminders.RegisterNotification(type, new DateTime(progress.StreakChangedDateTicks).AddDays(days).AddMinutes(-minutesBefore) - time.ServerTimeNow, id: 1);
    }
}
