/*
 * Paints the rod's mark: a disc with a border coloured by State, a wheel of three arcs and, while
 * Pointing, arrows towards Target. The owner sets the properties in every frame; Turn moves the
 * wheel and the arrows on by the time passed, and Paint draws from those two counters. Most
 * setters ask for a repaint themselves, while the speed relies on Turn for that.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// For experts: the mark that the rod keeps on the fish. It shows how well that goes, turns with the reel, and points to the fish when it is forgotten.
/// </summary>
public sealed class RodIndicatorVFX : Element
{
    const float Side = 76;

    float turn, pulse;

    public RodIndicatorVFX()
    {
        Width = Side;
        Height = Side;
        Align = Align.TopLeft;
        Touchable = false;
        EveryFrame("turn", Turn);
    }

    public RodIndicatorState State { get; set => Set(ref field, value, Change.Paint); }
    /// <summary>Its wheel shows trails.</summary>
    public bool IsReeling { get; set => Set(ref field, value, Change.Paint); }
    /// <summary>Degrees a second.</summary>
    public float ReelingRotationSpeed { get; set; }
    public bool Pointing { get; set => Set(ref field, value, Change.Paint); }
    /// <summary>From here to the fish.</summary>
    public SKPoint Target { get; set => Set(ref field, value, Change.Paint); }

    SKColor Border => State switch
    {
        RodIndicatorState.Perfect => Theme.Gold.Top,
        RodIndicatorState.Great => Theme.Green,
        RodIndicatorState.Bad => Theme.Red,
        _ => Theme.White,
    };

    bool Turn(float seconds)
    {
        // Runs from 0 to 1 about 2.2 times a second and goes on while nothing points; it only
        // shows in the arrows.
        pulse = (pulse + seconds * 2.2f) % 1;
        turn = (turn + ReelingRotationSpeed * seconds) % 360;
        // A still wheel without arrows looks the same in the next frame, so no repaint is asked
        // for.
        if (ReelingRotationSpeed != 0 || Pointing) Invalidate(Change.Paint);
        return true;
    }

    protected override SKSize MeasureContent(SKSize room) => new(Side, Side);

    protected override void Paint(SKCanvas canvas)
    {
        var middle = new SKPoint(Side / 2, Side / 2);
        canvas.DrawCircle(middle, 27, Brush.Of(Theme.Night.WithAlpha(120)));
        canvas.DrawCircle(middle, 27, Brush.Line(Border, State == RodIndicatorState.Default ? 4 : 7));
        for (int i = 0; i < 3; i++)
            canvas.DrawArc(SKRect.Create(21, 21, 34, 34), turn + i * 120, IsReeling ? 70 : 24, false, Brush.Line(Theme.White.WithAlpha(220), 4));
        canvas.DrawCircle(middle, 5, Brush.Of(Border));
        // A target of zero means the mark lies right on the fish, and there is no direction to
        // show.
        if (!Pointing || Target == default) return;
        // With y downwards, positive angles turn clockwise, as the canvas does: a fish straight
        // below, at (0, 100), gives 90 degrees, and the arrows drawn to the right point down.
        float angle = MathF.Atan2(Target.Y, Target.X) * 180 / MathF.PI;
        canvas.RotateDegrees(angle, middle.X, middle.Y);
        for (int i = 0; i < 3; i++)
        {
            // In one pulse each arrow moves 14 outwards, to where the next began: 40 to 54, 54 to
            // 68, 68 to 82. The first fades in and the last fades out, so the restart of the pulse
            // isn't seen.
            float away = 40 + i * 14 + pulse * 14;
            var brush = Brush.Line(Theme.Amber.WithAlpha((byte)(255 * Math.Clamp(i == 2 ? 1 - pulse : i == 0 ? pulse : 1, 0, 1))), 6);
            canvas.DrawLine(middle.X + away - 7, middle.Y - 9, middle.X + away, middle.Y, brush);
            canvas.DrawLine(middle.X + away - 7, middle.Y + 9, middle.X + away, middle.Y, brush);
        }
    }
}
