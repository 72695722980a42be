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
        bool isTooLong = request.Content?.Headers.ContentLength > ServerRequest.LongestBody;
        byte[] body = request.Content == null || isTooLong ? [] : await request.Content.ReadAsByteArrayAsync(cancellation).ConfigureAwait(false);
        var answer = await server.Answer(new ServerRequest(request.Method.Method, request.RequestUri!.Authority, request.RequestUri.AbsolutePath, body)
        {
            IsTooLong = isTooLong,
            Token = request.Headers.Authorization is { Scheme: BackendWire.TokenScheme } authorization ? authorization.Parameter : null,
            Id = request.Headers.TryGetValues(BackendWire.RequestIdHeader, out var ids) ? ids.First() : null,
            IsAnswerOnly = request.Headers.Contains(BackendWire.AnswerOnlyHeader),
            FormerAccount = request.Headers.TryGetValues(BackendWire.FormerAccountHeader, out var tokens) ? tokens.First() : null,
        }).WaitAsync(cancellation).ConfigureAwait(false) ?? throw new HttpRequestException(HttpRequestError.ConnectionError, "The server can't be reached.");

        var response = new HttpResponseMessage((HttpStatusCode)answer.Status) { RequestMessage = request, Content = new ByteArrayContent(answer.Body) };
        response.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json", "utf-8");
        if (answer.Change is { } change) response.Headers.Add(BackendWire.ChangeHeader, change.ToString(CultureInfo.InvariantCulture));
        return response;
    }
}
