using System.Text;
using System.Text.Json;

namespace Kestro.Core;

/// <summary>
/// How a request to the backend looks: POST to <see cref="Path"/> with one JSON object, a member for each argument under its exact name.
/// <para>
/// The answer's body is the result as JSON. A refusal of a route whose answer is a <see cref="BackendResponse{T}"/> is such a response, with HTTP 200;
/// any other refusal is an HTTP status of 400 or more with a <see cref="Refusal"/> as body.
/// </para>
/// </summary>
public static class BackendWire
{
    /// <summary>"Authorization: Bearer TOKEN" says who is calling.</summary>
    public const string TokenScheme = "Bearer";

    /// <summary>
    /// One id for all attempts of one request: an attempt whose effect is already stored is answered with the stored answer.
    /// At most 64 characters; every request that changes something carries one.
    /// </summary>
    public const string RequestIdHeader = "X-Request-Id";

    /// <summary>With it a request is never carried out: it gets the answer that it had when it was, or is refused with <see cref="ResponseStatusType.Not_Found"/>.</summary>
    public const string AnswerOnlyHeader = "X-Answer-Only";

    /// <summary>
    /// The number of the caller's latest change of items or balances, on every answer to a signed-in caller.
    /// A higher one than last seen means: read <see cref="IHostedInventory.GetChanges"/>. Changes made elsewhere show by calling that now and then.
    /// </summary>
    public const string ChangeHeader = "X-Change-Number";

    /// <summary>The same number as it was before the request: if it is higher than last seen, another computer of the caller has changed something.</summary>
    public const string FormerChangeHeader = "X-Former-Change-Number";

    /// <summary>The token of another account of the same person: whatever moves between two accounts needs the proof that both are his.</summary>
    public const string FormerAccountHeader = "X-Former-Account";

    /// <summary>What a request of an administrator is about: "CUSTOMER" or "CUSTOMER.REALM".</summary>
    public const string ScopeHeader = "X-DE-SCOPE";

    /// <summary>The customer and realm of the server inside the game.</summary>
    public const string LocalCustomer = "kestro", LocalRealm = "local";

    /// <summary>Before the name of one of the game's own microservices, as in "micro_PlayerMicroService".</summary>
    public const string Microservice = "micro_";

    /// <summary>Before the name of a service that the platform hosts, as in "hosted_Inventory".</summary>
    public const string Hosted = "hosted_";

    /// <summary>Whether a route only tells how things are, by its name: whoever asks it changes nothing.</summary>
    public static bool IsLook(string route) => route.StartsWith("Get", StringComparison.Ordinal);

    public static string Path(string customerId, string realmId, string service, string route) => $"/basic/{customerId}.{realmId}.{service}/{route}";

    /// <summary>The body: one member for each argument, in their order.</summary>
    public static string Body(IEnumerable<KeyValuePair<string, object?>> arguments)
    {
        var buffer = new MemoryStream();
        using (var writer = new Utf8JsonWriter(buffer, new JsonWriterOptions { Encoder = WireJson.Options.Encoder }))
        {
            writer.WriteStartObject();
            foreach (var (name, value) in arguments)
            {
                writer.WritePropertyName(name);
                JsonSerializer.Serialize(writer, value, value?.GetType() ?? typeof(object), WireJson.Options);
            }
            writer.WriteEndObject();
        }
        return Encoding.UTF8.GetString(buffer.ToArray());
    }
}

/// <summary>Why a request was refused.</summary>
public sealed class Refusal
{
    public ResponseStatusType StatusCode;
    public string ExceptionMsg = "";
}
