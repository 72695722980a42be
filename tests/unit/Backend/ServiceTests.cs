/*
 * Checks what the player and world services make of backend replies: the value or exception a
 * caller gets, the requests that go out, and the events with their order. Answer and Refuse put a
 * canned reply under a route name, and this has to happen before the service call that should meet
 * it; a route without one goes on to the test server. Hear then collects event numbers, so 501 in
 * an expected list is Player_UpdateData and 503 is Player_UpdateNewEntities. xUnit builds the
 * class anew for each test, so canned replies, listeners and player state don't carry over.
 */
using Kestro.Core;
using Xunit;
using static Kestro.Core.EventType;

namespace Kestro.Tests.Backend;

/// <summary>What the services make of an answer: results, refusals, and who hears of it in which order.</summary>
public sealed class ServiceTests : IDisposable
{
    const string Badges = """{"Items":[{"Type":"Rod","Id":"ID_Rod_1"}]}""";
    /// <summary>
    /// Trip t1 at destination 6, standing at spot 1 with the one fish "a". Tests recognise the trip
    /// by these values.
    /// </summary>
    const string OnTrip = """{"TripId":"t1","DestinationId":"6","CurrentSpotIndex":1,"Spots":[{"SpotIndex":1,"SpawnedFishes":[{"FishId":"a"}]}]}""";

    readonly TestGame game = TestGame.Start();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The result is pasted in as raw JSON, so a plain string would have to bring its own quotes.
    /// With two dollar signs a single brace is literal and a double one is filled in. A later call
    /// for the same route replaces the earlier reply.
    /// </summary>
    void Answer(string route, string result) => game.Answers[route] = () => $$"""{"Result":{{result}},"StatusCode":200}""";
    /// <summary>
    /// A refusal still travels as HTTP 200 and shows only in StatusCode, without a Result. The
    /// braces around casts are literal text in the message.
    /// </summary>
    void Refuse(string route, ResponseStatusType status) => game.Answers[route] = () => $$"""{"StatusCode":{{(int)status}},"ExceptionMsg":"no {casts}"}""";

    [Fact]
    public async Task A_refused_cast_says_so_and_changes_nothing()
    {
        // The trip has to exist before CreateGame is refused: t1 is the state that both refusals
        // must leave alone.
        Answer("CreateGame", OnTrip);
        await game.World.ChangeDestination("6", 1);
        Refuse("DoPlayerCast", ResponseStatusType.No_Cast_Available);
        Refuse("CreateGame", ResponseStatusType.Destination_On_Cooldown);
        var cast = await Assert.ThrowsAsync<BackendException>(() => game.World.DoPlayerCast([]));
        var travel = await Assert.ThrowsAsync<BackendException>(() => game.World.ChangeDestination("7", 0));
        // The message must arrive with its braces as they were sent, not be treated as a format
        // string.
        Assert.Equal((ResponseStatusType.No_Cast_Available, "no {casts}"), (cast.Status, cast.Message));
        Assert.Equal(ResponseStatusType.Destination_On_Cooldown, travel.Status);
        Assert.Equal("t1", game.World.CurrentDestinationStatusDto?.TripId);
        // A refusal goes to the caller as an exception, so the dialog must stay unused.
        Assert.Empty(game.Dialog.Shown);
    }

    [Fact]
    public async Task Hooked_fish_are_forgotten_only_when_the_backend_has_replaced_them()
    {
        // Added twice, yet the requests below list "a" once: a duplicate collapses.
        game.World.AddFishToReplace("a");
        game.World.AddFishToReplace("a");
        Refuse("FinishFishingWithKnownFishes", ResponseStatusType.Invalid_Operation);
        await Assert.ThrowsAsync<BackendException>(() => game.World.FinishFishing("a", 20, [], []));
        // From here on the finish is accepted, and its reply brings the trip whose fish are read
        // at the end.
        Answer("FinishFishingWithKnownFishes", $$"""{"DestinationStatus":{{OnTrip}} }""");
        await game.World.FinishFishing("a", 20, [new() { Id = "shield" }], [FishFamilyType.SpottedBass]);
        await game.World.FinishFishing("b", 0, [], []);

        // Cuts the removedFishes array out of each body, up to the next property, whose name must
        // begin with "known". The refused call sent "a", the accepted one sent it again because
        // the refusal had kept it, and the third had nothing left to send.
        Assert.Equal(["""["a"]""", """["a"]""", "[]"], game.Asked.Where(request => request.Route == "FinishFishingWithKnownFishes")
            .Select(request => request.Body.Split("\"removedFishes\":")[1].Split(",\"known")[0]));
        Assert.Equal("a", game.World.GetFishTripFishes().Single().FishId);
    }

