/*
 * Plays a fight by passing each frame's results down a chain: the fish's place decides what the
 * rod gains, the gains drive the fish's speed and the line's tension, and the speed changes the
 * distance. Step does nothing more once Ending is set, so the last values stay readable.
 */
using System.Numerics;

namespace Kestro.Runtime.Gameplay;

public enum Ending { None, Landed, LineBroke, Escaped }

/// <summary>The fight with the hooked fish: one call a frame, and everything to look at.</summary>
public sealed class Battle
{
    public Battle(Numbers numbers, FishKind kind, int grams, Gear gear, Random chance, bool expert = false)
    {
        (Kind, Grams) = (kind, grams);
        Line = new(numbers, gear, grams);
        Distance = new(numbers, chance);
        Mind = new(numbers, kind, gear);
        Moves = new(numbers, kind, gear, chance);
        Rod = new(numbers, kind, gear, chance, expert);
    }

    public FishKind Kind { get; }
    public int Grams { get; }
    public LineTension Line { get; }
    public DistanceMeter Distance { get; }
    public FishMind Mind { get; }
    public FishMoves Moves { get; }
    public RodArea Rod { get; }
    public Ending Ending { get; private set; }
    public float Seconds { get; private set; }

    /// <param name="rod">-1 to 1 each, right and down: only experts steer</param>
    public void Step(float seconds, bool reeling, Vector2 rod = default)
    {
        if (Ending != Ending.None) return;
        Seconds += seconds;
        Moves.Step(seconds);
        // Needs the place that Moves has just reached; the last argument is true while the fish
        // rests between actions.
        Rod.Step(seconds, reeling, rod, Moves.Place, Moves.Current == null);
        Mind.Step(seconds, reeling, Moves.Current, Rod.Gains);
        Line.Step(seconds, reeling, Rod.Gains);
        Distance.Step(seconds, Mind.Speed);
        // The order settles ties: a line that breaks in the frame in which the distance reaches 0
        // still loses the fish. Distance is clamped, so both its ends are met exactly.
        Ending = Line.IsBroken ? Ending.LineBroke
            : Distance.Metres >= Distance.Farthest ? Ending.Escaped
            : Distance.Metres <= 0 ? Ending.Landed : Ending.None;
    }
}
