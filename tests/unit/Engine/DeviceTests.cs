using System.Collections.Concurrent;
using System.Diagnostics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Engine;

public sealed class DeviceTests : GameTest
{
    sealed class Field(Action onTap) : View
    {
        protected override Element Build() => new Panel { Children = [new TapArea(onTap)] };
    }

    [Fact]
    public void A_tap_shorter_than_a_frame_still_counts()
    {
        int taps = 0;
        bool sawFinger = false, sawKey = false;
        Game.Stage.Show(new Field(() => taps++), Transition.None);
        Game.App.EachFrame(_ =>
        {
            sawFinger |= Game.Input.Fingers is [{ IsNew: true, IsGone: true }];
            sawKey |= Game.Input.IsDown(Key.Space);
        });
        for (int i = 0; i < 2; i++)
        {
            Game.Input.Press(0, new(100, 100));
            Game.Input.Release(0, new(100, 100));
        }
        Game.Input.KeyDown(Key.Space);
        Game.Input.KeyUp(Key.Space);
        Step();
        Assert.Equal((2, false, true), (taps, sawFinger, sawKey)); // two fingers were there
        Game.Input.Press(1, new(100, 100));
        Game.Input.Release(1, new(100, 100));
        Step();
        Assert.True(sawFinger);
        Step();
        Assert.Empty(Game.Input.Fingers);
        Assert.False(Game.Input.IsDown(Key.Space));
    }

    [Fact]
    public void A_store_cut_off_in_writing_keeps_the_last_good_state()
    {
        string file = Path.Combine(Folder, "test.json");
        var store = new Store(file, Game.Log);
        store.Set("coins", 5);
        store.Save();
        store.Set("coins", 7);
        store.Save();

        File.WriteAllText(file + ".new", "{\"coi"); // the power went while the new file was written
        Assert.Equal(7, new Store(file, Game.Log).Get("coins", 0));

        File.WriteAllText(file, File.ReadAllText(file)[..6]); // the disk lost the end of the file itself
        var rescued = new Store(file, Game.Log);
        Assert.Equal(5, rescued.Get("coins", 0));
        Assert.Single(Logged);
        rescued.Set("coins", 8);
        rescued.Save();
        Assert.Equal(8, new Store(file, Game.Log).Get("coins", 0));
    }

    [Fact]
    public void What_the_rules_have_to_say_reaches_the_log()
    {
        var log = new Log();
        var lines = new ConcurrentQueue<(LogLevel, string)>();
        log.Written += line => lines.Enqueue((line.Level, line.Text));
        using var listener = new TraceToLog(log);
        Trace.Listeners.Add(listener);
        Util.DebugLogError("{broken");
        Util.DebugLog("said");
        Trace.Listeners.Remove(listener);
        Assert.Contains((LogLevel.Error, "{broken"), lines);
        Assert.Contains((LogLevel.Info, "said"), lines);
    }
}
