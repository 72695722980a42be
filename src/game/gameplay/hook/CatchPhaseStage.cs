using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Ui;
using Kestro.World;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// The beat between bite and fight as it is seen: the world nearly stands still, the fish doesn't. It chews on the lure and tears at it whenever the
/// cursor touches an end.
/// </summary>
sealed class CatchPhaseStage : SceneObject
{
    /// <summary>The lure is smaller in a mouth: the picture is near.</summary>
    const float InMouth = 0.55f;

    readonly WaterShow show;
    readonly UnderwaterScenario water;
    readonly LureObject lure;
    readonly FishBehaviour fish;
    readonly Vector3 place, direction;
    float tug, tugTime;
    bool isOver;

    public CatchPhaseStage(WaterShow show, UnderwaterScenario water, LureObject lure, FishBehaviour fish)
    {
        this.show = show;
        this.water = water;
        this.lure = lure;
        this.fish = fish;
        (place, direction) = (fish.WorldPosition, fish.FishModel.Forward);
        Attach();
        LookAtFish();
    }

    void Attach()
    {
        lure.SetAnimatorActive(false);
        fish.FishMouth.Add(lure);
        lure.ScaleTo(InMouth, 0.3f, real: true);
    }

    /// <summary>From the angler's side, so that the picture never turns round.</summary>
    void LookAtFish()
    {
        var side = Vector3.Normalize(Vector3.Cross(direction, Vector3.UnitY));
        if (side.Z > 0) side = -side;
        var middle = place + direction * fish.Length * 0.27f;
        var camera = show.Camera;
        (camera.Widen, show.Rush.Speed, camera.Lean) = (0, 0, side * (1.35f + fish.Length * 0.95f) + direction * 0.8f);
        camera.Show("hook", () => middle);
        camera.Active = true;
        camera.Shake(1);
        camera.Punch(7);
        (show.Sun.Position, show.Sun.Size) = (place - Vector3.Normalize(camera.Lean) * (0.2f + fish.Length * 0.35f), 1.2f + fish.Length);
        show.Shine(rays: 0.25f, dark: 0.4f, 0.25f);
        show.Bubble(Mouth, 24);
    }

    Vector3 Mouth => fish.FishMouth.WorldPosition;

    public void Hit()
    {
        show.Camera.Shake(1.3f);
        show.Bubble(Mouth, 12);
        (tug, tugTime) = (1, 0);
    }

    /// <summary>Each grade has a light of its own.</summary>
    public void Reward(HookPrecision grade)
    {
        int worth = (int)grade;
        show.Bubble(Mouth, 10 + 5 * worth);
        if (worth > 0) water.Add(new WaveShell(new(Mouth, Vector2.UnitX, 0.8f + worth), degrees: 360));
        show.Camera.Shake(0.7f + 0.7f * worth);
        show.Camera.Punch(4 + 5 * worth);
        show.Sun.Color = grade switch { HookPrecision.Perfect => Theme.Gold.Top, HookPrecision.Great => Theme.Leaf.Top, _ => SKColors.White };
        show.Shine(rays: 0.3f + 0.15f * worth, dark: 0.5f + 0.15f * worth, 0.08f);
        fish.Body.Glow(show.Sun.Color, 0.4f + 0.3f * worth, 1.6f);
    }

    public void LetGo() => Free(25);

    /// <summary>The fish is off, and the lure hangs there alone. The picture comes to rest on it.</summary>
    public void LoseLure()
    {
        Free(40);
        foreach (var slot in lure.Slots) slot.Active = false;
        show.Camera.Show("bare", () => lure.WorldPosition);
    }

    void Free(int bubbles)
    {
        isOver = true;
        show.Shine(0, 0, 0.4f);
        show.Bubble(Mouth, bubbles);
        water.LureRoot.Add(lure, keepPlace: true);
        (lure.Rotation, lure.Scale) = (Quaternion.Identity, Vector3.One);
        lure.SetAnimatorActive(true);
    }

    /// <summary>All in real time: slow motion is for the water.</summary>
    protected override void LateUpdate(float seconds)
    {
        if (isOver) return;
        float real = Game.Clock.RealDelta, time = (float)Game.Clock.RealSeconds;
        tugTime += real;
        tug *= MathF.Exp(-real * 5);
        float swing = MathF.Sin(tugTime * 26) * tug;
        var turned = Vector3.Transform(direction, Quaternion.CreateFromAxisAngle(Vector3.UnitY, swing * 0.45f + MathF.Sin(time * 1.1f) * 0.06f));
        fish.WorldPosition = place - direction * MathF.Abs(swing) * 0.12f;
        fish.FishModel.WorldRotation = Facing.Towards(turned);
        fish.Body.Swim(real, fish.WorldPosition, turned, new SwimMood(Bend: 0.7f + tug * 0.8f, Beats: 0.7f + tug * 5, Jaw: 0.45f + 0.3f * MathF.Sin(time * 3), Roll: 0));
        water.LineStart.WorldPosition = new(place.X - 1.1f, 1.2f, place.Z - 7.5f);
        lure.Hang(Mouth, water.LineStart.WorldPosition);
        show.KeepInView(fish.WorldPosition, fish.Length);
    }
}
