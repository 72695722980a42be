/*
 * Explains expert mode in a popup that keeps no state of its own. OpenView builds the view's data
 * around the controller's CloseView, and the view sends both the OK button and the back key to
 * that one action, so both ways out end alike.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Profile;

public sealed record AdvancedModeInfoViewData(Action CloseButton);

/// <summary>What expert mode changes.</summary>
public sealed class AdvancedModeInfoView : PopupView<AdvancedModeInfoViewData>
{
    public override void OnBackKey() => Data.CloseButton();

    protected override Element Build() => new PopupFrame("SETTINGS_EXPERT", OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Showcase(new Image("rod")) { Height = 210, Room = 4 }.Swaying(),
                new Label((Term)"EM_TEXT", Theme.Body.Sized(20)) { Wrap = true, Align = Align.Top },
                new Column { Padding = new(16, 10), Gap = Theme.Space.S, Skin = Theme.Card, Children = [Point("rod", "EM_ROD"), Point("star", "EM_SCORE")] },
            ],
        },
        Buttons = [new PrimaryButton("UI_GENERIC_OK_TEXT", OnBackKey) { Id = "yes" }],
    };

    /// <summary>
    /// Grow gives the text the width that the icon, 40 wide, leaves over; wrapping carries a longer
    /// translation on to further lines.
    /// </summary>
    static Row Point(string icon, Term text) => new()
    {
        Gap = Theme.Space.M, Children = [new Image(icon, 40), new Label(text, Theme.Strong) { Wrap = true, Grow = 1 }],
    };
}

public sealed class AdvancedModeInfoViewController(ScreenServices services)
    : ScreenController<AdvancedModeInfoView, AdvancedModeInfoViewData>(services, ViewType.PopUp)
{
    public void OpenView() => Open(() => new(CloseView));
}
