using System.Numerics;
using Kestro.Engine;
using Kestro.Ui;
using Kestro.World;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>How a fight ends: up into the light, with a snap, or into the blue.</summary>
sealed class ReelEnding : SceneObject
{
    const float OutOfSight = 3;

    readonly WaterShow show;
    readonly CatenaryLine line;
    readonly LureObject lure;
    readonly FishBehaviour fish;
    Vector3 velocity, direction;
    SwimMood mood = SwimMood.Fighting;
    bool flies;

    public ReelEnding(WaterShow show, CatenaryLine line, LureObject lure, FishBehaviour fish)
    {
        this.show = show;
        this.line = line;
        this.lure = lure;
        this.fish = fish;
        direction = fish.FishModel.Forward;
    }

    protected override void LateUpdate(float seconds)
    {
        if (flies) fish.WorldPosition += velocity * seconds;
        fish.FishModel.WorldRotation = Facing.Towards(direction);
        fish.Body.Swim(seconds, fish.WorldPosition, direction, mood);
    }

    /// <summary>One last pull: the fish shoots up through the surface, and the picture goes with it.</summary>
    public async Task Land()
    {
        Game.Sound.Play("SND_FX_GODRAY");
        SlowTo(0.45f, 0.1f);
        fish.Body.Glow(Theme.Gold.Top, 1, 1.4f);
        flies = true;
        mood = SwimMood.Fighting with { Roll = 0 };
        direction = Vector3.Normalize(new(0.5f, 1, 0));
        velocity = new(0.1f, 2.6f, -0.1f);
        show.Camera.Lean = new Vector3(0, -0.25f, -0.8f) * fish.Length; // a great one needs more room
        show.Camera.Show("land", () => fish.WorldPosition with { Y = MathF.Min(fish.WorldPosition.Y, -0.7f) }); // the picture stays below
        (show.Sun.Color, show.Sun.Size, show.Sun.Floods) = (new(255, 206, 110), 3, true);
        show.Shine(rays: 0.7f, dark: 0.75f, 0.4f);
        EachFrame(_ =>
        {
            show.Sun.Position = fish.WorldPosition with { Y = 0.5f };
            show.Bubble(fish.WorldPosition - direction * fish.Length * 0.5f, 3);
        });
        line.Active = lure.Active = false;
        await Wait.Until(() => fish.WorldPosition.Y > -0.1f);
        Game.Sound.Play("SND_FX_FISHOUT");
        show.Bubble(fish.WorldPosition with { Y = -0.1f }, 120);
        show.Camera.Shake(1.5f);
        SlowTo(1, 0.1f);
        await Wait.RealSeconds(0.35);
    }

    /// <summary>The line snaps back at us, the fish shakes itself and is off.</summary>
    public async Task Snap()
    {
        show.Camera.Shake(3);
        show.Camera.Punch(-12);
        show.Bubble(fish.FishMouth.WorldPosition, 60);
        SlowTo(0.25f, 0.05f);
        Tween(0.9f, line.Recoil, Ease.OutCubic, real: true);
        await Wait.RealSeconds(0.7);
        SlowTo(1, 0.5f);
        Flee(fast: true);
        await Wait.Seconds(1.3);
        line.Active = false;
    }

    /// <summary>No snap, no noise: the line goes slack and the fish dissolves in the haze.</summary>
    public async Task Lose()
    {
        Game.Sound.Play("SND_FX_FISHESCAPE");
        Flee(fast: false);
        lure.Active = false;
        line.DisconnectFromPointB();
        Tween(1.6f, t => line.LineTension = 0.3f * (1 - t), Ease.OutSine);
        await Wait.Seconds(1.9);
        line.Active = false;
    }

    void Flee(bool fast)
    {
        fish.Body.Glow(SKColors.White, 0);
        (flies, mood) = (true, fast ? SwimMood.Fighting with { Jaw = 0, Roll = 0 } : SwimMood.Patrol with { Beats = 1.8f });
        var (from, away) = (direction, Vector3.Normalize(new(direction.X > 0 ? 0.5f : -0.5f, -0.12f, 1)));
        Tween(0.5f, t => { direction = Vector3.Normalize(Vector3.Lerp(from, away, t)); velocity = away * (fast ? 5.5f : 3) * t; }, Ease.InOutSine);
        show.Camera.Lean = default;
        show.Camera.Show("lost", () => fish.WorldPosition with { Z = show.Camera.Position.Z + 4 });
        After(OutOfSight, () => flies = false); // the picture rests where it was last seen
    }

    /// <summary>Slows the world or lets it go on; the hands stay as fast as they are.</summary>
    void SlowTo(float scale, float seconds)
    {
        float from = Game.Clock.Scale;
        Tween(seconds, t => Game.Clock.Scale = float.Lerp(from, scale, t), real: true, key: "time");
    }

    protected override void Ended()
    {
        Game.Clock.Scale = 1;
        line.IsEnabled = line.Active = lure.Active = true;
        (show.Sun.Floods, show.Sun.Strength, show.Dusk.Strength) = (false, 0, 0);
    }
}
