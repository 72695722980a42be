/*
 * Checks how the backend's host ties a backend context to a running game: news arrives on the
 * game's own thread, and the account's token is kept in a file and a copy beside it. The tests
 * that sign in talk to a test server through its own handler and step the game until the awaited
 * thing has happened. Each sign-in makes a new host and context over the same folder, so a later
 * one has to find its account by what an earlier one left there.
 */
using Kestro.Backend.Protocol;
using Kestro.LiveOpsContents;
using Kestro.Runtime.App;
using Kestro.Server.Content;
using Kestro.Tests.Engine;
using Kestro.Tests.Server;
using Xunit;

namespace Kestro.Tests.Backend;

public sealed class BackendHostTests : GameTest
{
    [Fact]
    public void The_backend_is_heard_on_the_games_own_thread_between_two_frames()
    {
        using var server = new TestServer(Nothing);
        var host = new BackendHost(Game, new());
        var context = new LiveOpsContext(new HttpClient(server.Running.Handler()), new(new("https://game")), host);
        var heard = new List<(string What, int Thread, long Frame)>();
        void Hear(string what) => heard.Add((what, Environment.CurrentManagedThreadId, Game.Clock.Frame));

        context.InventoryChanged += _ => Hear("changed");
        Game.App.Run(async () =>
        {
            await context.Start();
            await server.Running.SetDeveloper(context.PlayerId, true);
            await context.Inventory.Update(new() { Currencies = [new() { CurrencyId = "currency.Soft", Amount = 5 }] });
            Hear("answered");
        });
        // The test's thread is the one that steps the frames, so its thread id is what both
        // entries are compared with below.
        StepUntil(() => heard.Count == 2);
        Assert.Equal(["answered", "changed"], heard.Select(one => one.What));
        Assert.All(heard, one => Assert.Equal(Environment.CurrentManagedThreadId, one.Thread));
        // The change is told in a later frame than the one in which the caller had its answer, so
        // a caller's own code goes on before listeners run.
        Assert.True(heard[1].Frame > heard[0].Frame);
        Assert.Empty(Logged);
    }

    /// <summary>What stands in the key's file and in its copy after something has happened to them ("key" is the right one), and whether the account is found again.</summary>
    [Theory]
    [InlineData("key", "key", true)]
    [InlineData("key\n", "key", true)]
    [InlineData("\uFEFF key \r\n\r\n", null, true)]
    [InlineData("", "key", true)]
    [InlineData("\0\0\0\0", "key", true)]
    [InlineData("half", "key", true)]
    [InlineData(null, "key\n", true)]
    [InlineData("key", "\0\0", true)]
    [InlineData("", "\0\0", false)]
    [InlineData("half", "half", false)]
    [InlineData("\0", null, false)]
    public void The_key_to_the_account_survives(string? key, string? copy, bool isFound)
    {
        using var server = new TestServer(Nothing);
        long before = SignIn(server);
        string file = Path.Combine(Folder, "account.key"), right = File.ReadAllText(file);
        Assert.Equal(right, File.ReadAllText(file + ".copy"));
        // Both files are spoiled only after the first sign-in, since the real token isn't known
        // before.
        Spoil(file, key);
        Spoil(file + ".copy", copy);

        // One usable file is enough: half a token beside the right one still leads to the account.
        // If neither holds the right token, the backend gives a new player id.
        Assert.Equal(isFound, SignIn(server) == before);
        // Both files are good again, and what wasn't is kept.
        Assert.Equal(isFound, File.ReadAllText(file) == right);
        Assert.Equal(File.ReadAllText(file), File.ReadAllText(file + ".copy"));
        // A folder with the old files is made only when the account is lost, so a repaired file
        // leaves none behind.
        Assert.Equal(isFound ? 0 : 1, Directory.GetDirectories(Folder, "old-account-*").Length);
        // Only the owner may read or write the two files. Windows is left out because it has no
        // Unix file modes.
        foreach (string one in (string[])[file, file + ".copy"])
            if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(one));

        // Null deletes the file; otherwise "key" becomes the real token and "half" its first half,
        // with the characters around them kept.
        void Spoil(string path, string? content)
        {
            if (content == null) File.Delete(path);
            else File.WriteAllText(path, content.Replace("key", right).Replace("half", right[..(right.Length / 2)]));
        }
    }

    [Theory]
    [InlineData(null), InlineData("another")]
    public void An_account_that_was_left_doesnt_come_back_through_the_copy(string? next)
    {
        var host = new BackendHost(Game, new());
        host.KeepAccount("first");
        host.KeepAccount(next);
        Assert.Equal(next == null ? [] : [next], new BackendHost(Game, new()).AccountTokens);
        // Without the main file the next host must rely on the copy. It would bring back "first"
        // if keeping the second account, or none, had changed the main file alone.
        File.Delete(Path.Combine(Folder, "account.key"));
        Assert.Equal(next == null ? [] : [next], new BackendHost(Game, new()).AccountTokens);
    }

    static GameContent Nothing => new() { Catalogue = new Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "" };

    /// <summary>
    /// Start only gets on while frames are stepped, so the id is read after the context says it is
    /// initialized.
    /// </summary>
    long SignIn(TestServer server)
    {
        var context = new LiveOpsContext(new HttpClient(server.Running.Handler()), new(new("https://game")), new BackendHost(Game, new()));
        Game.App.Run(context.Start);
        StepUntil(() => context.IsInitialized);
        return context.PlayerId;
    }
}
