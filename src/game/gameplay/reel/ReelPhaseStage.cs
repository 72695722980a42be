using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Ui;
using Kestro.World;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// The fight as it is seen. The angler is behind us: a fish that comes in shows its face and grows, one that runs shows its tail and draws the picture
/// along into the deep. What happens is decided by <see cref="ReelPhase"/> alone.
/// </summary>
sealed class ReelPhaseStage : SceneObject
{
    /// <summary>The middle of the fish's area, as a part of the screen's height: the lower third belongs to the hands.</summary>
    public const float MiddleOfFight = 0.42f;

    const float ArrivesIn = 1.1f;

    static readonly SKColor Calm = new(255, 248, 205);

    /// <summary>A great fish looks at us before it acts, and doesn't say what comes.</summary>
    static readonly Cue Great = new("Great", Nose: new(0.3f, 0.2f, -1.6f), new(255, 205, 70), "SND_FX_CUE_GREAT", Bubbles: 30, Blow: 1);

    /// <summary>How each kind of action announces itself. An action's name contains its kind: "RunLeft", "GreatLeap".</summary>
    static readonly Cue[] Cues =
    [
        Great,
        new("Run", Nose: new(0.3f, 0.05f, 2), new(120, 215, 255), "SND_FX_CUE_RUN", Bubbles: 30, Blow: 1),
        new("Leap", Nose: new(0.4f, 1.6f, 0.3f), new(255, 255, 255), "SND_FX_CUE_LEAP", Bubbles: 50, Blow: 0.8f),
        new("Dive", Nose: new(0.4f, -1.6f, 0.4f), new(150, 130, 255), "SND_FX_CUE_DIVE", Bubbles: 24, Blow: 1.2f),
        new("Shake", Nose: new(0.5f, 0.2f, -0.8f), new(255, 130, 70), "SND_FX_CUE_SHAKE", Bubbles: 16, Blow: 0.8f) { Shakes = new(0, 0.2f) },
        new("Dart", Nose: new(1.6f, -0.35f, 0.1f), new(190, 255, 110), "SND_FX_CUE_DART", Bubbles: 10, Blow: 0.3f) { Shakes = new(0.4f, 0) },
    ];

    readonly WaterShow show;
    readonly UnderwaterScenario water;
    readonly CatenaryLine line;
    readonly LureObject lure;
    readonly FishBehaviour fish;
    readonly ReelPhase fight;
    readonly Func<bool> reels;
    readonly Func<float> leads;
    readonly FightRod rod;
    readonly float deep;
    Vector3 startAt, stand, direction;
    Cue? called;
    float drawn, joined, side = 1;
    int played;
    TensionState tension;
    StaminaState strength = StaminaState.Energized;
    bool isAngry, gathers, rises;

    /// <param name="reels">whether the player holds the reel</param>
    /// <param name="leads">-1 to 1: to which side the player leads the rod</param>
    /// <param name="rodArt">the number of the rod's model</param>
    public ReelPhaseStage(
        WaterShow show, UnderwaterScenario water, CatenaryLine line, LureObject lure, FishBehaviour fish, ReelPhase fight, Func<bool> reels, Func<float> leads, int rodArt)
    {
        this.show = show;
        this.water = water;
        this.line = line;
        this.lure = lure;
        this.fish = fish;
        this.fight = fight;
        this.reels = reels;
        this.leads = leads;
        (deep, Active) = (fish.WorldPosition.Y, false);
        rod = Add(new FightRod(show.Camera, rodArt));
    }

    /// <summary>Nothing while it rests.</summary>
    GridAction? CurrentAction => fight.Fish.IsRunningIdleAction ? null : fight.Fish.CurrentFishAction;
    float Distance => fight.DistanceMeter.GetNormalizedFishDistance();
    /// <summary>It lies on its side and hardly makes off any more: now it can be brought home.</summary>
    bool IsTired => strength == StaminaState.Tired;

    /// <summary>What it does, or is about to do.</summary>
    Cue? Announced
    {
        get
        {
            var action = CurrentAction ?? (fight.Grid.GathersItself ? fight.Fish.FishActions[0] : null);
            foreach (var cue in Cues) if (action?.Id.Contains(cue.Kind) == true && (cue != Great || CurrentAction == null)) return cue;
            return null;
        }
    }

    /// <summary>How far in front of the camera the fish swims.</summary>
    float Away => 1.55f + fish.Length * 0.77f + show.Staging["looks far"] * MathF.Pow(Distance, 1.6f);

    /// <summary>From wherever the fish is, it comes in front of the camera. Until then the picture stays with the hook.</summary>
    public void Begin()
    {
        fish.IsStaged = true;
        show.Shine(0, 0, 0.4f);
        startAt = fish.WorldPosition;
        direction = fish.FishModel.Forward;
        joined = 0;
        Active = true;
        stand = new(startAt.X, startAt.Y + 0.4f, startAt.Z - Away);
        show.Camera.Lean = default;
        show.Camera.Show("fight", () => stand);
        ShowMood(angry: false);
    }

