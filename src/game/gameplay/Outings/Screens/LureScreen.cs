/*
 * Lays the marks of the lure phase over the water: a ring pinned to the lure and one above the
 * head of each affected fish, with the panels of the screen on top. The panels follow Data, but
 * ChargeRing and InterestMark read the phase's live objects in their Follow methods, keep what is
 * shown in fields and paint from those. Both Follow methods return true on each path, so they go
 * on running even when nothing has changed.
 */
using Kestro.Engine;
using Kestro.Runtime.Screens;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <param name="Fish">the families that have been seen</param>
/// <param name="Hint">one line, the first time only</param>
sealed record LureScreenData(LureData Lure, IReadOnlyList<FishCardData> Fish, string Hint);

/// <summary>Over the water while the lure is steered: who is interested, and how soon the next wave goes out.</summary>
sealed class LureScreen(LurePhase phase, IReadOnlyList<(LurePhaseFish Fish, FishBody Body)> fish, Func<System.Numerics.Vector3> lure) : View<LureScreenData>
{
    /// <summary>The player has had enough.</summary>
    public Action? OnHome { get; set; }

    /// <summary>
    /// IsAffected is tested while the tree is built, so a fish affected later gets no mark from it.
    /// OnHome is also read here and must be set before.
    /// </summary>
    protected override Element Build() => new Panel
    {
        Children =
        [
            new ChargeRing(phase.Attention).PinTo(lure),
            .. fish.Where(one => one.Fish.IsAffected).Select(one => new InterestMark(one.Fish).PinTo(() => one.Body.AboveHead, margin: 40)),
            new SafeArea
            {
                Children =
                [
                    new RoundButton("house-fill", OnHome) { Id = "home", Align = Align.TopLeft, Margin = 14 },
                    new LurePanel { Align = Align.Top, Margin = 14, Touchable = false }.Bind(panel => panel.Update(Data.Lure)),
                    new Column { Align = Align.TopRight, Margin = 14, Skin = Theme.Glass, Padding = new(7, 7, 7, 5), Gap = 5, Touchable = false }
                        .Each(() => Data.Fish, fish => new FishCard(fish) { OnDark = true, PictureWidth = 76 }),
                    new Label(Theme.Display.Sized(30)) { Id = "hint", Align = Align.Bottom, Margin = new(0, 0, 0, 74) }.Bind(label => label.Text = Data.Hint),
                ],
            },
        ],
    };
}

/// <summary>A ring over a fish's head that fills with its attention: nothing, "?", "!".</summary>
sealed class InterestMark : Panel
{
    readonly LurePhaseFish fish;
    readonly Label sign = new(Theme.OnPicture.Sized(28)) { Id = "interest", Align = Align.Center };
    float shown;
    AttentionLevelType interest;

    /// <summary>
    /// Scale 0 keeps the mark unseen until Follow finds a new level and grows it.
    /// </summary>
    public InterestMark(LurePhaseFish fish)
    {
        this.fish = fish;
        (Width, Height, Touchable, Scale) = (50, 50, false, 0);
        Children = [new Drawing(PaintRing), sign];
        EveryFrame("attention", Follow);
    }

    bool Follow(float seconds)
    {
        // A hooked fish counts as having no attention: its ring runs empty here, and the level
        // below falls to Unaware, which shrinks the mark away.
        float goal = fish.Data.IsHooked ? 0 : fish.AttentionPart;
        if (MathF.Abs(goal - shown) > 0.002f)
        {
            // Closes a share of the gap that grows with the frame's length: at 0.02 seconds it is
            // 14 %, so from 0 towards 1 the ring shows 0.14, then 0.26. The clamp stops a frame
            // longer than a seventh of a second from overshooting.
            shown += (goal - shown) * Math.Clamp(seconds * 7, 0, 1);
            Invalidate(Change.Paint);
        }
        var now = fish.Data.IsHooked ? AttentionLevelType.Unaware : fish.AttentionLevel;
        if (now == interest) return true;
        // Must be compared before interest is overwritten, and relies on the enum's values rising
        // with interest.
        bool grows = now > interest;
        interest = now;
        sign.Text = now == AttentionLevelType.Attracted ? "!" : "?";
        // Starting from the present scale lets a change in the middle of an animation go on
        // without a jump.
        float from = Scale, size = now switch
        {
            AttentionLevelType.Unaware => 0,
            AttentionLevelType.Curious => 0.72f,
            AttentionLevelType.Attentive => 1,
            _ => 1.35f,
        };
        this.Animate("scale", 0.45f, t => Scale = Motion.Mix(from, size, t), grows ? Theme.Ease.Bounce : Theme.Ease.Out);
        return true;
    }

