using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;

namespace Kestro.Simulate;

/// <summary>A player with what he owns. He buys what helps most for its price, and merges what he no longer needs.</summary>
sealed class Angler
{
    const int GearBoxSlots = 4;

    readonly GameWorld world;
    int instances;

    public Angler(GameWorld world)
    {
        this.world = world;
        Player = new(new PlayerDataDto { CustomSetSlots = new() { CustomSets = [new()] } }, null, world.Levels);
        Receive(world.Content.NewPlayer);
        Equip();
    }

    /// <summary>One who has just got this far, with the best that was on sale for the level before, and the right lure.</summary>
    public static Angler At(GameWorld world, int level)
    {
        var angler = new Angler(world);
        while (angler.Player.Level < level)
        {
            angler.Player.LevelUp();
            angler.Receive(world.Levels.Progression[angler.Player.Level - 1].Rewards);
        }
        foreach (var item in world.Content.Sold) if (item is LureContent || RequiredLevel(item) < level) angler.Give(item.Id);
        angler.Equip();
        return angler;
    }

    readonly Dictionary<FishFamilyType, FishFamily> families = [];

    public PlayerData Player { get; }
    public int Coins => Player.Inventory.Currencies[KestroCurrency.Soft];
    public int Tickets => Player.Inventory.Currencies[KestroCurrency.BookingTickets];
    public int Slots => FishingTripUtility.FishingSlotsUnlocked(Player.UnlockedFeaturesAmount);
    /// <summary>The number that the map compares with what it recommends for a place.</summary>
    public int GearScore => (int)(Player.Grip + Player.Strength + Player.RecoveryGain + Player.Speed);
    /// <summary>Timed boxes that wait in their slots.</summary>
    public List<string> Boxes { get; } = [];
    /// <summary>What he has bought and merged, in order.</summary>
    public List<string> Diary { get; } = [];

