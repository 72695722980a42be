/*
 * Draws the grid in which a hooked fish swims over the fight, with buttons to resize it, hide it
 * or lead the fish by the mouse. When the data brings another GridController, Updated fills in its
 * size, sets how it is steered and has the nested Cells shown every frame. Cells moves the number
 * labels and paints the squares and the target ring. A new size goes out through OnResize and
 * comes back as another grid in refreshed data, so the view never changes the size itself.
 */
using System.Globalization;
using System.Numerics;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Developer;

/// <param name="Grid">where the fish swims; with another size it is another one</param>
/// <param name="OnStage">where a place of the fight is seen</param>
public sealed record GridDebuggerData(GridController Grid, Func<Vector2, SKPoint> OnStage)
{
    /// <summary>Makes a grid of another size: columns, rows.</summary>
    public required Action<ushort, ushort> OnResize { get; init; }
    /// <summary>Where the mouse or a finger was last, counted as the grid's places are.</summary>
    public required Func<Vector2> Mouse { get; init; }
}

/// <summary>
/// Draws the cells among which a hooked fish swims, with a mark where it wants to go. Other sizes can be tried, and the fish can be led by the mouse.
/// </summary>
public sealed class GridDebugger : UIPrefabView<GridDebuggerData>
{
    /// <summary>
    /// A factor on each colour's own alpha: Even gets 25 × 0.08 = 2 and Odd 255 × 0.08 = 20.4,
    /// rounded to 20.
    /// </summary>
    const float Shown = 0.08f;
    static readonly SKColor Even = SKColors.White.WithAlpha(25), Odd = SKColors.White;

    readonly Cells cells = new() { Id = "cells", Touchable = false };
    readonly TextField width = Field("width"), height = Field("height");
    readonly Label wrong = new(Theme.Tiny.OnDark) { Id = "wrong", Color = new SKColor(255, 190, 180), Visible = false };
    /// <summary>
    /// Assigned in Build, which has to run before Updated sets their texts.
    /// </summary>
    SecondaryButton mouse = null!, show = null!;
    /// <summary>
    /// The grid that was last set up; Updated compares the data's grid with it to notice another
    /// one.
    /// </summary>
    GridController? controller;
    /// <summary>
    /// Belongs to the view and not to a grid, so the choice still holds after a resize.
    /// </summary>
    bool usesMousePosition;

    public override bool FillsWindow => true;
    public override bool IgnoreBackKey => true;

    /// <summary>Whether a cell of this index is one of the darker ones, as on a chessboard.</summary>
    public static bool IsTinted(int index, int width) => (index % width + index / width) % 2 == 0;

    protected override Element Build() => new Panel
    {
        Children =
        [
            cells,
            new Column
            {
                Align = Align.Top, Margin = new(0, 114, 0, 0), Padding = new(12, 8), Gap = Theme.Space.S, Skin = Theme.Glass, Blocks = true,
                Children =
                [
                    new Row
                    {
                        Gap = Theme.Space.S,
                        Children = [new Label("Cells", Theme.Strong.OnDark), width, new Label("×", Theme.Strong.OnDark), height, Button("update", "Resize", OnClickUpdateGrid)],
                    },
                    new Row
                    {
                        Gap = Theme.Space.S,
                        Children = [mouse = Button("mouse", "", OnClickToggleMouseTrack), show = Button("show", "", OnClickShowHideGrid)],
                    },
                    wrong,
                ],
            },
        ],
    };

    protected override void Updated()
    {
        // Without this check every refresh, even one from the show button, would overwrite a size
        // that is half typed.
        if (controller != Data.Grid)
        {
            controller = Data.Grid;
            (width.Text, height.Text) = ($"{controller.Cells.SizeX}", $"{controller.Cells.SizeY}");
            // The way of swimming is set on the grid object, so another grid has to be told again.
            Steer();
            cells.EveryFrame("mark", _ =>
            {
                // Reads the field and the data anew in each frame, so the drawing follows when the
                // grid or its place on the stage changes.
                cells.Show(controller, Data.OnStage);
                return true;
            });
        }
        // The captions say what a press will do, not what is so now.
        mouse.Text = usesMousePosition ? "Leave the mouse" : "Follow the mouse";
        show.Text = cells.Ground > 0 ? "Hide" : "Show";
    }

    /// <summary>What can't be a size changes nothing.</summary>
    void OnClickUpdateGrid()
    {
        // The single & parses both fields even if the first is wrong, so both numbers are assigned
        // when OnResize is called. "0" parses but is refused by the comparison; "65536" already
        // fails to parse.
        bool isSize = ushort.TryParse(width.Text, CultureInfo.InvariantCulture, out ushort columns) & ushort.TryParse(height.Text, CultureInfo.InvariantCulture, out ushort rows)
            && columns > 0 && rows > 0;
        (wrong.Visible, wrong.Text) = (!isSize, $"'{width.Text}' by '{height.Text}' is no size: from 1 to {ushort.MaxValue}");
        if (isSize) Data.OnResize(columns, rows);
    }

