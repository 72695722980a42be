/*
 * Opens the grid overlay during a match's reel phase and carries out what its buttons ask for.
 * Begin registers the console command and follows the phase's events; the overlay opens when a
 * fight is on and wishes.Grid is set, whichever comes last. Dispose takes the command off the
 * console again and closes the overlay.
 */
using System.Numerics;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using SkiaSharp;

namespace Kestro.Developer;

/// <summary>Lays the <see cref="GridDebugger"/> over a fight. Made with each match.</summary>
public sealed class GridDebuggerController(
    ScreenServices services, ReelPhaseController reelPhase, PhaseControllerData match, DebugConsole console, WaterWishes wishes)
    : ScreenController<GridDebugger, GridDebuggerData>(services, ViewType.View, ViewPresetType.Overlay), IMatchDisplay, IBegins, IDisposable
{
    bool isFighting;

    void IBegins.Begin()
    {
        console.Register(this);
        reelPhase.OnEnable += () =>
        {
            isFighting = true;
            if (wishes.Grid) OpenView();
        };
        reelPhase.OnDispatch += () =>
        {
            isFighting = false;
            CloseView();
        };
    }

    [Command("in the fight: the cells among which the fish swims; again: nothing any more")]
    public void ShowGrid()
    {
        // Outside a fight only the wish changes, and the next OnEnable acts on it.
        wishes.Grid = !wishes.Grid;
        if (!wishes.Grid) CloseView();
        else if (isFighting) OpenView();
    }

    void OpenView() => Open(() => new(reelPhase.Grid, reelPhase.OnStage) { OnResize = Resize, Mouse = Mouse });

    void Resize(ushort width, ushort height)
    {
        // Without a hooked fish there is nothing to make a grid for, and the old one stays.
        var fish = Array.Find(match.AllFishes, static fish => fish.FishData.IsHooked);
        if (fish == null) return;
        reelPhase.Grid.Dispose();
        // The with expression copies the configuration, so the match's own keeps its size. The
        // refresh then hands the new grid to the view.
        reelPhase.Grid = new(Events, fish.FishData, match.GameSetupData.ReelPhaseCfg.Grid2dCfg with { XSize = width, YSize = height }, Game.Random);
        Refresh();
    }

    Vector2 Mouse()
    {
        SKPoint at = Game.Input.LastTouch, middle = reelPhase.OnStage(default);
        // Measured from where the place (0, 0) is seen and held within half the area on each side:
        // an area 400 wide would allow X from -200 to 200.
        return Vector2.Clamp(new(at.X - middle.X, at.Y - middle.Y), -VirtualPlayableGrid.PlayableArea / 2, VirtualPlayableGrid.PlayableArea / 2);
    }

    public void Dispose()
    {
        console.Unregister(this);
        CloseView();
    }
}
