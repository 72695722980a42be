using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// What is recorded of a match: where, with what, how long and how well. Times are game seconds. It goes with the match's report, so that a late one
/// counts as much.
/// </summary>
public sealed class MatchData(Clock? clock)
{
    /// <summary>A match that is over measures nothing more.</summary>
    public MatchData() : this(null) { }

    public string TripId = "";
    public string MatchGuid = "";

    // Set when the lure goes under.
    public string DestinationId = "";
    public int SpotIndex;
    public int ShoalIndex = -1;
    public string LureId = "";

    /// <summary>Free places for fish when the match began; -1 while nobody has counted them.</summary>
    public int AvailableFishingSlots = -1;
    /// <summary>How it ended: "Win", "Quit|LineBreaks", "FishReleased" ...</summary>
    public string FishingResults = "";
    /// <summary>The bag of this cast, with its empty places.</summary>
    public List<(string Id, int Count)> ConsumableSlots = [];
    public List<string> UsedConsumables = [];

    public float CastPhaseTime;

    public float LurePhaseTime;
    public int LurePhaseRadialCount;
    public int LurePhaseDirectionalCount;
    public float LurePhaseTimeBeforeEmitFirstWave;
    public float LurePhaseTimeMovingCamera;
    public float LurePhaseTimeEmittingWaves;
    public float LurePhaseAverageFPS;
    public int LurePhaseMedianFPS;

    public float CatchPhaseTime;
    /// <summary>A HookPrecision; -1 if the lure was lost.</summary>
    public int CatchPhaseGrade = -1;
    public int CatchPhaseHits;
    public int CatchPhaseShieldsAmount;
    public float CatchPhaseAverageFPS;
    public int CatchPhaseMedianFPS;

    public float ReelPhaseTime;
    public int ReelPhaseAccumulatedCombo;
    public float ReelPhaseReelingTime;
    public float ReelPhaseDistanceLeftToCatch;
    public float ReelPhaseMaxTension;
    public float ReelPhaseAverageTension;
    public float ReelPhaseFishOnTargetTime;
    public float ReelPhaseAverageFPS;
    public int ReelPhaseMedianFPS;

    /// <summary>Under water.</summary>
    public float TotalTime => LurePhaseTime + CatchPhaseTime + ReelPhaseTime;

    /// <summary>A new match, with an id of its own.</summary>
    public void Begin(string tripId) => (TripId, MatchGuid) = (tripId, Guid.NewGuid().ToString());

    public void SetPlace(DestinationStatusDto spot, int shoal, string lureId)
    {
        DestinationId = spot.DestinationId;
        SpotIndex = spot.CurrentSpotIndex;
        ShoalIndex = shoal;
        LureId = lureId;
    }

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

    /// <summary>As it stands now, whatever becomes of this one.</summary>
    public MatchData Copy() => (MatchData)MemberwiseClone();

    /// <summary>Trip, place, id and bag stay: the next cast brings its own.</summary>
    public void Reset()
    {
        FishingResults = "";
        AvailableFishingSlots = -1;
        UsedConsumables = [];
        CastPhaseTime = 0;
        double now = clock?.Seconds ?? 0;
        SetLurePhaseData(now, 0, 0, 0, 0, 0, 0, 0);
        SetCatchPhaseData(now, -1, 0, 0, 0, 0);
        SetReelPhaseData(now, 0, 0, 0, 0, 0, 0, 0, 0);
    }

    float Since(double startTime) => (float)((clock?.Seconds ?? startTime) - startTime);
}
