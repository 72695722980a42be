/*
 * Warns that the fish is about to be lost, with pulsing light at the sides and a banner that names
 * the reason. SetState drives it all: an alert sets colours and text and starts two endless
 * pulses, and Disabled fades both out. The banner lives in a SafeArea, while the light is a direct
 * child and can reach the edges.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// Disabled comes first and so is the default, which matches the banner's initial Alpha of 0.
/// </summary>
public enum AlertState { Disabled, Tension, Distance }

/// <summary>When the fish is about to be lost: both sides of the screen burn, and a banner says why. Give it the whole screen.</summary>
public sealed class AlertGroupVFX : Panel
{
    const float AlertLoopDuration = 0.25f, FadeDuration = 0.75f;

    static readonly Skin Banner = new() { Fill = Theme.Ember, Radius = 24, Border = Theme.White, BorderWidth = 3, Shadow = new(Theme.Red, 20) };

    readonly EdgeLight sides = new();
    readonly Image sign = new("warning-fill", 28) { Tint = Theme.White };
    readonly Label alertText = new(Theme.OnPicture.Sized(21));
    readonly Row topCenter;

    public AlertGroupVFX()
    {
        Touchable = false;
        Children =
        [
            sides,
            new SafeArea
            {
                Child = topCenter = new Row
                {
                    Id = "alert", Align = Align.Top, Margin = new(0, 116, 0, 0), Height = 48, Padding = new(16, 0, 20, 0), Gap = 8, Skin = Banner, Alpha = 0,
                    Children = [sign, alertText],
                },
            },
        ];
    }

    public AlertState State { get; private set; }

    public void SetState(AlertState state)
    {
        // May be called again and again with the same state; without this check each call would
        // restart the pulse from its beginning.
        if (State == state) return;
        State = state;
        if (state == AlertState.Disabled)
        {
            // The fade bears the same name as the pulse, "light", and starts from the present
            // brightness, which may be anywhere from 0.5 to 0.9.
            float light = sides.Light;
            sides.Animate("light", FadeDuration, t => sides.Light = Motion.Mix(light, 0, t));
            topCenter.Animate("scale", 0.2f, t => topCenter.Scale = 1 - 0.2f * t);
            topCenter.FadeTo(0, 0.2f);
            return;
        }
        // Set before the banner's skin, whose shadow takes its colour from here.
        sides.Color = state == AlertState.Tension ? Theme.Red : Theme.Amber;
        topCenter.Skin = Banner with { Fill = state == AlertState.Tension ? Theme.Ember : Theme.Sunset, Shadow = new(sides.Color, 20) };
        alertText.Term = state == AlertState.Tension ? "RP_ALERT_TENSION" : "RP_ALERT_DISTANCE";
        sides.Animate("light", AlertLoopDuration, t => sides.Light = 0.5f + 0.4f * t, Theme.Ease.InOut).Repeat(backAndForth: true);
        // A fade-out still under way would go on lowering Alpha after the next line has set it to
        // 1.
        topCenter.StopMotion("alpha"); // it may still be leaving
        topCenter.Alpha = 1;
        topCenter.Animate("scale", AlertLoopDuration, t => topCenter.Scale = 1 + 0.05f * t, Theme.Ease.InOut).Repeat(backAndForth: true);
    }
}