    /// <summary>Its mood stays from fight to fight.</summary>
    public FishFamily FamilyOf(FishFamilyType type) =>
        families.TryGetValue(type, out var family) ? family : families[type] = new(world.Catalogue.Get<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)type}")));

    public bool HasOpened(Place place) => Player.UnlockedFeatures.Contains(place.Feature);

    public void Receive(RewardDto reward)
    {
        Pay(KestroCurrency.Soft, reward.SC);
        Pay(KestroCurrency.Hard, reward.HC);
        Pay(KestroCurrency.BookingTickets, reward.Tickets);
        foreach (string item in reward.RewardList ?? []) Give(item);
        foreach (string feature in reward.UnlockList ?? []) Player.AddUnlockedFeature(feature);
        if (reward.XP > 0) Learn(reward.XP);
    }

    public void Learn(int xp)
    {
        for (bool up = Player.AddXp(xp); up; up = Player.AddXp(0)) Receive(world.Levels.Progression[Player.Level - 1].Rewards);
    }

    public void Pay(KestroCurrency currency, int amount) => Player.Inventory.AddVirtualCurrency(currency, amount);

    /// <summary>What a trip's tier pays. A timed box waits in its slot; when all are full, it is paid in coins.</summary>
    public void Receive(DestinationScoreRewardItem tier, Random random)
    {
        Pay(KestroCurrency.Soft, FishingTripUtility.SoftCurrencyOfTier(tier, Boxes.Count < GearBoxSlots));
        if (tier.TimedGearBoxId.Length > 0 && Boxes.Count < GearBoxSlots) Boxes.Add(tier.TimedGearBoxId);
        if (tier.GearBoxRewards.Split(':') is not [var type, var rarity, var amount]) return;
        var pool = world.Content.Sold.Where(item => item.Id.StartsWith($"ID_{type}_", StringComparison.Ordinal) && item.Rarity.ToString() == rarity).ToList();
        for (int i = 0; i < int.Parse(amount); i++) Give(pool[random.Next(pool.Count)].Id);
    }

    void Give(string id)
    {
        if (LiveOpsInventoryUtility.ConvertGear(world.Items[id], level: 1, instanceId: ++instances) is not { } gear) return;
        Complete(gear);
        Player.Inventory.AddGear(gear);
    }

    void Complete(GearBase gear) => LiveOpsInventoryUtility.SetGearStats([gear], world.Remote.HookPhaseConfigsDto, world.Catalogue, Console.Error.WriteLine);

    // ---- what he fishes with

    /// <summary>The best of each kind. A lure is chosen for a spot.</summary>
    public void Equip(Place? place = null)
    {
        foreach (var type in CustomSetSlots.Needed)
            if (Usable(type).MaxBy(gear => WorthOf(gear, place)) is { } best) Player.EquipItemToCurrentSet(best);
    }

    IEnumerable<GearBase> Usable(GearType type) => Player.Inventory.AllGear.Where(gear => gear.GearType == type && gear.RequiredLevel <= Player.Level);

    float WorthOf(GearBase gear, Place? place) => gear is Lure lure ? Attraction(lure.Stats!, place ?? world.Places[0]) : WorthOf(((Equipment)gear).Stats!);

    /// <summary>How much longer the line holds, and how much faster the fish comes in.</summary>
    static float WorthOf(EquipmentStats stats) => stats.Strength * (1 + stats.ReelSpeed / 100 + stats.Recovery + stats.FishSpeedReduction);

    /// <summary>The power that a wave has on average over the fish of a spot.</summary>
    static float Attraction(LureStats lure, Place place)
    {
        var fish = place.Spot.FishChance.SelectMany(chance => chance.FishFrequency).ToList();
        return fish.Sum(one => one.BaseFrequency * lure.GetPowerByFishFamily(one.FishFamilyId.ToString()).Radial) / fish.Sum(one => one.BaseFrequency);
    }

    // ---- the shop

    /// <summary>Buys and merges as long as it helps and he can afford it.</summary>
    public void Shop(Place favourite)
    {
        while (FindBargain(favourite) is { } bargain)
        {
            Pay(KestroCurrency.Soft, -world.Prices[bargain.Id]);
            Give(bargain.Id);
            Equip(favourite);
            Diary.Add(world.Say(bargain.Id));
        }
        Merge();
    }

    ItemContent? FindBargain(Place favourite)
    {
        var offers = world.Content.Sold.Where(item => RequiredLevel(item) <= Player.Level && world.Prices.GetValueOrDefault(item.Id, int.MaxValue) <= Coins);
        return offers.Select(item => (Item: item, Gain: GainOf(item, favourite))).Where(offer => offer.Gain > 0.1f)
            .OrderByDescending(offer => offer.Gain / MathF.Sqrt(world.Prices[offer.Item.Id])).FirstOrDefault().Item;
    }

    static int RequiredLevel(ItemContent item) => item switch
    {
        EquipmentContent equipment => equipment.RequiredLevel,
        LureContent lure => lure.RequiredLevel,
        _ => int.MaxValue,
    };

    /// <summary>By which share it is better than what he has.</summary>
    float GainOf(ItemContent item, Place favourite)
    {
        var gear = LiveOpsInventoryUtility.ConvertGear(item, level: 1)!;
        Complete(gear);
        float best = Usable(gear.GearType).Max(owned => WorthOf(owned, favourite));
        return WorthOf(gear, favourite) / MathF.Max(0.1f, best) - 1;
    }

    /// <summary>
    /// Spare gear goes into what he fishes with, as much of it as a third of his coins pays for. Lures he keeps, one of each: every place wants its own.
    /// </summary>
    void Merge()
    {
        foreach (var target in CustomSetSlots.Needed.Select(type => Player.GetEquippedGear(type)!).OrderBy(gear => gear.Level))
        {
            var materials = Player.Inventory.AllGear.Where(gear => !Player.CustomSetSlots.Holds(gear) && gear.Rarity <= target.Rarity
                && (target is Lure ? gear.Id == target.Id : gear is Equipment && WorthOf(gear, null) < WorthOf(target, null))).ToList();
            int Points() => LiveOpsGearMergeUtility.CalculateMergePointsGiven(target, materials, world.Upgrades.MergePointsGiven);
            int Cost() => LiveOpsGearMergeUtility.CalculateMergeCost(target, Points(), world.Upgrades.UpgradeCost);
            while (materials.Count > 0 && Cost() > Coins / 3) materials = materials[..(materials.Count * 3 / 4)];
            int points = Points(), cost = Cost(), level = target.Level;
            if (cost == 0 || target.CalculateLevel(points, world.Upgrades.UpgradeCost) == level) continue;
            Pay(KestroCurrency.Soft, -cost);
            foreach (var material in materials) Player.Inventory.RemoveGear(material);
            target.AddMergePoints(points, world.Upgrades.UpgradeCost);
            Complete(target);
            Player.UpdateEquippedItemsStats();
            Learn(world.Upgrades.UpgradeCost.Where(row => row.Rarity == target.Rarity && row.Level > level && row.Level <= target.Level).Sum(row => row.XpGain));
            Diary.Add($"{world.Say(target.Id)} to {target.Level}");
        }
    }
}
