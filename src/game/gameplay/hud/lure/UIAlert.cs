using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// Over the head of a fish that the lure can attract. The more it wants the lure, the larger, warmer and more restless the mark; "!" means that it comes.
/// When it loses interest, one sees how much is gone already: whoever holds on again in time gets it back.
/// At the edge of the screen it points to where the fish is.
/// </summary>
public sealed class UIAlert : Panel
{
    const float Side = 58, Asks = 0.12f, Waning = 0.09f;

    static readonly SKColor Curious = new(214, 140, 20, 225), Bored = new(96, 122, 146, 235);

    readonly Label sign = new(Theme.OnPicture.Sized(30)) { Id = "interest", Align = Align.Center };
    readonly Sparks burst = new();
    readonly float callAfter;
    float shown, goal, most, time, jolt, called;
    bool isMax;

    /// <param name="callAfter">seconds until it calls out for the first time, so that not all do it at once</param>
    public UIAlert(float callAfter)
    {
        this.callAfter = callAfter;
        Width = Side;
        Height = Side;
        Touchable = false;
        Scale = 0;
        Children = [burst, new Drawing(PaintMark), sign];
        EveryFrame("live", Live);
    }

    /// <summary>Degrees from the mark to a fish that is out of sight; nothing while it can be seen.</summary>
    public float? PointsTo { get; set; }

    /// <summary>0 it doesn't care, 1 nothing can hold it.</summary>
    public void UpdateAlertBar(float value)
    {
        if (value > goal + 0.02f) jolt = 1;
        if (value > goal) most = value;
        goal = value;
    }

    /// <summary>Nobody calls it any more, and it was on its way.</summary>
    public bool IsLeaving => goal < 1 && most - goal > Waning;

    /// <summary>Each mark calls out once, a little later than the others.</summary>
    public void CallAlertAttention() => this.Animate("call", 0.6f, t => called = t, Theme.Ease.Linear).After(callAfter);

    bool Live(float seconds)
    {
        shown += (goal - shown) * Math.Clamp(seconds * 8, 0, 1);
        jolt *= MathF.Exp(-seconds * 6);
        time += seconds * (2 + 9 * shown); // its heart
        if (isMax != goal >= 1)
        {
            isMax = !isMax;
            if (isMax) burst.Burst(new(Side / 2, Side / 2), 18, Theme.Coral, 420);
        }
        string text = isMax ? "!" : shown > Asks && !IsLeaving ? "?" : "";
        if (sign.Text != text) sign.Text = text;
        float calling = MathF.Sin(called * MathF.PI), beat = MathF.Pow(0.5f + 0.5f * MathF.Sin(time), 6);
        Scale = 0.5f + 0.62f * shown + 0.35f * jolt + 0.5f * calling + (isMax ? 0.25f : 0) + 0.12f * shown * beat;
        Alpha = PointsTo == null || called is > 0 and < 1 ? 1 : Math.Clamp(shown * 5 - 0.2f, 0, 1); // who doesn't care and can't be seen isn't worth an arrow
        Rotation = (jolt * 14 + calling * 12 + (isMax ? 5 : 0)) * MathF.Sin(time * 3);
        Invalidate(Change.Paint);
        return true;
    }

    void PaintMark(SKCanvas canvas, SKSize size)
    {
        var middle = new SKPoint(size.Width / 2, size.Height / 2);
        var color = IsLeaving ? Bored : isMax || shown > 0.6f ? Theme.Coral : shown > Asks ? Curious : Theme.Night.WithAlpha(165);
        if (PointsTo is { } degrees)
        {
            canvas.Save();
            canvas.RotateDegrees(degrees, middle.X, middle.Y);
            var brush = Brush.Line(Theme.White, 7);
            canvas.DrawLine(middle.X + 34, middle.Y - 11, middle.X + 44, middle.Y, brush);
            canvas.DrawLine(middle.X + 34, middle.Y + 11, middle.X + 44, middle.Y, brush);
            canvas.Restore();
        }
        float beat = MathF.Pow(0.5f + 0.5f * MathF.Sin(time), 2);
        if (shown > 0.5f) canvas.DrawCircle(middle, size.Width / 2 + 8 * beat, Brush.Of(Theme.Coral.WithAlpha((byte)(110 * shown))));
        canvas.DrawCircle(middle, size.Width / 2, Brush.Of(color));
        var ring = SKRect.Inflate(SKRect.Create(size), -5, -5);
        canvas.DrawOval(ring, Brush.Line(Theme.White.WithAlpha(75), 6));
        if (IsLeaving) canvas.DrawArc(ring, -90 + 360 * shown, 360 * (Math.Min(1, most) - shown), false, Brush.Line(Theme.Coral, 7));
        if (shown > 0.005f) canvas.DrawArc(ring, -90, 360 * Math.Min(1, shown), false, Brush.Line(isMax ? Theme.White : Theme.Gold.Top, 7));
        if (IsLeaving)
            for (int dot = -1; dot <= 1; dot++) canvas.DrawCircle(middle.X + 11 * dot, middle.Y, 4, Brush.Of(Theme.White));
        else if (shown <= Asks && !isMax) canvas.DrawCircle(middle, 5, Brush.Of(Theme.White.WithAlpha(200)));
    }
}
