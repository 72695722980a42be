/*
 * Shows how far the fish is from being landed, as a picture that moves along a shallow arc. Value
 * places the fish and fills the arc, SetState colours the arc and the glow behind it, and
 * SetReeling and SetHookBonus add short motions. On and Way.Arc compute the same circle
 * separately, one for points and one for strokes, so a change to the geometry must be made in
 * both.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>The way home: the angler at one end, the fish on the line, and the end at which it is gone.</summary>
public sealed class DistanceMeterVFX : Panel
{
    /// <summary>Those of the engine, and a better one for a perfect hand on the rod.</summary>
    public enum DistanceMeterState { Perfect, Great, Neutral, Bad, Critical }

    /// <summary>
    /// The way runs from x = 78 to x = 338, and its middle lies 9 higher than its ends.
    /// </summary>
    const float MeterWidth = 372, WayStart = 78, WayEnd = MeterWidth - 34, Sag = 9, FishWidth = 84;
    /// <summary>
    /// Radius of the circle through both ends and the raised middle, from chord and height: (260² /
    /// 4 + 9²) / (2 * 9) = 16981 / 18, about 943.4.
    /// </summary>
    const float Radius = ((WayEnd - WayStart) * (WayEnd - WayStart) / 4 + Sag * Sag) / (2 * Sag);

    readonly Way way = new();
    readonly Image fish = new() { Width = FishWidth, Height = 56, Align = Align.TopLeft, Pivot = new(0.5f, 0.5f), Touchable = false };
    readonly Panel glow = new() { Alpha = 0, Touchable = false };
    readonly Sparks particle = new();
    readonly Label metres = new(Theme.OnPicture.Sized(18)) { Id = "metres", Align = Align.TopRight, Margin = new(0, 5, 16, 0) };
    /// <summary>
    /// Null until ShowAbilities is called; ShowsSpeed does nothing before that.
    /// </summary>
    AbilityTag? speed;
    /// <summary>
    /// Null at first, so that the first SetState is carried out whatever state it brings.
    /// </summary>
    DistanceMeterState? state;
    /// <summary>
    /// No real distance, so that even a first value of 0 metres is written to the label.
    /// </summary>
    int shownMetres = -1;
    float value;
    bool comesIn;

    public DistanceMeterVFX()
    {
        (Width, Height, Skin) = (MeterWidth, 84, Theme.Glass);
        Children =
        [
            glow, way,
            new IconPlate("tackle-fishing-pole", 56, Theme.DarkButton with { Radius = 18, Lip = 0 }) { Align = Align.Left, Margin = new(10, 0, 0, 0) },
            fish, particle, metres,
        ];
    }

    public SKImage? Fish { set => fish.Source = value; }

    /// <summary>What brings the fish in.</summary>
    public void ShowAbilities(GearAbilities gear) => Add(speed = new(GearAttribute.Speed, gear.Speed) { Align = Align.BottomLeft, Margin = new(0, 0, 0, -38) });

    /// <summary>0 landed, 1 gone.</summary>
    public float Value
    {
        get => value;
        set
        {
            // Value is 0 from the start, so a first assignment of 0 looks like no change. The
            // fish's offset is still the default then, and the second test lets it be placed all
            // the same.
            if (this.value == value && fish.Offset != default) return;
            this.value = way.Value = value;
            var at = On(value);
            fish.Offset = new(at.X - FishWidth / 2, at.Y - 30);
            // Tilts the fish along the arc: level in the middle, about 7.9 degrees either way at
            // the ends, from asin(130 / 943.4).
            fish.Rotation = MathF.Asin((at.X - (WayStart + WayEnd) / 2) / Radius) * 180 / MathF.PI;
        }
    }

    /// <summary>
    /// Makes a new term only when the whole number changes, so it can be set as often as one likes.
    /// </summary>
    public int Metres { set { if (value != shownMetres) metres.Term = new("UW_METRES", shownMetres = value); } }

    /// <summary>The reel brings the fish in, and nothing more urgent is said.</summary>
    public bool ShowsSpeed { set => speed?.IsAtWork = value; }

    /// <summary>It shows where it swims: its head to the angler, or its tail.</summary>
    public void SetReeling(bool active)
    {
        if (comesIn == active) return;
        comesIn = fish.Mirrored = active;
        // Swells to 1.18 in the middle of the turn and is back at 1 when it ends, as the sine is 0
        // at both ends.
        fish.Animate("turn", 0.25f, t => fish.Scale = 1 + 0.18f * MathF.Sin(t * MathF.PI));
    }

    public void SetState(DistanceMeterState state)
    {
        if (this.state == state) return;
        this.state = state;
        // Perfect and Great share one colour on the arc; only the glow tells them apart.
        way.Color = state switch
        {
            DistanceMeterState.Perfect or DistanceMeterState.Great => Theme.Gold,
            DistanceMeterState.Neutral => Theme.Leaf,
            _ => Theme.Ember,
        };
        // Neutral is the one state without a glow. It keeps its old skin while it fades, so the
        // colour doesn't change on the way out.
        if (state == DistanceMeterState.Neutral)
        {
            glow.FadeTo(0, 0.25f);
            return;
        }
        var color = state switch { DistanceMeterState.Perfect => Theme.Gold.Top, DistanceMeterState.Great => Theme.Leaf.Top, _ => Theme.Red };
        glow.Skin = Theme.Glass with { Fill = color.WithAlpha(45), Border = color, BorderWidth = 5, Shadow = default };
        // Bad and Critical have the same red; Critical differs by pulsing between 0.4 and 1
        // instead of staying lit.
        if (state == DistanceMeterState.Critical) glow.Animate("alpha", 0.2f, t => glow.Alpha = 0.4f + 0.6f * t, Theme.Ease.InOut).Repeat(backAndForth: true);
        else glow.FadeTo(1, 0.5f);
    }

    /// <summary>A good hook saves a part of the way: the fish is torn along it and leaves a trail.</summary>
    /// <param name="bonus">the share of the whole way</param>
    public void SetHookBonus(HookPrecision grade, float bonus, float seconds)
    {
        if (grade == HookPrecision.Normal) return;
        var color = grade == HookPrecision.Perfect ? Theme.Gold : Theme.Leaf;
        // Takes the present value as the start of the trail, so call this before Value is lowered
        // by the bonus; the method doesn't lower it itself. A value of 0.6 with a bonus of 0.2
        // leaves a trail from 0.6 to 0.4, and a bonus larger than the value stops at 0.
        way.Trail(color, value, Math.Max(0, value - bonus));
        var from = On(value);
        particle.Burst(from, grade == HookPrecision.Perfect ? 26 : 16, color.Top, 200);
        // The swing shrinks with 1 - t, so the meter comes to rest at its own place rather than
        // breaking off in mid-shake.
        this.Animate("shake", 1, t => Offset = new(9 * (1 - t) * MathF.Sin(t * 60), 5 * (1 - t) * MathF.Cos(t * 47)), Theme.Ease.Linear)
            .Then(() => Offset = default);
        fish.Animate("turn", seconds, t => fish.Scale = 1 + 0.35f * MathF.Sin(t * MathF.PI), Theme.Ease.Linear);
    }

    /// <summary>
    /// Turns a share of the way into a point on the arc: 0 gives (78, 46), 0.5 gives (208, 37) and
    /// 1 gives (338, 46).
    /// </summary>
    static SKPoint On(float value)
    {
        float x = Motion.Mix(WayStart, WayEnd, value), aside = x - (WayStart + WayEnd) / 2;
        return new(x, 46 - Sag + Radius - MathF.Sqrt(Radius * Radius - aside * aside));
    }

    /// <summary>
    /// Paints in the coordinates of the meter, using its WayStart, WayEnd and Radius, so it has to
    /// share the meter's origin.
    /// </summary>
    sealed class Way : Element
    {
        float trailFrom, trailTo, trail;
        Fill trailColor;

        /// <summary>
        /// Goes through Set with Change.Paint, so that a new value leads to a repaint without a
        /// call by the owner.
        /// </summary>
        public float Value { get; set => Set(ref field, value, Change.Paint); }
        public Fill Color { get; set => Set(ref field, value, Change.Paint); } = Theme.Leaf;

        public void Trail(Fill color, float from, float to)
        {
            (trailColor, trailFrom, trailTo) = (color, from, to);
            this.Animate("trail", 1.6f, t => { trail = 1 - t; Invalidate(Change.Paint); }, Theme.Ease.In);
        }

        /// <summary>
        /// Asks for no room of its own; the meter's fixed width and height decide the size.
        /// </summary>
        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        protected override void Paint(SKCanvas canvas)
        {
            // Painted from back to front: rim, dark bed, red danger zone, then the filled part,
            // which covers the red once the value passes 0.93.
            Arc(canvas, 0, 1, Theme.Mist.WithAlpha(90), 22);
            Arc(canvas, 0, 1, Theme.Night, 17);
            Arc(canvas, 0.93f, 1, Theme.Red, 17);
            // At 0 the arc still gets a thousandth of the way, so its sweep is never zero.
            Arc(canvas, 0, Math.Max(0.001f, Value), Color.Bottom, 13);
            Arc(canvas, 0, Math.Max(0.001f, Value), Color.Top, 6);
            // The trail's end is the smaller value, so it is passed first to keep the sweep
            // positive. It grows thinner and fainter together.
            if (trail > 0) Arc(canvas, trailTo, trailFrom, trailColor.Top.WithAlpha((byte)(255 * trail)), 26 * trail);
        }

        static void Arc(SKCanvas canvas, float from, float to, SKColor color, float width)
        {
            const float middle = (WayStart + WayEnd) / 2, top = 46 - Sag;
            // Skia counts angles clockwise from the right, so -90 is the top of the circle. The
            // way runs from about -97.9 to -82.1 degrees, a sweep of only 15.8.
            float Angle(float value) => MathF.Asin((Motion.Mix(WayStart, WayEnd, value) - middle) / Radius) * 180 / MathF.PI - 90;
            canvas.DrawArc(SKRect.Create(middle - Radius, top, 2 * Radius, 2 * Radius), Angle(from), Angle(to) - Angle(from), false, Brush.Line(color, width));
        }
    }
}
