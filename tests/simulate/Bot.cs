using System.Numerics;
using Kestro.Core;
using Kestro.Runtime.Gameplay;

namespace Kestro.Simulate;

/// <summary>What a player goes by in a fight. Each sees what those before see, too.</summary>
enum Eyes
{
    /// <summary>Nothing but the bar of the line.</summary>
    Tension,
    /// <summary>Also how far out the fish is.</summary>
    Distance,
    /// <summary>Also what the fish does, and when it gathers itself to do it.</summary>
    Fish,
}

/// <summary>How a person plays: late, and never quite as meant.</summary>
/// <param name="Delay">seconds until the hands answer to the eyes</param>
/// <param name="Error">how much that differs, and how far the cursor is missed</param>
/// <param name="LetsGoAt">the tension at which the reel is let go</param>
/// <param name="PullsAt">the tension at which it is held again</param>
/// <param name="Dreams">the share of pulls and rests in which the eyes are elsewhere for a moment</param>
sealed record Habits(string Name, float Delay, float Error, float LetsGoAt, float PullsAt, float Dreams, Eyes Eyes = Eyes.Distance)
{
    /// <summary>Plays as an expert, and follows the fish with the rod.</summary>
    public bool Steers { get; init; }

    public override string ToString() =>
        $"{Name,-10} {Delay} s late, {Error} s off, lets go at {LetsGoAt:0%}, pulls again at {PullsAt:0%}, dreams in {Dreams:0%} of the pulls and rests";

    public static readonly Habits[] All =
    [
        new("beginner", 0.34f, 0.12f, 0.80f, 0.32f, 0.20f),
        new("practised", 0.25f, 0.07f, 0.80f, 0.22f, 0.04f),
        new("expert", 0.19f, 0.04f, 0.84f, 0.14f, 0.01f),
        new("timid", 0.34f, 0.12f, 0.45f, 0.05f, 0.20f),
    ];

    /// <summary>Who differ in what they look at: the line, the fish, and the fish with quick hands. Who looks at nothing keeps a <see cref="Beat"/>.</summary>
    public static readonly Habits[] Lookers =
    [
        new("watcher", 0.30f, 0.05f, 0.80f, 0.20f, 0, Eyes.Tension),
        new("reader", 0.30f, 0.05f, 0.80f, 0.10f, 0, Eyes.Fish),
        new("master", 0.15f, 0.03f, 0.84f, 0.10f, 0, Eyes.Fish),
        new("steerer", 0.30f, 0.05f, 0.80f, 0.10f, 0, Eyes.Fish) { Steers = true },
    ];

    /// <summary>All whose fights could go on for long: the machine neither errs nor cares what the fish does.</summary>
    public static readonly Habits[] Steady = [.. All, Lookers[1], new("machine", 0, 0, 0.75f, 0.30f, 0, Eyes.Tension)];
}

/// <summary>What closed eyes can do: hold for so long, rest for so long.</summary>
readonly record struct Beat(float Pull, float Rest)
{
    public override string ToString() => $"{Pull:0.0}+{Rest:0.0}";

    /// <summary>From quick taps to long pulls.</summary>
    public static readonly Beat[] All = [.. from pull in Steps(0.4f, 4.6f) from rest in Steps(0.3f, 4.2f) where rest < pull * 4 select new Beat(pull, rest)];

    static IEnumerable<float> Steps(float from, float to)
    {
        for (float value = from; value <= to; value *= 1.3f) yield return value;
    }

    /// <summary>The seconds that it takes.</summary>
    public float Fight(ReelPhase fight)
    {
        const float frame = 1 / 30f, patience = 300;
        float seconds = 0;
        for (; fight.Status == EndGameStatus.None && seconds < patience; seconds += frame) fight.Step(frame, frame, seconds % (Pull + Rest) < Pull);
        return seconds;
    }
}

/// <summary>Two hands on the reel.</summary>
sealed class Bot(Habits habits, Random random)
{
    public const float Frame = 1 / 60f;
    const float ScreenArrives = 0.45f; // so long the bar can be seen before it starts

    readonly Queue<(float Tension, bool IsAlarmed, bool Runs)> seen = [];
    readonly Queue<Vector2> gaps = [];
    float letGoAt, pullAt, dreaming;
    bool reeling;

