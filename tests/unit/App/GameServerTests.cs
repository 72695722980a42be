using Kestro.Runtime.App;
using Kestro.Runtime.Services;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.App;

public sealed class GameServerTests : GameTest
{
    [Fact]
    public void Who_quits_before_the_backend_is_there_leaves_the_progress_to_the_next_start()
    {
        var settings = new AppSettings { IsScripted = true };
        var first = new GameServer(Game, settings, content: null);
        first.Begin();
        first.Dispose();

        using var next = new GameServer(Game, settings, content: null);
        Assert.True(next.Start().IsCompletedSuccessfully);
        Assert.NotNull(next.Embedded);
    }
}
