/*
 * Reads what an OpenID Connect service publishes about itself and then checks the ID tokens that
 * it signs. Read is the only way to an instance: it fetches the description, checks it, and
 * fetches the keys from the address found there. SubjectOf then works without the network on those
 * keys, which stay as they were read, so keys changed by the service need a new instance.
 */
using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Kestro.Core;

namespace Kestro.Server.Identities;

/// <summary>A service that signs tokens about people, as it describes itself.</summary>
sealed class Issuer
{
    /// <summary>
    /// Tolerated on both ends: a token that expires at 12:00 is good until just before 12:02, and
    /// one that starts at 12:00 is good from just after 11:58.
    /// </summary>
    static readonly TimeSpan ClocksDiffer = TimeSpan.FromMinutes(2);
    /// <summary>
    /// Maps AuthorizationEndpoint to authorization_endpoint and so on. A missing or null value for
    /// a parameter that is neither optional nor nullable becomes a JsonException, so the records
    /// below need no checks of their own.
    /// </summary>
    static readonly JsonSerializerOptions Form = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower, RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true,
    };

    readonly string name;
    readonly IReadOnlyList<SigningKey> keys;

    Issuer(string clientId, Description description, IReadOnlyList<SigningKey> keys)
    {
        name = description.Issuer;
        ClientId = clientId;
        AuthorizationAddress = description.AuthorizationEndpoint;
        TokenAddress = description.TokenEndpoint;
        this.keys = keys;
    }

    public string ClientId { get; }
    public string AuthorizationAddress { get; }
    public string TokenAddress { get; }

    public static async Task<Issuer> Read(IdentityService service, HttpClient web)
    {
        string address = service.Address.AbsoluteUri.TrimEnd('/');
        var description = await Get<Description>(address + "/.well-known/openid-configuration").ConfigureAwait(false);
        // A slash at the end makes no difference here, but the name is kept as the service writes
        // it, since the iss claim is compared exactly.
        if (description.Issuer.TrimEnd('/') != address) throw new InvalidDataException($"It calls itself {description.Issuer}");
        // This has to come before the keys are fetched, because JwksUri is itself one of the
        // addresses checked.
        foreach (string place in (string[])[description.AuthorizationEndpoint, description.TokenEndpoint, description.JwksUri])
            if (!Uri.TryCreate(place, UriKind.Absolute, out var uri) || !IdentityService.IsSafe(uri)) throw new InvalidDataException($"{place} isn't a safe address");
        return new(service.ClientId, description, (await Get<KeySet>(description.JwksUri).ConfigureAwait(false)).Keys);

        async Task<T> Get<T>(string place) => JsonSerializer.Deserialize<T>(await web.GetStringAsync(place).ConfigureAwait(false), Form)
            ?? throw new InvalidDataException($"{place} is empty");
    }

    /// <summary>Whom a token is about; null unless it is signed by this service, for this game, in answer to this nonce, and still good.</summary>
    public string? SubjectOf(string token, string nonce, DateTime now)
    {
        if (token.Split('.') is not [var head, var body, var signature]) return null;
        try
        {
            var header = Decode<Header>(head);
            // The signature covers the encoded text with its dot, not the decoded JSON.
            byte[] text = Encoding.ASCII.GetBytes($"{head}.{body}"), signed = Base64Url.DecodeFromChars(signature);
            // The crit header lists extensions that a reader must understand; none are handled
            // here, so its presence refuses the token.
            if (header.Crit != null || !keys.Any(key => key.HasSigned(header, text, signed))) return null;
            // The claims are read only once the signature has held.
            var claims = Decode<Claims>(body);
            bool isGood = claims.Iss == name && claims.IsFor(ClientId) && claims.Nonce == nonce && claims.Sub != ""
                && now < At(claims.Exp) + ClocksDiffer && (claims.Nbf is not { } start || now > At(start) - ClocksDiffer);
            // The issuer's name goes in front because a subject is unique only within its service:
            // "42" from two services gives two identities.
            return isGood ? $"{name} {claims.Sub}" : null;
        }
        catch (Exception failure) when (failure is FormatException or JsonException or CryptographicException or ArgumentException or InvalidOperationException)
        {
            // Ends here: broken Base64 or JSON, key data that can't be imported, a time out of
            // range, or an audience entry that isn't a string.
            return null;
        }
    }

    static DateTime At(double seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    /// <summary>
    /// The JSON literal null deserializes to null and is treated as malformed.
    /// </summary>
    static T Decode<T>(string part) => JsonSerializer.Deserialize<T>(Base64Url.DecodeFromChars(part), Form) ?? throw new FormatException();

    sealed record Description(string Issuer, string AuthorizationEndpoint, string TokenEndpoint, string JwksUri);

    sealed record KeySet(List<SigningKey> Keys);

    sealed record Header(string Alg, string? Kid = null, JsonElement? Crit = null);

    /// <summary>
    /// Aud may be a string or an array, hence the raw element. For client "a", the audience ["a"]
    /// passes without Azp, but ["a", "b"] needs Azp to be "a".
    /// </summary>
    sealed record Claims(string Iss, string Sub, JsonElement Aud, double Exp, double? Nbf = null, string? Nonce = null, string? Azp = null)
    {
        /// <summary>A token for several has to name the one that it was given to.</summary>
        public bool IsFor(string client) => Aud.ValueKind == JsonValueKind.Array
            ? Aud.EnumerateArray().Any(one => one.ValueEquals(client)) && (Azp == client || Azp == null && Aud.GetArrayLength() == 1)
            : Aud.ValueKind == JsonValueKind.String && Aud.ValueEquals(client) && (Azp ?? client) == client;
    }

    /// <summary>The public half of a key. Keys of forms that aren't known here have signed nothing.</summary>
    sealed record SigningKey(string Kty, string? Kid = null, string? Use = null, string? N = null, string? E = null, string? Crv = null, string? X = null, string? Y = null)
    {
        public bool HasSigned(Header header, byte[] text, byte[] signature)
        {
            // A header without a key id lets each key be tried, and a key without a stated use
            // counts as one for signing.
            if (header.Kid != null && Kid != header.Kid || (Use ?? "sig") != "sig") return false;
            // The algorithm named by the token must fit the type of the key, so a token can't
            // choose how a key is used; "none" falls to the default.
            switch (header.Alg, Kty, Crv)
            {
                case ("RS256", "RSA", _):
                    using (var rsa = RSA.Create(new RSAParameters { Modulus = Base64Url.DecodeFromChars(N), Exponent = Base64Url.DecodeFromChars(E) }))
                        return rsa.VerifyData(text, signature, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
                case ("ES256", "EC", "P-256"):
                    // VerifyData expects the two halves of the signature simply joined, 64 bytes
                    // for this curve, which is also the form that ES256 tokens carry.
                    var point = new ECPoint { X = Base64Url.DecodeFromChars(X), Y = Base64Url.DecodeFromChars(Y) };
                    using (var curve = ECDsa.Create(new ECParameters { Curve = ECCurve.NamedCurves.nistP256, Q = point }))
                        return curve.VerifyData(text, signature, HashAlgorithmName.SHA256);
                default:
                    return false;
            }
        }
    }
}
