using Kestro.Core;
using Kestro.Runtime.Gameplay;

namespace Kestro.Simulate;

/// <summary>How a person plays: late, and never quite as meant.</summary>
/// <param name="Delay">seconds until the hands answer to the eyes</param>
/// <param name="Error">how much that differs, and how far the cursor is missed</param>
/// <param name="LetsGoAt">the tension at which the reel is let go</param>
/// <param name="PullsAt">the tension at which it is held again</param>
/// <param name="Dreams">the share of pulls and rests in which the eyes are elsewhere for a moment</param>
sealed record Habits(string Name, float Delay, float Error, float LetsGoAt, float PullsAt, float Dreams)
{
    public override string ToString() =>
        $"{Name,-10} {Delay} s late, {Error} s off, lets go at {LetsGoAt:0%}, pulls again at {PullsAt:0%}, dreams in {Dreams:0%} of the pulls and rests";

    public static readonly Habits[] All =
    [
        new("beginner", 0.34f, 0.12f, 0.80f, 0.32f, 0.20f),
        new("practised", 0.25f, 0.07f, 0.80f, 0.22f, 0.04f),
        new("expert", 0.19f, 0.04f, 0.84f, 0.14f, 0.01f),
        new("timid", 0.34f, 0.12f, 0.45f, 0.05f, 0.20f),
    ];
}

/// <summary>Two hands on the reel.</summary>
sealed class Bot(Habits habits, Random random)
{
    public const float Frame = 1 / 60f;
    const float ScreenArrives = 0.45f; // so long the bar can be seen before it starts

    readonly Queue<float> seen = [];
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
        for (; fight.Status == EndGameStatus.None && seconds < patience; seconds += Frame)
        {
            bool reels = Reels(fight.LineTension.PercentageTension, fight.DistanceMeter.State >= DistanceState.Bad);
            fight.Step(Frame * (reels ? ReelPhase.TimeAt(fight.LineTension.PercentageTension) : 1), Frame, reels);
        }
        return seconds;
    }

    /// <param name="isAlarmed">the fish is getting away: whoever has some room left pulls</param>
    bool Reels(float tensionNow, bool isAlarmed)
    {
        seen.Enqueue(tensionNow);
        float tension = seen.Count > habits.Delay / Frame ? seen.Dequeue() : 0;
        if ((dreaming -= Frame) > 0) return reeling;
        if (reeling && tension >= letGoAt) Change(false);
        else if (!reeling && (tension <= pullAt || isAlarmed && tension < letGoAt - 0.25f)) Change(true);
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
