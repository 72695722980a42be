/*
 * Draws the bar with its great and perfect zones, the running cursor and the trail behind it, and
 * plays the effects for hits at either end. The outer panel holds the tube, the bursts and the
 * sparks, while the nested Lane keeps the cursor and zones and paints them. Callers set the zones
 * through ConfigureArea and the cursor through Value; IsPerfect is worked out from both.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>The bar of the bite. A cursor runs over it; the nearer to the middle the press, the better. Each end that it hits costs the lure.</summary>
public sealed class PrecisionBarVFX : Panel
{
    /// <summary>
    /// Public because the row of answers below the bar takes the same width.
    /// </summary>
    public const float BarWidth = 500;
    const float BarHeight = 72, CursorWidth = 18;
    const int Ghosts = 5;

    static readonly Skin Tube = Theme.Track with { Border = Theme.White, BorderWidth = 5, Radius = 34, Shadow = Theme.Plate.Shadow };

    readonly Lane lane = new();
    readonly Panel enduranceBreakLeft = Burst(Align.LeftBar), enduranceBreakRight = Burst(Align.RightBar);
    readonly Sparks shieldShatter = new();

    public PrecisionBarVFX()
    {
        (Width, Height, Touchable) = (BarWidth, 104, false);
        Children =
        [
            new Panel { Height = BarHeight, Align = Align.MiddleBar, Skin = Tube, Children = [enduranceBreakLeft, enduranceBreakRight] },
            lane, shieldShatter,
        ];
    }

    /// <summary>
    /// A glow over 30 percent of the bar at one end, unseen until PlayEnduranceBreak fades it out
    /// from full.
    /// </summary>
    static Panel Burst(Align side) => new()
    {
        Width = BarWidth * 0.3f, Margin = 4, Align = side, Alpha = 0, Skin = new Skin { Fill = Theme.Ember, Radius = 30 },
    };

    /// <summary>Parts of the bar; both lie in its middle.</summary>
    public void ConfigureArea(float great, float perfect) => (lane.Great, lane.Perfect) = (great, perfect);

    /// <summary>0 to 1.</summary>
    public float Value { get => lane.Cursor; set => lane.MoveTo(value); }
    /// <summary>
    /// The comparison is strict, so a perfect area of 0 is never hit, even at exactly 0.5.
    /// </summary>
    public bool IsPerfect => MathF.Abs(lane.Cursor - 0.5f) < lane.Perfect / 2;

    public void PlayShieldShatter(bool right)
    {
        shieldShatter.Burst(new(right ? BarWidth - 20 : 20, Size.Height / 2), 22, Theme.Amber);
        Shake(right, 9);
    }

    public void PlayEnduranceBreak(bool right)
    {
        var side = right ? enduranceBreakRight : enduranceBreakLeft;
        side.Animate("alpha", 0.5f, t => side.Alpha = 1 - t, Theme.Ease.In);
        shieldShatter.Burst(new(right ? BarWidth - 20 : 20, Size.Height / 2), 14, Theme.Red, 240);
        Shake(right, 18);
    }

    /// <summary>
    /// Swings sideways, first towards the end that was hit, and dies away over 0.4 seconds. The
    /// offset is then cleared so that the bar rests in its place.
    /// </summary>
    void Shake(bool right, float by) =>
        this.Animate("shake", 0.4f, t => Offset = new((right ? 1 : -1) * by * (1 - t) * MathF.Cos(t * 24), 0), Theme.Ease.Linear).Then(() => Offset = default);

    sealed class Lane : Element
    {
        /// <summary>
        /// Former cursor positions, the latest first.
        /// </summary>
        readonly float[] ghosts = new float[Ghosts];
        float time;

        public Lane()
        {
            Array.Fill(ghosts, Cursor); // elsewhere they would stand beside the bar until it moves
            EveryFrame("beat", Beat);
        }

        public float Great { get; set => Set(ref field, value, Change.Paint); }
        public float Perfect { get; set => Set(ref field, value, Change.Paint); }
        public float Cursor { get; private set; } = 0.25f;

        public void MoveTo(float value)
        {
            // A cursor that stands still must not push its trail together into one spot.
            if (value == Cursor) return;
            // Runs from the oldest down, since going upwards would copy the first ghost into all
            // the others. The cursor's old position then becomes the first ghost.
            for (int i = Ghosts - 1; i > 0; i--) ghosts[i] = ghosts[i - 1];
            (ghosts[0], Cursor) = (Cursor, value);
            Invalidate(Change.Paint);
        }

        bool Beat(float seconds)
        {
            time += seconds;
            // The perfect zone pulses with time, so it needs painting even when the cursor rests.
            Invalidate(Change.Paint);
            return true;
        }

        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        /// <summary>The middle swells while the cursor comes near it: that is felt before it is seen.</summary>
        protected override void Paint(SKCanvas canvas)
        {
            // Beat swells from 0 to 1 and back about once a second; squaring it makes the low part
            // longer than the peak.
            float middle = Size.Height / 2, beat = MathF.Pow(0.5f + 0.5f * MathF.Sin(time * 6), 2);
            // 1 in the middle, 0.68 at a cursor of 0.4, and 0 from about 0.31 away on either side.
            float near = Math.Clamp(1 - MathF.Abs(Cursor - 0.5f) * 3.2f, 0, 1);
            bool isGreat = MathF.Abs(Cursor - 0.5f) < Great / 2, isPerfect = MathF.Abs(Cursor - 0.5f) < Perfect / 2;
            Zone(canvas, Great, 54 + 6 * near, Theme.Leaf, isGreat ? 1 : 0.8f);
            if (isPerfect) canvas.DrawCircle(Size.Width / 2, middle, 62, Brush.Blurred(Theme.Gold.Top.WithAlpha(200), 12));
            // Painted after the great zone, as it lies on top of it. Its height runs from 62 to
            // 89.
            Zone(canvas, Perfect, 62 + 22 * near + 5 * beat, Theme.Gold, 1);
            PaintTarget(canvas, new(Size.Width / 2, middle), 11 + 7 * near);
            // Oldest first, so that newer ghosts cover older ones: their alpha climbs from 0.09 to
            // 0.45.
            for (int i = Ghosts - 1; i >= 0; i--) PaintCursor(canvas, ghosts[i], 0.09f * (Ghosts - i));
            PaintCursor(canvas, Cursor, 1);
        }

        void Zone(SKCanvas canvas, float part, float height, Fill color, float light)
        {
            // Without this an area of 0 would still be drawn as wide as the cursor.
            if (part <= 0) return;
            // Widened by one cursor, so that a cursor just inside the area lies wholly within the
            // zone. On a lane 500 wide, a part of 0.2 gives 114.4 and a left edge at 192.8, which
            // is also the left edge of a cursor at 0.4.
            float width = (Size.Width - CursorWidth) * part + CursorWidth;
            var box = SKRect.Create((Size.Width - width) / 2, (Size.Height - height) / 2, width, height);
            canvas.DrawRoundRect(box, 14, 14, Brush.Of(color.Bottom));
            canvas.DrawRoundRect(box with { Bottom = box.MidY + 4 }, 14, 14, Brush.Of(color.Top.WithAlpha((byte)(220 * light))));
            canvas.DrawRoundRect(box, 14, 14, Brush.Line(Theme.White, 3.5f));
        }

        static void PaintTarget(SKCanvas canvas, SKPoint at, float radius)
        {
            canvas.DrawCircle(at, radius, Brush.Of(Theme.White));
            canvas.DrawCircle(at, radius * 0.62f, Brush.Of(Theme.Coral));
            canvas.DrawCircle(at, radius * 0.26f, Brush.Of(Theme.White));
        }

        void PaintCursor(SKCanvas canvas, float value, float alpha)
        {
            // The cursor's width is taken off the way it runs, so at 1 its right edge meets the
            // end of the lane.
            var box = SKRect.Create(value * (Size.Width - CursorWidth), 0, CursorWidth, Size.Height);
            // An alpha of exactly 1 marks the real cursor, which alone gets a dark rim and a
            // coloured core; ghosts stay plain white.
            if (alpha == 1) canvas.DrawRoundRect(SKRect.Inflate(box, 4, 4), 13, 13, Brush.Of(Theme.Night.WithAlpha(150)));
            canvas.DrawRoundRect(box, 9, 9, Brush.Of(Theme.White.WithAlpha((byte)(255 * alpha))));
            if (alpha == 1) canvas.DrawRoundRect(SKRect.Inflate(box, -4, -5), 6, 6, Theme.Sunset.ToPaint(box));
        }
    }
}
