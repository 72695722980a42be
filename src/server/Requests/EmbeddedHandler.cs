/*
 * Turns each outgoing message into a ServerRequest, awaits the server's Answer and builds the
 * response from the ServerAnswer. Refusals come back as ordinary responses with their status; only
 * a null answer becomes an exception. The handler keeps no state between requests besides the
 * server.
 */
using System.Globalization;
using System.Net;
using System.Net.Http.Headers;
using Kestro.Core;

namespace Kestro.Server.Requests;

/// <summary>Carries the requests of an HttpClient into a server of the same process, and fails as a lost connection fails.</summary>
sealed class EmbeddedHandler(BackendServer server) : HttpMessageHandler
{
    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        // An unknown length compares as false, so such a body is read whole. A null body makes
        // ServerRequest.Of set IsTooLong, while a request without content gets an empty one.
        bool isTooLong = request.Content?.Headers.ContentLength > ServerRequest.LongestBody;
        byte[]? body = isTooLong ? null : request.Content == null ? [] : await request.Content.ReadAsByteArrayAsync(cancellation).ConfigureAwait(false);
        var (address, headers) = (request.RequestUri!, request.Headers);
        var asked = ServerRequest.Of(request.Method.Method, address.Authority, address.AbsolutePath, address.Query, body,
            name => headers.TryGetValues(name, out var values) ? values.First() : null);
        // Cancelling ends only this wait: Answer isn't given the token, so the request may still
        // be carried out.
        var answer = await server.Answer(asked).WaitAsync(cancellation).ConfigureAwait(false)
            ?? throw new HttpRequestException(HttpRequestError.ConnectionError, "The server can't be reached.");

        var response = new HttpResponseMessage((HttpStatusCode)answer.Status) { RequestMessage = request, Content = new ByteArrayContent(answer.Body) };
        response.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json", "utf-8");
        // Left out when null, so a caller must expect answers without this header.
        if (answer.Change is { } change) response.Headers.Add(BackendWire.ChangeHeader, change.ToString(CultureInfo.InvariantCulture));
        if (answer.FormerChange is { } former) response.Headers.Add(BackendWire.FormerChangeHeader, former.ToString(CultureInfo.InvariantCulture));
        return response;
    }
}