    /// <summary>The picture is drawn along by the fish, or backwards by the reel.</summary>
    protected override void Update(float seconds)
    {
        joined = MathF.Min(joined + Game.Clock.RealDelta / ArrivesIn, 1); // with the camera, which slow motion doesn't hold up
        float speed = fight.HasBegun ? fight.Fish.Speed / GreenAreaDistanceMeter.UnitsAMetre * show.Staging["camera follows"] : 0;
        drawn += (Math.Clamp(speed, -6, 6) - drawn) * Math.Clamp(seconds * 3, 0, 1);
        float height = float.Lerp(-1.5f, deep + 0.3f, MathF.Min(1, Distance * 2.2f));
        stand += new Vector3(0, (height - stand.Y) * Math.Clamp(seconds * 0.8f, 0, 1), drawn * seconds);
        show.Camera.Widen = 5 * Distance + 5 * (drawn + 3) / 9; // at rest in the middle between coming in and running
        show.Rush.Speed = drawn;
        fish.Body.Haze = 1 + 0.9f * MathF.Pow(Distance, 3);
        if (fight.HasBegun) Tell();
    }

    protected override void LateUpdate(float seconds)
    {
        var to = Vector3.Lerp(startAt, show.Camera.Place(OnScreen(fight.Grid.Place), MiddleOfFight, Away), Ease.InOutSine(joined));
        var action = CurrentAction;
        Face(seconds, to - fish.WorldPosition, action);
        fish.WorldPosition = to;
        fish.Body.Swim(seconds, to, fish.FishModel.Forward, Mood(action));
        line.LineTension = fight.HasBegun ? MathF.Max(0.3f, fight.LineTension.PercentageTension) : 0.4f;
        rod.Hold(fish.FishMouth.WorldPosition, line.LineTension, fight.GreenArea.IsExpertModeActive ? leads() : 0);
        water.LineStart.WorldPosition = rod.Tip;
        lure.Hang(fish.FishMouth.WorldPosition, rod.Tip);
        Leap(action, to);
        show.KeepInView(to, fish.Length);
        if (action != null && Game.Random.NextSingle() < 0.5f) show.Bubble(to - fish.FishModel.Forward * fish.Length * 0.2f, 1);
    }

    /// <summary>A great fish near by takes the whole width: then it swims less to the sides, so that its head stays in the picture.</summary>
    public Vector2 OnScreen(Vector2 place)
    {
        float room = (265 - show.Camera.Wide(fish.Length * 0.45f, Away)) / (VirtualPlayableGrid.PlayableArea.X / 2);
        return place with { X = place.X * Math.Clamp(room, 0.12f, 1) };
    }

    /// <summary>Reeled in it comes face first, a little from the side; before it acts it turns to where it wants to, and then it swims there.</summary>
    void Face(float seconds, Vector3 moved, GridAction? action)
    {
        var toEye = Vector3.Normalize(show.Camera.Position - fish.WorldPosition);
        var across = seconds > 0 ? moved / seconds : default;
        if (MathF.Abs(across.X) > 0.25f) side = MathF.Sign(across.X);
        var wanted = gathers && Announced is { } cue ? cue.Nose with { X = cue.Nose.X * side }
            : action == null && fight.HasBegun && reels() ? toEye + new Vector3(side * 0.85f, -toEye.Y * 0.7f, 0)
            : new Vector3(across.X * 1.4f + side * 0.5f, Math.Clamp(across.Y, -1.2f, 1.2f), Announced?.Kind is "Run" or "Dart" ? 1.5f : 0.35f);
        direction = Vector3.Normalize(Vector3.Lerp(direction, Vector3.Normalize(wanted), 1 - MathF.Exp(-seconds * (action == null && !gathers ? 4 : 7))));
        var shaken = (Announced?.Shakes ?? default) * MathF.Sin((float)Game.Clock.Seconds * 24) * (gathers ? 1 : 2.7f);
        fish.FishModel.WorldRotation =
            Facing.Towards(Vector3.Transform(direction + new Vector3(0, gathers ? shaken.X : 0, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, shaken.Y)));
    }

    /// <summary>At the top of its leap it breaks through: foam flies apart, and the light from above flashes on it.</summary>
    void Leap(GridAction? action, Vector3 at)
    {
        bool up = action?.Id.Contains("Leap") == true && fight.Grid.Target.Y < fight.Grid.Place.Y - 1;
        if (rises && !up && action != null)
        {
            Game.Sound.Play("SND_FX_FISHOUT", 1.2f);
            show.Splash(at, fish.Length);
            show.Camera.Shake(1.2f);
        }
        rises = up;
    }