    [Fact]
    public async Task The_end_of_a_trip_is_told_in_order_and_finished_once()
    {
        // NextUpdate is in Unix seconds. The host's clock stands still, so one hour added here
        // comes out below as a reminder delay of exactly one hour.
        long opens = new DateTimeOffset(game.Host.Now).ToUnixTimeSeconds() + 3600;
        Answer("FinishFishingWithKnownFishes", $$"""
            {"TripEnded":true,"DestinationStatus":{"TripId":"t1","DestinationId":"6","NextUpdate":{{opens}}},"PlayerDataDto":{"Id":7},
             "FishingTripScoreRewardWon":{"NotificationListDto":{{Badges}} } }
            """);
        var heard = game.Hear(Player_UpdateData, Player_UpdateNewEntities, Gameplay_OnReceiveGearbox, Gameplay_ReceiveFishingTripRewards, OnFishingTripEnd);
        await game.World.FinishFishing("a", 20, [], []);
        // The list holds the order of sending, not the order of the arguments to Hear. The
        // player's new data (501) must come before the new entities (503). 1105 is missing because
        // only FinishedTripBehaviour sends it.
        Assert.Equal([237, 501, 235, 503], heard);

        // The second call must not run its callback, so the counter stays at 1.
        int finished = 0;
        game.World.FinishedTripBehaviour(() => finished++);
        game.World.FinishedTripBehaviour(() => finished++);
        Assert.Equal((1, 1105), (finished, heard[^1]));
        // Single also proves that two calls leave one reminder. The destination's id serves both
        // as the number 6 and as the text "6".
        Assert.Equal((NotificationType.DestinationCooldown, TimeSpan.FromHours(1), 6, "6"), game.Reminders.Registered.Single());
    }

    [Fact]
    public async Task A_player_who_never_travelled_keeps_the_badges()
    {
        // The reply holds a player but neither a trip nor a notification list, so 501 may be sent
        // and 503 must stay silent.
        Answer("GetPlayerTripStatus", """{"PlayerDataDto":{"Id":7}}""");
        var heard = game.Hear(Player_UpdateData, Player_UpdateNewEntities, Gameplay_OnReceiveGearbox);
        await game.World.GetPlayerTripStatus();
        Assert.Equal([501], heard);
    }

    [Fact]
    public async Task A_changed_player_keeps_the_inventory_that_was_read_last()
    {
        // The inventory must be read once before the rename, because the rename's reply brings
        // none.
        await game.Give(new() { Currencies = [new() { CurrencyId = "currency.Soft", Amount = 5 }] });
        await game.Player.GetInventory();
        PlayerData? told = null;
        game.Events.AddListener(Player_UpdateData, data => told = data.ParseData<PlayerUpdateDataEventData>().PlayerData);
        // A listener that throws must not spoil the rename. Its failure ends up in the host's
        // error list, which is checked last.
        game.Events.AddListener(Player_UpdateData, _ => throw new InvalidOperationException("a broken screen"));

        // This route answers with the bare player, without the Result and StatusCode around it, so
        // Answer can't be used.
        game.Answers["RenameCustomSet"] = () => """{"Id":7,"Name":"Ann"}""";
        await game.Player.RenameCustomSet(0, "Pike");
        // The name comes from the new reply and the 5 coins from the inventory read earlier; the
        // event carries both together.
        Assert.Equal(("Ann", 5), (told!.Name, told.Inventory.Currencies[KestroCurrency.Soft]));
        Assert.Contains("a broken screen", game.Host.Errors.Single());
    }

