/*
 * Shows a window of panels over the running game that can be dragged, folded and closed. The
 * controller owns the list of panels and whether the window is unfolded, while the view owns only
 * its place. Each time the data is made, the panels are filtered by CanShow and the fold state is
 * read anew. A press on the toggle therefore changes the controller's state first and then
 * refreshes, and the view's bindings do the rest.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Developer;

/// <summary>A panel of the telemetry window.</summary>
public interface ITelemetryObj
{
    string DisplayName { get; }
    /// <summary>
    /// Asked whenever the data is made, so a panel can appear or vanish at a refresh without being
    /// registered again.
    /// </summary>
    bool CanShow { get; }
    /// <summary>Made anew each time the window is.</summary>
    Element Draw();
}

public interface ITelemetryRegister
{
    void Register(ITelemetryObj panel);
    void Unregister(ITelemetryObj panel);
}

/// <summary>A window for whatever a developer wants to watch while the game runs.</summary>
public sealed class Telemetry(ScreenServices services, IEnumerable<ITelemetryObj> injected)
    : ScreenController<TelemetryView, TelemetryData>(services, ViewType.View, ViewPresetType.Overlay), ITelemetryRegister, ICommands
{
    /// <summary>
    /// Injected panels come first, then registered ones in the order of their registration. Adding
    /// or removing one does not refresh, so an open window shows the change when its data is next
    /// made.
    /// </summary>
    readonly List<ITelemetryObj> panels = [.. injected];
    /// <summary>
    /// Kept here and not in the view, so a window that was closed while folded opens folded.
    /// </summary>
    bool isExpanded = true;

    public void Register(ITelemetryObj panel) => panels.Add(panel);

    public void Unregister(ITelemetryObj panel) => panels.Remove(panel);

    /// <summary>
    /// FindAll makes a new list, so a later Register doesn't alter the one that the view is
    /// holding.
    /// </summary>
    [Command("opens the telemetry window")]
    public void OpenDebugger() => Open(() => new(isExpanded, panels.FindAll(panel => panel.CanShow)) { OnToggle = Toggle, OnClose = CloseView });

    void Toggle()
    {
        // The state has to change before the refresh, which makes the data from it.
        isExpanded = !isExpanded;
        Refresh();
    }
}

public sealed record TelemetryData(bool IsExpanded, IReadOnlyList<ITelemetryObj> Panels)
{
    public required Action OnToggle { get; init; }
    public required Action OnClose { get; init; }
}

/// <summary>All panels below each other, or only the two buttons. The game goes on beneath; a finger on the window's top moves it.</summary>
public sealed class TelemetryView : UIPrefabView<TelemetryData>
{
    /// <summary>
    /// Collapsed has room for the strip (80), the row of buttons (64, with 14 above it) and the
    /// lower padding (20), which makes 178 of 180.
    /// </summary>
    const float Wide = 500, Top = 100, Strip = 80, Collapsed = 180, PanelsWide = 400, PanelsHigh = 600;

    readonly Column window = new() { Id = "window", Width = Wide, Align = Align.TopLeft, Skin = Theme.Sheet, Blocks = true, Padding = new(0, 0, 0, 20) };
    /// <summary>
    /// Tells the first arrangement, which chooses a place, from later ones, which keep the place
    /// the user has dragged the window to.
    /// </summary>
    bool isPlaced;

    public override bool FillsWindow => true;
    public override bool IgnoreBackKey => true;

    /// <summary>Where the window begins: as far from the right as it is wide, if there is so much room.</summary>
    public static SKPoint FirstPlace(float screen) => Inside(new(screen - 2 * Wide - 10, Top), new(screen, float.PositiveInfinity));

    /// <summary>Its top never leaves the screen, so that it can always be moved and closed.</summary>
    static SKPoint Inside(SKPoint place, SKSize screen) =>
        new(Math.Clamp(place.X, 0, Math.Max(0, screen.Width - Wide)), Math.Clamp(place.Y, 0, Math.Max(0, screen.Height - Collapsed)));

    protected override Element Build()
    {
        window.Children =
        [
            new DragArea
            {
                // Each move is clamped at once. Inside counts only the collapsed height, even when
                // the window is unfolded: on a screen 1080 high the top can go down to 900, where
                // the panels reach below the edge but the strip and buttons stay in view.
                Id = "strip", Height = Strip, Skin = Theme.Feature with
                {
                    Radius = Theme.Radius.Sheet, Shadow = default,
                }, OnMove = way => window.Offset = Inside(window.Offset + way, Size),
                Child = new Label("Telemetry", Theme.Heading.OnDark) { Align = Align.Center },
            },
            new Row
            {
                Gap = Theme.Space.M, Height = 64, Align = Align.TopRight, Margin = new(0, 14, 24, 0),
                Children =
                [
                    new SecondaryButton("", () => Data.OnToggle()) { Id = "toggle", Height = 56, TextSize = 22 }.Bind(button => button.Text = Data.IsExpanded ? "Hide" : "Show"),
                    new QuietButton("Close", () => Data.OnClose()) { Id = "close", Height = 56, TextSize = 22 },
                ],
            },
            new ScrollView
            {
                Id = "panels", Width = PanelsWide, Height = PanelsHigh, Align = Align.Top, Margin = new(0, 16, 0, 0),
                Content = new Column { Gap = Theme.Space.M }.Bind(column => column.Children = Data.Panels.Count > 0 ? [.. Data.Panels.Select(Panel)] : [Nothing]),
            }.Bind(area => area.Visible = Data.IsExpanded),
        ];
        return new Panel { Children = [window.Bind(frame => frame.Height = Data.IsExpanded ? float.NaN : Collapsed)] };
    }

    protected override void ArrangeContent(SKSize size)
    {
        base.ArrangeContent(size);
        // On a screen 1920 wide the first X is 1920 - 1000 - 10 = 910; on one 800 wide it would be
        // -210 and becomes 0. Later arrangements clamp the present place again, so a screen that
        // has shrunk doesn't lose the window.
        window.Offset = isPlaced ? Inside(window.Offset, size) : FirstPlace(size.Width);
        isPlaced = true;
    }

    /// <summary>
    /// A property, so that each run of the column's binding gets a new label.
    /// </summary>
    static Element Nothing => new Label("Nothing is watched. A class that is an ITelemetryObj shows itself here, once it is bound or registered.", Theme.Small) { Wrap = true };

    /// <summary>
    /// Draw is called again whenever the column's binding runs, so a panel must keep lasting state
    /// outside the element it returns.
    /// </summary>
    static Column Panel(ITelemetryObj panel) => new()
    {
        Skin = Theme.Card, Padding = 14, Gap = Theme.Space.S, Children = [new Label(panel.DisplayName, Theme.Strong), panel.Draw()],
    };
}
