/*
 * Shows a popup in which developer commands are pressed or typed, and their answers read. At the
 * start the controller hands the injected command handlers to the DebugConsole and watches for
 * F10. A press or Enter goes through the data's OnRun to Run, which starts the command, and Follow
 * waits for its end. Show stores the text and the busy state together and refreshes the view.
 */
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Developer;

/// <summary>F10 opens the console over whatever there is, and closes it.</summary>
public sealed class DebugConsoleViewController(ScreenServices services, DebugConsole console, IEnumerable<ICommands> commands)
    : ScreenController<DebugConsoleView, DebugConsoleData>(services, ViewType.PopUp), IBegins
{
    string answer = "";
    /// <summary>
    /// True only while a command that didn't finish at once is awaited; until then Run ignores
    /// further commands.
    /// </summary>
    bool isBusy;

    void IBegins.Begin()
    {
        foreach (var handler in commands) console.Register(handler);
        Game.App.EachFrame(_ =>
        {
            if (!Game.Input.WasPressed(Key.F10)) return;
            if (IsViewOpen()) CloseView();
            else OpenView();
        });
    }

    void OpenView()
    {
        // An old answer is not shown again on reopening. The busy state stays as it is, because a
        // command begun before the closing may still be running.
        answer = "";
        Open(() => new([.. console.Commands], answer) { OnRun = Run, OnClose = CloseView });
    }

    /// <summary>
    /// DebugConsole trims the name and ignores its case, so " showgrid " typed by hand finds
    /// ShowGrid.
    /// </summary>
    void Run(string command)
    {
        if (isBusy) return;
        // The method is invoked inside console.Run, so Follow doesn't start the work but waits for
        // a task that already exists. Null means that no handler has the name.
        if (console.Run(command) is { } running) UIManager.Run(() => Follow(command, running));
        else Show($"There is no command '{command}'.");
    }

    async Task Follow(string command, Task<string> running)
    {
        // A command that returns plain text gives a finished task and goes straight to its answer,
        // without the waiting line.
        if (!running.IsCompleted) Show($"{command} ...", busy: true);
        try
        {
            string said = await Wait.For(running);
            // Comes before the closing because it also ends the busy state. An empty answer then
            // closes the popup, which leaves the screen to whatever the command did.
            Show(said);
            if (said == "") CloseView();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Game.Log.Warn($"{command} has failed: {failure.Message}");
            Show(failure.Message);
        }
    }

    void Show(string text, bool busy = false)
    {
        (answer, isBusy) = (text, busy);
        Refresh();
    }
}

/// <summary>Offers commands for as long as the game runs.</summary>
public interface ICommands;

/// <param name="Commands">each with what it does</param>
/// <param name="Answer">to the last one; empty if it had nothing to say</param>
public sealed record DebugConsoleData(IReadOnlyList<(string Name, string Help)> Commands, string Answer)
{
    public required Action<string> OnRun { get; init; }
    public required Action OnClose { get; init; }
}

/// <summary>What there is to run, each a press away, and a line to type in. It speaks English, as developers do.</summary>
public sealed class DebugConsoleView : PopupView<DebugConsoleData>
{
    public override void OnBackKey() => Data.OnClose();

    /// <summary>
    /// The answer's area is hidden while the answer is empty, and its binding sets the position
    /// back to 0, so that a new answer is read from its beginning.
    /// </summary>
    protected override Element Build() => new PopupFrame("Console", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.M,
            Children =
            [
                new ScrollView
                {
                    Height = 470,
                    Content = new Column { Id = "commands", Gap = Theme.Space.S }.Each(() => Data.Commands, command => Line(command.Name, command.Help)),
                },
                new TextField { Id = "command", Height = 48, MaxLength = 60, Placeholder = "Its name, and Enter", OnSubmit = text => Data.OnRun(text) },
                new ScrollView
                {
                    Id = "answers", Height = 150,
                    Content = new Label(Theme.Strong.Sized(16)) { Id = "answer", Wrap = true, Markup = false }.Bind(label => label.Text = Data.Answer),
                }.Bind(area => (area.Visible, area.Position) = (Data.Answer != "", 0)),
            ],
        },
    };

    /// <summary>
    /// The name is the caption, the Id and what is run, so a press does the same as typing it.
    /// </summary>
    Button Line(string name, string help) => new(() => Data.OnRun(name))
    {
        Id = name, Skin = Theme.CardButton, Padding = new(14, 7, 14, 9),
        Child = new Column
        {
            Children = [new Label(name, Theme.Strong.Sized(17)), new Label(help, Theme.Small) { Wrap = true }],
        },
    };
}
