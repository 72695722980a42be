/*
 * Checks how the engine deals with what lies outside it: input that comes and goes within a frame,
 * files cut off in writing, addresses handed to the system, the place of the window and the log.
 * Tests that need the game drive the GameLoop of the base class, which takes up input only in
 * Step, and read its log from Logged. Store, WindowPlace, TraceToLog and LineFile are used
 * directly; their files go to Folder, which the base class deletes after the test.
 */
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
        // The flags are gathered within the frame and stay true once set, so what lasts a single
        // step is still known after the next one has cleared it.
        Game.App.EachFrame(_ =>
        {
            // The pattern asks for exactly one finger that is new and gone in the same frame, so
            // two at once leave it false.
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

        // A directory takes the name that a damaged file would be moved to. The store must still
        // fall back to 5, the state before the last save, and log one line.
        Directory.CreateDirectory(file + ".damaged"); // and nothing can be set aside
        File.WriteAllText(file, File.ReadAllText(file)[..6]); // the disk lost the end of the file itself
        var rescued = new Store(file, Game.Log);
        Assert.Equal(5, rescued.Get("coins", 0));
        Assert.Single(Logged);
        rescued.Set("coins", 8);
        rescued.Save();
        Assert.Equal(8, new Store(file, Game.Log).Get("coins", 0));

        File.WriteAllText(file, """{"coins":null}""");
        Assert.Equal("", new Store(file, Game.Log).Get("coins"));
    }

    [Fact]
    public void Only_addresses_of_the_web_are_opened()
    {
        foreach (string address in (string[])["file:///etc/passwd", "javascript:alert(1)", "/bin/sh", "kestro.example", ""])
            Assert.False(Game.Platform.OpenAddress(address), address);
        Assert.True(Game.Platform.OpenAddress("https://kestro.example/terms?a=1"));
        // With & escaped as %26, "cc=me" stays in the body instead of becoming a field of its own;
        // the lone \n becomes %0D%0A.
        Assert.True(Game.Platform.OpenMail("help@kestro.example", "Kestro", "Lost & found?\nYes&cc=me"));
        Assert.Equal(["https://kestro.example/terms?a=1", "mailto:help@kestro.example?subject=Kestro&body=Lost%20%26%20found%3F%0D%0AYes%26cc%3Dme"],
            ((HeadlessPlatform)Game.Platform).Opened.Select(address => address.AbsoluteUri));
    }

    [Fact]
    public void A_listener_that_throws_is_named_and_silences_nobody()
    {
        int heard = 0;
        // The failing listener comes first, so the second is heard only if the exception is caught
        // for each listener by itself.
        Game.Quitting += () => throw new InvalidOperationException("full disk");
        Game.Quitting += () => heard++;
        Game.Dispose();
        Assert.Equal(1, heard);
        Assert.Contains(nameof(A_listener_that_throws_is_named_and_silences_nobody), Assert.Single(Logged));
    }

    /// <summary>
    /// An area is left, top, width, height. Without a usable last place the window gets about 86
    /// percent of the first monitor, centred: (1920 - 1651) / 2 gives 134 and (1080 - 928) / 2
    /// gives 76.
    /// </summary>
    public static TheoryData<string, DesktopArea, DesktopArea> Places => new()
    {
        { "as it was", new(100, 50, 450, 800), new(100, 50, 450, 800) },
        { "on the second monitor", new(2000, 50, 450, 800), new(2000, 50, 450, 800) },
        { "first start", default, new(134, 76, 1651, 928) },
        { "on a monitor that was unplugged", new(-900, 100, 450, 800), new(134, 76, 1651, 928) },
        { "its title above the screen", new(100, -100, 450, 800), new(134, 76, 1651, 928) },
        { "from a larger monitor", new(0, 0, 1200, 2100), new(0, 0, 1200, 1080) },
    };

    [Theory, MemberData(nameof(Places))]
    public void The_window_opens_where_the_player_can_reach_it(string why, DesktopArea last, DesktopArea expected) =>
        Assert.Equal((why, expected), (why, WindowPlace.Restored(last, [new(0, 0, 1920, 1080), new(1920, 0, 1280, 1024)])));

    [Fact]
    public void What_the_rules_have_to_say_reaches_the_log()
    {
        var log = new Log();
        // Trace.Listeners belongs to the whole process, so other threads may write here too; hence
        // the concurrent queue and Contains instead of a comparison of the whole log.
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

    [Fact]
    public void A_servers_own_words_command_no_terminal_and_fill_no_disk()
    {
        Game.Log.Warn("refused: \u001b]52;c;cm0=\u0007\u009b2J " + new string('!', 1_000_000));
        Assert.StartsWith("refused: ?]52;c;cm0=??2J !!!", Logged[^1]);
        Assert.True(Logged[^1].Length < 20_000);
    }

    [Fact]
    public void A_full_file_becomes_the_old_one_and_deleting_leaves_nothing()
    {
        string path = Path.Combine(Folder, "lines.txt");
        using (var lines = new LineFile(path, fullAt: 10, Game.Log))
            for (int i = 1; i <= 5; i++)
            {
                // The text is made now, because the loop variable is shared by all rounds and a
                // delegate that runs later would see a later number.
                string line = $"line {i}";
                lines.Add(() => line);
            }
        Assert.Equal("line 5\n", File.ReadAllText(path));
        Assert.Equal("line 3\nline 4\n", File.ReadAllText(path + ".old"));

        using (var lines = new LineFile(path, fullAt: 10, Game.Log))
        {
            lines.Add(() => throw new InvalidOperationException("no line"));
            lines.Delete();
        }
        Assert.Empty(Directory.GetFiles(Folder, "lines*"));
        Assert.Contains(Logged, line => line.Contains("no line"));
    }
}
