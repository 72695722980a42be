/*
 * Plays whole matches on a simulated game, frame by frame, with keys and taps as a player would.
 * The constructor opens a MatchBench, and a test strings moments such as Cast, Bite, Hook and Land
 * through Play, which afterwards demands an empty error list. The moments wait in Until for the
 * phase or button that shows they are over, so each has to start where the one before it left off.
 * Results are read from the bench's Ends, from events and from the phase controllers found in the
 * loaded underwater scene.
 */
using System.Runtime.CompilerServices;
using Autofac;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Match;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Tests.Engine;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Gameplay;

/// <summary>Whole matches with the real game, its backend and its screens, played with one key.</summary>
public sealed class MatchTests : GameTest
{
    const double Frame = 1 / 60.0;

    /// <summary>What tells one moment of a match from the next; all the rest goes up and down as the fight does.</summary>
    static readonly EventType[] Milestones =
    [
        EventType.Gameplay_EnterUnderwater, EventType.Gameplay_LureFinishCameraAnimation, EventType.Gameplay_OnMaxAttentionReached, EventType.Gameplay_OnHookFish,
        EventType.Gameplay_OnPhaseChange, EventType.OnConsumablesUse, EventType.OnStartPrecisionFeedback, EventType.OnReceiveDistanceBonus,
        EventType.OnFinishApplyDistanceBonus, EventType.Gameplay_OnCatchFish, EventType.Gameplay_EndGame, EventType.Gameplay_UnloadUnderwater,
    ];

    /// <summary>
    /// Filled by the log listener and checked by Play, so a moment that is expected to log errors
    /// has to be called outside Play.
    /// </summary>
    readonly List<string> errors = [];
    /// <summary>
    /// Replaced by tests that need another fixture; they dispose of the first bench before they
    /// open the second on the same Game.
    /// </summary>
    MatchBench bench;
    bool isDown;

    public MatchTests()
    {
        Game.Log.Written += line => { if (line.Level == LogLevel.Error) errors.Add(line.Text); };
        bench = Open(new());
    }

    MatchBench Open(Fixture fixture, FtueGeneralModule? lessons = null)
    {
        var opened = new MatchBench(Game, fixture, isScripted: true, builder => builder.RegisterInstance(lessons ?? new()));
        Finish(opened.Start);
        return opened;
    }

