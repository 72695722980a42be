using Kestro.Core;

namespace Kestro.Runtime.Account;

/// <summary>A desktop has nobody who could remind the player while the game is closed: what is registered is forgotten.</summary>
sealed class Reminders : IPushNotificationsSystem
{
    public bool Initialized => false;

    public Task Initialize() => Task.CompletedTask;

    public void RegisterNotification(NotificationType type, TimeSpan delay, int id, string? text = null) { }

    public void CancelRegisteredNotifications(NotificationType type) { }

    public void Stop() { }
}
