/*
 * Checks how the engine's loop orders and times its work by running frames by hand and reading
 * what callbacks, tasks and scene objects left behind. Each test hangs its work on Game or on an
 * owner, steps, and then compares counters or lists. Step takes a number of frames and the seconds
 * of each; without seconds a frame lasts a tenth, so Step(5) is half a second of real time.
 * Clock.Scale turns real seconds into game seconds, which is why waits and tweens exist in both
 * kinds.
 */
using Kestro.Engine;
using Kestro.Ui;
using Xunit;
using static Kestro.Engine.Wait;

namespace Kestro.Tests.Engine;

public sealed class TimeTests : GameTest
{
    /// <summary>
    /// Shows by its entries that Start comes once, just before the first Update, since the second
    /// frame's list has no "start".
    /// </summary>
    sealed class Witness(List<string> seen) : SceneObject
    {
        protected override void Start() => seen.Add("start");
        protected override void Update(float seconds) => seen.Add("update");
        protected override void LateUpdate(float seconds) => seen.Add("late update");
    }

    sealed class OneButton(Action onTap) : View
    {
        protected override Element Build() => new Button(onTap) { Id = "button", Width = 100, Height = 100, Align = Align.TopLeft };
    }

    [Fact]
    public void A_frame_runs_in_its_order()
    {
        var seen = new List<string>();
        Game.App.EachFrame(_ => seen.Add("tick"));
        Game.Stage.Show(new OneButton(() =>
        {
            seen.Add("input");
            // Both tasks begin inside the tap, so their waits count from the input part of the
            // same frame: EndOfFrame resumes after the late update, Frame only in the next frame,
            // ahead of its ticks.
            Game.App.Run(async () => { await EndOfFrame(); seen.Add("end of frame"); });
            Game.App.Run(async () => { await Frame(); seen.Add("next frame's task"); });
        }), Transition.None);
        Game.Scenes.Lasting.Add(new Witness(seen));
        // Down and up at (50, 50), the middle of the 100 by 100 button in the corner, make one
        // tap.
        Game.Input.Press(0, new(50, 50));
        Game.Input.Release(0, new(50, 50));

        Step();
        Assert.Equal(["input", "tick", "start", "update", "late update", "end of frame"], seen);
        seen.Clear();
        Step();
        Assert.Equal(["next frame's task", "tick", "update", "late update"], seen);
    }

    [Fact]
    public void In_a_pause_only_real_time_goes_on()
    {
        string heard = "";
        Game.App.Run(async () => { await Seconds(0.25); heard += "game "; });
        Game.App.Run(async () => { await RealSeconds(0.25); heard += "real "; });
        float slow = 0, real = 0;
        Game.App.Tween(1, t => slow = t, Ease.Linear);
        Game.App.Tween(1, t => real = t, Ease.Linear, real: true);

        Game.Clock.Scale = 0;
        // At scale 0 five frames add 0.5 real seconds and no game seconds, so only the real wait
        // of 0.25 ends and only the real tween moves.
        Step(5);
        Assert.Equal("real ", heard);
        Assert.Equal((0, 0.5f), (slow, real));
        Game.Clock.Scale = 0.5f;
        // Five frames at half speed give 5 * 0.1 * 0.5 = 0.25 game seconds, just enough for the
        // game wait and a quarter of the tween.
        Step(5);
        Assert.Equal("real game ", heard);
        Assert.Equal(0.25f, slow, 0.001f);
    }

    [Fact]
    public void The_end_of_an_owner_stops_all_it_started_and_releases_its_scopes()
    {
        var cover = new OneButton(() => { });
        int ticks = 0, tweened = 0;
        var boat = Game.Scenes.Lasting.Add(new SceneObject("Boat"));
        var passenger = boat.Add(new SceneObject("Passenger"));
        passenger.EachFrame(_ => ticks++);
        passenger.Tween(5, _ => tweened++);
        var journey = passenger.Run(async () =>
        {
            // The wait has a condition that stays false, so the finally block, which hides the
            // view again, is reached only through the end of the owner.
            Game.Stage.Show(cover);
            try { await Until(() => false); }
            finally { Game.Stage.Hide(cover); }
        });
        Step(3);
        Assert.Contains(cover, Game.Stage.Views);

        // Only the boat is ended; the passenger's ticks, tween and task stop because it is the
        // boat's child.
        boat.End();
        Step(3);
        Assert.Equal((3, 3), (ticks, tweened));
        Assert.DoesNotContain(cover, Game.Stage.Views);
        Assert.False(journey.IsRunning);
        Assert.False(passenger.Run(() => throw new InvalidOperationException()).IsRunning); // nothing starts any more
        Assert.Empty(Logged);
    }

