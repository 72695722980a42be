/*
 * Shows a text field that starts with the player's present name and passes a new one on through
 * OnChangeName. The done button and the field's own submit both end in Submit. The view never
 * closes itself: that is left to whoever handles the name.
 */
using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Profile;

/// <param name="Asker">who wants to know</param>
public sealed record ChangeNamePopViewData(string PlayerName, SKImage Asker)
{
    public Action? OnStartEditName { get; init; }
    public Action<string>? OnChangeName { get; init; }
}

/// <summary>Asks the player for a name. Only a good one leads on.</summary>
public sealed class ChangeNamePopView : PopupView<ChangeNamePopViewData>
{
    TextField field = null!;
    /// <summary>
    /// Keeps the steps in Updated to one run per view; a second run would select the whole text
    /// again while the player is typing.
    /// </summary>
    bool hasAsked;

    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build() => new PopupFrame("CN_TITLE")
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Showcase(new Image(Data.Asker) { Height = 212, Align = Align.Bottom }) { Height = 228, Room = new(0, 0, 0, 3) },
                new Label((Term)"CN_QUESTION", Theme.Body.Sized(20)) { Wrap = true, Align = Align.Top },
                new TextField { Id = "name", MaxLength = PlayerData.MaxNameLength, OnSubmit = Submit }.Out(out field).Bind(name => name.Text = Data.PlayerName),
            ],
        },
        Buttons = [new PrimaryButton("CN_DONE", () => Submit(field.Text)) { Id = "done" }],
    };

    protected override void Updated()
    {
        if (hasAsked) return;
        hasAsked = true;
        field.TakeFocus();
        // With the whole name selected, the first key typed replaces it.
        field.Select(0, field.Text.Length);
        Data.OnStartEditName?.Invoke();
    }

    /// <summary>
    /// An empty name brings the old one back and reports nothing, so the popup stays open. Only ""
    /// counts as empty here; a name of blanks is passed on.
    /// </summary>
    void Submit(string name)
    {
        if (name == "") field.Text = Data.PlayerName;
        else Data.OnChangeName?.Invoke(name);
    }
}
