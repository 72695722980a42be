/*
 * Shows an angler's figure in a popup, with level and name on a card below. It only displays its
 * data, and both the back key and the frame's own button end in OnClose.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Profile;

public sealed record PlayerMiniProfileViewData(string Name, int Level, AvatarStage Avatar)
{
    /// <summary>
    /// If it is null, neither the back key nor the frame's button does anything.
    /// </summary>
    public Action? OnClose { get; init; }
}

/// <summary>Another angler, met on a board.</summary>
public sealed class PlayerMiniProfileView : PopupView<PlayerMiniProfileViewData>
{
    public override void OnBackKey() => Data.OnClose?.Invoke();

    /// <summary>
    /// The figure is taken from Data when the popup is built, while level and name are bound.
    /// Markup is off for the name, so signs that a player has put into it appear as they are.
    /// </summary>
    protected override Element Build() => new PopupFrame("MP_TITLE", () => Data.OnClose?.Invoke())
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Showcase(Data.Avatar) { Height = 470, Room = new(14, 6, 14, 16), Reach = 380 },
                new Row
                {
                    Gap = Theme.Space.M, Height = 64, Padding = new(12, 0, 18, 0), Skin = Theme.Card,
                    Children =
                    [
                        new Panel
                        {
                            // Star and panel are both 56 wide, so the centred number sits in the
                            // middle of the star.
                            Width = 56, Height = 56,
                            Children = [new Image("star", 56), new Label(Theme.OnPicture.Sized(22)) { Id = "level", Align = Align.Center }
                                .Bind(label => label.Text = $"{Data.Level}")],
                        },
                        new Label(Theme.Heading.Sized(28)) { Id = "name", Markup = false, Grow = 1 }.Bind(label => label.Text = Data.Name),
                    ],
                },
            ],
        },
        Buttons = [],
    };
}
