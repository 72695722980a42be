/*
 * Shows a title, a text and one or two buttons, and turns the player's choice into a bool. Ask
 * puts the popup on the stage and returns a task; the buttons and the back key all end in Answer,
 * which hides the popup and completes that task.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Ui;

/// <summary>
/// Info has a single button, yet the back key still answers false there, so its result isn't always
/// true.
/// </summary>
public enum MessageKind { Info, Confirm, Warning }

public sealed record MessageData(MessageKind Kind, string Title, string Text)
{
    public string? Icon { get; init; }
    public string Yes { get; init; } = "OK";
    public string No { get; init; } = "Cancel";
}

/// <summary>One question or message. The same popup serves the whole game.</summary>
public sealed class MessagePopup : View<MessageData>
{
    public MessagePopup() => (Modal, Layer, Order, Transition, OnBack) = (true, SortingLayer.Overlay, Topmost, Transition.Pop, () => Answer(false));

    public Action<bool>? OnAnswer { get; set; }

    /// <summary><c>if (await MessagePopup.Ask(stage, question)) ...</c></summary>
    public static Task<bool> Ask(Stage stage, MessageData question)
    {
        // SetResult throws when called twice, so a popup may answer only once.
        var answer = new TaskCompletionSource<bool>();
        stage.Show(new MessagePopup { Data = question, OnAnswer = answer.SetResult });
        return answer.Task;
    }

    void Answer(bool yes)
    {
        // Hidden before the answer is told, because the asker may go on at once within that call
        // and show something else.
        Stage?.Hide(this);
        OnAnswer?.Invoke(yes);
    }

    protected override Element Build() => new PopupFrame(Data.Title)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Center,
            Children =
            [
                Data.Icon == null ? null : new IconPlate(Data.Icon, 132, Theme.Well with { Radius = 66 }),
                new Label(Data.Text, Theme.Body.Sized(20)) { Wrap = true, Align = Align.Center },
            ],
        },
        Buttons = Data.Kind switch
        {
            MessageKind.Info => [Yes()],
            MessageKind.Confirm => [No(), Yes()],
            _ => [No(), new DangerButton(Data.Yes, () => Answer(true)) { Id = "yes" }],
        },
    };

    PrimaryButton Yes() => new(Data.Yes, () => Answer(true)) { Id = "yes" };
    QuietButton No() => new(Data.No, () => Answer(false)) { Id = "no" };
}
