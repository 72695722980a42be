/*
 * Stands in for what surrounds the backend code: the host with its clock, frames and log, the
 * player in front of an error dialog, and a bare HTTP handler with a fixed reply. Time is in the
 * test's hands: code awaiting Frame goes on only when Step is called, while Seconds notes the wait
 * and returns at once. Everything the code under test does to these doubles is kept in lists or
 * fields for the test to read.
 */
using System.Net;
using System.Text;
using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;

namespace Kestro.Tests.Backend;

/// <summary>The game around the road to the backend. Its frames pass in <see cref="Step"/>, its seconds at once.</summary>
sealed class TestHost : IBackendHost
{
    /// <summary>
    /// Guarded by its own lock, because frames can be awaited on other threads while the test
    /// steps.
    /// </summary>
    readonly List<TaskCompletionSource> frames = [];

    public List<string> Errors { get; } = [];
    public List<double> Waits { get; } = [];

    /// <summary>
    /// Moves only when a test sets it, so times reckoned from it can be compared exactly.
    /// </summary>
    public DateTime Now { get; set; } = new(2030, 6, 1, 9, 0, 0, DateTimeKind.Utc);
    public bool HasNetwork { get; set; } = true;
    public string? AccountToken { get; set; }
    public IReadOnlyList<string> AccountTokens => AccountToken == null ? [] : [AccountToken];
    public string? GuestToken { get; set; }
    public DeviceInfo Device { get; } = new() { Name = "Test", Platform = Platform.LinuxPlayer };

    public void KeepAccount(string? token) => AccountToken = token;

    public string Receipts { get; set; } = "";

    public Task GiveUpAccount() => Task.CompletedTask;

    /// <summary>
    /// Starts the work without waiting for it; it runs up to its first unfinished await before Run
    /// returns.
    /// </summary>
    public void Run(Func<Task> work) => _ = work();

    public Task Frame()
    {
        var frame = new TaskCompletionSource();
        lock (frames) frames.Add(frame);
        return frame.Task;
    }

    public Task Seconds(double seconds)
    {
        Waits.Add(seconds);
        return Task.CompletedTask;
    }

    public void Log(string line) { }

    /// <summary>
    /// Without an exception the line would end in a blank, which Trim removes.
    /// </summary>
    public void LogError(string line, Exception? failure = null) => Errors.Add($"{line} {failure?.Message}".Trim());

    public void Step()
    {
        TaskCompletionSource[] due;
        lock (frames)
        {
            // Copied and cleared under the lock, completed outside it. SetResult can run the
            // waiting code at once, and if that awaits Frame again, the new frame belongs to the
            // next Step.
            due = [.. frames];
            frames.Clear();
        }
        foreach (var frame in due) frame.SetResult();
    }
}

/// <summary>A player who sees error dialogs and answers them, by the button unless told otherwise.</summary>
sealed class TestDialog : IErrorUtility
{
    public List<ResponseStatusType> Shown { get; } = [];
    public Func<bool> PressesButton { get; set; } = () => true;

    public int AutoRetryCount { get; set; } = 2;

    public async Task<bool> ShowError(ResponseStatusType statusCode, Action? mainButtonAction = null, params object[] messageParams)
    {
        Shown.Add(statusCode);
        // Makes the answer come later, as a real player's would, so callers can't rely on a
        // finished task. Shown is filled before this.
        await Task.Yield();
        if (!PressesButton()) return false;
        mainButtonAction?.Invoke();
        return true;
    }
}

/// <summary>Answers everything with one text.</summary>
sealed class Answering(string body, HttpStatusCode status = HttpStatusCode.OK) : HttpMessageHandler
{
    public string Asked = "", Address = "";
    /// <summary>
    /// Null without a body, or when the content can't tell its length before it is read.
    /// </summary>
    public long? Length;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        (Address, Length) = (request.RequestUri!.AbsoluteUri, request.Content?.Headers.ContentLength);
        // Keeps what follows the last dot of the path, then the body: "/a.b.Login" with the body
        // {} gives "Login {}". Only the latest request is remembered.
        Asked = $"{request.RequestUri.AbsolutePath.Split('.')[^1]} {(request.Content == null ? "" : await request.Content.ReadAsStringAsync(cancellation))}";
        return new(status) { Content = new StringContent(body, Encoding.UTF8, "application/json") };
    }
}
