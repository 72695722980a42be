/*
 * Checks how new things are counted, seen and reported to the backend. xUnit creates the class
 * anew for each test, so each starts from the lists that the constructor dispatches, after the
 * system has begun and the listener for changes is in place.
 */
using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Tests.Backend;
using Xunit;

namespace Kestro.Tests.App;

public sealed class NotificationSystemTests : IDisposable
{
    sealed record Seen(string Type, string Id) : INewItem;

    readonly TestGame game = TestGame.Start();
    readonly NotificationSystem badges;
    int changes;

    public NotificationSystemTests()
    {
        badges = new(game.Player, game.Events, game.Host);
        ((IBegins)badges).Begin();
        game.Events.AddListener(EventType.NewEntities_OnChange, _ => changes++);
        game.Events.Dispatch(EventType.Player_UpdateNewEntities, Lists());
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Both rods share type and id and differ only in InstanceId, so they count as one; with the
    /// lure that makes a NewItemsCount of 2. Shop and battle pass entries don't add to it.
    /// </summary>
    static NotificationListDto Lists() => new()
    {
        Items = [new() { Type = "Rod", Id = "a" }, new() { Type = "Rod", Id = "a", InstanceId = 2 }, new() { Type = "Lure", Id = "b" }],
        ShopItems = [new() { Type = "GearBox", Id = "x" }],
        BattlePassItems = [new() { Type = "BattlePass", Id = "p" }, new() { Type = "BattlePass", Id = "q" }],
    };

    [Fact]
    public void Units_of_one_item_count_once_and_are_seen_together()
    {
        var before = badges.NewEntities;
        Assert.Equal((2, 1, 0), (badges.NewItemsCount, before.CountGearsOfType(GearType.Rod), before.CountGearsOfType(GearType.Reel)));
        game.Events.Dispatch(EventType.Inventory_OnChangeSelectedGear, new Seen("Rod", "a"));
        game.Events.Dispatch(EventType.Inventory_OnChangeSelectedGear, new Seen("Rod", "a"));
        game.Events.Dispatch(EventType.Store_Item_Click, new Seen("SoftCurrency", ""));
        // Four dispatches, counting the constructor's, raise only two changes: looking again at
        // the same rod, or at something that isn't on the lists, must not raise one each.
        Assert.Equal((1, 2), (badges.NewItemsCount, changes));
        game.Events.Dispatch(EventType.BattlePass_ClaimAllItems);
        Assert.Equal((1, 0, 1), (badges.NewItemsCount, badges.NewEntities.BattlePassNotifications.Count, badges.NewEntities.ShopItems.Count));
    }

    [Fact]
    public async Task What_was_seen_waits_for_an_upload_that_succeeds()
    {
        game.Events.Dispatch(EventType.Inventory_OnChangeSelectedGear, new Seen("Lure", "b"));
        // The failed upload must not lose what was seen: the lure has to be in the body of the
        // second request, too.
        game.Answers["ViewNewEntities"] = () => """{"StatusCode":500}""";
        await Assert.ThrowsAsync<BackendException>(badges.UploadData);
        game.Answers["ViewNewEntities"] = () => """{"Result":{"Items":[{"Type":"Rod","Id":"a"}]},"StatusCode":200}""";
        await badges.UploadData();
        Assert.Contains("\"Id\":\"b\"", game.Asked.Last(request => request.Route == "ViewNewEntities").Body);
        Assert.Equal(1, badges.NewItemsCount);
        // A null list leaves the known entries as they are instead of clearing them.
        game.Events.Dispatch(EventType.Player_UpdateNewEntities, (NotificationListDto?)null);
        Assert.Equal(1, badges.NewItemsCount);
    }
}