    /// <summary>Reels the lure home until a fish bites. Nothing if none likes it.</summary>
    public static (string? FishId, float Seconds) Lure(LurePhase phase)
    {
        const float frame = 1 / 30f, patience = 60;
        // An upright screen: what is far to the side isn't seen, and what isn't seen can't be called.
        phase.Attention.IsInsideScreen = fish => MathF.Abs(fish.X) < 0.3f + 0.33f * (fish.Z - phase.LurePosition.Z + 2.2f);
        float seconds = 0;
        if (!Array.Exists(phase.Fish, fish => fish.IsAffected)) return (null, 5); // the player sees it and goes home
        for (; phase.Hooked == null && seconds < patience; seconds += frame) phase.Update(frame, isReeling: true, default);
        return (phase.Hooked?.FishID, seconds);
    }

    /// <summary>Sets the hook as near to the middle as it can. Ends that the cursor touches on the way cost the lure; nothing if it is lost.</summary>
    public (HookPrecision? Grade, float Seconds) Hook(HookPhaseConfigsDto config, int endurance)
    {
        var bar = new TimingBar(config);
        float wait = habits.Delay * 2.4f - ScreenArrives + Error(2), miss = Error(1) * config.CursorVelocity;
        float time = 0;
        for (; endurance > 0; time += Frame)
        {
            float before = bar.IndicatorPosition;
            if (bar.Update(Frame)) endurance--;
            float goal = 0.5f + (bar.IndicatorPosition > before ? miss : -miss);
            if (time > wait && MathF.Abs(bar.IndicatorPosition - goal) <= config.CursorVelocity * Frame / 2 + 0.001f) return (bar.GetGrade(), time);
        }
        return (null, time);
    }

    /// <summary>The seconds that it takes.</summary>
    public float Fight(ReelPhase fight)
    {
        const float patience = 300;
        float seconds = 0;
        for (; fight.Status == EndGameStatus.None && seconds < patience; seconds += Frame) fight.Step(Frame, Frame, Reels(fight), habits.Steers ? Rod(fight.GreenArea) : default);
        return seconds;
    }

    /// <summary>Pushes the rod's mark towards where the fish was seen last, and lets it be when it is near the middle.</summary>
    Vector2 Rod(GreenArea area)
    {
        const float near = 20;
        gaps.Enqueue(area.Place - area.RodIndicator);
        var gap = gaps.Count > habits.Delay / Frame ? gaps.Dequeue() : default;
        return gap.Length() < near ? default : Vector2.Normalize(gap);
    }

    /// <summary>Who reads the fish keeps some slack while it is calm, and holds on while it runs.</summary>
    bool Reels(ReelPhase fight)
    {
        const float slack = 0.4f;
        bool isAlarmed = habits.Eyes >= Eyes.Distance && fight.DistanceMeter.State >= DistanceState.Bad;
        bool runs = habits.Eyes >= Eyes.Fish && (!fight.Fish.IsRunningIdleAction || fight.Grid.GathersItself);
        seen.Enqueue((fight.LineTension.PercentageTension, isAlarmed, runs));
        var now = seen.Count > habits.Delay / Frame ? seen.Dequeue() : default;
        if ((dreaming -= Frame) > 0) return reeling;
        float highest = habits.Eyes < Eyes.Fish || now.Runs ? letGoAt : letGoAt - slack;
        if (reeling && now.Tension >= highest) Change(false);
        // whoever has some room left pulls
        else if (!reeling && (now.Tension <= pullAt || (habits.Eyes < Eyes.Fish && now.IsAlarmed || now.Runs) && now.Tension < letGoAt - 0.25f)) Change(true);
        return reeling;
    }

    void Change(bool reel)
    {
        reeling = reel;
        letGoAt = habits.LetsGoAt + Error(0.4f);
        pullAt = MathF.Max(0, habits.PullsAt + Error(1)); // a loose line is pulled at the latest
        dreaming = random.NextSingle() < habits.Dreams ? random.NextSingle() * 5 : 0;
    }

    float Error(float part) => (random.NextSingle() + random.NextSingle() + random.NextSingle() - 1.5f) * 2 * habits.Error * part;
}
