using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace Kestro.Runtime.Account;

/// <summary>Shows words of the game when the game isn't looked at, or doesn't even run.</summary>
public interface INotificationScheduler
{
    /// <summary>Whether the player's system does that for the game.</summary>
    Task<bool> RequestPermission();

    /// <summary>The id of the reminder that has started the game; null if it was none, or where a reminder can't.</summary>
    string? Opened => null;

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
/// They are told one thing after another, beside the game: a reminder that is still on its way couldn't be cancelled.
/// </summary>
/// <param name="icon">a picture file</param>
/// <param name="folders">where the system has its programs, as PATH says it</param>
public sealed class LinuxScheduler(string icon, string folders) : INotificationScheduler, IDisposable
{
    const string Timer = "systemd-run", Manager = "systemctl", Desktop = "notify-send", Unit = "kestro-reminder-";
    static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(3);

    Task errands = Task.CompletedTask;
    volatile int cancelled;

    public async Task<bool> RequestPermission()
    {
        if (!Array.TrueForAll([Timer, Manager, Desktop], program => Find(program) != null)) return false;
        using var answer = Start(Manager, "--user", "show-environment");
        if (answer == null) return false;
        await answer.WaitForExitAsync();
        return answer.ExitCode == 0;
    }

    public void Send(string id, string title, string text, DateTime due)
    {
        int round = cancelled;
        Then(() => round == cancelled ? Start(Timer, [.. Command(icon, id, title, text, due)]) : null);
    }

    public void CancelAll()
    {
        cancelled++;
        Then(() => Start(Manager, "--user", "stop", Unit + "*.timer"));
    }

    /// <summary>What was sent last arrives, also when the game ends now.</summary>
    public void Dispose() => errands.Wait(LongestWait);

    /// <summary>
    /// What the timer is asked for. It would take a dollar sign for a variable, unless there are two; and the desktop reads signs of markup in the text, but not in
    /// the title.
    /// </summary>
    public static IEnumerable<string> Command(string icon, string id, string title, string text, DateTime due) =>
    [
        "--user", "--quiet", "--collect", $"--unit={Unit}{id}", $"--on-calendar={due.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture)}",
        Desktop, "--app-name=Kestro", $"--icon={icon}", "--", title.Replace("$", "$$"), text.Replace("$", "$$").Replace(@"\", @"\\").Replace("&", "&amp;").Replace("<", "&lt;"),
    ];

    void Then(Func<Process?> errand) => errands = errands.ContinueWith(_ =>
    {
        using var process = errand();
        process?.WaitForExit(LongestWait);
    }, TaskScheduler.Default);

    /// <summary>
    /// The whole path to a program. By its name alone .NET would take the one in the folder from which the game was started, which anybody may have put there.
    /// </summary>
    string? Find(string program) =>
        folders.Split(':', StringSplitOptions.RemoveEmptyEntries).Select(folder => Path.Combine(folder, program)).FirstOrDefault(File.Exists);

    Process? Start(string program, params string[] arguments)
    {
        if (Find(program) is not { } file) return null;
        try
        {
            return Process.Start(new ProcessStartInfo(file, arguments) { RedirectStandardOutput = true, RedirectStandardError = true });
        }
        catch (Win32Exception)
        {
            return null; // it has gone since the game started
        }
    }
}
