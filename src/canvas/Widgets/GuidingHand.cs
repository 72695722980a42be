/*
 * Two hints that run on clocks of their own: a hand that acts out a touch in a loop, and a pulsing
 * outline around some place. Each advances its clock in a callback for every frame and asks to be
 * painted again; what is painted then follows from that clock. The hand also fades as a whole, out
 * when the player gets to work and in again after a rest. Neither can be touched.
 */
using SkiaSharp;

namespace Kestro.Ui;

/// <summary>Shows what a finger can do here: hold, or hold and pull. It makes room while the player's own hands are at work.</summary>
public sealed class GuidingHand : Element
{
    const float Side = 300, HandSize = 124, Round = 2.8f, Rest = 1.4f;

    /// <summary>
    /// Where the fingertip lies in the icon, as a share of its size: at 124 units, 24.8 from the
    /// left and 3.72 from the top.
    /// </summary>
    static readonly SKPoint Tip = new(0.2f, 0.03f);

    /// <summary>
    /// It begins as if already rested, so the hand comes at once unless the player is at work.
    /// </summary>
    float time, presence, rested = Rest;

    public GuidingHand()
    {
        (Width, Height, Touchable) = (Side, Side, false);
        EveryFrame("guide", seconds =>
        {
            rested = IsAtWork?.Invoke() == true ? 0 : rested + seconds;
            bool isWanted = rested > Rest;
            // It takes a third of a second to come and half of that to go.
            presence = Math.Clamp(presence + seconds * (isWanted ? 3 : -6), 0, 1);
            // The loop starts over only once the hand has quite gone, so it doesn't jump while
            // fading and next begins with its coming.
            if (presence == 0 && !isWanted) time = 0;
            time += seconds;
            Invalidate(Change.Paint);
            return true;
        });
    }

    /// <summary>Whether the player's own hands are.</summary>
    public Func<bool>? IsAtWork { get; init; }
    /// <summary>How far it pulls while it holds, in units; nowhere for a hand that just holds.</summary>
    public SKPoint Pull { get; init; }

    protected override SKSize MeasureContent(SKSize room) => new(Side, Side);

    protected override void Paint(SKCanvas canvas)
    {
        if (presence <= 0) return;
        float t = time % Round;
        // One round in seconds: it comes until 0.35, presses until 0.5, pulls from 0.7 to 1.6,
        // lets go from 2.2 to 2.35 and leaves from 2.4 to 2.8.
        float comes = Step(t, 0, 0.35f), presses = Step(t, 0.35f, 0.5f) * (1 - Step(t, 2.2f, 2.35f)), leaves = Step(t, 2.4f, Round),
            pulls = Pull == default ? 0 : Theme.Ease.InOut(Step(t, 0.7f, 1.6f));
        var from = new SKPoint(Side / 2, Side / 2);
        var at = from + new SKPoint(Pull.X * pulls, Pull.Y * pulls);
        float shown = presence * comes * (1 - leaves);
        // Faded as one layer; faded singly, the parts would show through each other.
        canvas.SaveLayer(Brush.Faded(shown));
        if (pulls > 0) PaintTrail(canvas, from, at);
        PaintRings(canvas, at, t, presses);
        PaintHand(canvas, at, presses, comes, leaves);
        canvas.Restore();
    }

    /// <summary>
    /// How much of a stretch has passed: 0.425 between 0.35 and 0.5 gives 0.5. The stretch must not
    /// be empty, since its length divides.
    /// </summary>
    static float Step(float t, float from, float to) => Math.Clamp((t - from) / (to - from), 0, 1);

