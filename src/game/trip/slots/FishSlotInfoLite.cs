/*
 * Draws a catch slot as a small square with the score below it, and plays the change when a better
 * fish takes the place. Show sets the look for locked, free or taken; the constructor and
 * ChangeFish both go through it. For a swap MakeRoom throws the old picture out, then ChangeFish
 * puts in the new one.
 */
using Kestro.Runtime.Gameplay;
using Kestro.Ui;

namespace Kestro.Runtime.Trip;

/// <summary>A small place for a catch: with a fish and its score, free, or locked.</summary>
public sealed class FishSlotInfoLite : Panel
{
    const float Side = 60;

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
        frame.Child = slot.Locked ? Sign("lock-key-fill") : slot.IsEmpty ? Sign("plus-bold")
            : new Image(slot.FishIcon) { Margin = new(1, 0, 1, 3), Scale = 1.12f };
        score.Text = slot.IsEmpty ? "" : $"{slot.Score:N0}";
    }

    static Image Sign(string name) => new(name, 22) { Tint = Theme.Mist.WithAlpha(130), Align = Align.Center };

    /// <summary>The fish that was there leaps out and falls back into the water: a better one is on its way.</summary>
    public void MakeRoom(float seconds)
    {
        (frame.Skin, score.Text) = (Free, "");
        // The path rises by about 40 until t = 0.31 and ends 160 below its start and 70 to the
        // left.
        if (frame.Child is { } beaten) beaten.Animate("leap", seconds, t =>
        {
            (beaten.Offset, beaten.Rotation) = (new(-70 * t, -260 * t + 420 * t * t), -200 * t);
            // Stays at 1 until t = 0.75 and then fades: 0.4 at t = 0.9, 0 at the end.
            beaten.Alpha = Math.Min(1, 4 * (1 - t));
        }, Theme.Ease.Linear);
    }

    public void ChangeFish(FishSlotViewData fish)
    {
        // Also replaces the old picture, which MakeRoom leaves in the frame with alpha 0.
        Show(fish);
        frame.Animate("scale", 0.5f, t => frame.Scale = Motion.Mix(0.7f, 1, t), Theme.Ease.Bounce);
        sparks.Burst(new(Side / 2, Side / 2), 26, Theme.Of(fish.Rarity).Frame.Border, speed: 340);
    }
}
