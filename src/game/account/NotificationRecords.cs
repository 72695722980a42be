using System.Text.Json.Serialization;
using Kestro.Core;

namespace Kestro.Runtime.Account;

/// <summary>A reminder that waits for its time.</summary>
public sealed class NotificationData
{
    [JsonPropertyName("NotificationType")] public NotificationType Type;
    public int Id;

    /// <summary>What it speaks of, such as a destination's id.</summary>
    public string Param1 = "";

    /// <summary>The player's own time.</summary>
    public long DateTimeTicks;
}

public sealed class NotificationSystemSave
{
    public List<NotificationData> Notifications = [];
}