    [Fact]
    public void An_error_is_logged_with_its_owner_and_harms_nobody_else()
    {
        int ticks = 0;
        var store = new Owner("Store");
        var broken = store.Run(async () => { await Frame(); throw new InvalidOperationException("no such offer"); }, name: "Buy");
        store.EachFrame(_ => throw new InvalidOperationException("bad tick"));
        store.EachFrame(_ => ticks++);
        string after = "";
        // Done completes for a failed task too and doesn't pass its exception on, or the line
        // after the await wouldn't run.
        Game.App.Run(async () => { await broken.Done; after = "went on"; });
        Step(20);
        Assert.Equal(20, ticks);
        Assert.Equal("went on", after);
        Assert.Contains("Store: Buy failed", Logged);
        // One line for Buy and four for the twenty failures of the tick make five.
        Assert.Equal(5, Logged.Count); // the tick's error three times and once more at the tenth
    }

    [Fact]
    public void A_late_answer_to_what_has_ended_is_no_error()
    {
        bool alarm = false;
        Game.Log.Written += line => alarm |= line.Level == LogLevel.Error;
        var answer = new TaskCompletionSource();
        var boat = Game.Scenes.Lasting.Add(new SceneObject("Boat"));
        var loading = boat.Run(async () => { await answer.Task; boat.Add(new SceneObject("Anchor")); });
        Step();
        boat.End();
        // The answer comes when the boat has ended, so the rest of the task would add a child to
        // an ended object.
        answer.SetResult();
        Step(2);
        Assert.False(loading.IsRunning);
        Assert.False(alarm);
    }

    [Fact]
    public void An_answer_from_another_thread_comes_back_into_the_loop()
    {
        int thread = 0;
        var arrived = new ManualResetEventSlim();
        Game.App.Run(async () =>
        {
            await Task.Run(() => arrived.Wait(1000), TestContext.Current.CancellationToken);
            thread = Environment.CurrentManagedThreadId;
            await Frame(); // still in the loop: a wait would throw elsewhere
            // The changed sign tells StepUntil that the second wait is over too, and the number
            // still names the thread.
            thread = -thread;
        });
        Step();
        arrived.Set();
        StepUntil(() => thread < 0);
        Assert.Equal(Environment.CurrentManagedThreadId, -thread);
    }

    [Fact]
    public void A_long_frame_passes_every_mark_once_and_in_order()
    {
        var seen = new List<string>();
        // The marks are added out of order, so the order in which they are heard comes from their
        // times.
        var line = new Timeline(1).Mark(0.5f, "middle").Mark(0, "start").Mark(1, "end");
        foreach (string mark in (string[])["start", "middle", "end"]) line.Marks.On(mark, () => seen.Add(mark));
        line.Play(Game.App);
        Step(3, 0.25);
        Assert.Equal(["start", "middle"], seen);
        // The first of these frames passes the end at 1; the other two show that a finished line
        // repeats nothing.
        Step(3, 7);
        Assert.Equal(["start", "middle", "end"], seen);
        line.Play(Game.App);
        Step(1, 7);
        Assert.Equal(["start", "middle", "end", "start", "middle", "end"], seen);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        Game.Scenes.Lasting.Add(new VirtualCamera { Aim = Game.Scenes.Lasting.Add(new Particles()), Noise = 1 });
        Game.App.Tween(1, _ => { }, repeat: Repeat.BackAndForth);
        Game.App.Run(async () => { while (true) { await Frame(); await EndOfFrame(); await Seconds(0.01); } });
        // What is allocated only once, at the start, is spent in these frames before the
        // measuring.
        Step(500, 0.016);
        // One run of 500 frames without a byte is enough: something allocated in each frame would
        // show in all three.
        Assert.Equal(0, Enumerable.Range(0, 3).Min(_ => // the runtime takes some now and then for itself
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Step(500, 0.016);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }));
    }
}
