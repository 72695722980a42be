using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Web;

namespace Kestro.Runtime.Account;

/// <summary>
/// Where the browser comes back to after signing in: an address of this computer, open only while somebody waits there. Whoever doesn't know the state, such as
/// another page, changes nothing.
/// </summary>
sealed class BrowserAnswer : IDisposable
{
    const int LongestRequest = 16 * 1024;
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly TaskCompletionSource<string> code = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly string state, title, message;

    /// <param name="title">what the browser then shows, with the message below</param>
    public BrowserAnswer(string state, string title, string message)
    {
        (this.state, this.title, this.message) = (state, title, message);
        listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";
        _ = Listen();
    }

    public string Address { get; }

    /// <summary>Empty if the player was refused, or has refused.</summary>
    public Task<string> Code => code.Task;

    public void Dispose() => listener.Dispose();

    /// <summary>Browsers open connections in advance and say nothing on them, so each is heard beside the others.</summary>
    async Task Listen()
    {
        try
        {
            while (true) _ = Serve(await listener.AcceptTcpClientAsync().ConfigureAwait(false));
        }
        catch (Exception failure) when (failure is SocketException or ObjectDisposedException or InvalidOperationException)
        {
            // Nobody waits any more.
        }
    }

    async Task Serve(TcpClient browser)
    {
        using var _ = browser;
        using var patience = new CancellationTokenSource(Patience);
        try
        {
            var stream = browser.GetStream();
            string request = await Read(stream, patience.Token).ConfigureAwait(false);
            string? found = CodeIn(request);
            string answer = found == null ? "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n" : Page();
            await stream.WriteAsync(Encoding.UTF8.GetBytes(answer), patience.Token).ConfigureAwait(false);
            if (found != null) code.TrySetResult(found);
        }
        catch (Exception failure) when (failure is IOException or OperationCanceledException)
        {
            // It has said nothing, or has gone before it was answered.
        }
    }

    static async Task<string> Read(NetworkStream stream, CancellationToken patience)
    {
        byte[] buffer = new byte[LongestRequest];
        int length = 0, more;
        while (length < buffer.Length && (more = await stream.ReadAsync(buffer.AsMemory(length), patience).ConfigureAwait(false)) > 0)
        {
            length += more;
            if (buffer.AsSpan(0, length).EndsWith("\r\n\r\n"u8)) break;
        }
        return Encoding.ASCII.GetString(buffer, 0, length);
    }

    /// <summary>Null if it isn't the answer that is waited for.</summary>
    string? CodeIn(string request)
    {
        if (request.Split(' ', 3) is not ["GET", var target, _] || !target.StartsWith("/?", StringComparison.Ordinal)) return null;
        var values = HttpUtility.ParseQueryString(target[2..]);
        return values["state"] == state ? values["code"] ?? "" : null;
    }

    string Page()
    {
        string html = $$"""
            <!doctype html><html><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Kestro</title><style>
            body { margin: 0; height: 100vh; display: grid; place-items: center; background: linear-gradient(#2a8fc7, #0b2f57); font: 20px/1.5 system-ui, sans-serif; color: #14304f }
            main { margin: 24px; padding: 36px 44px; max-width: 420px; text-align: center; background: #fff8ea; border-radius: 28px; box-shadow: 0 12px 0 #0003 }
            h1 { margin: 0 0 8px; font-size: 32px; line-height: 1.2 } p { margin: 0 }
            </style></head><body><main><h1>{{WebUtility.HtmlEncode(title)}}</h1><p>{{WebUtility.HtmlEncode(message)}}</p></main></body></html>
            """;
        return $"HTTP/1.1 200 OK\r\nContent-Type: text/html; charset=utf-8\r\nContent-Length: {Encoding.UTF8.GetByteCount(html)}\r\nCache-Control: no-store\r\nConnection: close\r\n\r\n{html}";
    }
}
