using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>A frame in the colour of a fish's rarity. It breathes, and the rarer the fish, the more it sparkles.</summary>
public sealed class FishRarityGroupVFX : Panel
{
    const float FadeTo = 0.35f, Duration = 0.9f;

    readonly Panel border = new() { Touchable = false };
    readonly Sparks particle = new() { Margin = 10 };

    public FishRarityGroupVFX() => Children = [border, particle];

    /// <summary>What the frame is around.</summary>
    public Element Content { set => Children = [value, border, particle]; }

    public void SetFishRarity(Rarity rarity)
    {
        var look = Theme.Of(rarity);
        border.Skin = new Skin { Border = look.Frame.Fill.Top, BorderWidth = 5, Radius = Skin?.Radius ?? Theme.Radius.Card, Shadow = default };
        border.Animate("breathe", Duration, t => border.Alpha = Motion.Mix(1, FadeTo, t), Theme.Ease.InOut).Repeat(backAndForth: true);
        (particle.Color, particle.Flow) = (look.Frame.Border, (int)rarity * 7);
    }
}
