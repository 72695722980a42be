/*
 * Frames the hooked fish with two bracket arcs, sparks and a combo count. The owner sends the
 * rod's state and the combo in every frame; SetState and SetCombo drop values that haven't
 * changed, so a motion starts only on a change. Show then picks the colour for all three parts and
 * fades the light of the brackets, which paint themselves from Light and Color.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>Two bounds beside the hooked fish that light up while it is reeled in well, and how long that has gone on.</summary>
public sealed class GreenAreaVFX : Panel
{
    static readonly SKColor PerfectColor = new(255, 235, 4), GreatColor = Theme.Leaf.Top;

    readonly Brackets bounds = new();
    readonly Sparks particle = new() { Margin = new(-20, 0) };
    readonly Label comboText = new(Theme.Display.Sized(44)) { Id = "combo", Align = Align.Top, Margin = new(0, -30, 0, 0), Visible = false };
    RodIndicatorState? state;
    int combo;

    public GreenAreaVFX()
    {
        Width = GreenArea.Size.X;
        Height = GreenArea.Size.Y;
        Align = Align.TopLeft;
        Touchable = false;
        Children = [bounds, particle, comboText];
        // As state is still null here, even Default gets past the check in SetState and sets the
        // resting look.
        SetState(RodIndicatorState.Default);
    }

    public void SetState(RodIndicatorState state)
    {
        if (this.state != state) Show(state);
    }

    void Show(RodIndicatorState state)
    {
        this.state = state;
        bool isPerfect = state == RodIndicatorState.Perfect, isGreat = state == RodIndicatorState.Great;
        particle.Flow = isPerfect ? 26 : isGreat ? 9 : 0;
        // On leaving Perfect or Great the colour is left as it was, so the brackets fade out in
        // the colour they had instead of switching at once.
        if (isPerfect || isGreat)
        {
            var color = isPerfect ? PerfectColor : GreatColor;
            (bounds.Color, particle.Color, comboText.Color) = (color, color, color);
        }
        // The fade starts from the light reached so far, so a change in the middle of a fade
        // doesn't make the brackets jump.
        float from = bounds.Light, to = isPerfect || isGreat ? 1 : 0;
        bounds.Animate("light", isPerfect ? 0.5f : 0.25f, t => bounds.Light = Motion.Mix(from, to, t));
    }

    public void SetCombo(int value)
    {
        if (combo == value) return;
        combo = value;
        // A combo of 0 or 1 isn't worth a count: the label hides and keeps its old text, unseen.
        // From 2 on, each new value pops, shrinking from 1.35 to 1.
        comboText.Visible = value > 1;
        if (value <= 1) return;
        comboText.Text = $"{value}<size=75%>x</size>";
        comboText.Animate("pop", 0.75f, t => comboText.Scale = 1.35f - 0.35f * t);
    }

    sealed class Brackets : Element
    {
        /// <summary>0 hardly to be seen.</summary>
        public float Light { get; set => Set(ref field, value, Change.Paint); }
        public SKColor Color { get; set => Set(ref field, value, Change.Paint); } = GreatColor;

        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        protected override void Paint(SKCanvas canvas)
        {
            // An arc of 60 degrees is as high as its radius is long, so each bracket covers nine
            // tenths of the height.
            float reach = Size.Height * 0.9f;
            var circle = SKRect.Create(Size.Width / 2 - reach, Size.Height / 2 - reach, reach * 2, reach * 2);
            for (int side = 0; side < 2; side++)
            {
                canvas.Save();
                // Moves the circle so that its outer edge touches the panel's side. At 300 by 200,
                // reach is 180 and the circle's left edge lies at -30; the shift of 30 brings it
                // to 0.
                canvas.Translate((side == 0 ? -1 : 1) * (Size.Width / 2 - reach), 0);
                float middle = side == 0 ? 180 : 0;
                canvas.DrawArc(circle, middle - 30, 60, false, Brush.Line(Theme.White.WithAlpha((byte)(70 + 60 * Light)), 5));
                if (Light > 0)
                {
                    // A wide faint stroke makes the glow and a narrow one the core. Light must
                    // stay within 0 to 1, as the alphas are cast straight to a byte.
                    canvas.DrawArc(circle, middle - 30, 60, false, Brush.Line(Color.WithAlpha((byte)(90 * Light)), 22));
                    canvas.DrawArc(circle, middle - 30, 60, false, Brush.Line(Color.WithAlpha((byte)(255 * Light)), 9));
                }
                canvas.Restore();
            }
        }
    }
}
