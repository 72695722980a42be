/*
 * Lies over the water while the lure is steered: a drag area at the bottom, marks over curious
 * fish, and the panels on top. Bindings fill lure, fish and marks from LureHudData, and finger
 * movement goes straight out through OnSteer. The one thing the screen decides itself is whether
 * the fish list is folded, which it keeps in the list's own alpha and not in the data. AlertMark
 * is built from one alert and draws its ring from the value it was given.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

/// <summary>How curious a fish is, and where its head is on the screen.</summary>
public sealed record FishAlert(SKPoint At, float Attention);

public sealed record LureHudData(LureData Lure, IReadOnlyList<FishCardData> Fish, IReadOnlyList<FishAlert> Alerts);

/// <summary>Over the water while the player steers the lure. The middle stays free.</summary>
public sealed class LureHud : View<LureHudData>
{
    /// <summary>
    /// Kept as fields because Fold changes both after Build has made them.
    /// </summary>
    Column fishList = null!;
    Button fold = null!;

    public Action? OnHome { get; set; }
    /// <summary>Called with the movement of the finger.</summary>
    public Action<SKPoint>? OnSteer { get; set; }

    /// <summary>
    /// The water comes first so that the rest lies above it. The layer with the marks is not
    /// touchable, so a drag that begins on a mark still steers.
    /// </summary>
    protected override Element Build() => new Panel
    {
        Children =
        [
            new DragArea { Id = "water", OnMove = by => OnSteer?.Invoke(by) },
            new Panel { Touchable = false }.Each(() => Data.Alerts, alert => new AlertMark(alert)),
            new SafeArea
            {
                Children =
                [
                    new RoundButton("house-fill", OnHome) { Id = "home", Align = Align.TopLeft, Margin = 14 },
                    new LurePanel { Align = Align.Top, Margin = new(0, 14, 0, 0) }.Bind(panel => panel.Update(Data.Lure)),
                    FishHere(),
                    new Chip("hand-tap-fill", "Drag to steer, tap to twitch") { Align = Align.Bottom, Margin = new(0, 0, 0, 36), Height = 44 },
                ],
            },
        ],
    };

    Column FishHere() => new()
    {
        Align = Align.TopRight, Margin = new(0, 14, 14, 0), Gap = Theme.Space.S, AlignItems = Align.TopRight,
        Children =
        [
            fold = new RoundButton("caret-up-bold", Fold) { Id = "fishList" },
            fishList = new Column { Skin = Theme.Glass, Padding = new(7, 7, 7, 5), Gap = 5 }
                .Each(() => Data.Fish, fish => new FishCard(fish) { OnDark = true, PictureWidth = 76 }),
        ],
    };

    void Fold()
    {
        // Any alpha above 0 counts as open, even part way through a fade.
        bool open = fishList.Alpha > 0;
        // A list that can't be seen must not catch touches meant for the water below it.
        fishList.Touchable = !open;
        fishList.FadeTo(open ? 0 : 1);
        // Starts from the present angle, so a second tap during the turn goes on from there
        // without a jump.
        float from = fold.Rotation;
        fold.Animate("turn", Theme.Time.Normal, t => fold.Rotation = Motion.Mix(from, open ? 180 : 0, t));
    }
}

/// <summary>A ring that fills with a fish's attention.</summary>
sealed class AlertMark : Panel
{
    public AlertMark(FishAlert alert)
    {
        (Width, Height, Align) = (58, 58, Align.TopLeft);
        // Half of the 58 width centres the ring on the head, and 72 is its height plus a gap of
        // 14. A head at (200, 300) puts the ring at 171 from the left and from 228 to 286 down.
        Margin = new(alert.At.X - 29, alert.At.Y - 72, 0, 0);
        bool full = alert.Attention >= 1;
        Children =
        [
            new Drawing((canvas, size) => PaintRing(canvas, size, alert.Attention)),
            new Label(full ? "!" : "?", Theme.OnPicture.Sized(32)) { Align = Align.Center },
        ];
        if (full) this.Pulse(0.15f, 0.3f);
    }

    static void PaintRing(SKCanvas canvas, SKSize size, float value)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Theme.Night.WithAlpha(190) };
        // Has to come before the paint is switched to strokes, as the disc is filled.
        canvas.DrawCircle(size.Width / 2, size.Height / 2, size.Width / 2, paint);
        (paint.Style, paint.StrokeWidth, paint.StrokeCap) = (SKPaintStyle.Stroke, 7, SKStrokeCap.Round);
        // The stroke of 7 is centred on its path: radius 23 plus 3.5 ends at 26.5, inside the
        // disc's 29, which leaves a dark edge.
        var ring = SKRect.Inflate(SKRect.Create(size), -6, -6);
        paint.Color = Theme.White.WithAlpha(60);
        canvas.DrawOval(ring, paint);
        paint.Color = value >= 1 ? Theme.Coral : Theme.Amber;
        // Starts at the top and runs clockwise, so 0.25 ends at three o'clock. Attention above 1
        // is held at a full circle.
        canvas.DrawArc(ring, -90, 360 * Math.Min(1, value), false, paint);
    }
}
