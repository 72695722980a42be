/*
 * Draws a horizontal track with an arrow at each end and a knob for the current value within the
 * limits given to Setup. SetValue only stores the number, and it is SetMoving that asks for the
 * repaint, so a caller sets the value first and then reports the movement. The whole element fades
 * in when movement starts and out when it stops.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>How far the player has looked aside, and where it ends. Seen only while the picture moves.</summary>
public sealed class CameraCompassVFX : Element
{
    const float OnLimitPercentage = 0.05f;

    float min = -1, max = 1, glow;
    bool isMoving;

    public CameraCompassVFX()
    {
        Width = 190;
        Height = 26;
        Alpha = 0;
        Touchable = false;
    }

    public float Value { get; private set; }

    public void Setup(float min, float max) => (this.min, this.max) = (min, max);

    public void SetValue(float value) => Value = value;

    public void SetMoving(bool moving)
    {
        // Comes before the early return on purpose: while movement goes on, each call has to
        // repaint, or the knob would stay where it was when the movement began.
        if (moving) Invalidate(Change.Paint);
        if (isMoving == moving) return;
        isMoving = moving;
        this.FadeTo(moving ? 1 : 0, moving ? 0.25f : 0.5f);
        // Starts from the present glow, so a change of direction halfway through the animation
        // doesn't jump.
        float from = glow;
        this.Animate("glow", moving ? 0.25f : 0.5f, t => glow = Motion.Mix(from, moving ? 0.7f : 0, t));
    }

    protected override SKSize MeasureContent(SKSize room) => new(Width, Height);

    protected override void Paint(SKCanvas canvas)
    {
        // With limits -1 and 1, a value of 0.5 gives 0.75. Limits that are equal or reversed put
        // the knob in the middle instead of dividing by zero.
        float middle = Size.Height / 2, part = max > min ? Math.Clamp((Value - min) / (max - min), 0, 1) : 0.5f;
        canvas.DrawLine(20, middle, Size.Width - 20, middle, Brush.Line(Theme.Night.WithAlpha(150), 9));
        canvas.DrawLine(20, middle, Size.Width - 20, middle, Brush.Line(Theme.White.WithAlpha(110), 3));
        // An end lights up within the last 5% of the range: with limits -1 and 1, below -0.9 or
        // above 0.9.
        End(canvas, 8, 1, part < OnLimitPercentage);
        End(canvas, Size.Width - 8, -1, part > 1 - OnLimitPercentage);
        float x = Motion.Mix(24, Size.Width - 24, part);
        canvas.DrawCircle(x, middle, 12, Brush.Of(Theme.Sky.WithAlpha((byte)(200 * glow))));
        canvas.DrawCircle(x, middle, 7, Brush.Of(Theme.White));
    }

    /// <summary>
    /// The tip lies at x - inwards * size / 2, so 1 at the left end and -1 at the right end make
    /// both arrows point outwards.
    /// </summary>
    void End(SKCanvas canvas, float x, int inwards, bool isReached)
    {
        float middle = Size.Height / 2, size = isReached ? 9 : 6;
        var brush = Brush.Line(isReached ? Theme.Amber : Theme.White.WithAlpha(170), isReached ? 6 : 4);
        canvas.DrawLine(x + inwards * size / 2, middle - size, x - inwards * size / 2, middle, brush);
        canvas.DrawLine(x + inwards * size / 2, middle + size, x - inwards * size / 2, middle, brush);
    }
}
