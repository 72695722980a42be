using System.Globalization;
using System.Net;
using Kestro.Core;

namespace Kestro.Server.Requests;

/// <summary>Serves the same requests over HTTP, to this machine only.</summary>
sealed class LoopbackListener : IDisposable
{
    readonly BackendServer server;
    readonly HttpListener listener = new();

    public LoopbackListener(BackendServer server, int port)
    {
        this.server = server;
        listener.Prefixes.Add($"http://127.0.0.1:{port}/");
        listener.Start();
        Task.Run(Listen);
    }

    public void Dispose() => listener.Close();

    async Task Listen()
    {
        while (listener.IsListening)
        {
            try
            {
                _ = Serve(await listener.GetContextAsync());
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                // Closed, or a caller who left before saying anything.
            }
        }
    }

    /// <summary>Null if it is too long; who doesn't say how long it is gets only so far.</summary>
    static async Task<byte[]?> Read(HttpListenerRequest request)
    {
        if (request.ContentLength64 > ServerRequest.LongestBody) return null;
        var body = new MemoryStream();
        byte[] part = new byte[16 * 1024];
        int length;
        while (body.Length <= ServerRequest.LongestBody && (length = await request.InputStream.ReadAsync(part)) > 0) body.Write(part, 0, length);
        return body.Length > ServerRequest.LongestBody ? null : body.ToArray();
    }

    async Task Serve(HttpListenerContext context)
    {
        var (request, response) = (context.Request, context.Response);
        try
        {
            var answer = await server.Answer(ServerRequest.Of(request.HttpMethod, request.UserHostName, request.Url!.AbsolutePath, await Read(request), name => request.Headers[name]))
                ?? ServerAnswer.None;
            response.StatusCode = answer.Status;
            response.ContentType = "application/json; charset=utf-8";
            if (answer.Change is { } change) response.Headers[BackendWire.ChangeHeader] = change.ToString(CultureInfo.InvariantCulture);
            response.ContentLength64 = answer.Body.Length;
            await response.OutputStream.WriteAsync(answer.Body);
            response.Close();
        }
        catch (Exception e) when (e is HttpListenerException or IOException or ObjectDisposedException)
        {
            // The caller has gone; it asks again with the same request id if it still wants to know.
        }
    }
}
