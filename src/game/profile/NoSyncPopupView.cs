/*
 * Shows a picture, a warning and the ways out of it: one button for each way to sign in, and one
 * to go on as a guest. The view decides nothing and doesn't close itself; it calls the two actions
 * in its data.
 */
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Profile;

/// <param name="Picture">who warns the player</param>
public sealed record NoSyncPopupViewData(Term MessageValue, SKImage Picture, IReadOnlyList<SignIn> Ways)
{
    /// <summary>
    /// Gets the way whose button was pressed, so one action serves them all.
    /// </summary>
    public Action<SignIn>? LoginAction { get; init; }
    public Action? ContinueAsGuestAction { get; init; }
}

/// <summary>Tells a guest, once, that nothing is kept elsewhere.</summary>
public sealed class NoSyncPopupView : PopupView<NoSyncPopupViewData>
{
    /// <summary>
    /// The back key only brings a message, so the player has to choose one of the buttons.
    /// </summary>
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    /// <summary>
    /// The guest button stands apart from the list, so it is there even when Ways is empty.
    /// </summary>
    protected override Element Build() => new PopupFrame("SL_NOSYNC_TITLE")
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Showcase(new Image(Data.Picture) { Height = 212, Align = Align.Bottom }) { Height = 228, Room = new(0, 0, 0, 3) },
                new Label(Data.MessageValue, Theme.Body.Sized(20)) { Wrap = true, Align = Align.Top },
                new Column { Gap = Theme.Space.M }.Each(() => Data.Ways, way => new SecondaryButton(way.Name, () => Data.LoginAction?.Invoke(way))
                {
                    Id = $"signIn-{way.Id}", Icon = way.Sign, IconTint = Theme.White,
                }),
            ],
        },
        Buttons = [new QuietButton("SL_GUEST", () => Data.ContinueAsGuestAction?.Invoke()) { Id = "guest" }],
    };
}
