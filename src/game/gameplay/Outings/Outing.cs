/*
 * Takes one cast from the world above to its outcome and back. Play opens the water, lets Fish
 * loop through SteerLure, the hook and Fight, then turns the status into an outcome, reports it
 * and shows results if there are any. The fields front, water and match belong to the cast in
 * progress and are read by the other methods, so one object can play only one cast at a time.
 * Scenes are swapped behind the bubbles, and the clean-up in Play runs however the cast ends.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Screens;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>The story of a cast under water, from the splash to the fish on the scales, or without.</summary>
/// <param name="translate">from a term's key to its text</param>
public sealed class Outing(GameLoop game, ISoundController sounds, FishingRules rules, Func<string, string> translate)
{
    readonly Hands hands = new(game.Input);
    readonly Staging staging = new();
    readonly FishFamilies families = new(rules.Catalogue);
    Foreground front = null!;
    Water water = null!;
    Match match = null!;

    /// <summary>Plays a cast. Bubbles cover the screen while the world above is left, and again when it is entered.</summary>
    public async Task<CastOutcome> Play(Scene above, Cast cast)
    {
        match = new(game, rules, families, staging, cast, translate);
        front = new(hands);
        game.Stage.Show(front, Transition.None);
        var moving = game.App.EachFrame(_ => hands.Step());
        try
        {
            front.Bubbles.Downwards = false;
            await Wait.For(front.Bubbles.CoverUp().Done);
            above.Active = false;
            await Dive();
            var (status, fish) = await Fish();
            await Cover();
            var outcome = Tell(status, fish);
            if (await cast.Report(outcome) is { } results) await ShowResults(results);
            // ShowResults has cleared the bubbles, so they have to close again before the water
            // goes; without results they are still as the first Cover left them.
            await Cover();
            return outcome;
        }
        finally
        {
            moving.Stop();
            // Water is null if something failed before Dive had opened the scene. The scene closes
            // and the world above returns before the bubbles clear, so the swap isn't seen.
            if (water != null) game.Scenes.Close(water);
            (water, above.Active) = (null!, true);
            sounds.PlayAudioClip(sounds.EnvironmentAmbience);
            sounds.PlayAudioClip(MusicType.SND_MSC_MAINMENU);
            await Wait.For(front.Bubbles.Clear().Done);
            game.Stage.Hide(front);
        }
    }

    async Task Dive()
    {
        water = await game.Scenes.Open(new Water(match));
        sounds.PlayAudioClip(AmbienceType.SND_AMB_UNDERWATER);
        sounds.PlayAudioClip(MusicType.SND_MSC_LUREPHASE);
        // Not awaited, so the lure can sink while the bubbles still clear.
        _ = front.Bubbles.Clear(0.8f);
    }

    async Task Cover()
    {
        // With a Cover of 0, or from 2 up, the bubbles close anew; with 1, for instance, nothing
        // is done.
        if (front.Bubbles.Cover is 0 or >= 2) await Wait.For(front.Bubbles.CoverUp().Done);
    }

    /// <summary>Fish after fish until one has been fought, the lure is lost, or the player has had enough.</summary>
    async Task<(EndGameStatus, FishData?)> Fish()
    {
        // One stage serves each try of the loop, so the cards of the families seen stay after a
        // release.
        var shoal = water.Add(new LureStage(water, match, hands, front));
        await shoal.Dive();
        while (true)
        {
            hands.AreFree = true;
            if (await SteerLure(shoal) is not { } caught) return (EndGameStatus.PlayerSurrender, null);
            // Noted at the bite, so a fish that is released or gets away later is in the list too.
            match.FishToReplace.Add(caught.Data.FishId);
            var fish = shoal.BodyOf(caught);
            var hook = water.Add(new HookStage(water, match, hands, front, caught.Data, fish));
            // Both stages steer the camera, the lure and the line, so the shoal rests while the
            // hook is played.
            shoal.Active = false;
            var how = await Timed(hook.Play(), seconds => match.CatchPhaseTime = seconds);
            // Ends the stage itself, unlike HookStage's private End, which takes an ending; Grade
            // is still read from it below.
            hook.End();
            if (how == HookEnding.LureLost) return (EndGameStatus.PlayerSurrender, null);
            if (how == HookEnding.Hooked)
            {
                foreach (var other in shoal.Fish) if (other.Body != fish) other.Body.End();
                return (await Fight(caught.Data, fish, hook.Grade), caught.Data);
            }
            // Has to come before the next try: Bite returns at once as long as Phase.Hooked is
            // set.
            shoal.Phase.Release();
            water.Camera.Lean = default;
            water.Camera.Show("lure", () => shoal.Phase.LurePosition);
            shoal.Active = true;
        }
    }

    /// <summary>Nothing if the player goes home instead.</summary>
    async Task<LurePhaseFish?> SteerLure(LureStage shoal)
    {
        bool leaves = false;
        var screen = new LureScreen(shoal.Phase, shoal.Fish, () => water.Lure.WorldPosition) { OnHome = () => leaves = true };
        // WaveCount only rises, so the hint stays away after the first wave, in later tries too.
        string Hint() => match.ShowsHints && shoal.Phase.Attention.WaveCount == 0 ? match.Say("UW_LURE_HINT") : "";
        LureScreenData Data() => new(match.LureData, shoal.Cards, Hint());
        screen.Update(Data());
        game.Stage.Show(screen);
        var feeding = shoal.EachFrame(_ => screen.Update(Data()));
        try
        {
            return await Timed(shoal.Bite(() => leaves), seconds => match.LurePhaseTime = seconds);
        }
        finally
        {
            feeding.Stop();
            game.Stage.Hide(screen);
        }
    }

    /// <summary>Game time: what slow motion stretches doesn't count for more.</summary>
    async Task<T> Timed<T>(Task<T> phase, Action<float> tell)
    {
        // The phase is already under way when it is passed in. Begun at 12 and done at 15.5, it
        // tells 3.5; a later try overwrites that, and a phase that throws tells nothing.
        double start = game.Clock.Seconds;
        var result = await phase;
        tell((float)(game.Clock.Seconds - start));
        return result;
    }

    /// <summary>The same fish can be fought again and again, until it is landed or the player has had enough.</summary>
    async Task<EndGameStatus> Fight(FishData caught, FishBody fish, HookPrecision grade)
    {
        var card = match.CardOf(caught);
        for (int lost = 0; ; lost++)
        {
            var stage = water.Add(new FightStage(water, match, hands, front, caught, fish));
            var fight = stage.Fight;
            var screen = new FightScreen(fight.GreenArea, fight.Grid, stage.OnScreen);
            // Metres are rounded up, so the screen shows at least 1 while any distance is left.
            // Tension goes in steps of 1/200: 0.6783 becomes 136/200 = 0.68.
            FightScreenData Data() => new(card, fight.DistanceMeter.GetNormalizedFishDistance(),
                (int)MathF.Ceiling(fight.DistanceMeter.FishDistance / staging["units a metre"]), fight.DistanceMeter.State,
                MathF.Round(fight.LineTension.PercentageTension * 200) / 200, fight.LineTension.State, hands.Reel, fight.GreenArea.ComboCount, stage.Call);
            screen.Update(Data());
            game.Stage.Show(screen);
            await stage.Begin(grade);
            while (fight.Status == EndGameStatus.None)
            {
                await Wait.Frame();
                screen.Update(Data());
            }
            // Taken from the fight's own count, not through Timed; a new try replaces it, so only
            // the last one is in TotalTime.
            match.ReelPhaseTime = fight.Seconds;
            stage.Silence();
            stage.End();
            game.Stage.Hide(screen);
            // End answers true only when the fish is fought again; lost then goes up and picks the
            // next price.
            if (!await End(caught, fish, fight, lost)) return fight.Status;
        }
    }

    /// <summary>True if the same fish is fought again.</summary>
    /// <param name="lost">how often it has got away before</param>
    async Task<bool> End(FishData caught, FishBody fish, ReelPhase fight, int lost)
    {
        var end = water.Add(new EndStage(water, match, front, fish));
        if (fight.Status == EndGameStatus.Win)
        {
            await end.Land();
            return false;
        }
        bool broke = fight.Status == EndGameStatus.LineBreaks;
        await (broke ? end.Snap() : end.Lose());
        end.End();
        game.Sound.Play("SND_JGL_DEFEAT");
        var (title, text) = broke ? ("TA_LINE_BROKEN", "TA_LINE_BROKEN_DESCRIPTION") : ("TA_FISH_ESCAPED", "TA_FISH_ESCAPED_DESCRIPTION");
        var prices = match.Cast.TryAgainCost;
        // With two prices, the first loss (lost = 0) takes the first, the second loss the other,
        // and the third gives null.
        int? price = lost < prices.Count ? prices[lost] : null;
        var data = new LostScreenData(title, text, match.PictureOf(caught), fight.DistanceMeter.GetNormalizedFishDistance(), price);
        bool again;
        // Agreeing isn't enough: when TryAgain answers false, the same question is put again,
        // until it succeeds or the player leaves.
        do
        {
            var screen = new LostScreen { Data = data };
            again = await Ask<bool>(screen, "again", call =>
            {
                screen.OnAgain = () => call(true);
                screen.OnLeave = screen.OnBack = () => call(false);
            });
        } while (again && !await match.Cast.TryAgain());
        water.Line.Active = water.Lure.Active = again;
        return again;
    }

    CastOutcome Tell(EndGameStatus status, FishData? fish)
    {
        bool hasWon = status == EndGameStatus.Win;
        // Rounds the sum once, not its parts: 20.4 + 3.3 + 41.5 = 65.2 gives 65, shown as 1:05.
        // Without a win it is 0.
        int seconds = hasWon ? (int)MathF.Round(match.TotalTime) : 0;
        return new(status, fish?.FishId ?? "", seconds, match.KnownFishes, match.FishToReplace)
        {
            Catch = fish == null || !hasWon ? null
                : new(true, match.Say("UW_CATCH"), match.NameOf(fish), match.PictureOf(fish), (Kestro.Ui.Rarity)fish.Spawned.FishRarity, Score: 0)
            {
                Weight = ConverterUtility.GetCurrentCultureWeight(fish.Weight), Time = $"{seconds / 60}:{seconds % 60:00}",
            },
        };
    }

    async Task ShowResults(CatchData catchData)
    {
        game.Sound.Play("SND_JGL_WINCOMMON");
        var results = new ResultsScreen { Data = catchData };
        _ = front.Bubbles.Clear();
        await Ask<bool>(results, "continue", call => results.OnContinue = () => call(true));
    }

    /// <summary>Shows a screen until it is answered. Space presses its main button, but not before it can be read.</summary>
    async Task<T> Ask<T>(View screen, string mainButton, Action<Action<T>> subscribe)
    {
        double readable = game.Clock.RealSeconds + 0.8;
        var keys = game.App.EachFrame(_ => { if (game.Clock.RealSeconds > readable && game.Input.WasPressed(Key.Space)) game.Stage.Tap(mainButton); });
        try
        {
            return await game.Stage.ShowUntil(screen, subscribe);
        }
        finally
        {
            // Must stop even if the screen fails, or Space would keep tapping a button of this
            // name on later screens.
            keys.Stop();
        }
    }
}
