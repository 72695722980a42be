/*
 * Joins the rules of luring to what is seen of them. Update feeds the player's input to Phase,
 * then moves lure, fish, camera and sound by its state, while Phase.Attention calls ShowWave and
 * Startle when a wave goes out or is felt. Dive has to run to its end once before reeling counts;
 * after that Bite can be awaited again for each new try, and hands back the fish that Phase has
 * hooked.
 */
using System.Numerics;
using Kestro.Engine;
using Kestro.World;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>The lure among the fish: from the splash until one of them has it in its mouth.</summary>
sealed class LureStage : SceneObject
{
    static readonly SKColor Curious = new(255, 214, 92), Greedy = new(255, 120, 62);

    readonly Water water;
    readonly Match match;
    readonly Hands hands;
    readonly Foreground front;
    readonly List<(LurePhaseFish Fish, FishBody Body)> fish = [];
    /// <summary>
    /// In is the seconds until the wave arrives; it counts on below zero, and the fish looks
    /// startled from 0 down to -0.7.
    /// </summary>
    readonly List<(LurePhaseFish Fish, float In)> startled = [];
    float lean;
    bool isSlow, dives = true;

    public LureStage(Water water, Match match, Hands hands, Foreground front)
    {
        (this.water, this.match, this.hands, this.front) = (water, match, hands, front);
        // A water depth of 9 puts the lure 3.8 down; 6 gives the least, 2.4, and 12 the most, 4.8.
        float depth = Math.Clamp(water.Depths.Depth - 5.2f, 2.4f, 4.8f); // clear of the weeds
        Phase = new(match.Rules, match.Fish, match.Cast.Gear.Lure, Game.Random, new(0, -depth, 0));
        (Phase.Attention.OnWave, Phase.Attention.OnWaveFelt) = (ShowWave, Startle);
        Phase.Attention.IsInsideScreen = place => Game.Cameras.IsOnStage(place, 0.3f);
        foreach (var one in Phase.Fish) fish.Add((one, water.Add(new FishBody(one.Data.Family.Id, one.Length, water.Depths.Water))));
    }

    public LurePhase Phase { get; }
    public IReadOnlyList<(LurePhaseFish Fish, FishBody Body)> Fish => fish;
    /// <summary>The families that have been seen, with the lure's power over each.</summary>
    public IReadOnlyList<FishCardData> Cards { get; private set; } = [];
    /// <summary>
    /// Gives null for a fish that isn't in the list, as Find then returns an empty pair.
    /// </summary>
    public FishBody BodyOf(LurePhaseFish one) => fish.Find(pair => pair.Fish == one).Body;

    /// <summary>The lure breaks the surface and sinks down to the fish.</summary>
    public async Task Dive()
    {
        var (from, to) = (new Vector3(0.5f, 0.1f, 1.2f), Phase.LurePosition);
        var lure = water.Lure;
        lure.Position = from;
        water.Camera.Show("dive", () => lure.WorldPosition);
        Game.Sound.Play("SND_FX_LUREHITWATER");
        var sinking = Tween(1.9f, t =>
        {
            // The sway shrinks to nothing at t = 1, so the lure ends exactly at its place of rest.
            lure.Position = Vector3.Lerp(from, to, t) + new Vector3(MathF.Sin(t * 9) * 0.12f * (1 - t), 0, 0);
            if (t < 0.75f) water.Bubble(lure.Position, t < 0.12f ? 9 : 1);
        }, Ease.OutQuad);
        await Wait.Seconds(1.15);
        water.Camera.Show("lure", () => Phase.LurePosition);
        await sinking.Done;
        // From now on Update moves the lure; earlier it would have pulled against the tween.
        dives = false;
    }

    protected override void Update(float seconds)
    {
        var stick = hands.Stick;
        bool reels = hands.Reel && !dives;
        Phase.Update(seconds, reels, reels ? new(-stick.X, -stick.Y) : default);
        // Once a fish is hooked, the lure is given its own position, so Phase.LurePosition no
        // longer moves it.
        if (!dives) water.Lure.Swim(seconds, Phase.Hooked == null ? Phase.LurePosition : water.Lure.Position, reels && !Phase.Attention.HasFishLured);
        ShowFish(seconds);
        Breathe(seconds, reels, stick);
        if (reels && !Phase.Attention.HasFishLured) Game.Sound.Play("SND_FX_REELING");
        else Game.Sound.Stop("SND_FX_REELING");
        if (isSlow || !Phase.Fish.Exists(one => one.ShouldOpenMouth)) return;
        isSlow = true;
        water.SlowTo(match.Staging["slow motion"], match.Staging["slow in"]);
    }

