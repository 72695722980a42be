using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>What the player holds in his hands: the statistics of rod, reel and line together, and the lure.</summary>
public sealed record EquippedGear(EquipmentStats Stats, Lure Lure)
{
    public static EquippedGear Of(PlayerData player) => new(new()
    {
        PlayerForce = player.PlayerForce, FishForceReduction = player.FishForceReduction, ReelSpeed = player.ReelSpeed,
        FishSpeedReduction = player.FishSpeedReduction, Recovery = player.Recovery, Strength = player.Strength,
    }, (Lure)(player.GetEquippedGear(GearType.Lure) ?? throw new InvalidOperationException("Nobody can fish without a lure.")));
}
