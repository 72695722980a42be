using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Account;

/// <summary>
/// Signs in with a service of others. The player does that in his own browser, so the game never sees a password; the browser comes back to this computer with
/// a code, which only the game that has asked for it can change for a token. Whether the token is good is the backend's decision.
/// </summary>
public sealed class BrowserLoginProvider(IdentityService service, LiveOpsContext context, GameLoop game, ILocalizationService texts, BrowserLoginViewController waiting)
    : ISocialLoginProvider
{
    const int SecretBytes = 32, LongestAnswer = 100_000;
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);
    static readonly JsonSerializerOptions Form = new() { PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower };

    bool isAsking;

    public AuthThirdParty AuthThirdParty => service.Kind;

    public async Task<string> Login()
    {
        if (isAsking) throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted) { IsWanted = true };
        isAsking = true;
        try
        {
            return await Ask(await context.Accounts.BeginSignIn(service.Kind));
        }
        finally
        {
            isAsking = false;
        }
    }

    /// <summary>Nothing is asked in the browser behind the player's back.</summary>
    public Task<AutoLoginStatus> AutoLogin() => Task.FromResult(AutoLoginStatus.NoAutoLogin);

    public Task<string> GetAuthCode() => Task.FromResult("");

    async Task<string> Ask(SignInTicket ticket)
    {
        await RequireHonest(ticket);
        string state = NewSecret(), verifier = NewSecret();
        using var back = new BrowserAnswer(state, texts.GetTranslation("SL_BROWSER_DONE_TITLE"), texts.GetTranslation("SL_BROWSER_DONE_MESSAGE"));
        string page = ticket.AuthorizationAddress + (ticket.AuthorizationAddress.Contains('?') ? '&' : '?') + Query(new()
        {
            ["response_type"] = "code", ["scope"] = "openid", ["client_id"] = ticket.ClientId, ["redirect_uri"] = back.Address, ["state"] = state, ["nonce"] = ticket.Nonce,
            ["code_challenge"] = Base64Url.EncodeToString(SHA256.HashData(Encoding.ASCII.GetBytes(verifier))), ["code_challenge_method"] = "S256",
        });
        if (!game.Platform.OpenAddress(page)) throw new SocialLoginException(SocialLoginErrorType.NotInitialized);
        await waiting.WaitFor(back.Code, () => game.Platform.OpenAddress(page));
        string code = await back.Code;
        return code != "" ? ticket.CredentialWith(await GetToken(ticket, code, verifier, back.Address)) : throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted);
    }

    /// <summary>
    /// The backend may be anybody's. If it could say where the player signs in and for which program, it would get the rights that he gives to another one.
    /// </summary>
    async Task RequireHonest(SignInTicket ticket)
    {
        var own = await Send(web => web.GetAsync($"{service.Address.AbsoluteUri.TrimEnd('/')}/.well-known/openid-configuration"));
        if ((ticket.ClientId, ticket.AuthorizationAddress, ticket.TokenAddress) != (service.ClientId, own.AuthorizationEndpoint, own.TokenEndpoint))
            throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted);
    }

    static async Task<string> GetToken(SignInTicket ticket, string code, string verifier, string address)
    {
        using var form = new FormUrlEncodedContent(new Dictionary<string, string>
        {
            ["grant_type"] = "authorization_code", ["code"] = code, ["redirect_uri"] = address, ["client_id"] = ticket.ClientId, ["code_verifier"] = verifier,
        });
        return (await Send(web => web.PostAsync(ticket.TokenAddress, form))).IdToken ?? throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted);
    }

    /// <summary>Asks the service itself.</summary>
    static async Task<Answer> Send(Func<HttpClient, Task<HttpResponseMessage>> request)
    {
        using var web = new HttpClient { Timeout = Patience, MaxResponseContentBufferSize = LongestAnswer };
        try
        {
            using var answer = await request(web);
            answer.EnsureSuccessStatusCode();
            return JsonSerializer.Deserialize<Answer>(await answer.Content.ReadAsStringAsync(), Form) ?? new();
        }
        catch (Exception failure) when (failure is HttpRequestException or TaskCanceledException or JsonException or InvalidOperationException)
        {
            throw new SocialLoginException(SocialLoginErrorType.LoginNotCompleted);
        }
    }

    /// <summary>What the game reads of a description and of a token's answer.</summary>
    sealed record Answer(string? AuthorizationEndpoint = null, string? TokenEndpoint = null, string? IdToken = null);

    static string NewSecret() => Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(SecretBytes));

    static string Query(Dictionary<string, string> values) => string.Join('&', values.Select(pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value)}"));
}
