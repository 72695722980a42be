using System.Numerics;
using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Ui;

/// <summary>Something on the screen that may move: an element of the interface or a thing in the world. Null while it isn't there.</summary>
public sealed record OverlayTarget(Func<SKRect?> Place)
{
    public static implicit operator OverlayTarget(Element element) => new(() => element.Stage == null ? null : element.StageBounds);

    /// <param name="size">of the hole, in units of the interface</param>
    public static OverlayTarget InWorld(Func<Vector3> place, SKSize size) => new(() =>
    {
        var (at, distance) = GameLoop.Current.Cameras.ToStage(place());
        return distance > 0 ? SKRect.Create(at.X - size.Width / 2, at.Y - size.Height / 2, size.Width, size.Height) : null;
    });
}

public sealed record OverlayViewData
{
    public HoleType HoleType { get; init; } = HoleType.None;
    /// <summary>At most four of them get a hole.</summary>
    public IReadOnlyList<OverlayTarget> HoleTargets { get; init; } = [];
    public SKPoint HoleOffsetPos { get; init; }
    public SKSize HoleOffsetSize { get; init; }
    /// <summary>Stay lit as they are, and answer to presses.</summary>
    public IReadOnlyList<Element> HighlightTargets { get; init; } = [];
    public OverlayTarget? ArrowTarget { get; init; }
    public ArrowDirection ArrowDirection { get; init; }
    public SKPoint ArrowOffsetPos { get; init; }
    /// <summary>Turns the arrow further, in degrees.</summary>
    public float ArrowAngle { get; init; }
    public SKColor ArrowColor { get; init; } = Theme.Amber;
    /// <summary>What it points at, for the keyboard.</summary>
    public Func<IEnumerable<Element>>? Pointed { get; init; }
}

/// <summary>Darkens the screen but for what the tutorial speaks of, and points at it. Only what is lit can be pressed.</summary>
public sealed class OverlayView : UIPrefabView<OverlayViewData>, ILeavesHandsFree
{
    const int MostHoles = 4;

    public OverlayView() => Transition = Transition.Fade;

    /// <summary>An arrow stands in nobody's way.</summary>
    public override bool IgnoreBackKey => !IsBuilt || Data.HoleType == HoleType.None;
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    public override bool FillsWindow => true;

    protected override Element Build() => new Panel
    {
        Children =
        [
            new Panel().Each(() => Data.HoleType == HoleType.None ? [] : new[] { Data.HoleType }, type => new Spotlight(Holes) { Lit = Lit, Round = type == HoleType.Circle }),
            new Panel { Touchable = false }.Each(() => Data.ArrowTarget == null ? [] : new[] { Data.ArrowTarget }, target => new PointingArrow(() => PlaceOf(target), Data)),
        ],
    };

    IReadOnlyList<SKRect> Holes() => Data.HoleType < 0 ? [] : [.. Data.HoleTargets.Take(MostHoles).Select(PlaceOf).OfType<SKRect>().Select(Shift)];

    IReadOnlyList<SKRect> Lit() => [.. Data.HighlightTargets.Select(element => PlaceOf(element)).OfType<SKRect>()];

    /// <summary>Targets know their place on the stage; the view begins at the window's edge.</summary>
    SKRect? PlaceOf(OverlayTarget target)
    {
        if (target.Place() is not { } place) return null;
        place.Offset(-Frame.Left, -Frame.Top);
        return place;
    }

    SKRect Shift(SKRect place)
    {
        place.Offset(Data.HoleOffsetPos);
        return SKRect.Inflate(place, Data.HoleOffsetSize.Width / 2, Data.HoleOffsetSize.Height / 2);
    }

    /// <summary>Swings towards its target.</summary>
    sealed class PointingArrow : Element
    {
        const float Length = 84, Swing = 14;

        readonly Func<SKRect?> place;
        readonly OverlayViewData data;
        float time;

        public PointingArrow(Func<SKRect?> place, OverlayViewData data)
        {
            (this.place, this.data, Touchable) = (place, data, false);
            EveryFrame("point", seconds =>
            {
                time += seconds;
                Invalidate(Change.Paint);
                return true;
            });
        }

        protected override SKSize MeasureContent(SKSize room) => SKSize.Empty;

        protected override void Paint(SKCanvas canvas)
        {
            if (place() is not { } at) return;
            float angle = (float)data.ArrowDirection, turned = angle * MathF.PI / 180;
            var way = new SKPoint(MathF.Cos(turned), MathF.Sin(turned));
            float reach = Math.Abs(way.X) > 0.5f ? at.Width / 2 : at.Height / 2, gap = 10 + Swing * MathF.Abs(MathF.Sin(time * 3.4f));
            canvas.Translate(at.MidX - way.X * (reach + gap) + data.ArrowOffsetPos.X, at.MidY - way.Y * (reach + gap) + data.ArrowOffsetPos.Y);
            canvas.RotateDegrees(angle + data.ArrowAngle);
            using var path = SKPath.ParseSvgPathData($"M0 0 L{-Length * 0.5f:0} -34 V-15 H{-Length:0} V15 H{-Length * 0.5f:0} V34 Z")!;
            using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 12, StrokeJoin = SKStrokeJoin.Round, Color = Theme.White };
            canvas.DrawPath(path, paint);
            (paint.Style, paint.Color) = (SKPaintStyle.StrokeAndFill, data.ArrowColor);
            paint.StrokeWidth = 4;
            canvas.DrawPath(path, paint);
        }
    }
}
