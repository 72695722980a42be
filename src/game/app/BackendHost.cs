using System.Runtime.InteropServices;
using Kestro.Backend;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.App;

/// <summary>The engine as the road to the backend sees it.</summary>
public sealed class BackendHost(GameLoop game, AppSettings settings, GameServer? server = null, Lazy<GenericPopupViewController>? popups = null) : IBackendHost
{
    /// <summary>Of the game that this one serves: what is still under way when that begins anew ends with it.</summary>
    readonly Owner app = game.App;
    readonly AccountKey key = new(game.Settings.Data, game.Log), guest = new(game.Settings.Data, game.Log, "guest.key");

    public DeviceInfo Device { get; } = new()
    {
        Name = Environment.MachineName,
        Model = RuntimeInformation.OSDescription,
        Platform = settings.Platform ?? RunningPlatform,
    };

    static Core.Platform RunningPlatform => OperatingSystem.IsWindows() ? Core.Platform.WindowsPlayer : OperatingSystem.IsMacOS() ? Core.Platform.OSXPlayer
        : Core.Platform.LinuxPlayer;

    public DateTime Now => game.Clock.Now.UtcDateTime;

    public bool HasNetwork => game.Platform.HasNetwork;

    public IReadOnlyList<string> AccountTokens => key.Found;

    public void KeepAccount(string? token) => key.Write(token);

    public string? GuestToken
    {
        get => guest.Found.FirstOrDefault();
        set => guest.Write(value);
    }

    public async Task GiveUpAccount()
    {
        if (!key.HasFiles) return;
        string aside = key.PutAside(Now);
        // Who has heard that the saved progress is gone needn't hear that its key is of no use.
        if (popups == null || server?.BeganAnew == true) return;
        await popups.Value.Ask(new(GenericPopupType.Info, "BOOT_OLD_KEY_TITLE", new("BOOT_OLD_KEY_DESC", aside)) { PopupSprite = "key" });
    }

    public string Receipts
    {
        get => game.Store.Get("Receipts");
        set
        {
            if (value == "") game.Store.Delete("Receipts");
            else game.Store.Set("Receipts", value);
            game.Store.Save();
        }
    }

    public void Run(Func<Task> work) => app.Run(async () =>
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
        app.After(seconds, passed.SetResult, real: true);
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
