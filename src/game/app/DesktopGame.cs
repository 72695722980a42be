using System.Diagnostics;
using System.Runtime.InteropServices;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.App;

/// <summary>The game in a window, from the command line to the end of the program.</summary>
public static class DesktopGame
{
    /// <param name="change">what another program than the player's adds to it</param>
    /// <returns>the program's exit code</returns>
    public static int Run(string[] arguments, Func<AppSettings, AppSettings>? change = null)
    {
        AppSettings settings;
        try
        {
            settings = AppSettings.Read(arguments, Environment.GetEnvironmentVariable);
        }
        catch (ArgumentException failure)
        {
            LastWords.Say(failure.Message);
            return 2;
        }

        if (!Directory.Exists(settings.Content))
        {
            LastWords.Say("Parts of the game are missing beside the program. Unpack the whole archive into a folder and start the game there.");
            return 1;
        }

        try
        {
            Play(change?.Invoke(settings) ?? settings);
            return 0;
        }
        catch (NoDisplayException failure)
        {
            LastWords.Say(failure.Message);
            return 1;
        }
        catch (DllNotFoundException failure)
        {
            LastWords.Say($"A part of the game can't be loaded: it is missing beside the program, or this system is too old for the game.\n{failure.Message}");
            return 1;
        }
    }

    static void Play(AppSettings settings)
    {
        var device = new GameSettings();
        using var start = new QuickStart(device.Data);
        var content = GameServer.Read(settings); // while the window opens
        using var loop = new GameLoop(new RaylibPlatform { RemembersPlace = true }, device);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
        using var shutdown = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
        Trace.Listeners.Add(new TraceToLog(loop.Log));
        using var game = new KestroGame(loop, settings, content);
        game.Play();
        loop.Run();

        // Ctrl+C in the terminal and the computer's shutdown end the game as its close button does.
        void Quit(PosixSignalContext signal)
        {
            signal.Cancel = true;
            loop.Quit();
        }
    }
}
