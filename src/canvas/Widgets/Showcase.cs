using SkiaSharp;

namespace Kestro.Ui;

/// <summary>
/// A dark stage on a sheet, on which one thing stands in the light of its rarity: what a screen or popup is about.
/// <code>new Showcase(new Image("anchor")) { Height = 170 }</code>
/// </summary>
public sealed class Showcase : Panel
{
    const float Glow = 0.55f;

    readonly Panel place = new(), praise = new() { Touchable = false, Alpha = 0 };
    readonly Rays light;
    readonly Image scene = new() { Fit = Fit.Cover, Visible = false, Touchable = false };

    /// <param name="details">lie over the stage</param>
    public Showcase(Element thing, Element? details = null)
    {
        Skin = Theme.Feature;
        (place.Child, place.Margin) = (thing, Theme.Space.L);
        light = new Rays(() => place) { Alpha = Glow, Reach = 260, Color = Theme.Wave.Top };
        Children = [new Panel { Margin = 3, Clip = true, Skin = new Skin { Radius = Theme.Radius.Card - 3 }, Children = [scene, light] }, place, details, praise];
    }

    /// <summary>The room of the thing on the stage.</summary>
    public Edges Room { set => place.Margin = praise.Margin = value; }
    /// <summary>How far the light shines.</summary>
    public float Reach { set => light.Reach = value; }
    /// <summary>A place behind the thing, instead of the blue curtain.</summary>
    public SKImage? Scene { set => (scene.Source, scene.Visible, light.Visible) = (value, value != null, value == null); }
    public Rarity Rarity { set => light.Color = value == Rarity.Common ? Theme.Wave.Top : Theme.Of(value).Frame.Fill.Top; }

    /// <summary>The middle of the thing, on the stage of all views.</summary>
    public SKPoint Middle => new(place.StageBounds.MidX, place.StageBounds.MidY);

    /// <summary>The thing never stands quite still.</summary>
    public Showcase Swaying()
    {
        place.Animate("sway", 1.7f, t => (place.Rotation, place.Offset) = (4 * t - 2, new(0, -5 * t)), Theme.Ease.InOut).Repeat(backAndForth: true);
        return this;
    }

    /// <summary>Another thing comes in.</summary>
    public void Change() => place.PopIn();

    /// <summary>The light flares up and the thing jumps.</summary>
    /// <param name="reason">rises from the thing and fades: what is so good about it</param>
    public void Greet(Element? reason = null)
    {
        praise.Child = reason;
        praise.Animate("rise", 1.9f, t =>
            (praise.Offset, praise.Scale, praise.Alpha) = (new(0, 20 - 60 * t), Math.Min(1, 0.4f + 6 * t), Math.Clamp(4 - 4 * t, 0, 1)), Theme.Ease.Linear);
        light.Animate("flare", 0.9f, t => light.Alpha = 1 - (1 - Glow) * t, Theme.Ease.InOut);
        place.Animate("scale", 0.9f, t => place.Scale = 1.3f - 0.3f * t, Theme.Ease.Bounce);
    }
}
