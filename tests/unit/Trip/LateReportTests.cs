/*
 * Follows a landed fish from the end of the match to everything that counts it: records, slots,
 * season, levels and quest objectives. Land plays a trip up to the point where the report is due
 * and keeps the fish in a field. The tests then deliver the report through FinishFishing or
 * FinishPendingFishing, by restarting the app, or by signing out. Begin must come before Land, and
 * what is compared with the state before the catch must be read before Land too.
 */
using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Runtime.Account;
using Kestro.Runtime.App;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Trip;

/// <summary>A landed fish counts once and everywhere, whenever and however its report gets through.</summary>
public sealed class LateReportTests : AppTest
{
    /// <summary>
    /// Set by Land; Wanted and the assertions read it, so they can only run afterwards.
    /// </summary>
    FishSpawnDataDto fish = null!;

    /// <summary>Lands a fish from the first shoal after a perfect hook, up to the moment before the report.</summary>
    void Land()
    {
        var (trip, fishing, session) = (Get<FishingTripManager>(), Get<FishingData>(), Get<SessionData>());
        Finish(async () =>
        {
            await trip.ChangeDestination("2", 0);
            await trip.DoPlayerCast([]);
        });
        fish = trip.GetTripFishes(0)[0];
        fishing.MatchData.SetPlace(trip.CurrentSpotStatusDto, 0, session.GetEquippedGear(GearType.Lure).Id);
        fishing.MatchData.SetCatchPhaseData(0, (int)HookPrecision.Perfect, 1, 0, 60, 60);
        // The 20 seconds given here are the time that the records must show later.
        Get<GameManager>().EndGame(EndGameStatus.Win, fish.FishId, 20);
    }

    [Fact]
    public void A_catch_that_is_reported_late_counts_for_records_and_season_all_the_same()
    {
        Begin();
        var (records, session) = (Get<ICachedPlayerStats>(), Get<SessionData>());
        // Season experience and unlocked places are noted before the catch, as the assertions
        // compare against them.
        int learned = session.CurrentSeason!.PlayerSeason.Xp, places = FishingTripUtility.FishingSlotsUnlocked(session.PlayerData.UnlockedFeaturesAmount), free = 0;
        // Reads the free places at the moment the event is sent, so the listener must be there
        // before the report is finished.
        Get<IEventSystem>().AddListener(EventType.Gameplay_FishingEnd, _ => free = Get<FishingData>().MatchData.AvailableFishingSlots);
        Land();
        Finish(Get<IProgressionSystem>().FinishPendingFishing); // as before the next cast, when the results could not be shown
        Assert.Equal(20, records.GetCurrentBestRecord(fish.FishFamily, fish.FishRarity).Seconds);
        Assert.Single(records.FishingSlotList);
        Assert.Equal(places - 1, free);
        Assert.True(session.CurrentSeason.PlayerSeason.Xp > learned);
    }

    [Fact]
    public void What_a_catch_teaches_comes_on_top_of_what_a_gift_has_taught_before_the_trip()
    {
        Begin();
        var (records, player) = (Get<ICachedPlayerStats>(), Get<SessionData>().PlayerData);
        // ChangeXp takes the new total, not a difference: a player with 10 gets 15 here.
        int given = player.Xp + 5;
        player.ChangeXp(given);
        // The server keeps its own player data, so the gift has to be entered there as well as in
        // the app.
        Finish(() => Server.Perform(player.Id, call =>
        {
            new PlayerData(call.Player.Get<PlayerDataDto>()).ChangeXp(given);
            return true;
        }));
        Land();
        Finish(Get<IProgressionSystem>().FinishPendingFishing);
        // The gift belongs to the state before the catch; only what lies above it was earned by
        // the fish.
        Assert.Equal(given, records.LastProgressionResponse.Xp);
        Assert.True(records.CurrentProgressionResponse.Xp > given);
    }

    [Fact]
    public void A_new_level_that_is_reported_after_a_power_cut_is_shown_once_and_the_game_starts()
    {
        Begin();
        var player = Get<SessionData>().PlayerData;
        // One point short of the next level, so whatever the catch teaches is enough to reach it.
        int almost = player.GetRequiredXpForCurrentLevel() - 1;
        Finish(() => Server.Perform(player.Id, call =>
        {
            new PlayerData(call.Player.Get<PlayerDataDto>()).ChangeXp(almost);
            return true;
        }));
        Land();
        Get<GameReloader>().ReloadWholeGame();
        StepUntil(() => Game.Store.Has("UnseenLevels"), seconds: 0.02); // and there the power goes once more
        Begin();
        // Relies on player, fetched before the reload, still holding the old level, while Get asks
        // the app that has just started.
        Assert.Equal(player.Level + 1, Get<SessionData>().PlayerData.Level);
        Assert.Single(new Pending<UnseenLevels>(Game.Store, "UnseenLevels").Value!.Levels);
    }

