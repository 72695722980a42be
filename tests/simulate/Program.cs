using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Kestro.Server.Content;
using Kestro.Simulate;
using Kestro.Ui;

// Fights with the fish of the first lake and a new player's gear, by the rules alone.
var content = GameContent.Load(Assets.FolderAbove("content"));
T Read<T>(string document) where T : class => WireJson.Read<T>(content.Documents[document]);
var rules = new FishingRules(Read<LurePhaseConfigsDto>("LurePhaseConfigs"), Read<HookPhaseConfigsDto>("HookPhaseConfigs"), Read<ReelPhaseConfigsDto>("ReelPhaseConfigs"), content.Catalogue);
var gear = new EquipmentStats();
foreach (var item in content.Catalogue.All<EquipmentContent>().Where(item => content.NewPlayer.RewardList!.Contains(item.Id)))
{
    var stats = LiveOpsInventoryUtility.SetEquipmentStats((Equipment)LiveOpsInventoryUtility.ConvertGear(item, level: 1)!, content.Catalogue);
    gear.PlayerForce += stats.PlayerForce;
    gear.FishForceReduction += stats.FishForceReduction;
    gear.ReelSpeed += stats.ReelSpeed;
    gear.FishSpeedReduction += stats.FishSpeedReduction;
    gear.Recovery += stats.Recovery;
    gear.Strength += stats.Strength;
}
var spot = content.Catalogue.Get<FishingDestinationContent>(ContentIdFinder.FishingDestination("2")).Spots[0];
foreach (var habits in Habits.All)
{
    int won = 0, fights = 0;
    float seconds = 0;
    var random = new Random(1);
    var families = new FishFamilies(content.Catalogue);
    for (int i = 0; i < 100; i++)
        foreach (var fish in FishSpawnUtility.SpawnSpot(spot, TimeOfDay.Day, WeatherCondition.Clear, content.Catalogue, random))
        {
            var fight = new ReelPhase(rules, new(fish, families.Find(fish.FishFamily), gear, rules, random), gear, random, GreenAreaDistanceMeter.GetInitialDistance(rules, random));
            var bot = new Bot(habits, random);
            fight.DistanceMeter.Shorten(rules.HookPhase.GetBonusConfig(bot.Hook(rules.HookPhase, new(6)))!.DistanceBonus);
            while (fight.Status == EndGameStatus.None && fight.Seconds < 300) fight.Update(Bot.Frame, bot.Reels(fight.LineTension.PercentageTension));
            fights++;
            if (fight.Status != EndGameStatus.Win) continue;
            won++;
            seconds += fight.Seconds;
        }
    Console.WriteLine($"{habits.Name,-10} {fights} fights, {100.0 * won / fights:0}% won, {seconds / won:0} s");
}
