using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Account;

public sealed record BrowserLoginViewData(Action? OnAgain = null, Action? OnCancel = null);

/// <summary>Tells that it goes on in the browser, while the game waits.</summary>
public sealed class BrowserLoginView : PopupView<BrowserLoginViewData>
{
    const int Steps = 5;
    const float RoundSeconds = 1.6f;

    public override void OnBackKey() => Data.OnCancel?.Invoke();

    protected override Element Build() => new PopupFrame("SL_BROWSER_TITLE")
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Showcase(Way()) { Height = 168, Reach = 210 },
                new Label(new Term("SL_BROWSER_MESSAGE"), Theme.Body.Sized(20)) { Wrap = true, Align = Align.Top },
            ],
        },
        Buttons =
        [
            new QuietButton("UI_GENERIC_CANCEL_TEXT", () => Data.OnCancel?.Invoke()) { Id = "no" },
            new SecondaryButton("SL_BROWSER_AGAIN", () => Data.OnAgain?.Invoke()) { Id = "again" },
        ],
    };

    /// <summary>From the boat to the key and back: a light runs along the dots for as long as it takes.</summary>
    static Row Way()
    {
        var dots = Enumerable.Range(0, Steps).Select(_ => new Panel { Width = 15, Height = 15, Skin = new Skin { Fill = Theme.White, Radius = 8 } }).ToArray();
        Image boat = new("sailboat", 104) { Outline = Theme.White }, key = new("key", 88) { Outline = Theme.White };
        var way = new Row { Gap = Theme.Space.M, AlignItems = Align.Center, Align = Align.Center, Children = [boat, .. dots, key] };
        boat.Animate("waves", RoundSeconds, t => (boat.Rotation, boat.Offset) = (6 * t - 3, new(0, 5 * t)), Theme.Ease.InOut).Repeat(backAndForth: true);
        way.Animate("light", RoundSeconds, t =>
        {
            for (int i = 0; i < Steps; i++) dots[i].Alpha = Math.Clamp(1 - Math.Abs(t * (Steps + 2) - 1 - i) / 2, 0.35f, 1);
        }, Theme.Ease.InOut).Repeat(backAndForth: true);
        return way;
    }
}

/// <summary>Covers the game while the player signs in elsewhere. He may give up, and nobody waits for ever.</summary>
public sealed class BrowserLoginViewController(ScreenServices services) : ScreenController<BrowserLoginView, BrowserLoginViewData>(services, ViewType.PopUp)
{
    const double Patience = 5 * 60;

    /// <summary>Ends when the browser has answered.</summary>
    /// <param name="openAgain">for a page that got lost</param>
    public async Task WaitFor(Task answer, Action openAgain)
    {
        double end = Game.Clock.RealSeconds + Patience;
        Open(() => new(openAgain, CloseView));
        await Wait.Until(() => answer.IsCompleted || !IsViewOpen() || Game.Clock.RealSeconds >= end);
        bool isWanted = !IsViewOpen();
        CloseView();
        if (!answer.IsCompleted) throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted) { IsWanted = isWanted };
    }
}
