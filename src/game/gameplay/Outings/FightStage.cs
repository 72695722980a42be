using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.World;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>
/// The fight as it is seen. The angler is behind us: a fish that comes in shows its face and grows, one that runs shows its tail and
/// draws the picture along into the deep. What happens is decided by <see cref="ReelPhase"/> alone.
/// </summary>
sealed class FightStage : SceneObject
{
    /// <summary>The middle of the fish's area, as a part of the screen's height: the lower third belongs to the hands.</summary>
    public const float MiddleOfFight = 0.42f;

    static readonly string[] Loops = ["SND_FX_REELING", "SND_NTF_NOTREELING", "SND_NTF_LINETENSION", "SND_NTF_HIGHTENSION", "SND_NTF_ALERTESCAPE"];

    readonly Water water;
    readonly Match match;
    readonly Hands hands;
    readonly Foreground front;
    readonly FishBody fish;
    readonly Vector3 startAt;
    Vector3 stand, direction;
    float drawn, joined, side = 1, roll, played, deep;
    TensionState tension;
    bool begun, wasAngry;

    public FightStage(Water water, Match match, Hands hands, Foreground front, FishData caught, FishBody fish)
    {
        (this.water, this.match, this.hands, this.front, this.fish) = (water, match, hands, front, fish);
        Fight = new(match.Rules, caught, match.Cast.Gear.Stats, Game.Random, match.InitialDistance, match.Cast.IsExpertModeActive);
        (startAt, direction, deep) = (fish.At, fish.Direction, fish.At.Y);
        stand = new(fish.At.X, fish.At.Y + 0.4f, fish.At.Z - Away);
    }

    public ReelPhase Fight { get; }

    /// <summary>Nothing while it rests.</summary>
    GridAction? CurrentAction => Fight.Fish.IsRunningIdleAction ? null : Fight.Fish.CurrentFishAction;
    bool IsAngry => Fight.Fish.CurrentMoodStage == MoodStages.Angry;

    /// <summary>Actions of one kind differ in their direction: "RunLeft", "GreatRun".</summary>
    static bool Does(GridAction? action, params ReadOnlySpan<string> kinds)
    {
        foreach (string kind in kinds) if (action?.Id.Contains(kind) == true) return true;
        return false;
    }

    /// <summary>How far in front of the camera the fish swims.</summary>
    float Away => 1.2f + fish.Length * 0.6f + match.Staging["looks far"] * MathF.Pow(Fight.DistanceMeter.GetNormalizedFishDistance(), 1.6f);

    /// <summary>The hook's bonus, and what consumables give, draw the fish near, time runs again, and the line is the player's.</summary>
    public async Task Begin(HookPrecision grade)
    {
        water.Camera.Lean = default;
        water.Camera.Show("fight", () => stand);
        water.SlowTo(1, match.Staging["slow out"]);
        Game.Sound.PlayMusic("SND_MSC_REELPHASE");
        Game.Sound.Play("SND_FX_TRANSITION");
        float bonus = (match.Rules.HookPhase.GetBonusConfig(grade)?.DistanceBonus ?? 0) + match.UseSpeedUp(), given = 0;
        if (bonus > 0)
            await Tween(0.7f, t => { Fight.DistanceMeter.Shorten(bonus * (t - given)); given = t; }, Ease.OutCubic, real: true).Done;
        fish.Glow(SKColors.White, 0);
        begun = true;
    }

    protected override void Update(float seconds)
    {
        bool reels = hands.Reel && begun;
        if (begun) Fight.Update(seconds, reels, hands.Stick);
        joined = MathF.Min(joined + seconds / 1.1f, 1);

        // the picture is drawn along by the fish, or backwards by the reel
        float speed = begun ? Fight.Fish.Speed / match.Staging["units a metre"] * match.Staging["camera follows"] : 0;
        drawn += (Math.Clamp(speed, -6, 6) - drawn) * Math.Clamp(seconds * 3, 0, 1);
        float height = float.Lerp(-1.5f, deep + 0.3f, MathF.Min(1, Fight.DistanceMeter.GetNormalizedFishDistance() * 2.2f));
        stand += new Vector3(0, (height - stand.Y) * Math.Clamp(seconds * 0.8f, 0, 1), drawn * seconds);
        water.Camera.Widen = 5 * Fight.DistanceMeter.GetNormalizedFishDistance() + MathF.Abs(drawn) * 2.2f;
        water.Rush.Speed = drawn;
        fish.Haze = 1 + 2.5f * MathF.Pow(Fight.DistanceMeter.GetNormalizedFishDistance(), 3);
        if (begun) Tell(reels);
    }

    protected override void LateUpdate(float seconds)
    {
        var at = Vector3.Lerp(startAt, water.Camera.Place(OnScreen(Fight.Grid.Place), MiddleOfFight, Away), Ease.InOutSine(joined));
        var move = CurrentAction;
        var moved = at - fish.At;
        fish.Swim(seconds, at, Facing(seconds, moved, move), Mood(move));
        water.Lure.Hang(fish, water.Camera.Rod);
        water.KeepInView(fish.At, fish.Length);
        water.Line.Stretch(water.Camera.Rod, water.Lure.Nose, begun ? MathF.Max(0.3f, Fight.LineTension.PercentageTension) : 0.4f);
        if (move != null && Game.Random.NextSingle() < 0.5f) water.Bubble(fish.Mouth - fish.Direction * fish.Length * 0.7f, 1);
    }