    [Fact]
    public async Task Refused_gear_boxes_change_nothing_and_opened_ones_tell_the_player_first()
    {
        // Listening starts before the refusals, so that an event sent by one of them would be
        // caught.
        var heard = game.Hear(Player_UpdateData, Player_UpdateNewEntities);
        Refuse("StartGearboxTimer", ResponseStatusType.Another_Gearbox_Running);
        Refuse("OpenStoreGearBox_V2", ResponseStatusType.Invalid_Operation);
        Assert.Equal(ResponseStatusType.Another_Gearbox_Running, (await Assert.ThrowsAsync<BackendException>(() => game.Player.StartGearBox(0))).Status);
        // The two refusals reach the caller differently: StartGearBox throws, while
        // OpenStoreGearBox returns an answer that has to be asked whether it succeeded.
        Assert.False((await game.Player.OpenStoreGearBox("ID_Gearbox_1")).IsCompletedSuccessfully());
        Assert.Empty(heard);

        Answer("OpenGearboxSlot", $$"""{"Player":{"Id":7},"Reward":{"SC":50},"NotificationListDto":{{Badges}} }""");
        Assert.Equal(50, (await game.Player.OpenGearBox(0)).Reward.SC);
        Assert.Equal([501, 503], heard);
    }

    [Fact]
    public async Task Logging_in_is_tried_again_while_the_backend_is_away()
    {
        // An unpressed button makes ShowError return false, which ends the attempts and lets the
        // exception out to the caller. With the default button the login would be offered another
        // round.
        game.Dialog.PressesButton = () => false;
        game.Answers["Login"] = () => throw new HttpRequestException();
        await Assert.ThrowsAnyAsync<HttpRequestException>(() => game.Player.Login(3));
        // The pause grows from one second to two. The host only notes the pauses, so the test
        // doesn't spend them.
        Assert.Equal([1.0, 2.0], game.Host.Waits);
        game.Answers["Login"] = () => """{"Id":7,"Name":"Ann"}""";
        Assert.Equal("Ann", (await game.Player.Login(3))?.Name);
    }

    [Fact]
    public async Task The_tutorials_last_section_waits_for_its_rewards()
    {
        // The two replies differ in Xp on purpose of the check: 1 is the player at the moment of
        // completion, 2 the player as read later.
        Answer("CompletePlayerTutorialStatus", """{"PlayerWasModified":true,"PlayerDataDto":{"Id":7,"Xp":1}}""");
        game.Answers["GetPlayerData"] = () => """{"Id":7,"Xp":2}"""; // he has done something since
        var heard = game.Hear(Player_UpdateData, TutorialSectionSavedOnServer);
        float shown = 0;
        game.Events.AddListener(Player_UpdateData, news => shown = news.GetParam<PlayerData>(0)?.Xp ?? 0);
        await game.Player.CompletePlayerSectionStatus(["FinishFTUE"]);
        // Seeing 2 proves that listeners get the player read afresh and not the older copy from
        // the completion reply.
        Assert.Equal(2, shown);
        Assert.Equal([501, 906], heard);
        Assert.Equal([3.0], game.Host.Waits);
    }

    [Fact]
    public async Task The_map_shows_each_fish_once_with_the_lures_power()
    {
        // The first spot offers bass and yellow perch, the second bass again and the tutorial's
        // perch, so four entries must become three fish.
        string bass = $$"""{"FishFamilyId":{{(int)FishFamilyType.SpottedBass}}}""", perch = $$"""{"FishFamilyId":{{(int)FishFamilyType.YellowPerch}}}""",
            firstPerch = $$"""{"FishFamilyId":{{(int)FishFamilyType.Ftue_YellowPerch}}}""";
        game.Answers["GetWorldMapDestinationsInformation"] = () => $$"""
            [{"FishingSpots":[{"FishChance":[{"FishFrequency":[{{bass}},{{perch}}]}]}, {"FishChance":[{"FishFrequency":[{{bass}},{{firstPerch}}]}]}]}]
            """;
        var map = await game.World.GetWorldMapDestinationsInformation(new Dictionary<string, LurePower> { ["yellowperch"] = new() { Radial = 3 } });
        // The order is that of first appearance. Both kinds of perch take their power of 3 from
        // the single key "yellowperch"; bass has no entry and gets 0.
        Assert.Equal(
            [(FishFamilyType.SpottedBass, 0f), (FishFamilyType.YellowPerch, 3f), (FishFamilyType.Ftue_YellowPerch, 3f)],
                map.Single().Fishes.Select(fish => (fish.FamilyType, fish.LurePower)));
    }
}
