using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

public readonly record struct GameplayEffectsViewData;

/// <summary>Over the water: streaks that shoot past when the hooked fish does something and nobody holds it, and a great word when the fight is over.</summary>
public sealed class GameplayEffectsView : UIPrefabView<GameplayEffectsViewData>
{
    readonly ActionVFX actionVFX = new();

    readonly Label word = new(Theme.Display) { Id = "word", Align = Align.Center, Margin = new(0, HookFeedbackView.FishRoom, 0, 0), Alpha = 0 };

    public override bool FillsWindow => true;

    protected override Element Build() => new Panel { Touchable = false, Children = [actionVFX, word] };

    /// <summary>Bounces in and flies off.</summary>
    public void Shout(Term text, SKColor color, float size, float seconds)
    {
        (word.Term, word.Color, word.Style) = (text, color, Theme.Display.Sized(size));
        word.Animate("shout", seconds, t =>
        {
            word.Scale = 0.4f + 0.6f * Theme.Ease.Bounce(Math.Min(1, t * 2.2f));
            word.Alpha = Math.Min(1, t * 9) * Math.Clamp((1 - t) * 5, 0, 1);
            word.Offset = new(0, -50 * Theme.Ease.In(t));
        }, Theme.Ease.Linear);
    }

    public void PlayActionVFX() => actionVFX.PlayActionVFX();

    public override bool IgnoreBackKey => true;
}

/// <summary>Streaks from the middle of the screen to its edges.</summary>
sealed class ActionVFX : Element
{
    const int Streaks = 22;

    float passed = 1;

    /// <summary>One that still runs isn't begun again.</summary>
    public void PlayActionVFX()
    {
        if (passed >= 1) this.Animate("streaks", 0.55f, t => { passed = t; Invalidate(Change.Paint); }, Theme.Ease.Linear);
    }

    protected override bool HasInk => passed < 1;
    protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

    protected override void Paint(SKCanvas canvas)
    {
        if (passed >= 1) return;
        var middle = new SKPoint(Size.Width / 2, Size.Height * 0.42f);
        for (int i = 0; i < Streaks; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Streaks + i * i % 7 * 0.06f);
            float start = 190 + i * 53 % 90 + 420 * passed, end = start + 60 + i * 31 % 90;
            canvas.DrawLine(middle.X + cos * start, middle.Y + sin * start, middle.X + cos * end, middle.Y + sin * end,
                Brush.Line(Theme.White.WithAlpha((byte)(200 * (1 - passed))), 2 + i % 3 * 2));
        }
    }
}
