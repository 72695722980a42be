/*
 * Runs one whole cast as a chain of awaited steps. Play covers the screen with bubbles, then runs
 * Cast, which opens the water, and Fish, which loops between steering the lure and the hook until
 * the lure is lost or a fish is hooked. A hooked fish goes on to Fight, which repeats for as long
 * as End reports another try. The fields front, water and lure are empty until Play and Cast fill
 * them, so the later steps rely on that order. Progress is written to the bench, which outlives
 * the water.
 */
using Kestro.Audio;
using Kestro.Engine;
using Kestro.Runtime.Screens;
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>The story of a cast under water, from the splash to the fish on the scales, or without.</summary>
public sealed class Outing(GameLoop game, Bench bench)
{
    readonly Hands hands = new(game.Input);
    /// <summary>
    /// Set at the start of Play; water and lure follow in Cast. The stages take them as ready, so
    /// none may be built earlier.
    /// </summary>
    Foreground front = null!;
    Water water = null!;
    LureHealth lure = null!;

    Rarity Rarity => Enum.Parse<Rarity>(bench.Fish.Rarity);
    FishCardData Card => new(bench.Fish.Name, game.Art.Picture($"fish/thumbnails/{bench.Fish.Model}"));
    /// <summary>
    /// The rarity follows the gear's index and stops at 3: index 2 gives 2, index 5 gives 3.
    /// </summary>
    LureData LureState => new(bench.Gear.Name, game.Art.Picture($"angler/thumbs/lures/{bench.Gear.Lure}"), (Rarity)Math.Min(bench.GearIndex, 3),
        lure.Left, lure.Most, lure.Shields);

    /// <summary>Bubbles cover the screen while the world above is left, and again when it is entered.</summary>
    public async Task Play(Scene above)
    {
        front = new(hands);
        game.Stage.Show(front, Transition.None);
        // Steps the hands in each frame of the whole outing, across all stages, until the finally
        // block stops it.
        var moving = game.App.EachFrame(_ => hands.Step());
        try
        {
            front.Bubbles.Downwards = false;
            await Wait.For(front.Bubbles.CoverUp().Done);
            // Switched off only once the bubbles have covered up, so that the change isn't seen.
            above.Active = false;
            await Cast();
            await Fish();
            // With a Cover from above 0 to below 2 no second cover is raised, and the water closes
            // at once.
            if (front.Bubbles.Cover is 0 or >= 2) await Wait.For(front.Bubbles.CoverUp().Done);
        }
        finally
        {
            // In a finally block, so that the world above, its sound and its music come back even
            // if a phase throws.
            game.Scenes.Close(water);
            above.Active = true;
            game.Sound.MoveTo(Snapshot.Default);
            game.Sound.PlayMusic("SND_MSC_MAINMENU");
            moving.Stop();
        }
        await Wait.For(front.Bubbles.Clear().Done);
        game.Stage.Hide(front);
    }

    async Task Cast()
    {
        water = await game.Scenes.Open(new Water(bench));
        lure = new(bench.Gear.Endurance);
        game.Sound.MoveTo(Snapshot.UnderWater);
        game.Sound.PlayMusic("SND_MSC_LUREPHASE");
        // Not awaited: the bubbles clear while the lure phase is already starting.
        _ = front.Bubbles.Clear(0.8f);
    }

    async Task Fish()
    {
        var shoal = water.Add(new LureStage(water, bench, hands, front));
        if (bench.SkipsLure) shoal.BiteAtOnce();
        else await shoal.Dive();
        // Each round is one bite. A lost lure or a finished fight leaves the loop; any other
        // ending of the hook gives the lure back to the same shoal. The lure's health is created
        // once in Cast, so damage carries over from bite to bite.
        while (true)
        {
            hands.AreFree = true;
            var caught = await SteerLure(shoal);
            var fish = shoal.BodyOf(caught);
            var hook = water.Add(new HookStage(water, bench, hands, front, caught, fish, lure));
            // The shoal rests but isn't ended, because it is needed again if the fish gets off the
            // hook.
            shoal.Active = false;
            var how = await hook.Play(() => LureState, Card);
            hook.End();
            if (how == HookEnding.LureLost) return;
            if (how == HookEnding.Hooked)
            {
                // The hooked body is spared, as the fight goes on with it.
                foreach (var other in shoal.Fish) if (other.Body != fish) other.Body.End();
                await Fight(caught, fish, hook.Grade);
                return;
            }
            shoal.Phase.Release();
            water.Camera.Lean = default;
            water.Camera.Show("lure", () => shoal.Phase.Lure);
            shoal.Active = true;
        }
    }

