using Autofac;
using Kestro.Core;
using Kestro.Runtime.App;
using Kestro.Runtime.Services;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.App;

[Collection(nameof(Alone))]
public class RestartTests : GameTest
{
    [Fact]
    public void A_game_that_begins_anew_again_and_again_leaves_nothing_behind()
    {
        const int settled = 5, all = 25;
        Game.Store.Set(PlayerPrefsIdFinder.IS_LOGGED_KEY, 1);
        Game.Store.Set(PlayerPrefsIdFinder.GDPR_COMPLIANCE_CONFIRMED_KEY, 1);
        using var game = new KestroGame(Game, new AppSettings { IsScripted = true });
        Game.App.Run(game.Start);
        Step();
        var loads = new List<(long Bytes, int Jobs, int Views, int Scenes)>();
        for (int i = 0; i < all; i++)
        {
            game.Services!.Resolve<GameReloader>().ReloadWholeGame();
            Step();
            bool isThere = false;
            game.Services!.Resolve<IEventSystem>().AddListener(EventType.GameFullLoadComplete, _ => isThere = true);
            for (int frame = 0; frame < 600 && !isThere; frame++) Step(seconds: 0.02);
            Assert.True(isThere, string.Join('\n', Logged.TakeLast(20)));
            Step(60, 0.02);
            loads.Add((GC.GetTotalMemory(forceFullCollection: true), Game.Jobs.Count, Game.Stage.Views.Count, Game.Scenes.All.Count));
        }
        var (first, last) = (loads[settled], loads[^1]);
        Assert.Equal((first.Jobs, first.Views, first.Scenes), (last.Jobs, last.Views, last.Scenes));
        Assert.InRange(last.Bytes - first.Bytes, long.MinValue, 2_000_000);
    }
}