    /// <summary>A great fish near by takes the whole width: then it swims less to the sides, so that its head stays in the picture.</summary>
    public Vector2 OnScreen(Vector2 place)
    {
        float room = (265 - water.Camera.Wide(fish.Length * 0.45f, Away)) / (FishActionController.PlayableArea.X / 2);
        return place with { X = place.X * Math.Clamp(room, 0.12f, 1) };
    }

    /// <summary>Reeled in it comes face first, a little from the side; when it acts it swims where it wants to.</summary>
    Vector3 Facing(float seconds, Vector3 moved, GridAction? move)
    {
        var toEye = Vector3.Normalize(water.Camera.Position - fish.At);
        var across = seconds > 0 ? moved / seconds : default;
        if (MathF.Abs(across.X) > 0.25f) side = MathF.Sign(across.X);
        var wanted = move == null && hands.Reel && begun ? toEye + new Vector3(side * 0.85f, -toEye.Y * 0.7f, 0)
            : new Vector3(across.X * 1.4f + side * 0.5f, Math.Clamp(across.Y, -1.2f, 1.2f), Does(move, "Run", "Dash", "Lunge") ? 1.5f : 0.35f);
        direction = Vector3.Normalize(Vector3.Lerp(direction, Vector3.Normalize(wanted), 1 - MathF.Exp(-seconds * (move == null ? 4 : 7))));
        float time = (float)Game.Clock.Seconds;
        float shaken = Does(move, "Shake", "Thrash") ? MathF.Sin(time * 24) * 0.55f : 0;
        return Vector3.Transform(direction, Quaternion.CreateFromAxisAngle(Vector3.UnitY, shaken));
    }

    SwimMood Mood(GridAction? move)
    {
        roll = Does(move, "Roll") ? roll + Game.Clock.Delta * 7 : roll * 0.9f;
        var mood = Fight.Fish.CurrentStaminaModifier == StaminaState.Tired ? SwimMood.Lerp(SwimMood.Exhausted, SwimMood.Excited, 0.45f) with { Roll = 0.35f }
            : move != null || IsAngry ? SwimMood.Fighting with { Jaw = 0.7f } : SwimMood.Excited with { Beats = 2.4f, Jaw = 0.4f };
        return mood with { Roll = mood.Roll + roll };
    }

    /// <summary>What eye and ear are told. The nearer the break, the more of it.</summary>
    void Tell(bool reels)
    {
        var sound = Game.Sound;
        float near = Math.Clamp((Fight.LineTension.PercentageTension - 0.62f) / 0.38f, 0, 1);
        water.Camera.Shaking = near * near * 1.3f + (CurrentAction != null && reels ? 0.15f : 0);
        if (near > 0) front.Tint(Theme.Red, near);
        else front.Tint(Theme.Amber, Math.Clamp((Fight.DistanceMeter.GetNormalizedFishDistance() - 0.6f) * 2.2f, 0, 0.8f));
        Loop("SND_FX_REELING", reels);
        Loop("SND_NTF_NOTREELING", !reels);
        Loop("SND_NTF_LINETENSION", Fight.LineTension.State == TensionState.High);
        Loop("SND_NTF_HIGHTENSION", Fight.LineTension.State == TensionState.Dangerous);
        Loop("SND_NTF_ALERTESCAPE", Fight.DistanceMeter.State == DistanceState.Critical);
        if (Fight.LineTension.State > tension && Fight.LineTension.State == TensionState.Dangerous) water.Camera.Punch(3);
        tension = Fight.LineTension.State;
        if (IsAngry && !wasAngry)
        {
            sound.Play("SND_FX_ANGRY");
            fish.Glow(Theme.Red, 0.9f, 1.8f);
        }
        else if (!IsAngry && wasAngry) fish.Glow(Theme.Red, 0);
        wasAngry = IsAngry;
        if (Fight.Grid.Played == played) return;
        played = Fight.Grid.Played;
        sound.Play("SND_FX_FISHSWOSH");
        water.Bubble(fish.Mouth, 16);
        water.Camera.Shake(0.6f);

        void Loop(string key, bool plays)
        {
            if (plays) sound.Play(key);
            else sound.Stop(key);
        }
    }

    public void Silence()
    {
        foreach (string key in Loops) Game.Sound.Stop(key);
        (water.Camera.Shaking, water.Rush.Speed) = (0, 0);
        front.Tint(Theme.Night, 0);
    }

    /// <summary>What the player is told to do, in a word or two.</summary>
    public string Call => !begun ? "" : Fight switch
    {
        { LineTension.State: TensionState.Dangerous } => match.Say("RP_RELEASE_REEL"),
        { DistanceMeter.State: >= DistanceState.Bad } when !hands.Reel => match.Say("RP_ALERT_DISTANCE"),
        _ when !hands.Reel && Fight.LineTension.PercentageTension < 0.3f => match.Say(Fight.Seconds < 4 && match.ShowsHints ? "RP_HOLD_REEL" : "UW_PULL"),
        { GreenArea.ComboCount: > 2, LineTension.State: < TensionState.High } => $"<size=75%>×</size>{Fight.GreenArea.ComboCount}",
        _ => "",
    };
}