    protected override void LateUpdate(float seconds)
    {
        water.Line.Stretch(water.Rod, water.Lure.Nose, hands.Reel ? 0.5f : 0.2f);
        water.KeepInView(water.Lure.WorldPosition, 1);
    }

    /// <summary>The camera leans to where the player pulls, and draws back while the lure hurries towards it.</summary>
    void Breathe(float seconds, bool reels, Vector2 stick)
    {
        // Closes a share of the gap each frame, 5 % at 60 frames a second. The clamp keeps a frame
        // longer than a third of a second from overshooting.
        lean += (-stick.X * match.Staging["camera pans"] - lean) * Math.Clamp(seconds * 3, 0, 1);
        float calm = MathF.Sin((float)Game.Clock.Seconds * 0.8f) * 0.06f;
        bool lured = Phase.Attention.HasFishLured;
        water.Camera.Lean = new(lean, calm, lured ? 0.7f : 0);
        water.Camera.Widen = lured ? -8 : reels ? match.Staging["camera widens"] : 0;
        water.Rush.Speed = reels ? Phase.LureSpeed * 1.2f : 0;
    }

    void ShowFish(float seconds)
    {
        // Runs backwards because RemoveAt shifts the entries behind i.
        for (int i = startled.Count - 1; i >= 0; i--)
        {
            startled[i] = (startled[i].Fish, startled[i].In - seconds);
            if (startled[i].In < -0.7f) startled.RemoveAt(i);
        }
        foreach (var (one, body) in fish)
        {
            if (one.Data.IsHooked) continue;
            if (!match.KnownFishes.Contains(one.Data.Family.Id) && Game.Cameras.IsOnStage(one.Position)) Recognise(one);
            bool starts = startled.Exists(entry => entry.Fish == one && entry.In <= 0);
            // The first match wins: full attention hides a start, and a start hides mere interest.
            var mood = one.IsMaxAttention ? SwimMood.Excited with { Beats = 4, Jaw = one.ShouldOpenMouth ? 1 : 0.3f }
                : starts ? SwimMood.Excited with { Beats = 3.2f }
                : one.AttentionLevel == AttentionLevelType.Attentive ? SwimMood.Excited with { Jaw = 0.1f } : SwimMood.Patrol;
            // Below full attention, a part of 0.5 glows at 0.4; a start lifts the glow to at least
            // 0.9.
            body.Glow(one.IsMaxAttention ? Greedy : Curious, one.IsMaxAttention ? 1 : MathF.Max(starts ? 0.9f : 0, one.AttentionPart * 0.8f), thinness: 2.2f);
            body.Swim(seconds, one.Position, one.Forward, mood);
        }
    }

    void Recognise(LurePhaseFish one)
    {
        // Keeps ShowFish from calling this again for the family, so it gets one card.
        match.KnownFishes.Add(one.Data.Family.Id);
        string note = one.IsAffected ? $"{one.Power.Radial:0}" : match.Say("UW_DISLIKED");
        Cards = [.. Cards, match.CardOf(one.Data) with { Note = note, NoteIsBad = !one.IsAffected }];
    }

    void ShowWave(AttentionWave wave)
    {
        water.Add(new WaveShell(wave, match.Rules.LurePhase.WaveSystem.DirectedWaveAngle));
        water.Bubble(wave.From, 10);
        water.Camera.Punch(-2.5f);
        Game.Sound.Play(wave.IsDirected ? "SND_FX_LUREWAVE_DIRECT" : "SND_FX_LUREWAVE_RADIAL");
    }

    /// <summary>A fish starts when the shell of light gets to it, not before.</summary>
    void Startle(LurePhaseFish one)
    {
        startled.Add((one, Vector3.Distance(one.Position, Phase.LurePosition) / WaveShell.Speed));
        // Emit raises the attention before it calls this, so the test already counts the wave.
        if (!one.IsMaxAttention) return;
        Game.Sound.Play("SND_FX_FISHSWOSH");
        Game.Sound.Play("SND_FX_ALERT");
        front.Tint(Theme.Night, 0.5f);
    }

    /// <summary>Waits until a fish has the lure in its mouth. Nothing if the player leaves before.</summary>
    public async Task<LurePhaseFish?> Bite(Func<bool> leaves)
    {
        // Update slows the water once per call of Bite; without this a second try would have no
        // slow motion.
        isSlow = false;
        // Undoes the scale that HookStage gave the lure in an earlier try.
        water.Lure.ScaleTo(LureBody.Size, 0.3f);
        await Wait.Until(() => Phase.Hooked != null || leaves());
        Game.Sound.Stop("SND_FX_REELING");
        // A hooked fish counts even if the player leaves in the same frame.
        if (Phase.Hooked == null) return null;
        Game.Sound.Play("SND_FX_FISHCATCHLURE");
        return Phase.Hooked;
    }
}
