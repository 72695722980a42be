using Kestro.Engine;
namespace Kestro.Tests.Engine;

/// <summary>A game without a window for each test; time passes only in <see cref="Step"/>.</summary>
public abstract class GameTest : IDisposable
{
    protected GameTest() : this(new HeadlessPlatform()) { }

    protected GameTest(HeadlessPlatform platform)
    {
        Game = new GameLoop(platform, new GameSettings { Data = Folder });
        Game.Log.Written += line => Logged.Add(line.Text);
    }

    protected GameLoop Game { get; }
    protected string Folder { get; } = Directory.CreateTempSubdirectory("engine").FullName;
    protected List<string> Logged { get; } = [];

    protected void Step(int frames = 1, double seconds = 0.1)
    {
        for (int i = 0; i < frames; i++) Game.Step(seconds);
    }

    /// <summary>Until something is so that other threads work on, however busy the machine is.</summary>
    protected void StepUntil(Func<bool> isSo, double seconds = 0.001)
    {
        bool came = SpinWait.SpinUntil(() => { Step(seconds: seconds); return isSo(); }, TimeSpan.FromMinutes(1));
        if (!came) throw new TimeoutException($"It never came. The game is doing: {string.Join("; ", Game.Jobs)}");
    }

    public virtual void Dispose()
    {
        Game.Dispose();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
