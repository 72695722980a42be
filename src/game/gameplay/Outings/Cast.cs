using Kestro.Core;
using Kestro.Runtime.Screens;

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

/// <summary>A cast: where it goes, what is in the water there, and what the player brings.</summary>
/// <param name="Place">the trip's state, for the look of the water</param>
/// <param name="Fish">of the whole spot</param>
/// <param name="Shoal">the one that the lure falls into</param>
public sealed record Cast(DestinationStatusDto Place, IReadOnlyList<FishSpawnDataDto> Fish, int Shoal, EquippedGear Gear)
{
    public IReadOnlyList<Consumable> Consumables { get; init; } = [];
    public bool IsExpertModeActive { get; init; }
    /// <summary>Tells how to play while the player hasn't done it yet.</summary>
    public bool ShowsHints { get; init; }

    /// <summary>Whether the lost fish may be fought again: the place to take the price. If it says no, the player is asked again.</summary>
    public Func<Task<bool>> TryAgain { get; init; } = () => Task.FromResult(true);
    /// <summary>The prices of the first new try, the second and so on, in soft currency. There are as many new tries as prices.</summary>
    public IReadOnlyList<int> TryAgainCost { get; init; } = [0, 0, 0];

    /// <summary>
    /// Called once when the match is over, while bubbles cover the picture: the place to tell the server. What comes back is shown as the result,
    /// usually <see cref="CastOutcome.Catch"/> with score and experience; null shows nothing.
    /// </summary>
    public Func<CastOutcome, Task<CatchData?>> Report { get; init; } = outcome => Task.FromResult(outcome.Catch);

    /// <summary>What all consumables of a type add up to that act in a phase.</summary>
    internal int SumOf(ConsumableType type, ConsumableUsage usage) =>
        Consumables.Where(consumable => consumable.Type == type && consumable.Usage == usage).Sum(consumable => consumable.Value);
}

/// <summary>How a match ended.</summary>
/// <param name="FishId">the fish that was fought; empty if the player gave up or lost the lure</param>
/// <param name="Seconds">from the first moment under water to the catch; 0 if there was none</param>
/// <param name="KnownFishes">the families that were seen</param>
/// <param name="FishToReplace">the fish that were on the hook, landed or not: others take their place</param>
public sealed record CastOutcome(EndGameStatus Status, string FishId, int Seconds, List<FishFamilyType> KnownFishes, List<string> FishToReplace)
{
    public bool HasWon => Status == EndGameStatus.Win;
    /// <summary>The catch as the results screen shows it, still without score and experience; null if nothing was landed.</summary>
    public CatchData? Catch { get; init; }
}
