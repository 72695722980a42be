using Kestro.Runtime.Services;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>How tight the line is. It fills from the middle to both ends; there the line breaks. The nearer, the more the bar itself trembles.</summary>
public sealed class TensionBarVFX : Panel
{
    const float Smallest = 0.01f, DangerFrom = 0.8f, Strained = 0.55f, Calm = 0.3f;
    const int Shades = 16, TagWidth = 205;

    static readonly Skin Tube = Theme.Track with { Border = Theme.White, BorderWidth = 4, Shadow = Theme.Plate.Shadow };
    /// <summary>From calm to strained, in steps: every shade is a gradient that is kept.</summary>
    static readonly Fill[] Alert = [.. Enumerable.Range(0, Shades + 1).Select(i => Between(Theme.Leaf, Theme.Gold, i / (float)Shades))];

    readonly Cord cord;
    AbilityTag? strength, recovery;
    float time, last;

    public TensionBarVFX(Term name)
    {
        (Height, Skin, Touchable) = (50, Tube, false);
        // what it shows begins in the middle
        Children = [cord = new() { Margin = 8 }, new Label(name, Theme.OnPicture.Sized(17)) { Align = Align.TopLeft, Margin = new(20, -23, 0, 0) }];
        EveryFrame("tremble", Tremble);
    }

    /// <summary>What holds the line, and what calms it. They share a place: never both are at work.</summary>
    public void ShowAbilities(GearAbilities gear)
    {
        Add(strength = new(GearAttribute.Strength, gear.Strength));
        Add(recovery = new(GearAttribute.Recovery, gear.Recovery));
    }

    /// <summary>Over the bar the player is told what to do; below it there is no room in a wide window.</summary>
    public void PlaceAbilities(bool isWide)
    {
        if (strength == null || recovery == null) return;
        strength.Align = recovery.Align = isWide ? Align.Right : Align.BottomRight;
        strength.Margin = recovery.Margin = isWide ? new(0, 0, -TagWidth, 0) : new(0, 0, 6, -38);
    }

    /// <summary>0 slack, 1 it breaks.</summary>
    public float Value { get; set => cord.Value = field = Math.Clamp(value, Smallest, 1); }

    /// <summary>To be told in every frame: what is neither slack nor dangerous takes its colour from the value.</summary>
    public void SetState(TensionState state) => cord.Color = state switch
    {
        TensionState.Low => Theme.Wave,
        TensionState.Optimal => Alert[(int)(Math.Clamp((Value - 0.3f) / 0.3f, 0, 1) * Shades)],
        _ => Theme.Ember,
    };

    bool Tremble(float seconds)
    {
        time += seconds;
        float strain = Math.Clamp((Value - Strained) / (1 - Strained), 0, 1);
        (Offset, Scale) = (new(5 * strain * strain * MathF.Sin(time * 62), 2 * strain * strain * MathF.Sin(time * 47)), 1 + 0.09f * strain);
        cord.Alarm = Value >= DangerFrom ? 0.5f + 0.5f * MathF.Sin(time * 18) : 0;
        bool isCalming = Value < last;
        last = Value;
        recovery?.IsAtWork = isCalming && Value > Calm;
        strength?.IsAtWork = !isCalming && strain > 0 && recovery!.Alpha == 0;
        return true;
    }

    static Fill Between(Fill from, Fill to, float t)
    {
        static SKColor Mix(SKColor from, SKColor to, float t) =>
            new((byte)Motion.Mix(from.Red, to.Red, t), (byte)Motion.Mix(from.Green, to.Green, t), (byte)Motion.Mix(from.Blue, to.Blue, t));
        return (Mix(from.Top, to.Top, t), Mix(from.Bottom, to.Bottom, t));
    }

    sealed class Cord : Element
    {
        public float Value { get; set => Set(ref field, value, Change.Paint); }
        public float Alarm { get; set => Set(ref field, value, Change.Paint); }
        public Fill Color { get; set => Set(ref field, value, Change.Paint); } = Theme.Wave;

        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        protected override void Paint(SKCanvas canvas)
        {
            float radius = Size.Height / 2, end = Size.Width * (1 - DangerFrom) / 2;
            var danger = Brush.Of(Theme.Red.WithAlpha((byte)(120 + 135 * Alarm)));
            canvas.DrawRoundRect(new SKRect(0, 0, end, Size.Height), radius, radius, danger);
            canvas.DrawRoundRect(new SKRect(Size.Width - end, 0, Size.Width, Size.Height), radius, radius, danger);
            float reach = radius + Value * (Size.Width / 2 - radius);
            var fill = new SKRect(Size.Width / 2 - reach, 0, Size.Width / 2 + reach, Size.Height);
            canvas.DrawRoundRect(fill, radius, radius, Color.ToPaint(fill));
            canvas.DrawRoundRect(new SKRect(fill.Left + radius, 5, fill.Right - radius, 11), 3, 3, Brush.Of(Theme.White.WithAlpha(110)));
            if (Alarm > 0) canvas.DrawRoundRect(SKRect.Inflate(fill, -2, -2), radius, radius, Brush.Line(Theme.White.WithAlpha((byte)(220 * Alarm)), 4));
        }
    }
}
