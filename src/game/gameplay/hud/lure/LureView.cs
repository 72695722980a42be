using System.Numerics;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>A fish that the lure can attract, as far as its mark has to know it.</summary>
/// <param name="Head">where the mark hangs</param>
/// <param name="Attention">0 to 1</param>
public sealed record AlertTarget(Func<Vector3> Head, Func<float> Attention);

/// <param name="Charge">0 to 1: then the next wave goes out</param>
public sealed record LureViewData(Cameras CameraRef, IReadOnlyList<AlertTarget> Fish, Func<Vector3> Lure, Func<float> Charge)
{
    /// <summary>What the lure can do, for who has yet to learn it.</summary>
    public (float Range, float Rhythm)? Abilities { get; init; }
    /// <summary>The same for what keeps a fish from turning away.</summary>
    public bool SaysWhy { get; init; }
}

/// <summary>Over the water while the lure is steered: a mark over each fish that the lure can attract, and around the lure the next wave.</summary>
public sealed class LureView : UIPrefabView<LureViewData>
{
    /// <summary>Marks stay so far from the edges, and clear of the panels at the top and of the fish's cards beside them.</summary>
    const float AfterWave = 1.1f, Edge = 44, TopEdge = 150, CardsEdge = 150, CardsBottom = 340;

    readonly Panel contentRoot = new() { Touchable = false };
    readonly List<(AlertTarget Fish, UIAlert Alert)> alerts = [];
    readonly Random random = new(11);
    readonly Panel why = new()
    {
        Id = "why", Align = Align.TopLeft, Height = 38, Padding = new(16, 0), Skin = Theme.Glass with { Radius = 19 }, Touchable = false, Visible = false,
        Child = new Label(new Term("UW_LEAVING"), Theme.Strong.OnDark.Sized(19)) { Align = Align.Center },
    };
    ChargeRing chargeRing = null!;
    AbilityTag? range, rhythm;
    float charge, sinceWave = AfterWave;

    public override bool FillsWindow => true;

    protected override Element Build()
    {
        contentRoot.EveryFrame("follow", seconds => { UpdateAllAlertsPosition(seconds); return true; });
        return contentRoot;
    }

    protected override void Updated()
    {
        foreach (var (_, alert) in alerts) contentRoot.Remove(alert);
        if (chargeRing != null) contentRoot.Remove(chargeRing);
        alerts.Clear();
        contentRoot.Remove(why);
        contentRoot.Add(chargeRing = new(Data.Charge) { Identity = (int)UIElementIdentity.LureRoot, Align = Align.TopLeft });
        if (Data.Abilities is { } lure && range == null)
        {
            contentRoot.Add(range = new(GearAttribute.RadialWave, lure.Range) { Align = Align.TopLeft });
            contentRoot.Add(rhythm = new(GearAttribute.DirectionalWave, lure.Rhythm) { Align = Align.TopLeft });
        }
        foreach (var fish in Data.Fish)
        {
            var alert = new UIAlert(random.NextSingle() * 2) { Align = Align.TopLeft };
            alerts.Add((fish, alert));
            contentRoot.Add(alert);
        }
        contentRoot.Add(why);
    }

    /// <summary>The marks call out one after the other: here we are.</summary>
    public void CallAlertAttention()
    {
        foreach (var (_, alert) in alerts) alert.CallAlertAttention();
    }

    void UpdateAllAlertsPosition(float seconds)
    {
        if (Stage == null) return;
        var (lure, lureAway) = Data.CameraRef.ToStage(Data.Lure());
        Place(chargeRing, ToLocal(lure));
        chargeRing.Alpha = lureAway > 0 ? 1 : 0;
        Explain(ToLocal(lure), seconds);
        foreach (var (fish, alert) in alerts)
        {
            var (head, away) = Data.CameraRef.ToStage(fish.Head());
            var at = ToLocal(new(head.X, away > 0 ? head.Y : Stage.Height * 2)); // what is behind us lies below
            float right = at.Y < CardsBottom ? CardsEdge : Edge;
            var seen = new SKPoint(Math.Clamp(at.X, Edge, Size.Width - right), Math.Clamp(at.Y, TopEdge, Size.Height - Edge));
            bool isOffScreen = away <= 0 || at.X < 0 || at.X > Size.Width || at.Y < 0 || at.Y > Size.Height;
            alert.PointsTo = isOffScreen ? MathF.Atan2(at.Y - seen.Y, at.X - seen.X) * 180 / MathF.PI : null;
            alert.UpdateAlertBar(fish.Attention());
            Place(alert, seen);
        }
    }

    /// <summary>While the ring closes one sees what closes it; when the wave goes out, how far it gets.</summary>
    void Explain(SKPoint lure, float seconds)
    {
        float now = Data.Charge();
        var bored = Data.SaysWhy && now == 0 ? alerts.Find(mark => mark.Alert.IsLeaving).Alert : null;
        why.Visible = bored != null;
        if (bored != null)
            why.Offset = new(Math.Clamp(bored.Offset.X + bored.Width / 2 - why.Size.Width / 2, 8, Math.Max(8, Size.Width - why.Size.Width - 8)), bored.Offset.Y + bored.Height);
        if (range == null || rhythm == null) return;
        sinceWave = charge > 0.8f && now < 0.2f ? 0 : sinceWave + seconds;
        charge = now;
        (range.IsAtWork, rhythm.IsAtWork) = (sinceWave < AfterWave, now > 0.15f && sinceWave >= AfterWave);
        PutBelow(range, lure);
        PutBelow(rhythm, lure);
    }

    void PutBelow(AbilityTag tag, SKPoint lure) => tag.Offset = new(lure.X - tag.Size.Width / 2, lure.Y + chargeRing.Height / 2);

    static void Place(Element element, SKPoint at) => element.Offset = new(at.X - element.Width / 2, at.Y - element.Height / 2);

    public override bool IgnoreBackKey => true;

    /// <summary>Closes around the lure while it is reeled in; when it is closed, the wave goes out.</summary>
    sealed class ChargeRing : Element
    {
        const float Side = 150;

        readonly Func<float> source;
        float charge, blink;

        public ChargeRing(Func<float> source)
        {
            this.source = source;
            (Width, Height, Touchable) = (Side, Side, false);
            EveryFrame("charge", Follow);
        }

        bool Follow(float seconds)
        {
            float wanted = Math.Clamp(source(), 0, 1);
            if (wanted < charge - 0.5f) blink = 1;
            float now = wanted > 0 ? wanted : MathF.Max(0, charge - seconds * 5);
            blink = MathF.Max(0, blink - seconds * 3.5f);
            if (now == charge && blink == 0) return true;
            charge = now;
            Invalidate(Change.Paint);
            return true;
        }

        protected override SKSize MeasureContent(SKSize room) => new(Side, Side);

        protected override void Paint(SKCanvas canvas)
        {
            var box = SKRect.Inflate(Bounds, -12, -12);
            if (charge > 0)
            {
                canvas.DrawOval(box, Brush.Line(Theme.Night.WithAlpha(90), 9));
                canvas.DrawArc(box, -90, 360 * charge, false, Brush.Line(Theme.White, 5 + 4 * charge));
            }
            if (blink <= 0) return;
            float grown = 26 * (1 - blink);
            canvas.DrawOval(SKRect.Inflate(box, grown, grown), Brush.Line(Theme.Gold.Top.WithAlpha((byte)(255 * blink)), 11 * blink));
        }
    }
}
