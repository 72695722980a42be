using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>What the player has received and not looked at yet.</summary>
[Microservice("PlayerMicroService")]
sealed class BadgeRoutes(Call call)
{
    /// <summary>Longer than any word for a kind of thing: a badge comes back with every answer.</summary>
    const int LongestKind = 100;

    NotificationListDto Current => Badges.Of(call.Player);

    public BackendResponse<NotificationListDto> LoadNewEntities() => Current;

    public BackendResponse<NotificationListDto> ViewNewEntities(NotificationListDto itemsViewed)
    {
        Badges.Remove(Current.Items, itemsViewed.Items);
        Badges.Remove(Current.BattlePassItems, itemsViewed.BattlePassItems);
        Badges.Remove(Current.ShopItems, itemsViewed.ShopItems);
        return Current;
    }

    /// <summary>Marks what the game has shown as won. Only what is really owned gets a badge.</summary>
    public NotificationListDto SaveNewEntitiesV2(List<NotificationDto>? newEntities, List<NotificationDto>? newEntitiesShop)
    {
        foreach (var badge in newEntities ?? [])
            if (call.Player.Inventory.Find($"items.{badge.Type}.{badge.Id}", badge.InstanceId) is { } owned) Badges.Add(call.Player, owned);
        foreach (var badge in (newEntitiesShop ?? []).Where(badge => badge.Type.Length <= LongestKind))
            if (call.Content.Stores.Any(store => store.Listings.Exists(listing => listing.Offer.Titles.Contains(badge.Id)))) Badges.Add(Current.ShopItems, badge);
        return Current;
    }

    public NotificationListDto SaveNewEntities(List<NotificationDto>? newEntities) => SaveNewEntitiesV2(newEntities, null);
}
