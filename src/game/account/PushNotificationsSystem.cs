/*
 * Keeps a list of reminders in memory and in the game's store, and passes it to the scheduler
 * whenever the game loses focus or quits. Initialize must finish first: it asks for permission,
 * loads the stored list and subscribes to the game's events. After that, RegisterNotification and
 * CancelRegisteredNotifications change only the list, and ScheduleAll sends it out. Regained focus
 * and Stop clear the scheduler but leave the list, so that it can be sent again.
 */
using System.Text.Json;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Account;

/// <summary>
/// Reminds the player of what waits in the game. Subjects register reminders at any time; the system gets them only when the player looks away, and gives
/// them back when he returns: nobody is reminded of a game that he is playing.
/// </summary>
public sealed class PushNotificationsSystem(GameLoop game, ILocalizationService texts, INotificationScheduler scheduler) : IPushNotificationsSystem
{
    const string PlayerPrefsSaveKey = "notifications_save_data";
    static readonly TimeSpan ComeBack = TimeSpan.FromDays(3);
    static readonly JsonSerializerOptions Indented = new(WireJson.Options) { WriteIndented = true };

    /// <summary>
    /// Added to the caller's id, so TimedBox with id 3 becomes 1003. A type without an entry here
    /// makes RegisterNotification throw.
    /// </summary>
    static readonly Dictionary<NotificationType, int> FirstIds = new()
    {
        [NotificationType.DestinationCooldown] = 0, [NotificationType.TimedBox] = 1000, [NotificationType.StoreRewards] = 2000, [NotificationType.DailyLogin] = 3000,
        [NotificationType.GameReturn] = 4000, [NotificationType.QuestStreakReduced1] = 5000, [NotificationType.QuestStreakReduced2] = 6000,
        [NotificationType.QuestStreakReset] = 7000, [NotificationType.EventUpcoming] = 1008000, [NotificationType.EventOneReamingDays] = 1009000,
        [NotificationType.EventFiveReamingDays] = 1010000, [NotificationType.TwoXFishing] = 1011000, [NotificationType.LESeasonUpcoming] = 2001000,
        [NotificationType.LESeasonOneWeekRemaining] = 2002000,
    };

    NotificationSystemSave save = new();
    bool hasPermission;

    /// <summary>The system has said whether it shows reminders.</summary>
    public bool Initialized { get; private set; }

    public bool WasOpenedByNotification => scheduler.Opened != null;
    /// <summary>
    /// Undoes the id that ScheduleAll builds: "GameReturn-4001" gives GameReturn. Without a
    /// reminder, or with an unknown name, it is the default value, so WasOpenedByNotification has
    /// to be asked as well.
    /// </summary>
    public NotificationType NotificationOpened => Enum.TryParse<NotificationType>(scheduler.Opened?.Split('-')[0], out var type) ? type : default;

    DateTime Now => game.Platform.LocalTime;

    public async Task Initialize()
    {
        if (Initialized) return;
        hasPermission = await scheduler.RequestPermission();
        save = GetSavedNotifications();
        // Clears what an earlier run left with the scheduler; the list just loaded is sent when
        // the player next looks away.
        if (hasPermission) scheduler.CancelAll();
        Initialized = true;
        game.FocusChanged += ApplicationOnfocusChanged;
        game.Quitting += ScheduleAll;
    }

    /// <summary>Before another game begins in its place.</summary>
    public void Stop()
    {
        if (!Initialized) return;
        Initialized = false;
        game.FocusChanged -= ApplicationOnfocusChanged;
        game.Quitting -= ScheduleAll;
        if (hasPermission) scheduler.CancelAll();
    }

    public void RegisterNotification(NotificationType type, TimeSpan delay, int id, string? text = null)
    {
        // Without permission, and so also before Initialize has got it, the call is dropped and
        // nothing is stored.
        if (!hasPermission) return;
        int number = FirstIds[type] + id;
        if (type == NotificationType.DestinationCooldown && text == LessonPlace.Id) text = LessonPlace.Mere;
        // The same type and id replace the earlier reminder, so registering again moves its time.
        save.Notifications.RemoveAll(other => other.Type == type && other.Id == number);
        save.Notifications.Add(new() { Type = type, Id = number, Param1 = text ?? "", DateTimeTicks = (Now + delay).Ticks });
        SaveNotifications();
    }

    public void CancelRegisteredNotifications(NotificationType type)
    {
        // Touches the list alone; what the scheduler already holds goes with its next CancelAll.
        if (save.Notifications.RemoveAll(reminder => reminder.Type == type) > 0) SaveNotifications();
    }

    void ApplicationOnfocusChanged(bool hasFocus)
    {
        if (!hasFocus) ScheduleAll();
        else if (hasPermission) scheduler.CancelAll();
    }

    void ScheduleAll()
    {
        if (!hasPermission) return;
        scheduler.CancelAll();
        // Each departure starts the three days anew, since number 4001 replaces itself. It has to
        // come before the loop to be sent with the rest.
        RegisterNotification(NotificationType.GameReturn, ComeBack, id: 1);
        // Drops what came due meanwhile: a reminder for 10:00 isn't sent at 10:05. The store
        // follows at the next save.
        save.Notifications.RemoveAll(reminder => reminder.DateTimeTicks <= Now.Ticks);
        foreach (var reminder in save.Notifications)
        {
            var (title, text) = GetLocalizedTexts(reminder);
            scheduler.Send($"{reminder.Type}-{reminder.Id}", title, text, new(reminder.DateTimeTicks));
        }
    }

    (string Title, string Text) GetLocalizedTexts(NotificationData reminder)
    {
        // Next(3) gives 0 to 2, so three ways to say it are numbered 1 to 3.
        var (title, text) = LocalizationTexts.GetNotificationKeys(reminder.Type, way: game.Random.Next(LocalizationTexts.WaysToSay(reminder.Type)) + 1);
        object[] place = reminder.Type == NotificationType.DestinationCooldown ? [texts.GetTranslation(LocalizationTexts.GetDestinationName(reminder.Param1))] : [];
        return (texts.GetTranslation(title), new Term(text, place).In(texts.GetTranslation));
    }

    NotificationSystemSave GetSavedNotifications()
    {
        if (!game.Store.Has(PlayerPrefsSaveKey)) return new();
        try
        {
            return WireJson.Read<NotificationSystemSave>(game.Store.Get(PlayerPrefsSaveKey));
        }
        catch (JsonException failure)
        {
            game.Log.Warn($"The reminders can't be read, and are forgotten: {failure.Message}");
            return new();
        }
    }

    void SaveNotifications() => game.Store.Set(PlayerPrefsSaveKey, JsonSerializer.Serialize(save, Indented));
}