    public override void Dispose()
    {
        bench.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Null while no UnderwaterScenario is loaded, which the tests take as the sign that a match is
    /// over. It is looked up afresh on each read, so no field here keeps a finished water alive.
    /// </summary>
    PhaseControllerBehaviour? Driver => Game.Scenes.All.OfType<UnderwaterScenario>().FirstOrDefault()?.Find<PhaseControllerBehaviour>();
    IController? Phase => Driver?.ActualController;
    T Of<T>() where T : notnull => bench.Services.Resolve<T>();

    [Fact]
    public void A_won_match_tells_its_story_in_order()
    {
        var story = new List<string>();
        // From the parameters only a phase, a consumable's usage or an end status is kept, after
        // the event's name: an end that carries Win becomes "Gameplay_EndGame Win", and an event
        // with none of them is its bare name.
        foreach (var type in Milestones)
            Of<IEventSystem>()
                .AddListener(type, news => story.Add(string.Join(' ', news.GetParams().Where(value => value is FishingState or ConsumableUsage or EndGameStatus).Prepend(type))),
                    EventPriority.High);
        Play(Cast, Bite, Hook, Land);
        Assert.Equal(
        [
            "OnConsumablesUse LurePhase", "Gameplay_EnterUnderwater", "Gameplay_LureFinishCameraAnimation", "Gameplay_OnMaxAttentionReached", "Gameplay_OnHookFish",
            "Gameplay_OnPhaseChange Catch", "OnConsumablesUse HookPhase", "Gameplay_OnPhaseChange Reel", "OnConsumablesUse ReelPhase",
            "OnStartPrecisionFeedback", "OnReceiveDistanceBonus", "OnFinishApplyDistanceBonus",
            "Gameplay_OnCatchFish", "Gameplay_EndGame Win", "Gameplay_UnloadUnderwater", "Gameplay_OnPhaseChange None", "Gameplay_OnPhaseChange Lure",
        ], story);
    }

    [Fact]
    public void A_lost_fish_can_be_fought_again_and_then_let_go()
    {
        Play(Cast, Bite, Hook, Break, () => Press("again"));
        // The controller's type could still match the fight just lost; a tension of 0 shows that a
        // fresh one has begun.
        Until(() => Phase is ReelPhaseController { LineTension.PercentageTension: 0 }, () => false);
        Play(Break, () => Press("leave"));
        Until(() => Driver == null, () => false);
        Assert.Equal([EndGameStatus.LineBreaks], bench.Ends);
    }

    [Fact]
    public void In_a_lesson_a_lost_fight_ends_the_match_by_itself()
    {
        bench.Dispose();
        bench = Open(new(), new(section => section != TutorialScript.Finish, _ => false));
        Play(Cast, Bite, Hook);
        // No button is tapped here, so a question to the player would leave the match standing and
        // run Until into its limit.
        Until(() => Driver == null, () => true);
        Assert.Equal([EndGameStatus.LineBreaks], bench.Ends);
    }

    [Fact]
    public void Each_part_of_a_match_is_recorded_under_its_name()
    {
        var screens = new List<string>();
        Of<IEventSystem>().AddListener(EventType.RecordNavigation, news => screens.Add(news.ParseData<RecordNavigationData>().WentTo));
        // The listener is already attached, yet "Shore" is not in the expected list: the first
        // name only gives the recorder a place to start from.
        Of<NavigationRecorder>().Record("Shore");
        Play(Cast, Bite, Hook, Break, () => Press("again"));
        Until(() => Phase is ReelPhaseController { LineTension.PercentageTension: 0 }, () => false);
        Play(Land);
        Assert.Equal([nameof(LurePhaseController), nameof(CatchPhaseController), nameof(ReelPhaseController), nameof(TryAgainViewController), nameof(ReelPhaseController)],
            screens);
    }

    [Fact]
    public void An_attack_is_heard_before_it_comes()
    {
        Play(Cast, Bite, Hook);
        Until(() => Game.Sound.Played.Any(key => key.StartsWith("SND_FX_CUE_", StringComparison.Ordinal)), () => false);
        Assert.True(Phase is ReelPhaseController { Grid.GathersItself: true });
    }

    [Fact]
    public void A_landed_fish_counts_before_its_end_has_been_seen()
    {
        Play(Cast, Bite, Hook);
        bool isWritten = false;
        // The store is looked at inside the event, so a report written only after the match has
        // unloaded would come too late.
        Of<IEventSystem>().AddListener(EventType.Gameplay_OnCatchFish, _ => isWritten = Game.Store.Has("MatchReport"));
        Land();
        Assert.True(isWritten);
    }

    [Fact]
    public void What_the_player_has_packed_helps_once_and_in_its_phase()
    {
        var (events, boosts) = (Of<IEventSystem>(), Of<IBoostController>());
        events.Dispatch(EventType.OnConsumablesSet, new List<ConsumableViewData>
        {
            new(new Consumable { Id = "shield", Tier = 1, Type = ConsumableType.Shield, Usage = ConsumableUsage.LurePhase, Value = 2 }),
            new(new Consumable { Id = "late shield", Tier = 1, Type = ConsumableType.Shield, Usage = ConsumableUsage.HookPhase, Value = 1 }),
            new(new Consumable { Id = "speed", Tier = 1, Type = ConsumableType.SpeedUp, Usage = ConsumableUsage.ReelPhase, Value = 25 }),
        });
        Play(Cast, Bite);
        // The shields of the lure and hook phases add up, 2 + 1 = 3. The first harm takes one, 3
        // to 2, and the lure's endurance must still be full at that moment.
        Assert.Equal(3, boosts.GetBoost(BoostType.Shield));
        Until(() => boosts.GetBoost(BoostType.Shield) == 2, () => false);
        var hook = (CatchPhaseController)Phase!;
        Assert.Equal(hook.CurrentLure.Stats!.Endurance, hook.CurrentLureEndurance);
        Play(Hook);
        Assert.Equal(3, Of<FishingData>().MatchData.CatchPhaseShieldsAmount);
        Assert.InRange(((ReelPhaseController)Phase!).DistanceMeter.GetNormalizedFishDistance(), 0.53f, 0.67f); // a quarter nearer than it would begin
        Assert.Equal(0, boosts.GetBoost(BoostType.Shield));
        // Nothing is packed for the second cast, so a shield found here would be one used twice.
        Play(Land, Cast);
        Assert.Equal(0, boosts.GetBoost(BoostType.Shield));
    }

    [Fact]
    public void An_Enter_on_the_shore_reels_nothing_in()
    {
        Game.Input.KeyDown(Key.Enter);
        Game.Input.KeyUp(Key.Enter);
        Play(Cast);
        Assert.False(Of<GesturePlayerInput>().IsReeling);
    }

    [Fact]
    public void After_a_release_the_next_fish_bites()
    {
        Play(Cast, Bite, () => Step(120, Frame), () => Press("release"));
        Until(() => Phase is LurePhaseController, () => false);
        Play(Bite, Hook, Land);
        Assert.Equal([EndGameStatus.Win], bench.Ends);
    }

    [Fact]
    public void Who_loses_the_lure_can_cast_again()
    {
        Play(Cast, Bite);
        Until(() => Phase is CatchPhaseController { CurrentLureEndurance: 0 }, () => false);
        Play(() => Press("hook"));
        Until(() => Driver == null, () => false);
        Assert.Equal([EndGameStatus.PlayerSurrender], bench.Ends);
    }

    [Fact]
    public void While_the_player_looks_at_another_window_nothing_is_lost()
    {
        Play(Cast, Bite, LookAway);
        var hook = (CatchPhaseController)Phase!;
        Assert.Equal(hook.CurrentLure.Stats!.Endurance, hook.CurrentLureEndurance);
        Play(Hook, LookAway);
        // Two minutes away would put this above 120 if the fight's clock had gone on; the 10
        // leaves room for the frames in which the game does run.
        Assert.InRange(Game.Clock.Seconds - ((ReelPhaseController)Phase!).StartTime, -0.1, 10);
        Play(Land);
        Assert.Equal([EndGameStatus.Win], bench.Ends);
    }

    [Fact]
    public void A_hand_that_still_steers_the_lure_loses_nothing_at_the_bite()
    {
        // Bite lets go of Space as it returns, and Hold presses it again before another frame has
        // passed. It then stays down for 60 * 20 frames, twenty seconds.
        Play(Cast, Bite, () => Hold(true), () => Step(60 * 20, Frame));
        var hook = (CatchPhaseController)Phase!;
        Assert.Equal(hook.CurrentLure.Stats!.Endurance, hook.CurrentLureEndurance);
        Hold(false);
        Play(Hook, Land);
        Assert.Equal([EndGameStatus.Win], bench.Ends);
    }

    /// <summary>Space would set the hook, and end a reel that Enter holds.</summary>
    [Fact]
    public void The_press_that_ends_the_pause_neither_reels_nor_lets_go()
    {
        Play(Cast, Bite, LookAway);
        Assert.IsType<CatchPhaseController>(Phase);
        Play(Hook);
        // Enter works as a switch: one tap leaves the reel turning with the key up, and the next
        // tap stops it.
        Tap(Key.Enter);
        Assert.True(Of<IPlayerInput>().IsReeling);
        LookAway();
        Assert.True(Of<IPlayerInput>().IsReeling);
        Tap(Key.Enter);
        Assert.False(Of<IPlayerInput>().IsReeling);
    }

    [Fact]
    public void A_question_and_the_end_of_a_match_need_no_pause()
    {
        Play(Cast, Bite, Hook, Break, () => Until(() => Game.Stage.Views.Any(view => view is TryAgainView), () => false));
        Game.SetFocus(false);
        Step(60, Frame);
        Assert.False(Game.Standstill.IsOn);
        Game.SetFocus(true);
        Press("leave");
        Game.SetFocus(false);
        Until(() => Driver == null, () => false);
        Assert.False(Game.Standstill.IsOn);
    }

    /// <summary>
    /// Sends the key past Hold and isDown, so Space may be tapped only while Hold has it up. The
    /// frames let the game see the press and the release apart.
    /// </summary>
    void Tap(Key key)
    {
        Game.Input.KeyDown(key);
        Step(2, Frame);
        Game.Input.KeyUp(key);
        Step(1, Frame);
    }

    /// <summary>For two minutes. He comes back with a press into the window, looks, and goes on with another one.</summary>
    void LookAway()
    {
        var place = new SKPoint(270, 800);
        Game.SetFocus(false);
        Step(10, Frame);
        // Read after ten frames, by which the pause must have set in. From here to the Tap the
        // clock may not move at all, hence the exact comparison.
        double left = Game.Clock.RealSeconds;
        Step(60 * 120, Frame);
        Game.SetFocus(true);
        Game.Input.Press(0, place);
        Step(1, Frame);
        Game.Input.Release(0, place);
        Step(60, Frame);
        // The press that came with the focus must not have ended the pause; that is left to the
        // Space below.
        Assert.Equal(left, Game.Clock.RealSeconds);
        Assert.Contains(Game.Stage.Views, view => view is GameplayPauseView);
        Tap(Key.Space);
        Assert.DoesNotContain(Game.Stage.Views, view => view is GameplayPauseView);
        Assert.True(Game.Clock.RealSeconds > left);
    }

    [Fact]
    public void The_player_can_go_home_even_if_the_server_fails()
    {
        bench.Server.Faults.Refuse(ResponseStatusType.Internal_Server_Error, 10, "FinishFishingWithKnownFishes");
        Play(Cast, () => Press("home"));
        Until(() => Game.Stage.Views.Any(view => view is GenericPopupView), () => false);
        Play(() => Press("yes"));
        Until(() => Driver == null, () => false);
        Assert.Equal([EndGameStatus.PlayerSurrender], bench.Ends);
        Assert.Equal((1, false), (Game.Clock.Scale, Of<GameManager>().Paused));
    }

    [Fact]
    public void If_the_water_cannot_be_filled_the_player_is_told_and_taken_home()
    {
        bench.Dispose();
        bench = Open(new(Crowd: -1));
        Play(Cast, () => Press("yes"));
        Until(() => Driver == null, () => false);
        Assert.Equal([EndGameStatus.PlayerSurrender], bench.Ends);
    }

    [Fact]
    public void A_catch_counts_whatever_a_listener_does()
    {
        foreach (var type in (EventType[])[EventType.Gameplay_OnCatchFish, EventType.Gameplay_EndGame, EventType.Gameplay_UnloadUnderwater])
            Of<IEventSystem>().AddListener(type, _ => throw new InvalidOperationException("I don't listen."));
        Play(Cast, Bite, Hook);
        // Called outside Play, because the throwing listeners are meant to fill the error list
        // that Play wants empty.
        Land();
        Assert.Equal([EndGameStatus.Win], bench.Ends);
        Assert.NotEmpty(errors);
    }

    [Fact]
    public void Match_after_match_leaves_nothing_behind_and_steady_frames_cost_no_memory()
    {
        var waters = new List<WeakReference>();
        Fish(waters);
        // The first match sets the measure, as it may load things that stay; three more must end
        // with the same counts.
        var first = Load();
        for (int i = 0; i < 3; i++) Fish(waters);
        Assert.Equal(first, Load());
        GC.Collect();
        Assert.DoesNotContain(waters, water => water.IsAlive);

        (int, int, int) Load() => (Game.Jobs.Count, Game.Stage.Views.Count, Game.Scenes.All.Count);
    }

    /// <summary>
    /// Kept out of line so that no reference to the driver lingers in the caller's stack frame,
    /// where it could keep the water alive through GC.Collect.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    void Fish(List<WeakReference> waters)
    {
        Play(Cast);
        waters.Add(new(Driver));
        ExpectNoGarbage();
        Play(Bite);
        ExpectNoGarbage();
        Play(Hook);
        Step(200, Frame);
        ExpectNoGarbage();
        Play(Land);
        Step(120, Frame);
    }

    /// <summary>Now and then something happens, and that may cost something.</summary>
    void ExpectNoGarbage()
    {
        const int frames = 60;
        int clean = 0;
        for (int i = 0; i < frames; i++)
        {
            Step(1, Frame);
            if (Game.Cost.WorkBytes == 0) clean++;
        }
        // At least 48 of the 60 frames must cost nothing; up to 12 may.
        Assert.InRange(clean, frames * 0.8, frames);
    }

    // ---- one key, and eyes that read the bars

    void Play(params Action[] moments)
    {
        foreach (var moment in moments) moment();
        Assert.Empty(errors);
    }

    void Cast()
    {
        Finish(bench.Cast);
        Step(180, Frame); // the dive
    }

    void Bite() => Until(() => Phase is CatchPhaseController, () => Phase is LurePhaseController);

    /// <summary>The bar has to be read first.</summary>
    void Hook()
    {
        Step(60, Frame);
        // Space goes down only while the indicator is near the middle, and up again as soon as it
        // has left.
        Until(() => Phase is ReelPhaseController, () => Phase is CatchPhaseController { IndicatorPosition: > 0.46f and < 0.54f });
    }

    /// <summary>Pulls and rests as the line allows.</summary>
    void Land()
    {
        // Remembers what the last frame did, which gives two limits: a pull goes on until the
        // tension reaches 0.75, a rest until it falls below 0.3. At 0.5 the hand therefore goes on
        // with whatever it was doing, and outside the reel phase it rests.
        bool pulls = false;
        Until(() => Driver == null, () => pulls = Phase is ReelPhaseController reel && reel.LineTension.PercentageTension < (pulls ? 0.75f : 0.3f));
    }

    void Break() => Until(() => Game.Stage.Find("again") != null, () => true);

    /// <summary>
    /// The condition itself does the tapping, before each frame, until the stage reports a hit. No
    /// frame is stepped after the hit; the next moment has to do that.
    /// </summary>
    void Press(string button) => Until(() => Game.Stage.Tap(button), () => false);

    /// <summary>
    /// Looks first and steps after, so a condition that already holds costs no frame. Before each
    /// frame holds decides whether Space is down; at the end it is let go in any case. After 60 *
    /// 120 frames, two minutes of play, it fails and names the phase it was stuck in.
    /// </summary>
    void Until(Func<bool> isSo, Func<bool> holds)
    {
        for (int frame = 0; !isSo(); frame++)
        {
            Assert.True(frame < 60 * 120, $"nothing came of {Phase}");
            Hold(holds());
            Step(1, Frame);
        }
        Hold(false);
    }

    /// <summary>
    /// Sends a key event only on a change, so a key held for many frames goes down once.
    /// </summary>
    void Hold(bool down)
    {
        if (down == isDown) return;
        isDown = down;
        if (down) Game.Input.KeyDown(Key.Space);
        else Game.Input.KeyUp(Key.Space);
    }

    void Finish(Func<Task> work)
    {
        var job = Game.App.Run(work);
        StepUntil(() => !job.IsRunning, Frame);
    }
}
