/*
 * Gathers panels and shows them in a popup that can be folded down to its buttons. Telemetry owns
 * the list of panels and the expanded flag; OpenDebugger passes a function that makes
 * TelemetryData from both. Toggle changes the flag and calls Refresh, and the view's bindings then
 * follow the new data.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Developer;

/// <summary>A panel of the telemetry window.</summary>
public interface ITelemetryObj
{
    string DisplayName { get; }
    /// <summary>
    /// Asked whenever the window's data is made; a panel that says false is left out but stays
    /// registered.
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
public sealed class Telemetry(UIManager uiManager, IEnumerable<ITelemetryObj> injected) : ScreenController<TelemetryView, TelemetryData>(uiManager, ViewType.PopUp), ITelemetryRegister
{
    /// <summary>
    /// A copy of the injected panels, so Register and Unregister change only this list. Registering
    /// a panel twice shows it twice, and Unregister takes away one entry.
    /// </summary>
    readonly List<ITelemetryObj> panels = [.. injected];
    bool isExpanded = true;

    public void Register(ITelemetryObj panel) => panels.Add(panel);

    public void Unregister(ITelemetryObj panel) => panels.Remove(panel);

    [Command("opens the telemetry window")]
    public void OpenDebugger() => Open(() => new(isExpanded, panels.FindAll(panel => panel.CanShow)) { OnToggle = Toggle, OnClose = CloseView });

    void Toggle()
    {
        // Must come before Refresh, which would otherwise show the old state.
        isExpanded = !isExpanded;
        Refresh();
    }
}

public sealed record TelemetryData(bool IsExpanded, IReadOnlyList<ITelemetryObj> Panels)
{
    public required Action OnToggle { get; init; }
    public required Action OnClose { get; init; }
}

/// <summary>All panels below each other, or only the two buttons.</summary>
public sealed class TelemetryView : UIPrefabView<TelemetryData>
{
    public override void OnBackKey() => Data.OnClose();

    protected override Element Build() => new PopupFrame("Telemetry")
    {
        Content = new ScrollView
        {
            Height = 600,
            Content = new Column { Gap = Theme.Space.S }.Bind(column => column.Children = [.. Data.Panels.Select(panel => panel.Draw())]),
        }.Bind(area => area.Visible = Data.IsExpanded),
        Buttons =
        [
            new SecondaryButton("", () => Data.OnToggle()) { Id = "toggle" }.Bind(button => button.Text = Data.IsExpanded ? "Hide" : "Show"),
            new PrimaryButton("Close", () => Data.OnClose()) { Id = "close" },
        ],
    };
}
