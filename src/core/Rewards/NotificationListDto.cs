namespace Kestro.Core;

/// <summary>What carries a "new" badge: in the inventory, the season pass and the store.</summary>
public sealed class NotificationListDto
{
    public List<NotificationDto> Items = [];
    public List<NotificationDto> BattlePassItems = [];
    public List<NotificationDto> ShopItems = [];
}

public sealed class NotificationDto
{
    /// <summary>The word for the item's kind, such as "Rod".</summary>
    public string Type = "";
    public string Id = "";
    public long InstanceId;
}
