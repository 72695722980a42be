using Kestro.Core;
using Kestro.Runtime.Player;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Inventory;

/// <summary>Finds what the player owns that is stronger than what he holds, so that it is offered to him.</summary>
public sealed class BetterGear(SessionData session, FtueGeneralModule tutorial)
{
    static readonly GearType[] Types = [GearType.Rod, GearType.Reel, GearType.Line, GearType.Lure];

    /// <summary>Null if he holds the best that his level allows. In the lessons the captain says what to hold.</summary>
    public GearViewData? Find() => !tutorial.FtueFinished ? null : Types.Select(type => Find(session.PlayerData, type)).FirstOrDefault(better => better != null);

    /// <summary>The strongest of a type; null if nothing is stronger than what is in use.</summary>
    public static GearViewData? Find(PlayerData player, GearType type)
    {
        if (player.GetEquippedGear(type) is not { } used) return null;
        return player.Inventory.AllGear.Where(gear => gear.GearType == type && gear.RequiredLevel <= player.Level && IsStronger(gear, used))
            .Select(gear => new GearViewData(gear)).MaxBy(gear => gear.Score);
    }

    /// <summary>A lure is only if no fish that likes the other one would miss that: which fish he wants is the player's choice.</summary>
    static bool IsStronger(GearBase gear, GearBase used)
    {
        if (gear is not Lure { Stats: { } lure } || used is not Lure { Stats: { } usedLure }) return new GearViewData(gear).Score > new GearViewData(used).Score;
        return lure.Endurance >= usedLure.Endurance && usedLure.PowerByFishFamily.All(fish => lure.GetPowerByFishFamily(fish.Key).Radial >= fish.Value.Radial)
            && lure.PowerByFishFamily.Values.Sum(power => power.Radial) > usedLure.PowerByFishFamily.Values.Sum(power => power.Radial);
    }
}
