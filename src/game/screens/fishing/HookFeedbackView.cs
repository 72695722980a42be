/*
 * Plays a short burst for the grade of a hook: a word that drops in, sparks, and for the better
 * grades a flash and turning rays. The constructor picks a Look by grade and makes the parts from
 * it, Build stacks them, and Updated starts the animations. One clock drives word and rays
 * together, and its length is what Seconds tells the caller.
 */
using Kestro.Core;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

/// <summary>What a hook was worth, in one great word with light behind it.</summary>
public sealed class HookFeedbackView : View
{
    readonly record struct Look(string Word, SKColor Color, float Size, float Seconds, int Sparks);

    /// <summary>
    /// Indexed by the number of the HookPrecision value, so the entries must keep the order of that
    /// enum, and a new grade needs a row here.
    /// </summary>
    static readonly Look[] Looks =
    [
        new("UW_HOOKED", Theme.White, 68, 0.9f, 10), new("UW_GREAT", Theme.Leaf.Top, 88, 1.1f, 26), new("UW_PERFECT", Theme.Gold.Top, 100, 1.4f, 60),
    ];

    readonly Look look;
    readonly HookPrecision grade;
    readonly Label word;
    readonly Sparks sparks = new();
    readonly Beams beams;
    readonly Panel flash = new() { Skin = new Skin { Fill = Theme.White }, Alpha = 0 };

    /// <summary>
    /// The look is assigned first because the word and the beams are made from it.
    /// </summary>
    public HookFeedbackView(HookPrecision grade)
    {
        (this.grade, look, Touchable, Layer, Transition) = (grade, Looks[(int)grade], false, SortingLayer.Overlay, Transition.None);
        word = new Label(Theme.Display.Sized(look.Size)) { Id = "grade", Term = look.Word, Align = Align.Center, Color = look.Color };
        beams = new(look.Color) { Alpha = grade == HookPrecision.Normal ? 0 : 1 };
    }

    /// <summary>Real seconds until the fight goes on.</summary>
    public float Seconds => look.Seconds;

    protected override Element Build() => new Panel
    {
        Children = [flash, new Panel { Margin = new(0, 0, 0, 130), Children = [beams, sparks, word] }],
    };

    protected override void Updated()
    {
        // Fades from its peak to nothing: at t = 0.5 a Perfect flash stands at 0.4, any other at
        // 0.2.
        if (grade != HookPrecision.Normal) flash.Animate("alpha", 0.3f, t => flash.Alpha = (1 - t) * (grade == HookPrecision.Perfect ? 0.8f : 0.4f));
        // The 130 matches the bottom margin in Build, so the sparks start from the centre of the
        // word.
        sparks.Burst(new(Stage.Width / 2, (Stage!.Height - 130) / 2), look.Sparks, look.Color, 620);
        // Linear, because the parts below cut their own phases out of t and ease them separately.
        this.Animate("play", look.Seconds, t =>
        {
            // The arrival is complete at t = 1 / 2.6, about 0.38. The exit starts at t = 0.8 and
            // is half done at 0.9.
            float arrives = Math.Min(1, t * 2.6f), leaves = Math.Clamp((1 - t) * 5, 0, 1);
            // Shrinks from 2.2 to 1 as the eased arrival goes from 0 to 1.
            word.Scale = 2.2f - 1.2f * Theme.Ease.Bounce(arrives);
            word.Alpha = Math.Min(1, t * 9) * leaves;
            word.Offset = new(0, -60 * Theme.Ease.In(t));
            beams.Show(Theme.Ease.Out(arrives) * leaves, t);
        }, Theme.Ease.Linear);
    }

    /// <summary>Turning rays.</summary>
    sealed class Beams(SKColor color) : Element
    {
        float strength, turn;

        public void Show(float strength, float turn)
        {
            (this.strength, this.turn) = (strength, turn);
            // Strength and turn affect only the drawing, so a repaint is enough and no new layout
            // is asked for.
            Invalidate(Change.Paint);
        }

        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        protected override void Paint(SKCanvas canvas)
        {
            var middle = new SKPoint(Size.Width / 2, Size.Height / 2);
            for (int i = 0; i < 14; i++)
            {
                // Spreads 14 rays evenly over the circle; turn adds up to 0.7 radians, about 40
                // degrees, over the whole play.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 14 + turn * 0.7f);
                // Rays alternate in length: at full strength even ones reach 230 and odd ones 320
                // beyond the inner radius of 70.
                float reach = (230 + i % 2 * 90) * strength;
                // Three translucent lines overlap, each wider and shorter: widths 12, 24 and 36 at
                // 100, 72 and 44 percent of the reach. The ray is therefore strongest near the
                // middle and thins out at its tip.
                for (int layer = 0; layer < 3; layer++)
                    canvas.DrawLine(middle.X + cos * 70, middle.Y + sin * 70, middle.X + cos * (70 + reach * (1 - layer * 0.28f)), middle.Y + sin * (70 + reach * (1 - layer * 0.28f)),
                        Brush.Line(color.WithAlpha((byte)(50 * strength)), 12 + layer * 12));
            }
        }
    }
}
