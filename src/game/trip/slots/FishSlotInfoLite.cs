using Kestro.Runtime.Screens;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>A small place for a catch: with a fish and its score, free, or locked. A new fish drops into it.</summary>
public sealed class FishSlotInfoLite : Panel
{
    const float Side = 60, HideDuration = 0.22f, DropDuration = 0.26f;

    static readonly Skin Free = Theme.Track with { Radius = 14, Border = Theme.Mist.WithAlpha(110), BorderWidth = 2 };
    static readonly Skin Closed = Theme.Track with { Radius = 14, Border = default, Fill = Theme.Night.WithAlpha(120) };

    readonly Panel frame = new() { Width = Side, Height = Side, Align = Align.Top };
    readonly Label score = new(Theme.Tiny.OnDark) { Align = Align.Bottom };
    readonly Sparks sparks = new();

    public FishSlotInfoLite(FishSlotViewData slot)
    {
        (Width, Height) = (Side, Side + 20);
        Children = [frame, score, sparks];
        Show(slot);
    }

    void Show(FishSlotViewData slot)
    {
        frame.Skin = slot.Locked ? Closed : slot.IsEmpty ? Free : Theme.Of(slot.Rarity).Frame with { Radius = 14, BorderWidth = 2.5f, Lip = 3 };
        frame.Child = slot.Locked ? Sign("lock-key-fill") : slot.IsEmpty ? Sign("plus-bold") : new Image(slot.FishIcon) { Margin = new(1, 0, 1, 3), Scale = 1.12f };
        score.Text = slot.IsEmpty ? "" : $"{slot.Score:N0}";
    }

    static Image Sign(string name) => new(name, 22) { Tint = Theme.Mist.WithAlpha(130), Align = Align.Center };

    /// <summary>What was there gives way, and the new fish falls in with its whole weight.</summary>
    /// <returns>when it has landed</returns>
    public async Task ChangeFish(FishSlotViewData fish)
    {
        await frame.FadeTo(0, HideDuration).Done;
        Show(fish);
        frame.Alpha = 1;
        await frame.Animate("scale", DropDuration, t => frame.Scale = Motion.Mix(3.2f, 1, t), Theme.Ease.In).Done;
        frame.Animate("scale", 0.45f, t => frame.Scale = Motion.Mix(0.82f, 1, t), Theme.Ease.Bounce);
        sparks.Burst(new(Side / 2, Side / 2), 26, Theme.Of(fish.Rarity).Frame.Border, speed: 340);
    }
}
