/*
 * Draws a round medal with a tier's number, whose look follows from the last call. Set and
 * SetAvailableReward choose between gold and dark, SetDisabled makes it blue and dead to taps, and
 * the highlight ring is independent of these.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>The medal of a reward tier: gold when its reward can be had, blue when a higher one has taken its place, dark while it is out of reach.</summary>
public sealed class TierButton : Button
{
    static readonly Skin Gold = Theme.GoldButton with { BorderWidth = 4, Shadow = new(Theme.Amber.WithAlpha(210), 26) };
    static readonly Skin Ring = new() { Border = Theme.White, BorderWidth = 4 };

    /// <summary>
    /// Keeps the word readable on small medals: at size 48, 0.22 of it would be 10.56, so 13 is
    /// used; at 66 it is 14.52.
    /// </summary>
    const float LeastWord = 13;

    readonly float size;
    readonly Label number;
    readonly Panel ring;

    public TierButton(float size = 64)
    {
        this.size = size;
        (Width, Height, Sound) = (size, size, "");
        Children =
        [
            ring = new Panel { Margin = -6, Skin = Ring with { Radius = size }, Visible = false },
            new Column
            {
                AlignItems = Align.Center, Align = Align.Center, Gap = -size * 0.07f, Margin = new(0, 0, 0, 2),
                Children =
                [
                    new Label(new Term("FSV_TIER"), Theme.OnPicture.Sized(Math.Max(size * 0.22f, LeastWord))),
                    number = new Label(Theme.OnPicture.Sized(size * 0.46f)),
                ],
            },
        ];
        SetAvailableReward(false);
    }

    /// <summary>
    /// Without an action the medal is only a sign and takes no taps.
    /// </summary>
    public void Set(Action? onTap, int tier, bool isRewardAvailable)
    {
        (OnTap, Touchable, number.Text) = (onTap, onTap != null, $"{tier}");
        SetAvailableReward(isRewardAvailable);
    }

    public void SetAvailableReward(bool available)
    {
        Skin = (available ? Gold : Theme.DarkButton) with { Radius = size / 2, Lip = size * 0.07f };
        if (available) this.Pulse(0.04f);
        else
        {
            // The pulse may stop at any size, so the scale is set back by hand.
            StopMotion("scale");
            Scale = 1;
        }
    }

    public void SetHighlight(bool on) => ring.Visible = on;

    /// <summary>A higher tier is reached: it pays instead.</summary>
    public void SetDisabled()
    {
        // Goes first: it ends the pulse but also sets the dark skin, which the blue one then
        // replaces.
        SetAvailableReward(false);
        Skin = Theme.BlueButton with { Radius = size / 2, Lip = size * 0.07f };
        (OnTap, Touchable) = (null, false);
    }
}
