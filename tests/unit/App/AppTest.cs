using Autofac;
using Kestro.Core;
using Kestro.Runtime.App;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Server;
using Kestro.Server.Content;
using Kestro.Tests.Engine;

namespace Kestro.Tests.App;

/// <summary>The whole game with its backend, as somebody who has played before starts it.</summary>
public abstract class AppTest : GameTest
{
    /// <summary>Read and checked once for all tests: nothing changes it.</summary>
    static readonly Task<GameContent>? Content = GameServer.Read(new AppSettings());

    readonly KestroGame game;

    protected AppTest()
    {
        PassWelcome();
        game = new(Game, new AppSettings { IsScripted = true, Replace = Replace }, Content);
        Finish(game.Start);
    }

    /// <summary>As somebody whom the start has nothing more to ask.</summary>
    protected void PassWelcome()
    {
        Game.Store.Set(PlayerPrefsIdFinder.IS_LOGGED_KEY, 1);
        Game.Store.Set(PlayerPrefsIdFinder.GDPR_COMPLIANCE_CONFIRMED_KEY, 1);
    }

    public override void Dispose()
    {
        game.Dispose();
        base.Dispose();
    }

    /// <summary>Puts other parts in the place of the game's own.</summary>
    protected virtual void Replace(ContainerBuilder builder) { }

    protected IContainer Services => game.Services!;

    /// <summary>Any part of the game.</summary>
    protected T Get<T>() where T : notnull => Services.Resolve<T>();

    protected EmbeddedServer Server => game.Server!;

    /// <summary>From the first step of the start to the shore.</summary>
    protected void Begin()
    {
        Services.Resolve<GameReloader>().ReloadWholeGame();
        Step();
        bool isThere = false;
        Services.Resolve<IEventSystem>().AddListener(EventType.GameFullLoadComplete, _ => isThere = true);
        StepUntil(() => isThere, seconds: 0.02);
    }

    /// <summary>Plays until the view can be used.</summary>
    protected T See<T>() where T : class, IView
    {
        StepUntil(() => Get<UIManager>().Find<T>() is Kestro.Ui.View { Interactable: true }, seconds: 0.02);
        return Get<UIManager>().Find<T>()!;
    }

    /// <summary>Presses a button by its id, as soon as there is one.</summary>
    protected void Tap(string button) => StepUntil(() => Game.Stage.Tap(button), seconds: 0.02);

    /// <summary>Plays until the work is done.</summary>
    protected void Finish(Func<Task> work)
    {
        var job = Game.App.Run(work);
        StepUntil(() => !job.IsRunning, seconds: 0.02);
    }
}
