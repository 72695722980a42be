/*
 * Turns the real time between frames into a frame rate and collects it for named stretches of
 * play. The constructor hooks Tick to the frame loop; Tick keeps the latest rate for Fps and adds
 * it to every FPSMeasurerResult in the running list. StartProfile puts a result on that list,
 * GetProfile reads it while it goes on filling, and EndProfile takes it off, after which Tick adds
 * nothing more to it.
 */
using Kestro.Engine;

namespace Kestro.Runtime.Services;

/// <summary>Measures the frame rate, also over stretches of the game that have a name.</summary>
public sealed class FPSMeasurerUtility : Owner
{
    /// <summary>"00" to "99", made once: the rate is read in every frame.</summary>
    static readonly string[] Texts = [.. Enumerable.Range(0, 100).Select(number => $"{number:00}")];

    /// <summary>
    /// A list, so one name can run twice: lookups take the oldest entry of that name, and ending it
    /// uncovers the next.
    /// </summary>
    readonly List<(string Name, FPSMeasurerResult Result)> running = [];
    float rate;

    public FPSMeasurerUtility(GameLoop game) => EachFrame(_ => Tick(game.Clock.RealDelta));

    /// <summary>Two digits.</summary>
    public string Fps => Texts[Math.Clamp((int)rate, 0, 99)];

    public void StartProfile(string profileName) => running.Add((profileName, new(Game.Clock.RealSeconds)));

    public FPSMeasurerResult? GetProfile(string profileName)
    {
        // Without a match Find returns a default tuple, whose Result is null: no time is set and
        // the caller gets null.
        var result = running.Find(profile => profile.Name == profileName).Result;
        result?.MeasuredTime = (float)(Game.Clock.RealSeconds - result.InitTime);
        return result;
    }

    public FPSMeasurerResult? EndProfile(string profileName)
    {
        // Goes through GetProfile so that MeasuredTime is set before the entry leaves the list.
        var result = GetProfile(profileName);
        if (result != null) running.RemoveAt(running.FindIndex(profile => profile.Name == profileName));
        return result;
    }

    public FPSMeasurerResult? EndAndLogProfile(string profileName)
    {
        var result = EndProfile(profileName);
        if (result != null) Game.Log.Info($"{profileName} FPS Info:\n{result}");
        return result;
    }

    void Tick(float seconds)
    {
        // Guards the division: a frame without elapsed time keeps the previous rate and adds no
        // sample. 0.02 seconds give a rate of 50.
        if (seconds <= 0) return;
        rate = 1 / seconds;
        foreach (var (_, result) in running) result.Add(rate);
    }
}

/// <summary>What was measured. The average follows the latest frames: each counts half.</summary>
public sealed class FPSMeasurerResult(double initTime)
{
    public const int MaxSampleSize = 300;

    readonly ushort[] samples = new ushort[MaxSampleSize];
    /// <summary>
    /// Counts the frames added, not the slots filled. After 301 frames SampleIdx is 300 and
    /// SampleFps reads indexes 1 to 300, where 300 wraps to slot 0, the newest.
    /// </summary>
    int taken;

    public float MinimunFPS { get; private set; } = 90;
    public float MaximunFPS { get; private set; }
    public float AverageFPS { get; private set; }
    public float MeasuredTime { get; internal set; }
    public double InitTime => initTime;
    public int SampleIdx => Math.Min(taken, MaxSampleSize);

    /// <summary>The latest frames, the oldest first.</summary>
    public IEnumerable<int> SampleFps => Enumerable.Range(taken - SampleIdx, SampleIdx).Select(index => (int)samples[index % MaxSampleSize]);

    /// <summary>-1 without samples.</summary>
    public int Median => SampleFps.Order().ToList() is { Count: > 0 and var count } sorted ? (sorted[(count - 1) / 2] + sorted[count / 2]) / 2 : -1;

    internal void Add(float rate)
    {
        AverageFPS = (AverageFPS + rate) * 0.5f;
        (MinimunFPS, MaximunFPS) = (Math.Min(MinimunFPS, rate), Math.Max(MaximunFPS, rate));
        // The cast drops the fraction, so 59.9 is kept as 59; the cap keeps a huge rate within the
        // range of ushort.
        samples[taken++ % MaxSampleSize] = (ushort)Math.Min(rate, ushort.MaxValue);
    }

    public override string ToString() =>
        $"Min FPS: {MinimunFPS}\nMax FPS: {MaximunFPS}\nAverage FPS: {AverageFPS}\nMedian FPS: {Median}\nPlayed Time: {MeasuredTime}";
}
