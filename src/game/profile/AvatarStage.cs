using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Profile;

/// <summary>An angler on a small podium. Who drags across it turns him, unless taps have to go through to what lies behind.</summary>
public sealed class AvatarStage : Panel
{
    public AvatarStage(AvatarViewer angler, float podium = 250) : this(new PictureOf(angler) { KeepsHeight = true }, angler.Rotate, podium) { }

    /// <param name="angler">his picture, with the feet a little above its lower edge</param>
    /// <param name="podium">how wide it is</param>
    public AvatarStage(Element angler, Action<float>? onTurn = null, float podium = 250) => Children =
    [
        new Podium { Width = podium, Height = podium * 0.312f, Align = Align.Bottom },
        angler,
        onTurn == null ? null : new DragArea { Id = "figure", OnMove = by => onTurn(by.X) },
    ];

    /// <summary>Who is seen from the chest upwards stands on nothing.</summary>
    public bool HasPodium { set => Child!.Visible = value; }

    /// <summary>A round step, seen from a little above, with the shadow of who stands on it.</summary>
    sealed class Podium : Element
    {
        const float Thickness = 16;

        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        protected override void Paint(SKCanvas canvas)
        {
            var top = SKRect.Create(0, 0, Size.Width, Size.Height - Thickness);
            var side = new SKRect(0, Thickness, Size.Width, Size.Height);
            canvas.DrawOval(SKRect.Inflate(side, 8, 8), Brush.Of(Theme.Night.WithAlpha(60)));
            canvas.DrawOval(side, Brush.Of(Theme.InkSoft));
            canvas.DrawRect(new SKRect(0, top.MidY, Size.Width, side.MidY), Brush.Of(Theme.InkSoft));
            canvas.DrawOval(top, Brush.Of(Theme.White));
            canvas.DrawOval(SKRect.Inflate(top, -5, -4), Brush.Of(Theme.Mist));
            canvas.DrawOval(SKRect.Create(top.MidX - 62, top.MidY - 13, 124, 26), Brush.Of(Theme.Night.WithAlpha(90)));
        }
    }
}
