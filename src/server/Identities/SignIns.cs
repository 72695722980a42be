using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Kestro.Core;

namespace Kestro.Server.Identities;

/// <summary>
/// Who somebody is outside of the game. Services of others say it with a signed token. That counts once, and only together with the secret of the ticket that
/// it was asked for with: who gets hold of a stranger's token, or of an old one, has nothing.
/// </summary>
sealed class SignIns(IReadOnlyList<IdentityService> services, Action<string> log) : IDisposable
{
    const int SecretBytes = 32, LongestDescription = 1_000_000;
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10), KeysStay = TimeSpan.FromMinutes(1);

    readonly HttpClient web = new() { Timeout = Patience, MaxResponseContentBufferSize = LongestDescription };
    readonly ConcurrentDictionary<AuthThirdParty, (Issuer Issuer, long Since)> issuers = [];

    /// <summary>Those under way. One serves all who wait for it: strangers can't make this server besiege another.</summary>
    readonly ConcurrentDictionary<AuthThirdParty, Lazy<Task>> visits = [];

    /// <summary>Reads where the services are and what they sign with, which changes from time to time. One that doesn't answer has no way to it.</summary>
    /// <param name="isBegin">of a sign-in; its end makes do with what is known</param>
    public Task MeetServices(bool isBegin) => Task.WhenAll(services.Select(service => Meet(service, isBegin)));

    /// <summary>Null if nobody answers for that kind.</summary>
    public SignInTicket? Begin(AuthThirdParty kind)
    {
        if (!issuers.TryGetValue(kind, out var known)) return null;
        string secret = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(SecretBytes));
        var issuer = known.Issuer;
        return new()
        {
            Secret = secret, Nonce = HashOf(secret), ClientId = issuer.ClientId, AuthorizationAddress = issuer.AuthorizationAddress, TokenAddress = issuer.TokenAddress,
        };
    }

    /// <summary>Whom a credential belongs to; null if it isn't good.</summary>
    /// <param name="hasTicket">whether the ticket with this nonce is still good</param>
    public string? SubjectOf(AuthThirdParty kind, string credential, Func<string, bool> hasTicket, DateTime now)
    {
        if (!services.Any(service => service.Kind == kind)) return credential == "" || !Enum.IsDefined(kind) ? null : HashOf(credential);
        if (credential.Split(' ') is not [var secret, var token] || !issuers.TryGetValue(kind, out var known)) return null;
        string nonce = HashOf(secret);
        return hasTicket(nonce) ? known.Issuer.SubjectOf(token, nonce, now) : null;
    }

    public void Dispose() => web.Dispose();

    static string HashOf(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    async Task Meet(IdentityService service, bool isBegin)
    {
        if (issuers.TryGetValue(service.Kind, out var known) && (!isBegin || Stopwatch.GetElapsedTime(known.Since) < KeysStay)) return;
        await visits.GetOrAdd(service.Kind, _ => new(() => Visit(service))).Value.ConfigureAwait(false);
    }

    async Task Visit(IdentityService service)
    {
        try
        {
            issuers[service.Kind] = (await Issuer.Read(service, web).ConfigureAwait(false), Stopwatch.GetTimestamp());
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException or JsonException or InvalidDataException)
        {
            log($"[Server] {service.Address} can't sign anybody in: {failure.Message}");
            issuers.TryRemove(service.Kind, out _);
        }
        finally
        {
            visits.TryRemove(service.Kind, out _);
        }
    }
}