    [Fact]
    public void A_catch_that_is_still_to_be_reported_counts_before_its_player_signs_out()
    {
        Begin();
        // Both are taken before the sign-out, since afterwards Get returns another context and the
        // old player could no longer be asked for his id.
        var (context, player) = (Get<LiveOpsContext>(), Get<SessionData>().PlayerData.Id);
        Land();
        Game.App.Run(() => Get<SocialLoginManager>().StartLogout());
        // The sign-out was only started above. Its end shows in an initialized context that is not
        // the old one.
        StepUntil(() => Get<LiveOpsContext>() is { IsInitialized: true } now && now != context, seconds: 0.02);
        // Asks the server by the old id whether that player has the fish, exactly once.
        Finish(async () => Assert.Single(await Server.Perform(player, call => call.Player.Get<PlayerRecordsDto>().CaughtFishes)));
    }

    /// <summary>
    /// AtOnce reports with the match data in place, WithoutAnswer loses one answer of the server on
    /// the way, and Late clears the match data first and takes the path for pending reports.
    /// </summary>
    public enum Report { AtOnce, WithoutAnswer, Late }

    /// <summary>What designers write for a quest that wants two such catches.</summary>
    (ObjectiveType Kind, string[] Parameters)[] Wanted(string lure) =>
    [
        (ObjectiveType.CatchFish, ["2"]), (ObjectiveType.CatchFishSize, [$"{fish.Weight}", "2"]), (ObjectiveType.CatchFishSpecificTier, [$"{fish.FishRarity}", "2"]),
        (ObjectiveType.CatchFishWorthScore, ["0", "2"]), (ObjectiveType.OrderedFishList, [$"{fish.FishFamily},Ftue"]), (ObjectiveType.CatchEachFamily, [$"Ftue,{fish.FishFamily}"]),
        (ObjectiveType.CatchFishBySpecificLure, [lure, "2"]), (ObjectiveType.HitPerfectHooks, ["2"]), (ObjectiveType.CatchFishInSpecficShoals, ["Left", "2"]),
        (ObjectiveType.CatchFishSpecificFamily, [$"{fish.FishFamily}", "2"]), (ObjectiveType.PlayOnDifferentSpot, ["Elsewhere"]),
    ];

    [Theory]
    [InlineData(Report.AtOnce)]
    [InlineData(Report.WithoutAnswer)]
    [InlineData(Report.Late)]
    public void Every_objective_hears_of_a_catch_once(Report report)
    {
        Begin();
        Land();
        var (progression, fishing, events) = (Get<IProgressionSystem>(), Get<FishingData>(), Get<IEventSystem>());
        // Wanted needs the landed fish and the lure of the match, so the objectives are made after
        // Land and before ResetData clears the match.
        var objectives = Wanted(fishing.MatchData.LureId).Select(wanted =>
            Get<ObjectiveFactory>().Make(new() { ObjectiveType = wanted.Kind, ParamsList = [.. wanted.Parameters] })!).ToList();
        // Objectives have to be started before the report, or they would miss the event that they
        // count.
        foreach (var objective in objectives) objective.Start();
        int told = 0;
        events.AddListener(EventType.Gameplay_FishingEnd, _ => told++);

        // The loss of an answer must lead neither to a catch that is missed nor to one counted
        // twice.
        if (report == Report.WithoutAnswer) Get<GameServer>().Embedded!.Faults.LoseAnswer(1, "FinishFishingWithKnownFishes");
        if (report == Report.Late) fishing.ResetData(); // the player is home, and nothing but the report knows of the match
        Finish(report == Report.Late ? progression.FinishPendingFishing : progression.FinishFishing);

        Assert.Equal(1, told);
        // Where two catches are wanted, progress of 0 would show a lost catch and 2 a doubled one.
        Assert.All(objectives, objective => Assert.True(objective.Progress == 1, $"{objective.GetObjectiveType} has counted {objective.Progress}"));
    }
}
