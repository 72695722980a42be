/*
 * Joins the rules in LurePhase to the bodies, camera, sound and light that show them. The
 * constructor fills the phase with fish and gives each a body; Dive or BiteAtOnce then opens the
 * reel to the player, and Bite waits for the fish that takes the lure. In each frame Update passes
 * the input to Phase.Step and draws from the outcome, while the phase reports its waves through
 * ShowWave and Startle.
 */
using System.Numerics;
using Kestro.Engine;
using Kestro.World;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>The lure among the fish: from the splash until one of them has it in its mouth.</summary>
sealed class LureStage : SceneObject
{
    static readonly SKColor Curious = new(255, 214, 92), Greedy = new(255, 120, 62);

    readonly Water water;
    readonly Bench bench;
    readonly Hands hands;
    readonly Foreground front;
    readonly List<(ShoalFish Fish, FishBody Body)> fish = [];
    readonly List<(ShoalFish Fish, float In)> startled = [];
    float lean;
    /// <summary>
    /// dives holds the reel back until Dive or BiteAtOnce clears it; isSlow keeps the slow motion
    /// from being started anew in every frame.
    /// </summary>
    bool isSlow, dives = true;

    public LureStage(Water water, Bench bench, Hands hands, Foreground front)
    {
        (this.water, this.bench, this.hands, this.front) = (water, bench, hands, front);
        // Water 8 deep puts the lure at 2.8; from 10 down it stays at 4.8, and in water of 7.6 or
        // less at 2.4.
        float depth = Math.Clamp(water.Depths.Depth - 5.2f, 2.4f, 4.8f); // clear of the weeds
        Phase = new(bench.Numbers, bench.Gear, Game.Random, new(0, -depth, 0)) { WaveSent = ShowWave, WaveFelt = Startle };
        // The orbits alternate 2, 3, 2, 3, so with the six friends below, three fish circle on
        // orbit 2 and nine on orbit 3.
        for (int i = 0; i < 6; i++) Add(bench.Fish, orbit: i % 2 + 2);
        var friend = bench.Fish with { Model = bench.Fish.Friends, Name = bench.Fish.Friends, Length = MathF.Min(bench.Fish.Length, 0.7f) };
        for (int i = 0; i < 6; i++) Add(friend, orbit: 3);
    }

    public LurePhase Phase { get; }
    public int Waves { get; private set; }
    public IReadOnlyList<(ShoalFish Fish, FishBody Body)> Fish => fish;
    /// <summary>
    /// For a fish that isn't in the list, Find yields an empty pair and the body is null.
    /// </summary>
    public FishBody BodyOf(ShoalFish one) => fish.Find(pair => pair.Fish == one).Body;

    void Add(FishKind kind, int orbit)
    {
        // The phase makes the fish and the next line picks it up as the last one, so nothing may
        // be added in between.
        Phase.Add(kind, orbit);
        fish.Add((Phase.Fish[^1], water.Add(new FishBody(kind.Model, kind.Length * Game.Random.Between(0.85f, 1.1f), water.Depths.Water))));
    }

    /// <summary>The lure breaks the surface and sinks down to the fish.</summary>
    public async Task Dive()
    {
        var (from, to) = (new Vector3(0.5f, 0.1f, 1.2f), Phase.Lure);
        var lure = water.Lure;
        lure.Position = from;
        water.Camera.Show("dive", () => lure.WorldPosition);
        Game.Sound.Play("SND_FX_LUREHITWATER");
        var sinking = Tween(1.9f, t =>
        {
            lure.Position = Vector3.Lerp(from, to, t) + new Vector3(MathF.Sin(t * 9) * 0.12f * (1 - t), 0, 0);
            if (t < 0.75f) water.Bubble(lure.Position, t < 0.12f ? 9 : 1);
        }, Ease.OutQuad);
        // The camera turns to the resting place 0.75 seconds before the 1.9 seconds of sinking are
        // over; the reel stays shut until the lure is down.
        await Wait.Seconds(1.15);
        water.Camera.Show("lure", () => Phase.Lure);
        await sinking.Done;
        dives = false;
    }

    /// <summary>
    /// Skips the dive: the lure is put in place and the first fish, one of orbit 2, is tempted
    /// straight away.
    /// </summary>
    public void BiteAtOnce()
    {
        water.Lure.Position = Phase.Lure;
        water.Camera.Show("lure", () => Phase.Lure);
        dives = false;
        Phase.Tempt(Phase.Fish[0]);
    }

