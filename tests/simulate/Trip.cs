using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay.Outings;
using EndGameStatus = Kestro.Runtime.Gameplay.EndGameStatus;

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
        var weather = random.NextSingle() * place.Destination.WeatherChances.Sum(w => w.Chance) < place.Destination.WeatherChances[0].Chance
            ? place.Destination.WeatherChances[0].Weather : place.Destination.WeatherChances[1].Weather;
        var fish = FishSpawnUtility.SpawnSpot(place.Spot, time, weather, world.Catalogue, random);
        var slots = new List<FishingSlotDto>();
        var casts = new List<CastLog>();
        var shoals = Enumerable.Range(0, place.Spot.Shoals.Count).ToList();
        int xp = 0;
        for (int i = 0; i < world.Globals.DestinationSystem.PlayerCastAmount; i++)
        {
            int shoal = shoals[random.Next(shoals.Count)];
            var cast = PlayCast(world, angler, habits, fish, shoal, random);
            casts.Add(cast);
            if (cast.Fish is not { } caught)
            {
                if (shoals.Count > 1) shoals.Remove(shoal); // nothing there likes the lure: once is enough
                continue;
            }
            int index = FishingTripUtility.FindFishIndex(caught.FishId, fish);
            fish[index] = FishSpawnUtility.ReplaceFish(caught, place.Spot, time, weather, world.Catalogue, random);
            if (cast.Status != EndGameStatus.Win) continue;
            int score = FishingTripUtility.CalculateFishScore(caught, (int)MathF.Round(cast.Lure + cast.Fight), world.Globals, isExpertModeActive: false);
            int family = world.Catalogue.Get<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)caught.FishFamily}")).BaseXp;
            xp += FishingTripUtility.CalculateCatchXp(family, caught.FishRarity, score, world.Globals.ExperienceSystem, isExpertModeActive: false);
            int slot = FishingTripUtility.FindSlotForCatch(slots, angler.Slots, score);
            if (slot >= slots.Count) slots.Add(new() { Score = score });
            else if (slot >= 0) slots[slot] = new() { Score = score };
        }
        int total = slots.Sum(slot => slot.Score), tier = place.Destination.ScoreRewardList.FindLastIndex(reward => reward.NeededScore <= total);
        return new(place, casts, casts.Sum(cast => Around + cast.Lure + cast.Hook + cast.Fight) / 60, total, tier + 1,
            tier < 0 ? 0 : place.Destination.ScoreRewardList[tier].SoftCurrency, xp);
    }

    static CastLog PlayCast(GameWorld world, Angler angler, Habits habits, List<FishSpawnDataDto> spot, int shoal, Random random)
    {
        var gear = EquippedGear.Of(angler.Player);
        var fish = from one in spot where one.ShoalIndex == shoal
            select new FishData(one, angler.Families.Find(one.FishFamily), gear.Stats, world.Rules, random);
        var (hooked, lureSeconds) = Bot.Lure(new(world.Rules, fish, gear.Lure, random, default));
        return hooked == null ? new(null, EndGameStatus.PlayerSurrender, lureSeconds, 0, 0)
            : PlayFight(world, angler, habits, hooked.Spawned, random) with { Lure = lureSeconds };
    }

    /// <summary>From the bite on.</summary>
    public static CastLog PlayFight(GameWorld world, Angler angler, Habits habits, FishSpawnDataDto fish, Random random)
    {
        var gear = EquippedGear.Of(angler.Player);
        var bot = new Bot(habits, random);
        var lure = new LureEndurance(gear.Lure.Stats!.Endurance);
        var (grade, hookSeconds) = bot.Hook(world.Rules.HookPhase, lure);
        if (lure.IsLost) return new(fish, EndGameStatus.PlayerSurrender, 0, hookSeconds, 0);
        var data = new FishData(fish, angler.Families.Find(fish.FishFamily), gear.Stats, world.Rules, random);
        var fight = new ReelPhase(world.Rules, data, gear.Stats, random, GreenAreaDistanceMeter.GetInitialDistance(world.Rules, random));
        bot.Fight(fight, world.Rules.HookPhase.GetBonusConfig(grade)?.DistanceBonus ?? 0);
        return new(fish, fight.Status, 0, hookSeconds, fight.Seconds);
    }
}