    void PaintRing(SKCanvas canvas, SKSize size)
    {
        var middle = new SKPoint(size.Width / 2, size.Height / 2);
        using var paint = new SKPaint { IsAntialias = true, Color = interest == AttentionLevelType.Attracted ? Theme.Coral : Theme.Night.WithAlpha(200) };
        canvas.DrawCircle(middle, size.Width / 2, paint);
        (paint.Style, paint.StrokeWidth, paint.StrokeCap) = (SKPaintStyle.Stroke, 6, SKStrokeCap.Round);
        var ring = SKRect.Inflate(SKRect.Create(size), -5, -5);
        paint.Color = Theme.White.WithAlpha(60);
        canvas.DrawOval(ring, paint);
        paint.Color = interest == AttentionLevelType.Attracted ? Theme.White : Theme.Amber;
        // Begins at the top and runs clockwise; a quarter of attention ends at the right.
        canvas.DrawArc(ring, -90, 360 * shown, false, paint);
    }
}

/// <summary>Closes around the lure while it is reeled in; when it is closed, the wave goes out.</summary>
sealed class ChargeRing : Element
{
    readonly AttentionController waves;
    float charge, blink;

    public ChargeRing(AttentionController waves)
    {
        this.waves = waves;
        (Width, Height, Touchable) = (150, 150, false);
        EveryFrame("charge", Follow);
    }

    bool Follow(float seconds)
    {
        // A fall of more than half a charge since the value last shown is taken as a wave going
        // out. This has to come before charge is updated. While the ring drains from 1 to 0.5 the
        // test holds again, so the flash stays at full strength until then.
        if (waves.Charge < charge - 0.5f) blink = 1;
        // A running charge is shown as it is. At 0 the ring drains by 5 a second instead of
        // vanishing, so a full one takes 0.2 seconds.
        float now = waves.Charge > charge || waves.Charge > 0 ? waves.Charge : MathF.Max(0, charge - seconds * 5);
        blink = MathF.Max(0, blink - seconds * 3.5f);
        if (now == charge && blink == 0) return true;
        charge = now;
        Invalidate(Change.Paint);
        return true;
    }

    protected override SKSize MeasureContent(SKSize room) => new(150, 150);

    protected override void Paint(SKCanvas canvas)
    {
        if (charge <= 0 && blink <= 0) return;
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        // The inset of 12 leaves room for the flash, which widens by up to 12.
        var box = SKRect.Inflate(Bounds, -12, -12);
        if (charge > 0)
        {
            (paint.StrokeWidth, paint.Color) = (9, Theme.Night.WithAlpha(90));
            canvas.DrawOval(box, paint);
            (paint.StrokeWidth, paint.Color) = (5 + 3 * charge, charge > 0.8f ? Theme.Gold.Top : Theme.White);
            canvas.DrawArc(box, -90, 360 * charge, false, paint);
        }
        if (blink <= 0) return;
        (paint.StrokeWidth, paint.Color) = (10 * blink, Theme.Gold.Top.WithAlpha((byte)(255 * blink)));
        // As blink falls, the flash widens, thins and fades together: at 0.5 it is 6 further out,
        // 5 thick and about half as opaque.
        canvas.DrawOval(SKRect.Inflate(box, 12 * (1 - blink), 12 * (1 - blink)), paint);
    }
}
