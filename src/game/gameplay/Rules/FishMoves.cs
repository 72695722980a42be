using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// Where the hooked fish is on the screen. It wanders over a grid; when it has rested it plays one of its actions,
/// a chain of steps from cell to cell.
/// </summary>
public sealed class FishMoves(Numbers numbers, FishKind kind, Gear gear, Random chance)
{
    /// <summary>The part of the screen where it swims, in units of the interface.</summary>
    public static readonly Vector2 Area = new(400, 330);
    const int Columns = 5, Rows = 5;

    readonly FishMove[] moves = [.. numbers.Moves.Where(move => move.Profile == kind.Moves)];
    (int X, int Y) cell = (Columns / 2, Rows / 2);
    float rested = -numbers["first rest"], haste;
    int step;

    /// <summary>From the middle of the area; up is below 0.</summary>
    public Vector2 Place { get; private set; }
    public Vector2 Goal => new(((cell.X + 0.5f) / Columns - 0.5f) * Area.X, ((cell.Y + 0.5f) / Rows - 0.5f) * Area.Y);
    /// <summary>Nothing while it rests.</summary>
    public FishMove? Current { get; private set; }
    /// <summary>Counts the actions, so that the show can tell a new one from the last.</summary>
    public int Played { get; private set; }

    public void Step(float seconds)
    {
        rested += seconds;
        if (Vector2.Distance(Place, Goal) < 8) NextCell();
        Swim(seconds);
    }

    void NextCell()
    {
        if (Current == null && rested >= 0) Choose();
        else if (Current == null) cell = (chance.Next(Columns), chance.Next(Rows));
        if (Current == null) return;
        if (step < Current.Steps.Length && Next(cell, Current.Steps[step++]) is { } next) cell = next;
        else (rested, Current) = (-Current.Rest, null);
    }

    /// <summary>Draws an action that stays on the grid.</summary>
    void Choose()
    {
        if (chance.Next(100) >= numbers["acts"]) return;
        var left = moves.Where(StaysOnGrid).ToArray();
        int draw = chance.Next(100);
        foreach (var move in left)
        {
            draw -= move.Chance;
            if (draw < 0)
            {
                Begin(move);
                return;
            }
        }
        if (left.Length > 0) Begin(left[0]);
        else cell = (Columns / 2, Rows / 2); // from there every action has room
    }

    void Begin(FishMove move)
    {
        (Current, step) = (move, 0);
        Played++;
    }

    bool StaysOnGrid(FishMove move)
    {
        (int, int)? at = cell;
        foreach (var step in move.Steps) at = at is { } here ? Next(here, step) : null;
        return at != null;
    }

    static (int, int)? Next((int X, int Y) from, (int Right, int Up) step) =>
        (from.X + step.Right, from.Y - step.Up) is var (x, y) && x is >= 0 and < Columns && y is >= 0 and < Rows ? (x, y) : null;

    void Swim(float seconds)
    {
        float left = Vector2.Distance(Place, Goal);
        haste = left > 45 ? haste + (1 - haste) * Math.Clamp(6.5f * seconds, 0, 1) : 0.15f + 0.85f * left / 45;
        float speed = haste * (numbers["screen speed"] + numbers["screen speed more"] * (Current?.Speed ?? 1) * kind.Speed * (1 - gear.Calms));
        Place = left <= speed * seconds ? Goal : Place + (Goal - Place) / left * speed * seconds;
    }
}
