/*
 * Gives developers a popup in which to type console commands. Once begun, the controller watches
 * for F10 each frame and opens the view with a function that builds its data from the command list
 * and the last answer. A line submitted in the text field goes through OnRun to the controller,
 * which either closes the view or stores an answer and refreshes.
 */
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Developer;

/// <summary>F10 opens the console over whatever there is.</summary>
public sealed class DebugConsoleViewController(UIManager uiManager, GameLoop game, DebugConsole console, Telemetry telemetry)
    : ScreenController<DebugConsoleView, DebugConsoleData>(uiManager, ViewType.PopUp), IBegins
{
    string answer = "";

    void IBegins.Begin()
    {
        console.Register(telemetry);
        game.App.EachFrame(_ =>
        {
            if (game.Input.WasPressed(Key.F10)) OpenView();
        });
    }

    void OpenView()
    {
        // Without this, the complaint about an unknown command would show again at the next
        // opening.
        answer = "";
        Open(() => new(string.Join('\n', console.Commands.Select(command => $"{command.Name}: {command.Help}")), answer) { OnRun = Run, OnClose = CloseView });
    }

    void Run(string command)
    {
        // An unknown "foo" keeps the view open and shows "There is no command 'foo'." The answer
        // has to be set before Refresh, because the data function reads this field when it is
        // called.
        if (console.Run(command)) CloseView();
        else answer = $"There is no command '{command}'.";
        Refresh();
    }
}

/// <param name="Commands">a line each</param>
/// <param name="Answer">to the last one; empty if it was run</param>
public sealed record DebugConsoleData(string Commands, string Answer)
{
    public required Action<string> OnRun { get; init; }
    public required Action OnClose { get; init; }
}

/// <summary>A line to type in, below what can be typed. It speaks English, as developers do.</summary>
public sealed class DebugConsoleView : UIPrefabView<DebugConsoleData>
{
    public DebugConsoleView() => (Modal, Transition) = (true, Transition.Pop);

    public override void OnBackKey() => Data.OnClose();

    protected override Element Build() => new PopupFrame("Console", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.M,
            Children =
            [
                new Label(Theme.Body) { Id = "commands", Wrap = true }.Bind(label => label.Text = Data.Commands),
                new TextField { Id = "command", Height = 44, OnSubmit = text => Data.OnRun(text) },
                new Label(Theme.Strong) { Id = "answer", Wrap = true, MinHeight = 26 }.Bind(label => label.Text = Data.Answer),
            ],
        },
    };
}
