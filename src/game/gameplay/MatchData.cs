using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>What is recorded of a match: who, with what, how long and how well. Times are game seconds.</summary>
public sealed class MatchData(Clock clock)
{
    public string TripId { get; private set; } = "";
    public string MatchGuid { get; private set; } = "";
    /// <summary>Free places for fish when the match began; -1 while nobody has counted them.</summary>
    public int AvailableFishingSlots { get; set; } = -1;
    /// <summary>How it ended: "Win", "Quit|LineBreaks", "FishReleased" ...</summary>
    public string FishingResults { get; set; } = "";
    /// <summary>The bag of this cast, with its empty places.</summary>
    public List<(string Id, int Count)> ConsumableSlots { get; private set; } = [];
    public List<string> UsedConsumables { get; private set; } = [];

    public float CastPhaseTime { get; private set; }

    public float LurePhaseTime { get; private set; }
    public int LurePhaseRadialCount { get; private set; }
    public int LurePhaseDirectionalCount { get; private set; }
    public float LurePhaseTimeBeforeEmitFirstWave { get; private set; }
    public float LurePhaseTimeMovingCamera { get; private set; }
    public float LurePhaseTimeEmittingWaves { get; private set; }
    public float LurePhaseAverageFPS { get; private set; }
    public int LurePhaseMedianFPS { get; private set; }

    public float CatchPhaseTime { get; private set; }
    /// <summary>A HookPrecision; -1 if the lure was lost.</summary>
    public int CatchPhaseGrade { get; private set; } = -1;
    public int CatchPhaseHits { get; private set; }
    public int CatchPhaseShieldsAmount { get; private set; }
    public float CatchPhaseAverageFPS { get; private set; }
    public int CatchPhaseMedianFPS { get; private set; }

    public float ReelPhaseTime { get; private set; }
    public int ReelPhaseAccumulatedCombo { get; private set; }
    public float ReelPhaseReelingTime { get; private set; }
    public float ReelPhaseDistanceLeftToCatch { get; private set; }
    public float ReelPhaseMaxTension { get; private set; }
    public float ReelPhaseAverageTension { get; private set; }
    public float ReelPhaseFishOnTargetTime { get; private set; }
    public float ReelPhaseAverageFPS { get; private set; }
    public int ReelPhaseMedianFPS { get; private set; }

    /// <summary>Under water.</summary>
    public float TotalTime => LurePhaseTime + CatchPhaseTime + ReelPhaseTime;

    /// <summary>A new match, with an id of its own.</summary>
    public void Begin(string tripId) => (TripId, MatchGuid) = (tripId, Guid.NewGuid().ToString());

    public void SetConsumablesData(int maxSlots, IReadOnlyList<(string Id, int Count)> selectedSlots) =>
        ConsumableSlots = [.. selectedSlots.Concat(Enumerable.Repeat(("", 0), maxSlots)).Take(Math.Max(maxSlots, selectedSlots.Count))];

    public void SetUseConsumablesData(IEnumerable<string> selectedSlots) => UsedConsumables = [.. selectedSlots];

    public void SetCastPhaseData(double startTime) => CastPhaseTime = Since(startTime);

    public void SetLurePhaseData(double startTime, int radialWaveCount, int directionalWaveCount, float timeBeforeEmitFirstWave, float timeMovingCamera,
        float timeEmittingWaves, float averageFps, int medianFps)
    {
        LurePhaseTime = Since(startTime);
        (LurePhaseRadialCount, LurePhaseDirectionalCount) = (radialWaveCount, directionalWaveCount);
        (LurePhaseTimeBeforeEmitFirstWave, LurePhaseTimeMovingCamera, LurePhaseTimeEmittingWaves) = (timeBeforeEmitFirstWave, timeMovingCamera, timeEmittingWaves);
        (LurePhaseAverageFPS, LurePhaseMedianFPS) = (averageFps, medianFps);
    }

    public void SetCatchPhaseData(double startTime, int grade, int hits, int shields, float averageFps, int medianFps)
    {
        CatchPhaseTime = Since(startTime);
        (CatchPhaseGrade, CatchPhaseHits, CatchPhaseShieldsAmount) = (grade, hits, shields);
        (CatchPhaseAverageFPS, CatchPhaseMedianFPS) = (averageFps, medianFps);
    }

    public void SetReelPhaseData(double startTime, int accumulatedCombo, float maxTension, float reelingTime, float averageTension, float distanceLeftToCatch,
        float fishOnTargetTime, float averageFps, int medianFps)
    {
        ReelPhaseTime = Since(startTime);
        (ReelPhaseAccumulatedCombo, ReelPhaseMaxTension, ReelPhaseAverageTension) = (accumulatedCombo, maxTension, MathF.Max(averageTension, 0));
        (ReelPhaseReelingTime, ReelPhaseDistanceLeftToCatch, ReelPhaseFishOnTargetTime) = (reelingTime, distanceLeftToCatch, fishOnTargetTime);
        (ReelPhaseAverageFPS, ReelPhaseMedianFPS) = (averageFps, medianFps);
    }

    /// <summary>Trip, id and bag stay: the next cast brings its own.</summary>
    public void Reset()
    {
        (FishingResults, AvailableFishingSlots, UsedConsumables, CastPhaseTime) = ("", -1, [], 0);
        double now = clock.Seconds;
        SetLurePhaseData(now, 0, 0, 0, 0, 0, 0, 0);
        SetCatchPhaseData(now, -1, 0, 0, 0, 0);
        SetReelPhaseData(now, 0, 0, 0, 0, 0, 0, 0, 0);
    }

    float Since(double startTime) => (float)(clock.Seconds - startTime);
}