    SwimMood Mood(GridAction? action)
    {
        if (gathers) return new(Bend: 1.1f, Beats: 0.5f, Jaw: 0.2f, Roll: 0); // a spring before it is let go
        return IsTired ? SwimMood.Lerp(SwimMood.Exhausted, SwimMood.Excited, 0.35f) with { Roll = 0.5f }
            : action != null || isAngry ? SwimMood.Fighting with { Jaw = 0.7f } : SwimMood.Excited with { Beats = 2.4f, Jaw = 0.4f };
    }

    /// <summary>How near the line is to its end: 0 in calm water, 1 when it breaks.</summary>
    float Strain => fight.HasBegun ? Math.Clamp((fight.LineTension.PercentageTension - 0.7f) / 0.3f, 0, 1) : 0;

    /// <summary>What the hand feels: the nearer the break, the more of it.</summary>
    void Tell()
    {
        var (state, camera) = (fight.LineTension.State, show.Camera);
        camera.Shaking = Strain * Strain * 1.5f + (CurrentAction != null && reels() ? 0.15f : 0);
        camera.Tilt = 4 * Strain * side;
        if (state > tension && state == TensionState.Dangerous) camera.Shake(0.8f);
        tension = state;
        Sing();
        TellMood();
        Announce();
    }

    /// <summary>
    /// First it bends like a spring, lights up and is heard, each kind in its own way, for as long as a quick hand needs; then it is off.
    /// What a great fish does is heard only then.
    /// </summary>
    void Announce()
    {
        if (gathers != fight.Grid.GathersItself)
        {
            gathers = fight.Grid.GathersItself;
            if (gathers)
            {
                show.Bubble(fish.FishMouth.WorldPosition, 8);
                Call(Announced);
            }
            ShowMood(isAngry);
        }
        if (fight.Grid.Played == played) return;
        played = fight.Grid.Played;
        Game.Sound.Play("SND_FX_FISHSWOSH");
        if (Announced is not { } cue) return;
        if (cue != called) Call(cue);
        show.Bubble(fish.FishMouth.WorldPosition, cue.Bubbles);
        show.Camera.Shake(cue.Blow);
    }

    void Call(Cue? cue)
    {
        called = cue;
        if (cue != null) Game.Sound.Play(cue.Sound);
    }

    /// <summary>The reel clicks as fast as the fish comes in, screams when it runs, and the alarm climbs with the tension.</summary>
    void Sing()
    {
        float speed = fight.Fish.Speed;
        Game.Sound.Bend("SND_FX_REELING", Math.Clamp(0.85f - speed * 0.015f, 0.6f, 1.5f));
        Game.Sound.Bend("SND_NTF_NOTREELING", Math.Clamp(0.85f + speed * 0.02f, 0.85f, 2));
        Game.Sound.Bend("SND_NTF_HIGHTENSION", 1 + 0.4f * Strain);
    }

    void TellMood()
    {
        bool angry = fight.Fish.CurrentMoodStage == MoodStages.Angry;
        if (angry && !isAngry) Game.Sound.Play("SND_FX_ANGRY");
        if (angry != isAngry) ShowMood(angry);
        var now = fight.Fish.CurrentStaminaModifier;
        if (now == strength) return;
        if (now == StaminaState.Tired)
        {
            Game.Sound.Play("SND_FX_TIRED");
            show.Bubble(fish.FishMouth.WorldPosition, 40);
        }
        else if (IsTired) Game.Sound.Play("SND_FX_ENERGIZED");
        strength = now;
        ShowMood(isAngry);
    }

    /// <summary>A thin light parts the fish from weeds of its own colour; anger makes it red, and a tired fish has little left of it.</summary>
    void ShowMood(bool angry)
    {
        isAngry = angry;
        if (gathers) fish.Body.Glow(Announced?.Light ?? Calm, 1, 1.2f);
        else fish.Body.Glow(angry ? Theme.Red : Calm, IsTired ? 0.3f : angry ? 0.9f : 0.7f, angry ? 1.8f : 2.4f);
    }

    protected override void ActiveChanged(bool active)
    {
        if (active) return;
        show.Camera.Shaking = 0;
        show.Camera.Widen = 0;
        show.Camera.Tilt = 0;
        show.Rush.Speed = 0;
    }

    /// <param name="Nose">where the fish turns before it: to its side, up, away from us</param>
    /// <param name="Light">along its outline meanwhile</param>
    /// <param name="Blow">how much the camera shakes</param>
    sealed record Cue(string Kind, Vector3 Nose, SKColor Light, string Sound, int Bubbles, float Blow)
    {
        /// <summary>How its head trembles: up and down, to the sides.</summary>
        public Vector2 Shakes { get; init; }
    }
}
