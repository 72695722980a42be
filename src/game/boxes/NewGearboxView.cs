/*
 * Shows the picture of a won box in the middle of the window, then flies it onto the element given
 * as Place. Updated starts the sound, the pop and a timer; the timer, a press and the back key all
 * lead to Jump, which runs once and reports the landing through OnPlaced.
 */
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Boxes;

/// <param name="Name">the term of the box</param>
/// <param name="Place">where it goes</param>
public sealed record NewGearboxViewData(Term Name, SKImage Picture, Element Place)
{
    public Action<UISfxType>? OnSound { get; init; }
    /// <summary>
    /// Called once, after the landing sound. The view doesn't close itself.
    /// </summary>
    public Action? OnPlaced { get; init; }
}

/// <summary>A gear box that was won shows itself, then jumps into its place. A press sends it there at once.</summary>
public sealed class NewGearboxView : UIPrefabView<NewGearboxViewData>
{
    const float Side = 260, LookSeconds = 1.5f, JumpSeconds = 0.55f;

    Image box = null!;
    Panel light = null!;
    bool isJumping;

    public override bool FillsWindow => true;

    public override void OnBackKey() => Jump();

    protected override Element Build()
    {
        box = new Image(Data.Picture) { Width = Side, Height = Side, Align = Align.Center };
        return new TapArea(Jump)
        {
            Id = "goOn",
            Children =
            [
                light = new Panel
                {
                    Skin = Theme.Shade,
                    Children =
                    [
                        new Rays(() => box) { Reach = 420 },
                        new Column
                        {
                            Align = Align.Center, Margin = new(0, 0, 0, 400), AlignItems = Align.Top,
                            Children = [new Label(new Term("GBV_WON"), Theme.OnPicture.Sized(26)), new Label(Data.Name, Theme.Display.Sized(52))],
                        },
                    ],
                },
                box,
            ],
        };
    }

    protected override void Updated()
    {
        Data.OnSound?.Invoke(UISfxType.SND_FX_GEARBOX_JUMP);
        box.PopIn(0.7f);
        this.Animate("look", LookSeconds, _ => { }).Then(Jump);
    }

    void Jump()
    {
        // The timer still runs out after an early press and would start the flight again.
        if (isJumping) return;
        isJumping = true;
        // Measured before the box moves, because its own bounds change with the offset.
        var (from, to) = (box.StageBounds, Data.Place.StageBounds);
        // The box ends at three quarters of the place's height: for 130 that is 97.5, a scale of
        // 0.375.
        float scale = to.Height * 0.75f / Side;
        light.FadeTo(0, JumpSeconds);
        box.Animate("scale", JumpSeconds, t =>
        {
            // A straight way with an arc on top, 150 high at the middle and 0 at both ends.
            box.Offset = new((to.MidX - from.MidX) * t, (to.MidY - from.MidY) * t - 150 * MathF.Sin(t * MathF.PI));
            (box.Alpha, box.Scale, box.Rotation) = (1, Motion.Mix(1, scale, t), 360 * t);
        }, Theme.Ease.InOut).Then(() =>
        {
            Data.OnSound?.Invoke(UISfxType.SND_FX_NEWTIER);
            Data.OnPlaced?.Invoke();
        });
    }
}
