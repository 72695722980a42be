using System.Buffers.Text;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Web;

namespace Kestro.Play;

/// <summary>
/// A service that knows who somebody is, on this computer: with the addresses, the checks and the signed tokens of a real one, so that the whole way through a
/// browser can be tried. Whoever comes is signed in at once as <see cref="Person"/>.
/// </summary>
public sealed class IdentityServer : IDisposable
{
    public const string Client = "kestro-desktop";
    const string KeyName = "one";

    readonly HttpListener listener = new();
    readonly RSA key = RSA.Create(2048);
    readonly Dictionary<string, Dictionary<string, string?>> codes = [];
    readonly Func<DateTime> time;

    /// <param name="time">UTC, as the game's backend has it</param>
    public IdentityServer(Func<DateTime> time)
    {
        this.time = time;
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            Address = new($"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}");
        }
        listener.Prefixes.Add(Address.AbsoluteUri);
        listener.Start();
        _ = Listen();
    }

    public Uri Address { get; }

    public string Person { get; set; } = "marlow";

    /// <summary>How many tokens games have fetched here.</summary>
    public int Fetched { get; private set; }

    /// <summary>Makes something wrong with the next tokens.</summary>
    public Action<Dictionary<string, object>> Forge { get; set; } = _ => { };

    /// <summary>What a browser does with the page that the game has opened: it ends at the game again. Answers what the player then reads.</summary>
    public static string Visit(Uri page)
    {
        using var browser = new HttpClient();
        using var answer = browser.Send(new HttpRequestMessage(HttpMethod.Get, page));
        using var reader = new StreamReader(answer.Content.ReadAsStream());
        return reader.ReadToEnd();
    }

    /// <summary>A token as this service gives it, signed with its own key or with another one of the same name.</summary>
    public string Token(string client, string? nonce, RSA? other = null)
    {
        long now = new DateTimeOffset(time(), TimeSpan.Zero).ToUnixTimeSeconds();
        var claims = new Dictionary<string, object>
        {
            ["iss"] = Address.AbsoluteUri.TrimEnd('/'), ["sub"] = Person, ["aud"] = client, ["iat"] = now, ["exp"] = now + 600, ["nonce"] = nonce ?? "",
        };
        Forge(claims);
        string text = $"{Encode(new { alg = "RS256", kid = KeyName })}.{Encode(claims)}";
        return $"{text}.{Base64Url.EncodeToString((other ?? key).SignData(Encoding.ASCII.GetBytes(text), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1))}";
    }

    public void Dispose()
    {
        listener.Close();
        key.Dispose();
    }

    static string Encode(object value) => Base64Url.EncodeToString(JsonSerializer.SerializeToUtf8Bytes(value));

    async Task Listen()
    {
        try
        {
            while (true) Answer(await listener.GetContextAsync().ConfigureAwait(false));
        }
        catch (Exception failure) when (failure is HttpListenerException or ObjectDisposedException)
        {
            // Closed.
        }
    }

    void Answer(HttpListenerContext context)
    {
        var (request, response) = (context.Request, context.Response);
        string root = Address.AbsoluteUri.TrimEnd('/');
        object? answer = request.Url!.AbsolutePath switch
        {
            "/.well-known/openid-configuration" => new { issuer = root, authorization_endpoint = $"{root}/authorize", token_endpoint = $"{root}/token", jwks_uri = $"{root}/keys" },
            "/keys" => Keys(),
            "/authorize" => SignIn(request, response),
            "/token" => Redeem(request),
            _ => null,
        };
        if (answer == null) response.StatusCode = 400;
        using (response) if (response.StatusCode == 200) response.OutputStream.Write(JsonSerializer.SerializeToUtf8Bytes(answer));
    }

    object Keys()
    {
        var open = key.ExportParameters(includePrivateParameters: false);
        return new { keys = new[] { new { kty = "RSA", use = "sig", kid = KeyName, n = Base64Url.EncodeToString(open.Modulus), e = Base64Url.EncodeToString(open.Exponent) } } };
    }

    /// <summary>Only for this game, only back to this computer, and only with a proof that nobody on the way can know.</summary>
    object? SignIn(HttpListenerRequest request, HttpListenerResponse response)
    {
        var asked = request.QueryString.AllKeys.ToDictionary(name => name!, name => request.QueryString[name]);
        bool isGood = asked["client_id"] == Client && asked["response_type"] == "code" && asked["scope"] == "openid" && asked["code_challenge_method"] == "S256"
            && new Uri(asked["redirect_uri"]!) is { Scheme: "http", Host: "127.0.0.1" };
        if (!isGood) return null;
        string code = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        codes[code] = asked;
        response.Redirect($"{asked["redirect_uri"]}?code={code}&state={Uri.EscapeDataString(asked["state"]!)}");
        return "";
    }

    object? Redeem(HttpListenerRequest request)
    {
        using var reader = new StreamReader(request.InputStream);
        var form = HttpUtility.ParseQueryString(reader.ReadToEnd());
        if (!codes.Remove(form["code"] ?? "", out var asked)) return null;
        bool isGood = form["grant_type"] == "authorization_code" && form["redirect_uri"] == asked["redirect_uri"] && form["client_id"] == Client
            && Base64Url.EncodeToString(SHA256.HashData(Encoding.ASCII.GetBytes(form["code_verifier"] ?? ""))) == asked["code_challenge"];
        Fetched++;
        return isGood ? new { id_token = Token(Client, asked["nonce"]), token_type = "Bearer" } : null;
    }
}
