namespace Kestro.Core;

/// <summary>What the player is reminded of while the game is closed.</summary>
public enum NotificationType
{
    DestinationCooldown = 0,
    TimedBox = 1,
    StoreRewards = 2,
    DailyLogin = 3,
    GameReturn = 4,
    QuestStreakReduced1 = 5,
    QuestStreakReduced2 = 6,
    QuestStreakReset = 7,
    EventUpcoming = 8,
    EventOneReamingDays = 9,
    EventFiveReamingDays = 10,
    TwoXFishing = 11,
    LESeasonUpcoming = 12,
    LESeasonOneWeekRemaining = 13,
}

/// <summary>Reminders that the device shows later.</summary>
public interface IPushNotificationsSystem
{
    bool Initialized { get; }

    /// <summary>Ends when the device has said whether it may show reminders.</summary>
    Task Initialize();

    /// <summary>The player has come because of a reminder, and of which kind it was.</summary>
    bool WasOpenedByNotification { get; }
    NotificationType NotificationOpened { get; }

    /// <summary>A reminder after some time. It replaces one of the same type and id.</summary>
    void RegisterNotification(NotificationType type, TimeSpan delay, int id, string? text = null);

    /// <summary>Takes back all reminders of a type.</summary>
    void CancelRegisteredNotifications(NotificationType type);

    /// <summary>Takes back all of them: the next player has reminders of his own.</summary>
    void Stop();
}
