/*
 * Simulates a whole fishing trip with the game's own rules and a bot in the player's place. Play
 * draws the time, the weather and the fish of a spot, then makes its casts one after the other and
 * turns the catches into score, reward tier, coins and experience. A cast goes through PlayCast,
 * PlayFight and PlayReel, and each of them fills in the seconds of its own phase on the way back.
 * All draws come from the one Random that is handed down, so a changed order of calls changes
 * every later result of the same seed.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;

namespace Kestro.Simulate;

/// <summary>A cast as it went, with the seconds of its phases.</summary>
/// <param name="Fish">null if none bit</param>
sealed record CastLog(FishSpawnDataDto? Fish, EndGameStatus Status, float Lure, float Hook, float Fight);

/// <summary>A trip as it went, with what it brought.</summary>
sealed record TripLog(Place Place, List<CastLog> Casts, float Minutes, int Score, int Tier, int Coins, int Xp)
{
    /// <summary>Seconds of a cast beside lure, hook and fight: aiming, throwing, the landing and the results.</summary>
    const float Around = 24;

    public static TripLog Play(GameWorld world, Angler angler, Habits habits, Place place, Random random)
    {
        var time = FishingTripUtility.GenerateTimeOfDay(random);
        // The draw lies between 0 and the sum of all chances. With 70 and 30, a draw of 0.6 makes
        // 60 and takes the first weather, 0.8 makes 80 and takes the second.
        var weather = random.NextSingle() * place.Destination.WeatherChances.Sum(w => w.Chance) < place.Destination.WeatherChances[0].Chance
            ? place.Destination.WeatherChances[0].Weather : place.Destination.WeatherChances[1].Weather;
        var fish = FishSpawnUtility.SpawnSpot(place.Spot, time, weather, world.Catalogue, random);
        var slots = new List<FishingSlotDto>();
        var casts = new List<CastLog>();
        var shoals = Enumerable.Range(0, place.Spot.Shoals.Count).ToList();
        int xp = 0;
        for (int i = 0; i < world.Globals.DestinationSystem.PlayerCastAmount; i++)
        {
            // The list must never become empty, or there would be no index to draw. That is why
            // the last shoal stays in it even if nothing bites there.
            int shoal = shoals[random.Next(shoals.Count)];
            var cast = PlayCast(world, angler, habits, fish, shoal, random);
            casts.Add(cast);
            if (cast.Fish is not { } caught)
            {
                if (shoals.Count > 1) shoals.Remove(shoal); // nothing there likes the lure: once is enough
                continue;
            }
            // A fish that has bitten is replaced before the status is looked at, so one that got
            // away leaves the spot just as a landed one does.
            int index = FishingTripUtility.FindFishIndex(caught.FishId, fish);
            fish[index] = FishSpawnUtility.ReplaceFish(caught, place.Spot, time, weather, world.Catalogue, random);
            if (cast.Status != EndGameStatus.Win) continue;
            // The seconds of the lure and the fight count for the score, those of the hook don't.
            int score = FishingTripUtility.CalculateFishScore(caught, (int)MathF.Round(cast.Lure + cast.Fight), world.Globals, isExpertModeActive: false);
            int family = world.Catalogue.Get<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)caught.FishFamily}")).BaseXp;
            xp += FishingTripUtility.CalculateCatchXp(family, caught.FishRarity, score, world.Globals.ExperienceSystem, isExpertModeActive: false);
            // The answer has three meanings: an index past the last used slot adds one, an index
            // within the list replaces that catch, and a negative one leaves the slots as they
            // are. The experience above is earned in each case.
            int slot = FishingTripUtility.FindSlotForCatch(slots, angler.Slots, score);
            if (slot >= slots.Count) slots.Add(new() { Score = score });
            else if (slot >= 0) slots[slot] = new() { Score = score };
        }
        // The last reward whose needed score is reached, or -1 if there is none. With needs of
        // 100, 200 and 300 a total of 250 finds index 1: the log says tier 2, and the coins are
        // those of entry 1. Tier 0 means no reward.
        int total = slots.Sum(slot => slot.Score), tier = place.Destination.ScoreRewardList.FindLastIndex(reward => reward.NeededScore <= total);
        return new(place, casts, casts.Sum(cast => Around + cast.Lure + cast.Hook + cast.Fight) / 60, total, tier + 1,
            tier < 0 ? 0 : place.Destination.ScoreRewardList[tier].SoftCurrency, xp);
    }

    static CastLog PlayCast(GameWorld world, Angler angler, Habits habits, List<FishSpawnDataDto> spot, int shoal, Random random)
    {
        using var game = new GameLoop(new HeadlessPlatform(), new GameSettings { Data = AppContext.BaseDirectory });
        var zones = world.Catalogue.Get<ZoneSystemContent>(ContentIdFinder.ZoneSystem()).ZoneInfos;
        var around = new Shoal(world.Setup, new(world.Remote), random);
        var lure = (Lure)angler.Player.GetEquippedGear(GearType.Lure)!;
        // Only the fish of the chosen shoal are put around the lure. Each keeps the id of its
        // spawn data, by which the hooked one is found again below.
        around.Fish = [.. spot.Where(fish => fish.ShoalIndex == shoal).Select(spawned =>
        {
            var fish = new FishBehaviour(spawned.FishFamily) { FishID = spawned.FishId, FishData = new(angler.FamilyOf(spawned.FishFamily), spawned.FishRarity, spawned.Weight) };
            around.Place(fish, Shoal.GetZoneInfo(zones, spawned.ZoneId));
            return fish;
        })];
        var (hooked, lureSeconds) = Bot.Lure(new(around, lure.Stats!, world.Remote));
        // Without a bite the fish is null, and by that Play knows that the shoal had nothing to
        // offer; the status alone wouldn't tell, since a missed hook has the same one.
        return hooked == null ? new(null, EndGameStatus.PlayerSurrender, lureSeconds, 0, 0)
            : PlayFight(world, angler, habits, spot.Find(fish => fish.FishId == hooked)!, random) with { Lure = lureSeconds };
    }

    /// <summary>From the bite on.</summary>
    public static CastLog PlayFight(GameWorld world, Angler angler, Habits habits, FishSpawnDataDto fish, Random random)
    {
        // The same bot hooks and fights, so both phases share its habits and its chance.
        var bot = new Bot(habits, random);
        var (grade, hookSeconds) = bot.Hook(world.Remote.HookPhaseConfigsDto, ((Lure)angler.Player.GetEquippedGear(GearType.Lure)!).Stats!.Endurance);
        // A missed hook still names its fish, so that Play replaces it.
        return grade == null ? new(fish, EndGameStatus.PlayerSurrender, 0, hookSeconds, 0)
            : PlayReel(world, angler, bot.Fight, grade.Value, fish, random) with { Hook = hookSeconds };
    }

    /// <summary>Only the fight.</summary>
    /// <param name="play">gives the seconds that it takes</param>
    public static CastLog PlayReel(GameWorld world, Angler angler, Func<ReelPhase, float> play, HookPrecision grade, FishSpawnDataDto fish, Random random, bool isExpert = false)
    {
        // Each fight has a bus of its own, so no listener hears the news of another fight.
        var events = new EventSystem();
        var data = new FishData(angler.FamilyOf(fish.FishFamily), fish.FishRarity, fish.Weight) { IsHooked = true };
        data.LoadFishData(world.FishDataLoader, random).GetAwaiter().GetResult(); // it has everything at hand
        float distance = GreenAreaDistanceMeter.GetInitialDistance(world.Setup.ReelPhaseCfg.DistanceMeterStateCfg, random);
        using var fight = new ReelPhase(events, world.Setup, world.Remote.HookPhaseConfigsDto, data, angler.Player.GearStats, random, distance, isExpert);
        // The listener must be there before the bonus is dispatched. The loop below then steps
        // without reeling until the bonus has been applied, and only after that is the fight
        // handed to play.
        events.AddListener(EventType.OnFinishApplyDistanceBonus, _ => fight.HasBegun = true);
        events.Dispatch(EventType.OnReceiveDistanceBonus, (int)grade);
        while (!fight.HasBegun) fight.Step(0, Bot.Frame, isReeling: false);
        float seconds = play(fight);
        return new(fish, fight.Status, 0, 0, seconds);
    }
}
