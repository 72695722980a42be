/*
 * Fills in a new player's record and first belongings, and later replaces gear of a kind that has
 * run out. Login calls Begin while the record's Id is still 0; Begin sets it, so later logins skip
 * this and call.Rules() stops refusing the player. Both methods draw on the same NewPlayer content
 * and use TypeOf to tell gear from everything else.
 */
using Kestro.Core;
using Kestro.Server.Content;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>What a player has on the first day. What exactly stands in the content.</summary>
static class NewPlayer
{
    public static void Begin(Call call)
    {
        var record = call.Player.Get<PlayerDataDto>();
        var gift = call.Content.NewPlayer;
        (record.Id, record.Name, record.CreatedAt) = (call.Player.Id, PlayerData.CreateGuestName(), new DateTimeOffset(call.Now).ToUnixTimeMilliseconds());
        var lessons = call.Player.Get<TutorialProgress>();
        (lessons.HasLessons, lessons.Sections) = (call.HasLessons, []);
        record.SetInitialPlayerCustomization();
        record.GearBoxSlots = new GearBoxSlots().CreateDefaultSlots();
        // Slots that level rewards unlock later are taken out of the default ones: with two such
        // unlocks, two go. The cap keeps the removal below MaxSize.
        int later = call.Levels().Progression.Sum(level => level.Rewards.UnlockList?.Count(feature => feature == nameof(UnlockableFeatureType.TimedGearBoxSlot)) ?? 0);
        record.GearBoxSlots.Slots.RemoveRange(0, Math.Min(later, GearBoxSlots.MaxSize - 1));
        record.CustomSetSlots = new();
        var set = record.CustomSetSlots.CreateCustomSet();

        Rewards.Give(call, gift);
        // Runs after the gift is given, since it reads the inventory. The first item of each kind
        // is worn; further ones are only owned.
        foreach (var item in call.Player.Inventory.Items())
            if (TypeOf(item) is { } type && !set.CustomSet.ContainsKey(type))
                set.CustomSet[type] = new() { Id = ContentIdFinder.InverseEquipment(item.ContentId), InstanceId = item.InstanceId };
        Badges.Of(call.Player).Items.Clear(); // what one starts with is no news
        new Letters(call).Send(call.Content.Welcome);
    }

    /// <summary>The first day's gear of every kind of which nothing is owned. The current set takes it if it lacks that kind.</summary>
    public static void GiveMissingGear(Call call)
    {
        var player = call.Rules();
        foreach (string id in call.Content.NewPlayer.RewardList ?? [])
        {
            string contentId = Items.ContentId(id);
            if (TypeOf(contentId) is not { } type || player.Inventory.AllGear.Exists(gear => gear.GearType == type)) continue;
            call.Player.Inventory.Give(contentId);
            // Read anew so that the gear just given counts, and a second entry of its kind is
            // skipped.
            player = call.Rules();
            if (player.GetEquippedGear(type) == null) player.EquipItemToCurrentSet(type, id, PlayerInventory.AnyInstance);
        }
    }

    static GearType? TypeOf(OwnedItem item) => TypeOf(item.ContentId);

    /// <summary>
    /// Looks at the part after the first dot, so an id without a dot throws. Null means that it's
    /// no gear a set needs.
    /// </summary>
    static GearType? TypeOf(string contentId) =>
        Enum.TryParse<GearType>(contentId.Split('.')[1], out var type) && CustomSetSlots.Needed.Contains(type) ? type : null;
}
