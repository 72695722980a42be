/*
 * Prepares a data folder by running a game without a screen in it. The order matters: the stored
 * flags come before the start, and the login before LiveLong, which changes the player's data on
 * the server under the id that the login gave. LiveLong returns the event plan, from which
 * MoveInto marks the posters as seen. Rise is the part that only lifts a player to a level, for
 * callers that want no more.
 */
using Autofac;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.App;
using Kestro.Runtime.Services;
using Kestro.Server.Competitions;
using Kestro.Server.Content;
using Kestro.Server.Player;
using Kestro.Server.Requests;

namespace Kestro.Play;

/// <summary>A player who has seen and owns much.</summary>
static class Veteran
{
    const int Level = 32; // with which every spot is open

    /// <summary>Moves into an empty data folder: signs in as every player does, then is given a long life.</summary>
    public static void MoveInto(string data)
    {
        using var loop = new GameLoop(new HeadlessPlatform(), new GameSettings { Data = data });
        using var game = new KestroGame(loop, new AppSettings { IsScripted = true });
        loop.Store.Set(PlayerPrefsIdFinder.IS_LOGGED_KEY, 1);
        loop.Store.Set(PlayerPrefsIdFinder.GDPR_COMPLIANCE_CONFIRMED_KEY, 1);
        // This only begins the work; the loop has to be stepped until it is done, or there is no
        // player to change.
        var signingIn = loop.App.Run(async () =>
        {
            var services = await game.Start();
            await services.Resolve<IBackend>().PlayerService.Login(retryCount: 1);
        });
        while (signingIn.IsRunning) loop.Step(0.02);
        // Waits for the server, and throws here if LiveLong fails.
        var plan = game.Server!.Perform(game.Services!.Resolve<LiveOpsContext>().PlayerId, LiveLong).GetAwaiter().GetResult();
        SeePosters("LE_", plan.EventDays());
        SeePosters("SLB_", plan.SeasonDays());

        // What is on now and next is no news any more: no poster hangs before the menu.
        void SeePosters(string key, IReadOnlyList<int> days)
        {
            var now = Calendar.At(days, loop.Clock.Now.UtcDateTime);
            // Asking for the turn at the moment when the present one ends gives the next one.
            foreach (var turn in new[] { now, Calendar.At(days, now.End) }) loop.Store.Set(key + turn.Id, 1);
        }
    }

    /// <summary>To a level, with all that it and those before it open.</summary>
    public static PlayerData Rise(Call call, int reached)
    {
        var player = new PlayerData(call.Player.Get<PlayerDataDto>());
        player.ChangeLevel(reached);
        // The first entry belongs to level 1, so reaching 32 takes entries 0 to 31. Only the
        // features are given, not the coins or items of those levels.
        foreach (var level in call.Catalogue.Get<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression()).Progression[..reached])
            foreach (string feature in level.Rewards.UnlockList ?? []) player.AddUnlockedFeature(feature);
        // He is no beginner any more, and has seen what is promoted today.
        call.Player.PublicStatistics[StatsKeys.OffersInfo] =
            WireJson.Write(new OffersDataDto { m_OfferList = [new() { OfferName = OfferStateDto.StarterPack, IsActive = false }] });
        call.Player.Get<OffersMade>().Promoted.Take(DateOnly.FromDateTime(call.Now).DayNumber);
        return player;
    }

    static EventPlan LiveLong(Call call)
    {
        var player = Rise(call, Level);
        player.ChangeName("Marlow");
        player.GearBoxSlots.UpdateSlot(new() { GearBoxId = "ID_Gearbox_CaptainChest", Rarity = Rarity.Rare, Duration = 3600, TimerStartedAt = 1 }, 0);
        player.GearBoxSlots.UpdateSlot(new() { GearBoxId = "ID_Gearbox_TackleBox", Duration = 3 * 3600 }, 1);
        // Sorted so that later gear replaces earlier gear of its type in the set: of rods for
        // levels 5, 20 and 40, all are owned and the one for 20 is put on. Lures have no level in
        // this order and are owned but not equipped.
        foreach (var item in call.Catalogue.All<ItemContent>().OrderBy(item => (item as EquipmentContent)?.RequiredLevel))
        {
            if (item is GearBoxContent) continue;
            // The set must name this very instance, so the item is given before it is put on.
            long owned = call.Player.Inventory.Give(item.ContentId).InstanceId;
            if (item is EquipmentContent { RequiredLevel: <= Level } && LiveOpsInventoryUtility.ConvertGear(item, level: 1) is { } best)
                player.CustomSetSlots.CurrentSet.CustomSet[best.GearType] = new() { Id = best.Id, InstanceId = owned };
        }
        call.Player.Inventory.Earn(KestroCurrency.Soft, 250_000);
        call.Player.Inventory.Earn(KestroCurrency.Hard, 5_000);
        call.Player.Inventory.Earn(KestroCurrency.BookingTickets, 50);
        var records = call.Player.Get<PlayerRecordsDto>();
        // The part of the id after the first dot is read as the family, by name or number. Ids
        // that don't parse and the families of the FTUE get no record.
        foreach (var family in call.Catalogue.All<FishFamilyContent>())
            if (Enum.TryParse<FishFamilyType>(family.ContentId.Split('.')[1], out var kind) && !PlayerRecordsDto.IsFTUEFishFamily(kind))
                records.UpdateFishRecord(new() { FishFamily = kind, Weight = 900 }, time: 60, score: 700, FishpediaStateEnum.Caught);
        return call.Content.Plan;
    }
}
