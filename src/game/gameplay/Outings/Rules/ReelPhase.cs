/*
 * Builds the parts of one reel fight around the same fish and steps them together. Update moves
 * the grid first, since the green area is handed the grid's place of that frame, then the fish,
 * the line and the distance. Last it reads the outcome from the line and the distance; once Status
 * leaves None, further calls change nothing.
 */
using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>The fight with the hooked fish: one call a frame, and everything to look at.</summary>
public sealed class ReelPhase
{
    public ReelPhase(FishingRules rules, FishData fish, EquipmentStats player, Random random, float initialDistance, bool isExpertModeActive = false)
    {
        Fish = fish;
        GreenArea = new(fish, player, rules, random, isExpertModeActive);
        LineTension = new(fish, player, GreenArea, rules);
        DistanceMeter = new(fish, rules, initialDistance);
        Grid = new(fish, rules.ReelPhase.FishActionGrid, rules.Setup.ReelPhaseCfg, random);
    }

    public FishData Fish { get; }
    public GreenArea GreenArea { get; }
    public LineTensionHandler LineTension { get; }
    public GreenAreaDistanceMeter DistanceMeter { get; }
    public FishActionController Grid { get; }
    public EndGameStatus Status { get; private set; }
    public float Seconds { get; private set; }

    /// <param name="rod">-1 to 1 each, right and down: only experts steer</param>
    public void Update(float seconds, bool isReeling, Vector2 rod = default)
    {
        if (Status != EndGameStatus.None) return;
        Seconds += seconds;
        Grid.Update(seconds);
        GreenArea.Update(seconds, isReeling, rod, Grid.Place);
        Fish.Update(seconds, isReeling);
        LineTension.Update(seconds, isReeling);
        DistanceMeter.Update(seconds);
        // The order settles ties: a line that breaks in the frame in which the fish could be
        // landed counts as LineBreaks, and an escape goes before a win.
        Status = LineTension.CanBreakLine ? EndGameStatus.LineBreaks
            : DistanceMeter.CanEscape ? EndGameStatus.FishEscapes
            : DistanceMeter.CanCatch ? EndGameStatus.Win : EndGameStatus.None;
    }
}
