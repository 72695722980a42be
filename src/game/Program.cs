using System.Diagnostics;
using System.Runtime.InteropServices;
using Kestro.Engine;
using Kestro.Runtime.App;
using Kestro.Runtime.Services;

AppSettings settings;
try
{
    settings = AppSettings.Read(args);
}
catch (ArgumentException failure)
{
    Console.Error.WriteLine(failure.Message);
    return 2;
}

try
{
    Play(settings);
    return 0;
}
catch (NoDisplayException failure)
{
    Console.Error.WriteLine(failure.Message);
    return 1;
}

static void Play(AppSettings settings)
{
    using var loop = new GameLoop(new RaylibPlatform { RemembersPlace = true }, new GameSettings());
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
    using var shutdown = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
    Trace.Listeners.Add(new TraceToLog(loop.Log));
    using var game = new KestroGame(loop, settings);
    game.Play();
    loop.Run();

    // Ctrl+C in the terminal and the computer's shutdown end the game as its close button does.
    void Quit(PosixSignalContext signal)
    {
        signal.Cancel = true;
        loop.Quit();
    }
}
