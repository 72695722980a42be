using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>Right in front of the water: the area for the hands, light and colour at the edges, and great words. It stays for the whole story.</summary>
sealed class Foreground(Hands hands) : View
{
    readonly Edge edge = new();
    readonly Drawing flash = new(static (canvas, _) => canvas.Clear(SKColors.White)) { Touchable = false, Alpha = 0 };
    readonly BubbleCurtain bubbles = new();
    readonly Label word = new(Theme.Display.Sized(76)) { Align = Align.Center, Margin = new(0, 340, 0, 0), Alpha = 0, Touchable = false };

    public BubbleCurtain Bubbles => bubbles;

    protected override Element Build() => new Panel
    {
        Children =
        [
            new DragArea { Id = "water", OnStart = hands.Down, OnMove = hands.Pull, OnEnd = hands.Up },
            edge, flash, word, bubbles,
        ],
    };

    /// <summary>Colours the edges of the picture.</summary>
    public void Tint(SKColor color, float strength) => (edge.Color, edge.Strength) = (color, strength);

    public void Flash(float strength, float seconds = 0.45f) => flash.Animate("alpha", seconds, t => flash.Alpha = strength * (1 - t));

    /// <summary>A great word that bounces in and flies off.</summary>
    public void Shout(string text, SKColor color, float size = 76, float seconds = 1.1f)
    {
        (word.Text, word.Color, word.Style, word.Offset) = (text, color, word.Style.Sized(size), default);
        word.Animate("shout", seconds, t =>
        {
            word.Scale = 0.4f + 0.6f * Theme.Ease.Bounce(Math.Min(1, t * 2.2f));
            word.Alpha = Math.Min(1, t * 9) * Math.Clamp((1 - t) * 5, 0, 1);
            word.Offset = new(0, -50 * Theme.Ease.In(t));
        }, Theme.Ease.Linear);
    }

    sealed class Edge : Element
    {
        public Edge() => Touchable = false;

        public SKColor Color { get; set => Set(ref field, value, Change.Paint); }
        /// <summary>Rounded, so that small changes cost nothing.</summary>
        public float Strength { get; set => Set(ref field, MathF.Round(value * 40) / 40, Change.Paint); }

        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        protected override void Paint(SKCanvas canvas)
        {
            if (Strength <= 0) return;
            var middle = new SKPoint(Size.Width / 2, Size.Height * 0.46f);
            SKColor[] colors = [Color.WithAlpha(0), Color.WithAlpha((byte)(90 * Strength)), Color.WithAlpha((byte)(235 * Strength))];
            using var gradient = SKShader.CreateRadialGradient(middle, Size.Height * 0.62f, colors, [0.45f, 0.75f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = gradient };
            canvas.DrawRect(Bounds, paint);
        }
    }
}

/// <summary>A column that rises from the lower edge when its screen opens.</summary>
sealed class Slide : Column
{
    protected override void Attached()
    {
        Offset = new(0, 260);
        this.MoveTo(default, 0.4f, Theme.Ease.Back);
    }
}

/// <summary>A key of the keyboard, small, beside what it does.</summary>
sealed class KeyCap : Panel
{
    public KeyCap(string name)
    {
        (Height, Padding, Touchable) = (26, new(9, 0, 9, 2), false);
        Skin = Theme.WhiteButton with { Radius = 7, Lip = 3, BorderWidth = 1.5f, Shadow = default };
        Child = new Label(name, Theme.Strong.Sized(14)) { Align = Align.Center };
    }
}
