/*
 * Runs the cast: a needle swings over a dial cut into equal shoals, and the button stops it and
 * reports the shoal below it. Updated starts the motion, which sets the needle field and asks for
 * a repaint on every frame. PaintDial and Cast both use ShoalUnderNeedle, so the sector lit up is
 * the one reported. The bag row only shows its slots and passes taps on by index.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

/// <summary>
/// A null Icon is an empty slot; Rarity and Count are then not drawn.
/// </summary>
public sealed record BagSlot(string? Icon, Rarity Rarity, int Count, bool IsLocked);

/// <summary>
/// A swing is a full cycle, to the right, to the left and back to the middle: 0.5 takes two
/// seconds.
/// </summary>
public sealed record CastData(int Shoals, float SwingsPerSecond, IReadOnlyList<BagSlot> Bag);

/// <summary>Stop the needle over a shoal, then the lure flies there.</summary>
public sealed class CastScreen : View<CastData>
{
    const float HalfAngle = 62;

    /// <summary>
    /// From -1 to 1 as a share of HalfAngle, with 0 straight up.
    /// </summary>
    float needle;
    Drawing dial = null!;

    public Action? OnHome { get; set; }
    public Action<int>? OnBagSlot { get; set; }
    /// <summary>Called with the number of the shoal under the needle.</summary>
    public Action<int>? OnCast { get; set; }

    /// <summary>
    /// Turns -1 to 1 into an index. With 4 shoals a needle at 0.2 gives 0.6 * 4 = 2.4, so shoal 2;
    /// at exactly 1 it gives 4, which the clamp brings back to 3. Shoals must be at least 1, as
    /// Math.Clamp throws when its upper bound is below the lower.
    /// </summary>
    int ShoalUnderNeedle => Math.Clamp((int)((needle + 1) / 2 * Data.Shoals), 0, Data.Shoals - 1);

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new RoundButton("house-fill", OnHome) { Id = "home", Align = Align.TopLeft, Margin = 14 },
            new Column
            {
                Align = Align.BottomBar, Margin = new(20, 0, 20, 24), Gap = Theme.Space.L, AlignItems = Align.Bottom,
                Children =
                [
                    new Label("Pick a shoal", Theme.Display),
                    dial = new Drawing(PaintDial) { Id = "dial", Width = 480, Height = 246 },
                    new Row { Gap = Theme.Space.M }.Each(() => Data.Bag.Index(), slot => Slot(slot.Index, slot.Item)),
                    new PrimaryButton("Cast", Cast) { Id = "cast", Width = 300, Height = 96, TextSize = 46 },
                ],
            },
        ],
    };

    protected override void Updated()
    {
        // Lives in the closure and starts at 0 with each call, so new data sets the needle off
        // from the middle again.
        float time = 0;
        EveryFrame("needle", seconds =>
        {
            time += seconds;
            needle = MathF.Sin(time * Data.SwingsPerSecond * MathF.Tau);
            dial.Invalidate(Change.Paint);
            return true;
        });
    }

    void Cast()
    {
        // Stops the needle first, so that it rests on the shoal being reported. The name must
        // match the one in Updated.
        StopMotion("needle");
        OnCast?.Invoke(ShoalUnderNeedle);
    }

    Button Slot(int index, BagSlot slot) => new(() => OnBagSlot?.Invoke(index))
    {
        Id = $"bag{index}", Width = 84, Height = 84, Enabled = !slot.IsLocked,
        Skin = slot.Icon == null ? Theme.Glass with { Radius = 18 } : Theme.Of(slot.Rarity).Frame,
        Children =
        [
            new Image(slot.IsLocked ? "lock-key-fill" : slot.Icon ?? "plus-bold", slot.Icon == null ? 34 : 52)
                { Align = Align.Center, Tint = slot.Icon == null ? Theme.Mist : null },
            slot.Icon == null ? null : new AmountLabel(slot.Count),
        ],
    };

    void PaintDial(SKCanvas canvas, SKSize size)
    {
        // With the height of 246 the centre is at y 230. The white rim reaches 190 + 37 = 227 up
        // from there and just fits.
        var center = new SKPoint(size.Width / 2, size.Height - 16);
        const float radius = 190, thickness = 62;
        var ring = SKRect.Create(center.X - radius, center.Y - radius, radius * 2, radius * 2);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };

        void Arc(float from, float to, float width, SKColor color)
        {
            (paint.StrokeWidth, paint.Color) = (width, color);
            // Angles here count from straight up, but Skia counts from three o'clock, hence the 90
            // degrees taken off.
            canvas.DrawArc(ring, from - 90, to - from, false, paint);
        }

        Arc(-HalfAngle, HalfAngle, thickness + 12, Theme.White);
        Arc(-HalfAngle, HalfAngle, thickness, Theme.Deep);
        // With 4 shoals each gets 124 / 4 = 31 degrees, and the first middle is at -62 + 15.5 =
        // -46.5.
        float step = HalfAngle * 2 / Data.Shoals;
        for (int i = 0; i < Data.Shoals; i++)
        {
            float middle = -HalfAngle + step * (i + 0.5f);
            bool chosen = i == ShoalUnderNeedle;
            // Cut short by 7 degrees at both ends because the round caps add about as much again:
            // half of the 52 wide stroke is 26, some 7.8 degrees at radius 190.
            if (chosen) Arc(middle - step / 2 + 7, middle + step / 2 - 7, thickness - 10, Theme.Amber);
            var at = Around(center, middle, radius);
            float fish = chosen ? 50 : 40;
            var box = SKRect.Create(at.X - fish / 2, at.Y - fish / 2, fish, fish);
            canvas.DrawImage(Assets.Icon("tropical-fish", 100), box, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        PaintNeedle(canvas, center, radius);
    }

    void PaintNeedle(SKCanvas canvas, SKPoint center, float radius)
    {
        // The same shape is drawn twice, wide in white and then narrower in coral, which leaves a
        // white outline.
        var tip = Around(center, needle * HalfAngle, radius - 38);
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeWidth = 20, Color = Theme.White };
        canvas.DrawLine(center, tip, paint);
        canvas.DrawCircle(center, 26, paint);
        (paint.StrokeWidth, paint.Color) = (11, Theme.Coral);
        canvas.DrawLine(center, tip, paint);
        canvas.DrawCircle(center, 19, paint);
    }

    static SKPoint Around(SKPoint center, float degrees, float distance)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        // Screen y grows downwards, so the cosine is subtracted: 0 degrees is up and 90 is to the
        // right.
        return new(center.X + sin * distance, center.Y - cos * distance);
    }
}