    async Task<ShoalFish> SteerLure(LureStage shoal)
    {
        var screen = new LureScreen(shoal.Phase, shoal.Fish, () => water.Lure.WorldPosition);
        // The hint shows only before the bench's first fight has ended, and only until the first
        // wave is made.
        LureScreenData Data() => new(LureState, Card, bench.IsFirst && shoal.Waves == 0 ? "Hold the mouse button or Space" : "");
        screen.Update(Data());
        game.Stage.Show(screen);
        var feeding = shoal.EachFrame(_ => screen.Update(Data()));
        try
        {
            return await shoal.Bite();
        }
        finally
        {
            feeding.Stop();
            game.Stage.Hide(screen);
        }
    }

    async Task Fight(ShoalFish caught, FishBody fish, Grade grade)
    {
        // Each round builds a new stage, and with it a new battle, around the same fish and the
        // same grade of the hook.
        while (true)
        {
            var stage = water.Add(new FightStage(water, bench, hands, front, caught, fish));
            var battle = stage.Battle;
            var screen = new FightScreen(battle, stage.OnScreen);
            // Metres are rounded up, so 0.2 still reads 1. The line's part moves in steps of
            // 1/200: 0.503 becomes 101/200, or 0.505.
            FightScreenData Data() => new(Card, battle.Distance.Part, (int)MathF.Ceiling(battle.Distance.Metres), battle.Distance.State,
                MathF.Round(battle.Line.Part * 200) / 200, battle.Line.State, hands.Reel, battle.Rod.Combo, stage.Call);
            screen.Update(Data());
            game.Stage.Show(screen);
            // The screen already shows the first values, but isn't updated again until the opening
            // is over.
            await stage.Begin(grade);
            while (battle.Ending == Ending.None)
            {
                await Wait.Frame();
                screen.Update(Data());
            }
            stage.Silence();
            stage.End();
            game.Stage.Hide(screen);
            bench.IsFirst = false;
            if (!await End(caught, fish, battle)) return;
        }
    }

    /// <summary>True if the same fish is fought again.</summary>
    async Task<bool> End(ShoalFish caught, FishBody fish, Battle battle)
    {
        var end = water.Add(new EndStage(water, front, fish));
        if (battle.Ending == Ending.Landed)
        {
            await end.Land();
            await ShowCatch(caught, battle);
            return false;
        }
        await (battle.Ending == Ending.LineBroke ? end.Snap() : end.Lose());
        end.End();
        game.Sound.Play("SND_JGL_DEFEAT");
        var (title, text) = battle.Ending == Ending.LineBroke
            ? ("The line broke", "Let go before it turns red")
            : ("It got away", "Keep pulling while the line is easy");
        var lost = new LostScreen { Data = new(title, text, Card.Picture!, battle.Distance.Part) };
        // Going back counts as leaving; only the button for another try answers true.
        bool again = await Ask<bool>(lost, "again", call => (lost.OnAgain, lost.OnLeave, lost.OnBack) = (() => call(true), () => call(false), () => call(false)));
        // Another fight needs line and lure visible again; otherwise they stay hidden until the
        // water closes.
        water.Line.Active = water.Lure.Active = again;
        return again;
    }

    /// <summary>Shows a screen until it is answered. Space presses its main button, but not before it can be read.</summary>
    async Task<T> Ask<T>(View screen, string mainButton, Action<Action<T>> subscribe)
    {
        // Measured in real seconds, so slow motion doesn't lengthen the pause: a screen shown at
        // 10 takes Space after 10.8.
        double readable = game.Clock.RealSeconds + 0.8;
        var keys = game.App.EachFrame(_ => { if (game.Clock.RealSeconds > readable && game.Input.WasPressed(Key.Space)) game.Stage.Tap(mainButton); });
        try
        {
            return await game.Stage.ShowUntil(screen, subscribe);
        }
        finally
        {
            keys.Stop();
        }
    }

    async Task ShowCatch(ShoalFish caught, Battle battle)
    {
        game.Sound.Play("SND_JGL_WINCOMMON");
        float kilos = caught.Grams / 1000f;
        // 2500 grams with a best combo of 4 give 2.5 * 400 + 4 * 50 = 1200, of which a quarter,
        // 300, is added as experience.
        int score = (int)(kilos * 400 + battle.Rod.BestCombo * 50);
        // The better title needs more than 80% of the kind's upper weight: over 4 kg if that is 5.
        var catchData = new CatchData(true, kilos > caught.Kind.Kilos.To * 0.8f ? "What a catch!" : "Great catch!", caught.Kind.Name, Card.Picture!, Rarity, score)
        {
            Weight = $"{kilos:0.00} kg", Time = $"0:{battle.Seconds:00}", Level = 3, XpBefore = 240, XpNow = 240 + score / 4, XpNext = 900,
        };
        var results = new ResultsScreen { Data = catchData };
        _ = front.Bubbles.Clear();
        await Ask<bool>(results, "continue", call => results.OnContinue = () => call(true));
        bench.FishIndex++;
        // The gear only ever rises here: at index 3, a fish that needs 2 leaves it at 3.
        bench.GearIndex = Math.Max(bench.GearIndex, bench.Numbers.GearFor(bench.Fish));
    }
}
