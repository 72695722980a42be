using Autofac;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Match;
using Kestro.Runtime.App;
using Kestro.Runtime.Gameplay;
using Xunit;

namespace Kestro.Tests.Gameplay;

/// <summary>Whole matches with the real game and its backend, played by keys.</summary>
public sealed class MatchTests : IDisposable
{
    readonly string data = Directory.CreateTempSubdirectory("match").FullName;
    readonly GameLoop loop;
    readonly MatchBench bench;
    readonly List<string> errors = [];

    public MatchTests()
    {
        loop = new(new HeadlessPlatform(), new GameSettings { Data = data });
        loop.Log.Written += line => { if (line.Level == LogLevel.Error) errors.Add(line.Text); };
        bench = new(loop, new(), builder => builder.RegisterType<PlainDisplay>().As<IMatchDisplay>().InstancePerScene(SceneName.UnderwaterScenario), isScripted: true);
        Do(bench.Start);
    }

    [Fact]
    public void A_match_can_be_won()
    {
        Do(bench.Cast);
        var hands = new Hands(loop);
        hands.Bite();
        hands.Hook();
        hands.Land();
        Assert.Equal([EndGameStatus.Win], bench.Ends);
        Assert.Empty(errors);
    }

    void Do(Func<Task> work)
    {
        var job = loop.App.Run(work);
        for (int frame = 0; job.IsRunning; frame++)
        {
            Assert.True(frame < 6000, string.Join("; ", loop.Jobs.Select(job => $"{job}")));
            loop.Step(1 / 60.0);
        }
        Assert.Empty(errors);
    }

    public void Dispose()
    {
        bench.Dispose();
        loop.Dispose();
        Directory.Delete(data, recursive: true);
    }

    /// <summary>One finger on the space bar, and eyes that read the bars.</summary>
    sealed class Hands(GameLoop loop)
    {
        bool isDown;

        PhaseControllerBehaviour? Driver => loop.Scenes.All.OfType<UnderwaterScenario>().FirstOrDefault()?.Find<PhaseControllerBehaviour>();
        IController? Phase => Driver?.ActualController;

        public void Bite()
        {
            Until(() => Phase is CatchPhaseController, () => Phase is LurePhaseController);
        }

        public void Hook() => Until(() => Phase is ReelPhaseController, () => Phase is CatchPhaseController { IndicatorPosition: > 0.46f and < 0.54f });

        /// <summary>Pulls and rests as the line allows.</summary>
        public void Land()
        {
            bool pulls = false;
            Until(() => Driver == null, () => pulls = Phase is ReelPhaseController reel && reel.LineTension.PercentageTension < (pulls ? 0.75f : 0.3f));
        }

        void Until(Func<bool> isSo, Func<bool> holds)
        {
            for (int frame = 0; !isSo(); frame++)
            {
                Assert.True(frame < 60 * 120, $"nothing came of {Phase}");
                if (holds() != isDown)
                {
                    isDown = !isDown;
                    if (isDown) loop.Input.KeyDown(Key.Space);
                    else loop.Input.KeyUp(Key.Space);
                }
                loop.Step(1 / 60.0);
            }
            if (isDown) loop.Input.KeyUp(Key.Space);
            isDown = false;
        }
    }
}
