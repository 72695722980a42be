/*
 * Builds a modal popup with a picture, a text, one button for each way to sign in, and a guest
 * button. It only reports presses through its two callbacks: closing it, and setting Trying while
 * a sign-in runs, is left to whoever shows it.
 */
using Kestro.Ui;
using Kestro.Runtime.Screens;
using SkiaSharp;

namespace Kestro.Runtime.Ui;

/// <summary>
/// Trying holds the Id of a way. While it is empty, all the sign-in buttons can be pressed; once it
/// matches one, that button shows as busy and the others are disabled. The guest button doesn't
/// depend on it.
/// </summary>
public sealed record LoginData(string Title, string Text, SKImage Picture, IReadOnlyList<SignIn> Ways)
{
    /// <summary>The way that is being tried.</summary>
    public string Trying { get; init; } = "";
}

/// <summary>Offers to keep the progress in an account: at the first start, and once more when there is something to lose.</summary>
public sealed class LoginPopup : View<LoginData>
{
    public LoginPopup() => (Modal, Transition) = (true, Transition.Pop);

    /// <summary>
    /// Looked up at the press, so it may be set late; OnGuest is handed to its button as Build runs
    /// and has to be set by then.
    /// </summary>
    public Action<SignIn>? OnSignIn { get; set; }
    public Action? OnGuest { get; set; }

    protected override Element Build() => new PopupFrame(Data.Title)
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Panel
                {
                    Height = 210, Skin = Theme.Feature, Clip = true,
                    Children = [new Image("waves-bold", 300) { Tint = Theme.White.WithAlpha(30), Align = Align.Center },
                        new Image(Data.Picture) { Height = 200, Align = Align.Bottom }],
                },
                new Label(Data.Text, Theme.Body.Sized(20)) { Wrap = true, Align = Align.Top },
                new Column { Gap = Theme.Space.M }
                    .Each(() => Data.Ways.Select(way => (Way: way, Data.Trying)),
                        item => new SecondaryButton(item.Way.Name, () => OnSignIn?.Invoke(item.Way))
                {
                    Id = $"signIn-{item.Way.Id}", Icon = item.Way.Sign, IconTint = Theme.White, IsBusy = item.Trying == item.Way.Id,
                    Enabled = item.Trying == "" || item.Trying == item.Way.Id,
                }),
            ],
        },
        Buttons = [new QuietButton("Play as a guest", OnGuest) { Id = "guest" }],
    };
}
