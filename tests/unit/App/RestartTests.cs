/*
 * Checks that a game begun anew lets go of the one before: jobs, views and scenes don't pile up,
 * services can be collected, and work handed to the old host isn't run.
 */
using System.Runtime.CompilerServices;
using Kestro.Backend;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Ui;
using Xunit;

namespace Kestro.Tests.App;

public sealed class RestartTests : AppTest
{
    [Fact]
    public void A_game_that_begins_anew_again_and_again_leaves_nothing_behind()
    {
        var earlier = new List<WeakReference>();
        var loads = new List<(int Jobs, int Views, int Scenes)>();
        for (int i = 0; i < 20; i++)
        {
            Begin();
            Step(60, 0.02);
            loads.Add((Game.Jobs.Count, Game.Stage.Views.Count, Game.Scenes.All.Count));
            Remember(earlier);
        }
        // One more start, so that the last services remembered belong to an earlier game, too.
        Begin();
        Step(60, 0.02);
        GC.Collect();
        Assert.Single(loads.Distinct());
        Assert.Equal(0, earlier.Count(thing => thing.IsAlive));
    }

    [Fact]
    public void What_the_earlier_game_still_wants_to_do_ends_with_it()
    {
        Begin();
        var earlier = Get<IBackendHost>();
        Begin();
        bool isDone = false;
        // isDone is set inside the delegate, so it stays false only if the delegate isn't called.
        earlier.Run(() => Task.FromResult(isDone = true));
        Assert.False(isDone);
    }

    /// <summary>
    /// Inlined, the services fetched here could live on in the caller's frame and keep the
    /// collector from taking them.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    void Remember(List<WeakReference> things) =>
        things.AddRange([new(Get<SessionData>()), new(Get<UIManager>()), new(Get<HomeController>())]);
}
