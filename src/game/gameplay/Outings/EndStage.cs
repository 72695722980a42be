/*
 * Plays the last moments of a fight as one of three awaited sequences: Land, Snap or Lose. They
 * don't move the fish themselves but set flies, velocity, direction and mood, from which
 * LateUpdate swims it on in each frame. Snap and Lose share Flee for the escape, while Land sends
 * the fish upwards and ends under bubbles.
 */
using System.Numerics;
using Kestro.Engine;
using Kestro.World;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>How it ends: up into the light, with a snap, or into the blue.</summary>
sealed class EndStage(Water water, Match match, Foreground front, FishBody fish) : SceneObject
{
    /// <summary>
    /// Starts with the fish's own direction, so that a turn begins from where it is looking.
    /// </summary>
    Vector3 velocity, direction = fish.Direction;
    SwimMood mood = SwimMood.Fighting;
    /// <summary>
    /// While false, LateUpdate leaves the fish in its place and only hangs the lure.
    /// </summary>
    bool flies;

    protected override void LateUpdate(float seconds)
    {
        if (flies) fish.Swim(seconds, fish.At + velocity * seconds, direction, mood);
        // After the fish has swum, so that the lure hangs at this frame's place and not the last
        // one's.
        water.Lure.Hang(fish, water.Camera.Rod);
    }

    /// <summary>One last pull: the fish shoots up through the surface, and the picture goes with it.</summary>
    public async Task Land()
    {
        Game.Sound.Play("SND_FX_GODRAY");
        water.SlowTo(0.45f, 0.1f);
        front.Shout(match.Say("UW_LANDED"), Theme.Gold.Top, 88, 1.6f);
        front.Flash(0.5f);
        fish.Glow(Theme.Gold.Top, 1, 1.4f);
        (flies, mood, direction, velocity) = (true, SwimMood.Fighting with { Roll = 0 }, Vector3.Normalize(new(0.5f, 1, 0)), new(0.1f, 2.6f, -0.1f));
        water.Camera.Lean = new Vector3(0, -0.25f, -0.8f) * fish.Length; // a great one needs more room
        // A fish at -0.3 is shown as if at -0.7, while one at -2 is followed exactly.
        water.Camera.Show("land", () => fish.At with { Y = MathF.Min(fish.At.Y, -0.7f) }); // the picture stays below
        (water.Sun.Color, water.Sun.Size, water.Sun.Floods) = (new(255, 246, 200), 3.6f, true);
        water.Sun.ShineTo(0.62f, 0.5f);
        var shining = EachFrame(_ => { water.Sun.Position = fish.At with { Y = 0.5f }; water.Bubble(fish.At - direction * fish.Length * 0.5f, 3); });
        water.Line.Active = water.Lure.Active = false;
        // Ends only because LateUpdate now carries the fish up: at 2.6 units a second, one at -2.7
        // takes a second of the water's slowed time.
        await Wait.Until(() => fish.At.Y > -0.1f);
        Game.Sound.Play("SND_FX_FISHOUT");
        water.Bubble(fish.At with { Y = -0.1f }, 120);
        water.Camera.Shake(1.5f);
        front.Flash(0.55f, 0.5f);
        front.Bubbles.Downwards = true;
        await Wait.For(front.Bubbles.CoverUp(0.6f).Done);
        // Sun and bubbles follow the fish until the cover is complete; only then does time run
        // normally again.
        shining.Stop();
        water.SlowTo(1, 0.1f);
    }

    /// <summary>The line snaps back at us, the fish shakes itself and is off.</summary>
    public async Task Snap()
    {
        Game.Sound.Play("SND_FX_LINEBREAK");
        front.Flash(0.9f, 0.35f);
        front.Shout(match.Say("UW_SNAP"), Theme.Ember.Top, 104, 1.3f);
        water.Camera.Shake(3);
        water.Camera.Punch(-12);
        water.Bubble(fish.Mouth, 60);
        // Kept from before the flight, so that the line recoils from where it broke and not from
        // the fleeing mouth.
        var (rod, end) = (water.Camera.Rod, fish.Mouth);
        water.SlowTo(0.25f, 0.05f);
        // Runs on real time, unhurt by the slow motion, and isn't awaited: the fish flees after
        // 0.7 of its 0.9 seconds.
        Tween(0.9f, t => water.Line.Recoil(rod, Vector3.Lerp(end, rod, t), t), Ease.OutCubic, real: true);
        await Wait.RealSeconds(0.7);
        water.SlowTo(1, 0.5f);
        Flee(fast: true);
        await Wait.Seconds(1.3);
        water.Line.Active = false;
    }

    /// <summary>No snap, no noise: the line goes slack and the fish dissolves in the haze.</summary>
    public async Task Lose()
    {
        Game.Sound.Play("SND_FX_FISHESCAPE");
        front.Shout(match.Say("UW_GONE"), Theme.Mist, 76, 1.8f);
        Flee(fast: false);
        var (rod, end) = (water.Camera.Rod, fish.Mouth);
        // The loose end sinks by 1.2 and drifts 1.5 against the fish's flight, from where the
        // mouth was at the start.
        Tween(1.6f, t => water.Line.Hang(rod, end + new Vector3(0, -1.2f * t, -1.5f * t), 0.2f + 1.2f * t), Ease.OutSine);
        water.Lure.Active = false;
        // Longer than the tween's 1.6 seconds, so that the line has finished falling when it is
        // hidden.
        await Wait.Seconds(1.9);
        water.Line.Active = false;
    }

    /// <summary>
    /// Returns at once; the tween and LateUpdate carry the flight on while the caller waits.
    /// </summary>
    void Flee(bool fast)
    {
        fish.Glow(SKColors.White, 0);
        (flies, mood) = (true, fast ? SwimMood.Fighting with { Jaw = 0, Roll = 0 } : SwimMood.Patrol with { Beats = 1.8f });
        // Keeps to the side the fish already faces, slightly down and mainly into the depth.
        var away = Vector3.Normalize(new(fish.Direction.X > 0 ? 0.5f : -0.5f, -0.12f, 1));
        var from = fish.Direction;
        // Turn and speed grow together over half a second, up to 5.5 units a second if fast and 3
        // if not.
        Tween(0.5f, t => { direction = Vector3.Normalize(Vector3.Lerp(from, away, t)); velocity = away * (fast ? 5.5f : 3) * t; }, Ease.InOutSine);
        // Follows the fish sideways and in height, but the target stays 4 units ahead of the
        // camera, so the fish can shrink into the distance.
        water.Camera.Show("lost", () => fish.At with { Z = water.Camera.Position.Z + 4 });
    }
}
