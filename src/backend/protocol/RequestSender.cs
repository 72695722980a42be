using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using Kestro.Core;

namespace Kestro.Backend.Protocol;

/// <summary>
/// Sends requests over HTTP in the name of one account. What goes wrong is a <see cref="BackendException"/> when the backend refuses,
/// a <see cref="NoConnectionException"/> when it doesn't answer, and another <see cref="HttpRequestException"/> when something in between does.
/// </summary>
sealed record RequestSender(HttpClient Http, BackendSettings Settings, string? Token, Action<long, long> OnChangeNumber) : IRequestSender
{
    /// <summary>Set: all that is sent counts as one request, however often it is sent.</summary>
    public string? RequestId { get; init; }

    /// <summary>Only tells what the request was answered when it was carried out.</summary>
    public bool IsAnswerOnly { get; init; }

    /// <summary>Proves that another account is the player's, too.</summary>
    public string? FormerToken { get; init; }

    public static string NewRequestId() => Guid.NewGuid().ToString("N");

    public async Task<T> Send<T>(string service, string route, IReadOnlyList<KeyValuePair<string, object?>> arguments) =>
        Read<T>(await Ask(service, route, BackendWire.Body(arguments)));

    /// <summary>The answer as it comes.</summary>
    public async Task<string> Ask(string service, string route, string body)
    {
        var address = new Uri(Settings.Address, BackendWire.Path(Settings.CustomerId, Settings.RealmId, service, route));
        using var request = new HttpRequestMessage(HttpMethod.Post, address)
        {
            Content = new StringContent(body, Encoding.UTF8, "application/json"),
        };
        request.Headers.Add(BackendWire.RequestIdHeader, RequestId ?? NewRequestId());
        if (Token != null) request.Headers.Authorization = new AuthenticationHeaderValue(BackendWire.TokenScheme, Token);
        if (IsAnswerOnly) request.Headers.Add(BackendWire.AnswerOnlyHeader, "1");
        if (FormerToken != null) request.Headers.Add(BackendWire.FormerAccountHeader, FormerToken);

        using var response = await SendPatiently(request);
        if (NumberIn(response, BackendWire.ChangeHeader) is { } number) OnChangeNumber(NumberIn(response, BackendWire.FormerChangeHeader) ?? 0, number);
        string answer = await response.Content.ReadAsStringAsync();
        return response.IsSuccessStatusCode ? answer : throw Failure(response, answer);
    }

    static long? NumberIn(HttpResponseMessage response, string header) =>
        response.Headers.TryGetValues(header, out var numbers) && long.TryParse(numbers.First(), out long number) ? number : null;

    async Task<HttpResponseMessage> SendPatiently(HttpRequestMessage request)
    {
        using var patience = new CancellationTokenSource(Settings.Patience);
        try
        {
            return await Http.SendAsync(request, patience.Token);
        }
        catch (OperationCanceledException silence) when (patience.IsCancellationRequested)
        {
            throw new NoConnectionException(silence);
        }
        catch (Exception failure) when (failure is HttpRequestException or SocketException) // the latter from a server that dies while it is greeted
        {
            throw new NoConnectionException(failure);
        }
    }

    /// <summary>
    /// A text may come without quotes. An <see cref="object"/> stands for a result that nobody reads, which may be empty; any other answer that says nothing
    /// is a failure, whoever gave it.
    /// </summary>
    public static T Read<T>(string body)
    {
        if (typeof(T) == typeof(object)) return default!;
        if (typeof(T) == typeof(string) && !body.StartsWith('"')) return (T)(object)body;
        var answer = JsonSerializer.Deserialize<JsonElement>(body);
        if (SaysNothing(answer, typeof(T))) throw new HttpRequestException("The backend's answer says nothing.");
        return answer.Deserialize<T>(WireJson.Options)!;
    }

    static bool SaysNothing(JsonElement answer, Type type)
    {
        if (type == typeof(object)) return false;
        if (answer.ValueKind == JsonValueKind.Null) return true;
        if (answer.ValueKind != JsonValueKind.Object) return false;
        if (!type.IsGenericType || type.GetGenericTypeDefinition() != typeof(BackendResponse<>)) return !answer.EnumerateObject().Any() && type.GetFields().Length > 0;
        bool isRefusal = answer.TryGetProperty(nameof(BackendResponse<object>.StatusCode), out var status) && status.ToString() != $"{(int)ResponseStatusType.Success}";
        var inner = type.GetGenericArguments()[0];
        return !isRefusal && inner != typeof(object) && (!answer.TryGetProperty(nameof(BackendResponse<object>.Result), out var result) || SaysNothing(result, inner));
    }

    public static Exception Failure(HttpResponseMessage response, string body)
    {
        try
        {
            var refusal = WireJson.Read<Refusal>(body);
            if (refusal.StatusCode != default) return new BackendException(refusal.ExceptionMsg, refusal.StatusCode);
        }
        catch (JsonException)
        {
            // Not the backend's words: a page of a proxy, for instance.
        }
        return new HttpRequestException($"The backend answered {(int)response.StatusCode} {response.ReasonPhrase}.", null, response.StatusCode);
    }
}
