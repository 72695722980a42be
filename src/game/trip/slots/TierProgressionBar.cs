using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Trip;

/// <summary>
/// A trip's score on its way through the tiers. Each tier has the same room on the bar, however far its score is from the last one. When the score moves,
/// it tells of the highest tier that it reaches.
/// </summary>
public sealed class TierProgressionBar(IReadOnlyList<int> thresholds) : Element
{
    const float TrackHeight = 26, InitialSeconds = 0.5f;
    static readonly SKColor Shine = Theme.White.WithAlpha(90);

    float shown, goal;

    /// <summary>The highest tier that a move has reached, counted from 0, at the moment when the bar gets there.</summary>
    public Action<int>? OnTierChange { get; set; }

    /// <summary>A move begins: how many seconds it takes, and to which score.</summary>
    public Action<float, int>? OnScoreTransitionStart { get; set; }

    /// <summary>The first move, which tells of no tier.</summary>
    public void Initialize(int score) => Move(score, InitialSeconds, reports: false);

    /// <summary>One step within a tier; to another one there are three: to its end, over it, and on.</summary>
    public void SetNewScore(int score, float secondsOfStep = 1) => Move(score, ((int)PlaceOf(score, thresholds) == (int)goal ? 1 : 3) * secondsOfStep, reports: true);

    void Move(int score, float seconds, bool reports)
    {
        float from = shown, to = PlaceOf(score, thresholds);
        int reached = (int)to;
        bool hasNews = reports && reached > (int)goal;
        goal = to;
        OnScoreTransitionStart?.Invoke(seconds, score);
        this.Animate("move", seconds, t =>
        {
            shown = Motion.Mix(from, to, t);
            Invalidate(Change.Paint);
            if (!hasNews || shown < reached) return;
            hasNews = false;
            OnTierChange?.Invoke(reached - 1);
        }, Theme.Ease.InOut);
    }

    /// <summary>Tiers reached, and the share of the way to the next one: 2.5 is halfway from the second to the third.</summary>
    public static float PlaceOf(int score, IReadOnlyList<int> thresholds)
    {
        int reached = FishingSlotsUtility.CountTiers(score, thresholds);
        if (reached == thresholds.Count) return reached;
        int low = reached == 0 ? 0 : thresholds[reached - 1], high = thresholds[reached];
        return reached + (high > low ? Math.Clamp((score - low) / (float)(high - low), 0, 0.999f) : 0);
    }

    protected override SKSize MeasureContent(SKSize room) => new(room.Width, TrackHeight);

    protected override void Paint(SKCanvas canvas)
    {
        var track = Bounds;
        Theme.Track.Paint(canvas, track);
        float step = (track.Width - 6) / thresholds.Count, end = 3 + shown * step;
        if (shown > 0.01f)
        {
            var fill = new SKRect(3, 3, Math.Max(end, 3 + TrackHeight / 2), track.Bottom - 3);
            float radius = fill.Height / 2;
            canvas.DrawRoundRect(fill, radius, radius, Theme.Gold.ToPaint(fill));
            canvas.DrawRoundRect(new SKRect(fill.Left + radius / 2, fill.Top + 3, fill.Right - radius / 2, fill.Top + 7), 2, 2, Brush.Of(Shine));
        }
        for (int i = 1; i < thresholds.Count; i++)
        {
            float x = 3 + i * step;
            canvas.DrawRoundRect(SKRect.Create(x - 1.5f, 6, 3, track.Height - 12), 1.5f, 1.5f,
                Brush.Of(i <= shown ? Theme.White.WithAlpha(170) : Theme.White.WithAlpha(60)));
        }
    }
}