    void OnClickToggleMouseTrack()
    {
        // The flag is turned first, because Steer and the caption both read it.
        usesMousePosition = !usesMousePosition;
        Steer();
        Refresh();
    }

    /// <summary>
    /// With the mouse the function ignores what it is asked for and gives the mouse's place;
    /// otherwise the grid's own PlaceOf turns a cell into its place.
    /// </summary>
    void Steer() => controller!.ChangeSwimmingSystem(usesMousePosition ? _ => Data.Mouse() : controller.Cells.PlaceOf);

    void OnClickShowHideGrid()
    {
        // At 0 the squares and numbers go, but the ring at the target is still painted.
        cells.Ground = cells.Ground == 0 ? Shown : 0;
        Refresh();
    }

    static SecondaryButton Button(string id, string text, Action onTap) => new(text, onTap) { Id = id, Height = 46, MinWidth = 100, TextSize = 17, Padding = new(14, 0) };

    /// <summary>
    /// Five characters hold the largest size, 65535; larger numbers of five digits are refused when
    /// parsed.
    /// </summary>
    static TextField Field(string id) => new() { Id = id, Width = 76, Height = 46, MaxLength = 5 };

    /// <summary>The numbered cells, and a ring where the fish wants to go.</summary>
    sealed class Cells : Panel
    {
        /// <summary>
        /// A grid of 20 by 20 has 400 cells and still gets numbers, one of 21 by 20 gets none.
        /// Painting stops after 10,000 cells: with 100 columns and 101 rows the last row is left
        /// out.
        /// </summary>
        const int MostNumbers = 400, MostCells = 10_000;
        static readonly SKColor Mark = new(255, 181, 31);

        /// <summary>
        /// Null until the first Show, and Paint draws nothing until then. It is set together with
        /// onStage, so one is never there without the other.
        /// </summary>
        GridController? grid;
        Func<Vector2, SKPoint> onStage = null!;

        /// <summary>How strong the cells are; 0 for none.</summary>
        public float Ground { get; set => Set(ref field, value, Change.Paint); } = Shown;

        public void Show(GridController shown, Func<Vector2, SKPoint> place)
        {
            // Labels are made only for another grid; in all other frames the existing ones are
            // just moved. This has to be compared before the field is overwritten below.
            if (grid != shown) Children = shown.Cells is { SizeX: var x, SizeY: var y } && x * y <= MostNumbers ? [.. Enumerable.Range(0, x * y).Select(Number)] : [];
            (grid, onStage) = (shown, place);
            // CellAt reads the grid and the mapping, so both must be set before this loop.
            for (int index = 0; index < Children.Count; index++)
            {
                var (number, cell) = (Children[index]!, CellAt(index));
                number.Visible = Ground > 0;
                // Half of the label's own size is taken off, so that the number's middle lies on
                // the cell's middle.
                number.Offset = new(cell.MidX - number.Size.Width / 2, cell.MidY - number.Size.Height / 2);
            }
            // Asked for in every frame, since the target can move without any property here being
            // set.
            Invalidate(Change.Paint);
        }

        static Label Number(int index) => new($"{index}", Theme.Tiny.OnDark) { Align = Align.TopLeft, Alpha = 0.8f };

        /// <summary>
        /// Cells are counted row by row: with 5 columns, index 7 is column 2 in row 1. Two opposite
        /// corners, half a cell from the middle, are mapped to the stage and then to this panel's
        /// coordinates.
        /// </summary>
        SKRect CellAt(int index)
        {
            var cells = grid!.Cells;
            var half = VirtualPlayableGrid.PlayableArea / new Vector2(cells.SizeX, cells.SizeY) / 2;
            var middle = cells.PlaceOf(new(index % cells.SizeX, index / cells.SizeX));
            SKPoint from = ToLocal(onStage(middle - half)), to = ToLocal(onStage(middle + half));
            return new(from.X, from.Y, to.X, to.Y);
        }

        protected override void Paint(SKCanvas canvas)
        {
            if (grid == null) return;
            // The strength is part of the loop's condition and not an early return, so that hidden
            // cells still leave the ring to be drawn.
            for (int index = 0; Ground > 0 && index < Math.Min(grid.Cells.SizeX * grid.Cells.SizeY, MostCells); index++)
            {
                var (cell, color) = (CellAt(index), IsTinted(index, grid.Cells.SizeX) ? Even : Odd);
                canvas.DrawRect(cell, Brush.Of(color.WithAlpha((byte)MathF.Round(color.Alpha * Ground))));
                canvas.DrawRect(cell, Brush.Line(SKColors.White.WithAlpha(70), 1));
            }
            // The squares are painted before this and the ring after it, so the ring lies on top.
            base.Paint(canvas);
            var target = ToLocal(onStage(grid.Target));
            // The dark line is 7 wide and the bright one 4, which leaves a dark edge of 1.5 on
            // both sides.
            canvas.DrawCircle(target, 17, Brush.Line(Theme.Night, 7));
            canvas.DrawCircle(target, 17, Brush.Line(Mark, 4));
        }
    }
}
