/*
 * Plays the moment between a bite and its outcome. Play sets up camera, light and screen, then
 * loops frame by frame: a press or a button goes through End, a missed end of the bar through
 * Step, and whichever sets the ending first stops the loop and picks the closing scene. LateUpdate
 * poses the fish beside that loop and shares ending and tug with it. Read Grade once Play has
 * returned Hooked.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.World;
using Kestro.Runtime.Screens;
using Kestro.Runtime.Services;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

enum HookEnding { Hooked, Released, LureLost }

/// <summary>The beat between bite and fight: the world nearly stands still, the bar doesn't.</summary>
sealed class HookStage(Water water, Match match, Hands hands, Foreground front, FishData caught, FishBody fish) : SceneObject
{
    readonly TimingBar bar = new(match.Rules.HookPhase);
    readonly LureEndurance lure = match.Endurance;
    /// <summary>
    /// Taken once at construction: LateUpdate works out each pose from these, not from the fish's
    /// last pose, so the swings don't add up to a drift.
    /// </summary>
    readonly Vector3 place = fish.At, direction = fish.Direction;
    HookEnding? ending;
    /// <summary>
    /// A tug of 1 is a fresh tear, near 0 is rest; tugTime counts real seconds since the last
    /// missed end and drives the swing.
    /// </summary>
    float tug, tugTime;
    bool runs;

    public HookPrecision Grade { get; private set; }

    public async Task<HookEnding> Play()
    {
        var side = Vector3.Normalize(Vector3.Cross(direction, Vector3.UnitY));
        if (side.Z > 0) side = -side; // from the angler's side, so that the picture never turns round
        water.Camera.Lean = default;
        (water.Camera.Widen, water.Rush.Speed) = (0, 0);
        var middle = fish.At + direction * fish.Length * 0.27f;
        water.Camera.Lean = side * (1.35f + fish.Length * 0.95f) + direction * 0.8f;
        water.Camera.Show("hook", () => middle);
        water.Camera.Shake(1);
        water.Camera.Punch(7);
        water.Sun.Position = fish.At - water.Camera.Lean * 0.5f;
        water.Sun.Size = 1.5f + fish.Length;
        water.Sun.ShineTo(0.35f, 0.25f);
        water.Bubble(fish.Mouth, 24);
        water.Lure.ScaleTo(LureBody.InMouth, 0.3f, real: true);
        front.Flash(0.55f, 0.3f);
        front.Tint(Theme.Night, 0.9f);
        fish.Glow(SKColors.White, 0.9f, 2.5f);

        var screen = new HookScreen(bar) { OnHook = () => End(HookEnding.Hooked), OnRelease = () => End(HookEnding.Released) };
        screen.OnBack = screen.OnRelease;
        var card = match.CardOf(caught);
        string catchText = $"{match.NameOf(caught)}, {ConverterUtility.GetCurrentCultureWeight(caught.Weight)}";
        HookScreenData Data() => new(match.LureData, card, catchText, bar.IndicatorPosition, lure.Current > 1);
        screen.Update(Data());
        Game.Stage.Show(screen);
        await Wait.RealSeconds(0.45); // the bar starts when the screen has arrived
        // Until here End drops each press and click, so an early tap can't hook the fish at once.
        runs = true;
        while (ending == null)
        {
            // The press comes before Step, so it is graded at the bar position last sent to the
            // screen, and a set ending keeps Step from moving the bar or costing the lure in the
            // same frame.
            if (hands.Press) End(HookEnding.Hooked);
            Step(screen);
            screen.Update(Data());
            await Wait.Frame();
        }
        runs = false;
        if (ending == HookEnding.Hooked) await Reward(screen);
        else if (ending == HookEnding.Released) LetGo(screen);
        else await LoseLure(screen);
        water.Sun.ShineTo(0, 0.4f);
        return ending.Value;
    }

    /// <summary>
    /// Takes only the first answer, and only while the bar runs. A release needs more than 1
    /// endurance, since LetGo takes a hit: with 2 left it is accepted, with 1 it is ignored and the
    /// bar runs on.
    /// </summary>
    void End(HookEnding how)
    {
        if (!runs || ending != null || how == HookEnding.Released && lure.Current <= 1) return;
        (ending, Grade) = (how, bar.GetGrade());
    }

    void Step(HookScreen screen)
    {
        if (ending != null || !bar.Update(Game.Clock.RealDelta)) return;
        bool right = bar.IndicatorPosition >= 0.5f, shielded = lure.Hit();
        Game.Sound.Play(shielded ? "SND_FX_ENDURANCESHIELD" : "SND_FX_ENDURANCEHIT");
        screen.ShowHit(right);
        water.Camera.Shake(1.3f);
        front.Tint(Theme.Red, 0.9f);
        After(0.25, () => front.Tint(Theme.Night, 0.9f), real: true, key: "edge");
        (tug, tugTime) = (1, 0);
        water.Bubble(fish.Mouth, 12);
        // Set here and not through End, so no grade is taken from the bar.
        if (lure.IsLost) (ending, runs) = (HookEnding.LureLost, false);
    }

    /// <summary>The fish chews on the lure; at each missed end it tears at it. All in real time: slow motion is for the water.</summary>
    protected override void LateUpdate(float seconds)
    {
        float real = Game.Clock.RealDelta, time = (float)Game.Clock.RealSeconds;
        // After a release the fish is no longer posed from here; the other endings keep it moving
        // during their closing scenes.
        if (ending == HookEnding.Released) return;
        tugTime += real;
        // Fades the tug to about 37 % after 0.2 seconds (e to the power of -1), whatever the frame
        // rate.
        tug *= MathF.Exp(-real * 5);
        float swing = MathF.Sin(tugTime * 26) * tug;
        // A full tug turns the fish by up to 0.45 radians, about 26 degrees; the second, slower
        // sine leaves about 3 degrees of idle sway.
        var turned = Vector3.Transform(direction, Quaternion.CreateFromAxisAngle(Vector3.UnitY, swing * 0.45f + MathF.Sin(time * 1.1f) * 0.06f));
        var mood = new SwimMood(Bend: 0.7f + tug * 0.8f, Beats: 0.7f + tug * 5, Jaw: 0.45f + 0.3f * MathF.Sin(time * 3), Roll: 0);
        fish.Swim(real, place - direction * MathF.Abs(swing) * 0.12f, turned, mood);
        water.Lure.Hang(fish, water.Rod);
        water.KeepInView(fish.At, fish.Length);
        water.Line.Stretch(water.Rod, water.Lure.Nose, 0.45f + tug * 0.5f);
    }

    /// <summary>Each grade has a reward of its own; the best one stops the world for a moment.</summary>
    async Task Reward(HookScreen screen)
    {
        Game.Stage.Hide(screen);
        var (word, color, size, sound) = Grade switch
        {
            HookPrecision.Perfect => ("UW_PERFECT", Theme.Gold.Top, 96, "SND_BTN_CATCHPERFECT"),
            HookPrecision.Great => ("UW_GREAT", Theme.Leaf.Top, 84, "SND_BTN_CATCHGREAT"),
            _ => ("UW_HOOKED", SKColors.White, 66, "SND_BTN_CATCHGOOD"),
        };
        Game.Sound.Play(sound);
        front.Shout(match.Say(word), color, size, seconds: Grade == HookPrecision.Perfect ? 1.5f : 1.1f);
        front.Tint(Theme.Night, Grade == HookPrecision.Perfect ? 1 : 0.7f);
        fish.Glow(color, 1, Grade == HookPrecision.Perfect ? 1 : 1.8f);
        // Grade's number scales the effects from here on, so renumbering HookPrecision would
        // change them.
        water.Bubble(fish.Mouth, 18 * (1 + (int)Grade));
        water.Camera.Shake(0.7f + 0.7f * (int)Grade);
        water.Camera.Punch(4 + 5 * (int)Grade);
        if (Grade != HookPrecision.Normal) front.Flash(Grade == HookPrecision.Perfect ? 0.85f : 0.45f, 0.3f);
        (water.Sun.Color, water.Sun.Size) = (Grade == HookPrecision.Normal ? SKColors.White : color, water.Sun.Size * (1 + 0.25f * (int)Grade));
        water.Sun.ShineTo(0.4f + 0.15f * (int)Grade, 0.08f);
        tug = 0.6f;
        await Wait.RealSeconds(Grade == HookPrecision.Perfect ? 0.95 : Grade == HookPrecision.Great ? 0.65 : 0.4);
        front.Tint(Theme.Night, 0);
    }

    void LetGo(HookScreen screen)
    {
        Game.Stage.Hide(screen);
        // Letting go costs a hit as a missed end does; End has made sure that more than 1
        // endurance was left.
        lure.Hit();
        Game.Sound.Play("SND_FX_FISHLEFTLURE");
        front.Tint(Theme.Night, 0);
        fish.Glow(SKColors.White, 0);
        water.Bubble(fish.Mouth, 25);
        water.SlowTo(1, match.Staging["slow out"]);
    }

    async Task LoseLure(HookScreen screen)
    {
        Game.Stage.Hide(screen);
        front.Shout(match.Say("UW_LURE_LOST"), Theme.Ember.Top, 70, 1.4f);
        water.SlowTo(1, match.Staging["slow out"]);
        water.Lure.Active = false;
        await Wait.RealSeconds(1.2);
        front.Tint(Theme.Night, 0);
    }
}
