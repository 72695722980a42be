using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <summary>A column and a row of the grid; row 0 is at the top.</summary>
public readonly record struct GridCell(int X, int Y);

/// <summary>The cells that lie over the part of the screen where a hooked fish swims.</summary>
public sealed class VirtualPlayableGrid
{
    /// <summary>The part of the screen, in units of the interface. Places on it are counted from its middle, down and to the right.</summary>
    public static readonly Vector2 PlayableArea = new(400, 330);

    public VirtualPlayableGrid(int sizeX, int sizeY)
    {
        if (sizeY <= 0) throw new ArgumentOutOfRangeException(nameof(sizeY), "Invalid Y size");
        if (sizeX <= 0) throw new ArgumentOutOfRangeException(nameof(sizeX), "Invalid X size");
        (SizeX, SizeY) = (sizeX, sizeY);
    }

    public int SizeX { get; }
    public int SizeY { get; }
    public GridCell Centre => new(SizeX / 2, SizeY / 2);

    public Vector2 PlaceOf(GridCell cell) => new(((cell.X + 0.5f) / SizeX - 0.5f) * PlayableArea.X, ((cell.Y + 0.5f) / SizeY - 0.5f) * PlayableArea.Y);

    public GridCell RandomizePosition(Random random) => new(random.Next(SizeX), random.Next(SizeY));

    /// <summary>Nothing if the step leaves the grid.</summary>
    public GridCell? GetCoordsForDisplacement(GridCell from, FishActionDisplacement step) =>
        new GridCell(from.X + step.H, from.Y - step.V) is var to && to.X >= 0 && to.X < SizeX && to.Y >= 0 && to.Y < SizeY ? to : null;
}
