using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace Kestro.Runtime.Account;

/// <summary>Shows words of the game when the game isn't looked at, or doesn't even run.</summary>
public interface INotificationScheduler
{
    /// <summary>Whether the player's system does that for the game.</summary>
    Task<bool> RequestPermission();

    /// <param name="id">letters, digits and dashes; one reminder of each is scheduled at a time</param>
    void Send(string id, string title, string text, DateTime due);

    void CancelAll();
}

/// <summary>For systems that have nobody to do it.</summary>
public sealed class NoScheduler : INotificationScheduler
{
    public Task<bool> RequestPermission() => Task.FromResult(false);
    public void Send(string id, string title, string text, DateTime due) { }
    public void CancelAll() { }
}

/// <summary>
/// Linux desktops: the user's service manager keeps the time, and the desktop's notification service shows the words. Both get them as data, never through a shell.
/// </summary>
public sealed class LinuxScheduler : INotificationScheduler
{
    const string Timer = "systemd-run", Manager = "systemctl", Desktop = "notify-send", Unit = "kestro-reminder-";
    const int LongestWait = 1000;

    public async Task<bool> RequestPermission()
    {
        string[] folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':');
        if (!Array.TrueForAll([Timer, Manager, Desktop], program => folders.Any(folder => File.Exists(Path.Combine(folder, program))))) return false;
        using var answer = Start(Manager, "--user", "show-environment");
        if (answer == null) return false;
        await answer.WaitForExitAsync();
        return answer.ExitCode == 0;
    }

    public void Send(string id, string title, string text, DateTime due) => Start(Timer, [.. Command(id, title, text, due)])?.Dispose();

    /// <summary>Waits for it, or what is sent next would be cancelled, too.</summary>
    public void CancelAll()
    {
        using var stop = Start(Manager, "--user", "stop", Unit + "*.timer");
        stop?.WaitForExit(LongestWait);
    }

    /// <summary>What the timer is asked for. It would take a dollar sign for a variable, unless there are two.</summary>
    public static IEnumerable<string> Command(string id, string title, string text, DateTime due) =>
    [
        "--user", "--quiet", "--collect", $"--unit={Unit}{id}", $"--on-calendar={due.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture)}",
        Desktop, "--app-name=Kestro", "--", title.Replace("$", "$$"), text.Replace("$", "$$"),
    ];

    static Process? Start(string program, params string[] arguments)
    {
        try
        {
            return Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true });
        }
        catch (Win32Exception)
        {
            return null; // it has gone since the game started
        }
    }
}
