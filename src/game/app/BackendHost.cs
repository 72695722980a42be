using System.Runtime.InteropServices;
using Kestro.Backend;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.App;

/// <summary>The engine as the road to the backend sees it.</summary>
public sealed class BackendHost(GameLoop game, AppSettings settings) : IBackendHost
{
    /// <summary>Beside the device's other small things, but in a file of its own that only this user can read: who has it has the account.</summary>
    readonly string keyFile = Path.Combine(game.Settings.Data, "account.key");

    public DeviceInfo Device { get; } = new()
    {
        Name = Environment.MachineName,
        Model = RuntimeInformation.OSDescription,
        Platform = settings.Platform ?? RunningPlatform,
    };

    static Core.Platform RunningPlatform => OperatingSystem.IsWindows() ? Core.Platform.WindowsPlayer : OperatingSystem.IsMacOS() ? Core.Platform.OSXPlayer : Core.Platform.LinuxPlayer;

    public DateTime Now => game.Clock.Now.UtcDateTime;

    public bool HasNetwork => game.Platform.HasNetwork;

    public string? AccountToken
    {
        get => File.Exists(keyFile) ? File.ReadAllText(keyFile) : null;
        set
        {
            string fresh = keyFile + ".new";
            Directory.CreateDirectory(game.Settings.Data);
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var writer = new StreamWriter(fresh, options)) writer.Write(value);
            File.Move(fresh, keyFile, overwrite: true);
        }
    }

    public void Run(Func<Task> work) => game.App.Run(async () =>
    {
        try
        {
            await work();
        }
        catch (Exception failure) when (failure is HttpRequestException or BackendException)
        {
            LogError("Something in the background had no answer", failure);
        }
    });

    public Task Frame() => Seconds(0);

    public Task Seconds(double seconds)
    {
        var passed = new TaskCompletionSource();
        game.App.After(seconds, passed.SetResult, real: true);
        return passed.Task;
    }

    public void Log(string line) => game.Log.Info(line);

    /// <summary>A backend that can't be reached or refuses is an ordinary thing; anything else is a fault of ours.</summary>
    public void LogError(string line, Exception? failure = null)
    {
        if (failure is null or HttpRequestException or BackendException) game.Log.Warn(failure == null ? line : $"{line}: {failure.Message}");
        else game.Log.Error(line, failure);
    }
}