    protected override void Update(float seconds)
    {
        // Numbers and the view test are set before the step that uses them, so a changed number
        // counts from this frame on.
        Phase.Numbers = bench.Numbers;
        Phase.IsSeen = place => Game.Cameras.IsOnStage(place, 0.3f);
        var stick = hands.Stick;
        bool reels = hands.Reel && !dives;
        Phase.Step(seconds, reels, reels ? new(-stick.X, -stick.Y) : default);
        // Once a fish has bitten, the lure is given its own position back and no longer follows
        // the phase.
        if (!dives) water.Lure.Swim(seconds, Phase.Bitten == null ? Phase.Lure : water.Lure.Position, reels && Phase.Lured == null);
        ShowFish(seconds);
        Breathe(seconds, reels, stick);
        if (reels && Phase.Lured == null) Game.Sound.Play("SND_FX_REELING");
        else Game.Sound.Stop("SND_FX_REELING");
        if (Phase.Lured is not { OpensMouth: true } || isSlow) return;
        isSlow = true;
        water.SlowTo(bench.Numbers["slow motion"], bench.Numbers["slow in"]);
    }

    protected override void LateUpdate(float seconds) => water.Line.Stretch(water.Rod, water.Lure.Nose, hands.Reel ? 0.5f : 0.2f);

    /// <summary>The camera leans to where the player pulls, and draws back while the lure hurries towards it.</summary>
    void Breathe(float seconds, bool reels, Vector2 stick)
    {
        // Closes a part of the gap in each frame, 5% at 60 frames a second; the clamp keeps a
        // frame longer than a third of a second from overshooting.
        lean += (-stick.X * bench.Numbers["camera pans"] - lean) * Math.Clamp(seconds * 3, 0, 1);
        float calm = MathF.Sin((float)Game.Clock.Seconds * 0.8f) * 0.06f;
        var lured = Phase.Lured;
        water.Camera.Lean = new(lean, calm, lured == null ? 0 : 0.7f);
        water.Camera.Widen = lured != null ? -8 : reels ? bench.Numbers["camera widens"] : 0;
        water.Rush.Speed = reels ? Phase.LureSpeed * 1.2f : 0;
    }

    void ShowFish(float seconds)
    {
        // Runs backwards because RemoveAt shifts the later entries. An entry of 0.5 waits half a
        // second, shows the fright for 0.7 seconds and is then dropped.
        for (int i = startled.Count - 1; i >= 0; i--)
        {
            startled[i] = (startled[i].Fish, startled[i].In - seconds);
            if (startled[i].In < -0.7f) startled.RemoveAt(i);
        }
        foreach (var (one, body) in fish)
        {
            if (one.IsHooked) continue;
            bool starts = startled.Exists(entry => entry.Fish == one && entry.In <= 0);
            // The first match wins: lured, then startled, then attentive, then patrol. A hooked
            // fish never gets here, so its body is left to others.
            var mood = one.IsLured ? SwimMood.Excited with { Beats = 4, Jaw = one.OpensMouth ? 1 : 0.3f } : starts ? SwimMood.Excited with { Beats = 3.2f }
                : one.Interest == Interest.Attentive ? SwimMood.Excited with { Jaw = 0.1f } : SwimMood.Patrol;
            body.Glow(one.IsLured ? Greedy : Curious, one.IsLured ? 1 : MathF.Max(starts ? 0.9f : 0, one.Part * 0.8f), thinness: 2.2f);
            body.Swim(seconds, one.Position, one.Forward, mood);
        }
    }

    void ShowWave(Wave wave)
    {
        Waves++;
        water.Add(new WaveShell(wave, bench.Numbers["aimed angle"]));
        water.Bubble(wave.From, 10);
        water.Camera.Punch(-2.5f);
        Game.Sound.Play(wave.IsDirected ? "SND_FX_LUREWAVE_DIRECT" : "SND_FX_LUREWAVE_RADIAL");
    }

    /// <summary>A fish starts when the shell of light gets to it, not before.</summary>
    void Startle(ShoalFish one)
    {
        // Distance over speed gives the seconds until the shell arrives. Only the fright waits for
        // that; the sounds and the tint for a lured fish come immediately.
        startled.Add((one, Vector3.Distance(one.Position, Phase.Lure) / WaveShell.Speed));
        if (!one.IsLured) return;
        Game.Sound.Play("SND_FX_FISHSWOSH");
        Game.Sound.Play("SND_FX_ALERT");
        front.Tint(Theme.Night, 0.5f);
    }

    /// <summary>Waits until a fish has the lure in its mouth.</summary>
    public async Task<ShoalFish> Bite()
    {
        // Allows the slow motion once more for this bite.
        isSlow = false;
        water.Lure.ScaleTo(LureBody.Size, 0.3f);
        await Wait.Until(() => Phase.Bitten != null);
        Game.Sound.Stop("SND_FX_REELING");
        Game.Sound.Play("SND_FX_FISHCATCHLURE");
        return Phase.Bitten!;
    }
}