    static void PaintRings(SKCanvas canvas, SKPoint at, float t, float presses)
    {
        if (presses <= 0) return;
        canvas.DrawCircle(at, 26, Brush.Blurred(Theme.Amber.WithAlpha((byte)(190 * presses)), 9));
        canvas.DrawCircle(at, 15 + 4 * presses, Brush.Of(Theme.White.WithAlpha((byte)(230 * presses))));
        for (int ring = 0; ring < 3; ring++)
        {
            float age = (t - 0.5f - ring * 0.45f) / 1.1f;
            if (age is > 0 and < 1)
                canvas.DrawCircle(at, 22 + 52 * Theme.Ease.Out(age), Brush.Line(Theme.White.WithAlpha((byte)(245 * (1 - age) * presses)), 7 * (1 - age) + 1.5f));
        }
    }

    static void PaintTrail(SKCanvas canvas, SKPoint from, SKPoint to)
    {
        foreach (var (color, width) in ((SKColor, float)[])[(Theme.Amber.WithAlpha(150), 22), (Theme.White.WithAlpha(220), 9)])
        {
            var line = Brush.Line(color, width);
            line.StrokeCap = SKStrokeCap.Round;
            canvas.DrawLine(from, to, line);
        }
    }

    void PaintHand(SKCanvas canvas, SKPoint at, float presses, float comes, float leaves)
    {
        // It comes from 26 units to the lower right and leaves 20 units that way.
        float away = 26 * (1 - Theme.Ease.Out(comes)) + 20 * leaves;
        Paint(canvas, at + new SKPoint(away, away), HandSize * (1 - 0.1f * presses), Stage?.Scale ?? 1);
    }

    /// <summary>A hand whose finger is at a place.</summary>
    /// <param name="scale">pixels of a unit</param>
    public static void Paint(SKCanvas canvas, SKPoint tip, float size, float scale)
    {
        // The icon is asked for at one size whatever size is wanted, so a pressing hand, which
        // shrinks by a tenth, doesn't need a new one for each step.
        var hand = Assets.Icon("backhand-index-pointing-up", (int)MathF.Ceiling(HandSize * scale));
        // With the origin at the fingertip, turning and shrinking leave the tip in place. The
        // canvas stays moved and turned: a caller that paints on must save and restore it.
        canvas.Translate(tip.X, tip.Y);
        canvas.RotateDegrees(-18);
        canvas.DrawOval(size * 0.5f, size * 0.62f, size * 0.36f, size * 0.4f, Brush.Blurred(Theme.Night.WithAlpha(90), 9));
        canvas.DrawImage(hand, SKRect.Create(-Tip.X * size, -Tip.Y * size, size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), Brush.Faded(1));
    }
}

/// <summary>A light that runs around something, wherever it is: look here.</summary>
public sealed class Glow : Element
{
    const float Gap = 6, Round = 1.5f;

    readonly Func<SKRect?> place;
    float time;

    public Glow(Func<SKRect?> place)
    {
        (this.place, Touchable) = (place, false);
        EveryFrame("glow", seconds =>
        {
            time += seconds;
            Invalidate(Change.Paint);
            return true;
        });
    }

    public SKColor Color { get; init; } = Theme.Amber;

    protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

    protected override void Paint(SKCanvas canvas)
    {
        // Asked anew at each painting, so the light follows what moves; null paints nothing.
        if (place() is not { } lit) return;
        // Swings between 0 and 1 once in 1.5 seconds. At 0.375 it is 1: the outline stands 9 units
        // off instead of 6, and its halo is strongest.
        float beat = 0.5f + 0.5f * MathF.Sin(time * MathF.Tau / Round);
        lit.Inflate(Gap + 3 * beat, Gap + 3 * beat);
        // Never more than half the shorter side, so something small gets round ends.
        float radius = Math.Min(Theme.Radius.Card + Gap, Math.Min(lit.Width, lit.Height) / 2);
        canvas.DrawRoundRect(lit, radius, radius, Brush.Line(Color.WithAlpha((byte)(60 + 60 * beat)), 14));
        canvas.DrawRoundRect(lit, radius, radius, Brush.Line(Color, 4));
    }
}
