using Kestro.Core;
using Kestro.Server.Content;
using Kestro.Server.Requests;
using Kestro.Server.State;

namespace Kestro.Server.Player;

/// <summary>The "new" badges. There is one list for each player, and every answer that has room for it carries all of it.</summary>
static class Badges
{
    /// <summary>In one list. Who never looks at anything loses the oldest.</summary>
    const int Most = 300;

    static readonly string[] Kinds = ["Rod", "Reel", "Line", "Lure", "Consumable"];

    /// <summary>The player's current badges: change them in place.</summary>
    public static NotificationListDto Of(PlayerState player) => player.Get<NotificationListDto>();

    /// <summary>Marks a copy that the player has just received. What carries no badge is passed over.</summary>
    public static void Add(PlayerState player, OwnedItem item)
    {
        if (item.ContentId.Split('.') is not [_, var kind, var id] || !Kinds.Contains(kind)) return;
        Add(Of(player).Items, new() { Type = kind, Id = id, InstanceId = item.InstanceId });
    }

    /// <summary>Marks in the store what the player can use from this level on, if he hasn't got it.</summary>
    public static void AddUsable(Call call, int level)
    {
        var owned = call.Player.Inventory.Items().Select(item => item.ContentId).ToHashSet();
        foreach (var gear in call.Content.Sold.Where(item => item.UsableFrom == level && !owned.Contains(Items.ContentId(item.Id))))
            Add(Of(call.Player).ShopItems, new() { Type = Items.Kind(gear.Id), Id = gear.Id });
    }

    public static void Add(List<NotificationDto> badges, NotificationDto badge)
    {
        if (badges.Exists(other => AreSame(other, badge))) return;
        if (badges.Count >= Most) badges.RemoveAt(0);
        badges.Add(badge);
    }

    /// <summary>Takes away the badges of what the player has looked at.</summary>
    public static void Remove(List<NotificationDto> badges, IReadOnlyCollection<NotificationDto> seen) =>
        badges.RemoveAll(badge => seen.Any(other => AreSame(other, badge)));

    static bool AreSame(NotificationDto one, NotificationDto other) => one.Id == other.Id && one.Type == other.Type && one.InstanceId == other.InstanceId;
}
