using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Analytics;

/// <param name="Place">where the player comes from</param>
public sealed record RateUsPopupViewData(SKImage? Place)
{
    /// <summary>The stars are there. Until then no key closes the popup by mistake.</summary>
    public bool IsReady { get; init; }
    public Action<bool>? OnClickRateUsButton { get; init; }
    public Action? OnClose { get; init; }
}

/// <summary>Asks the player to say in the store how he likes the game.</summary>
public sealed class RateUsPopupView : PopupView<RateUsPopupViewData>
{
    const int Stars = 5;

    /// <summary>Stars want a darker sky.</summary>
    static readonly Skin Evening = new() { Radius = Theme.Radius.Card - 3, Fill = (Theme.Shade.Fill.Top.WithAlpha(40), Theme.Shade.Fill.Top.WithAlpha(190)) };

    readonly PrimaryButton rate;

    public RateUsPopupView() => rate = new("STARS_RATE", () => Data.OnClickRateUsButton?.Invoke(true)) { Id = "rate", Icon = "star" };

    public override void OnBackKey()
    {
        if (Data.IsReady) Data.OnClose?.Invoke();
    }

    /// <summary>The store's page is open: there is nothing more to press.</summary>
    public void SetRateUSButtonInteractable(bool isInteractable)
    {
        rate.Enabled = isInteractable;
        if (!isInteractable) (rate.Icon, rate.Text) = (null, "THANKS FOR RATING");
    }

    protected override Element Build() => new PopupFrame("STARS_TITLE", () => Data.OnClose?.Invoke())
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Showcase(new Panel
                {
                    Skin = Evening, Children = [new Row { Align = Align.Center, AlignItems = Align.Center, Children = [.. Enumerable.Range(0, Stars).Select(Star)] }],
                }) { Height = 212, Room = 3, Scene = Data.Place },
                new Label((Term)"STARS_TEXT", Theme.Body.Sized(20)) { Wrap = true, Align = Align.Top },
            ],
        },
        Buttons = [rate],
    };

    /// <summary>They come one after the other, in an arch: the middle one is the largest.</summary>
    static Image Star(int place)
    {
        int fromMiddle = Math.Abs(place - Stars / 2);
        var star = new Image("star", 92 - 12 * fromMiddle) { Outline = Theme.White, Margin = new(0, 14 * fromMiddle * fromMiddle, 0, 0), Rotation = 7 * (place - Stars / 2) };
        float wait = 0.1f + 0.08f * place, seconds = wait + Theme.Time.Slow;
        star.Animate("scale", seconds, t => star.Scale = t * seconds < wait ? 0 : Theme.Ease.Bounce((t * seconds - wait) / Theme.Time.Slow), Theme.Ease.Linear);
        return star;
    }
}
