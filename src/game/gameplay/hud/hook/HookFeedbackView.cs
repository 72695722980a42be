/*
 * Plays the word for a hook's grade over the stage, with sparks, and with rays for grades above
 * the plain one. The constructor picks a Look by grade, and Updated starts one animation that
 * drives word and rays for as long as that look lasts. Seconds tells the caller how long to keep
 * the view.
 */
using Kestro.Core;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>What a hook was worth, in one great word with light behind it.</summary>
public sealed class HookFeedbackView : View
{
    readonly record struct Look(string Word, SKColor Color, float Size, float Seconds, int Sparks);

    /// <summary>The fish is seen above the word.</summary>
    public const float FishRoom = 190;

    /// <summary>
    /// Indexed by the number of the grade, so the order must follow HookPrecision, and a new grade
    /// needs its entry here.
    /// </summary>
    static readonly Look[] Looks =
    [
        new("UW_HOOKED", Theme.White, 68, 0.9f, 10), new("UW_GREAT", Theme.Leaf.Top, 88, 1.1f, 26), new("UW_PERFECT", Theme.Gold.Top, 100, 1.4f, 60),
    ];

    readonly Look look;
    readonly Label word;
    readonly Sparks sparks = new();
    readonly Rays beams;

    public HookFeedbackView(HookPrecision grade)
    {
        look = Looks[(int)grade];
        Touchable = false;
        Layer = SortingLayer.Overlay;
        Transition = Transition.None;
        word = new Label(Theme.Display.Sized(look.Size)) { Id = "grade", Term = look.Word, Align = Align.Center, Color = look.Color };
        beams = new(() => word) { Color = look.Color, Visible = grade != HookPrecision.Normal };
    }

    /// <summary>Real seconds until the fight goes on.</summary>
    public float Seconds => look.Seconds;

    protected override Element Build() => new Panel { Margin = new(0, FishRoom, 0, 0), Children = [beams, sparks, word] };

    protected override void Updated()
    {
        // The middle of the panel, which begins FishRoom below the top: on a stage 1000 high that
        // is 405 within the panel.
        sparks.Burst(new(Stage.Width / 2, (Stage!.Height - FishRoom) / 2), look.Sparks, look.Color, 620);
        this.Animate("play", look.Seconds, t =>
        {
            // The word has landed at about 0.38 of the time and starts to fade at 0.8; for a look
            // of 0.9 seconds, after some 0.35 and 0.72 seconds.
            float arrives = Math.Min(1, t * 2.6f), leaves = Math.Clamp((1 - t) * 5, 0, 1);
            word.Scale = 2.2f - 1.2f * Theme.Ease.Bounce(arrives);
            word.Alpha = Math.Min(1, t * 9) * leaves;
            word.Offset = new(0, -60 * Theme.Ease.In(t));
            (beams.Reach, beams.Alpha, beams.Rotation) = (60 + 400 * Theme.Ease.Out(arrives), 0.6f * leaves, 22 * t);
        }, Theme.Ease.Linear);
    }
}
