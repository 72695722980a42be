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
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10), KeysStay = TimeSpan.FromMinutes(1), TicketsLast = TimeSpan.FromMinutes(15);

    readonly HttpClient web = new() { Timeout = Patience, MaxResponseContentBufferSize = LongestDescription };
    readonly ConcurrentDictionary<AuthThirdParty, (Issuer Issuer, long Since)> issuers = [];

    /// <summary>Those that wait for their token, by its nonce. They are lost with the server: who was just signing in does it again.</summary>
    readonly Dictionary<string, (AuthThirdParty Kind, DateTime End)> tickets = [];

    /// <summary>Reads where the services are and what they sign with, which changes from time to time. One that doesn't answer has no way to it.</summary>
    public Task MeetServices() => Task.WhenAll(services.Select(Meet));

    /// <summary>Null if nobody answers for that kind.</summary>
    public SignInTicket? Begin(AuthThirdParty kind, DateTime now)
    {
        if (!issuers.TryGetValue(kind, out var known)) return null;
        foreach (string old in tickets.Where(ticket => ticket.Value.End < now).Select(ticket => ticket.Key).ToList()) tickets.Remove(old);
        string secret = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(SecretBytes)), nonce = HashOf(secret);
        tickets[nonce] = (kind, now + TicketsLast);
        var issuer = known.Issuer;
        return new() { Secret = secret, Nonce = nonce, ClientId = issuer.ClientId, AuthorizationAddress = issuer.AuthorizationAddress, TokenAddress = issuer.TokenAddress };
    }

    /// <summary>Whom a credential belongs to; null if it isn't good.</summary>
    public string? SubjectOf(AuthThirdParty kind, string credential, bool isUse, DateTime now)
    {
        if (!services.Any(service => service.Kind == kind)) return credential == "" ? null : HashOf(credential);
        if (credential.Split(' ') is not [var secret, var token] || !issuers.TryGetValue(kind, out var known)) return null;
        string nonce = HashOf(secret);
        if (!tickets.TryGetValue(nonce, out var ticket) || ticket.Kind != kind || ticket.End < now) return null;
        if (known.Issuer.SubjectOf(token, nonce, now) is not { } subject) return null;
        if (isUse) tickets.Remove(nonce);
        return subject;
    }

    public void Dispose() => web.Dispose();

    static string HashOf(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    async Task Meet(IdentityService service)
    {
        if (issuers.TryGetValue(service.Kind, out var known) && Stopwatch.GetElapsedTime(known.Since) < KeysStay) return;
        try
        {
            issuers[service.Kind] = (await Issuer.Read(service, web).ConfigureAwait(false), Stopwatch.GetTimestamp());
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException or JsonException or InvalidDataException)
        {
            log($"[Server] {service.Address} can't sign anybody in: {failure.Message}");
            issuers.TryRemove(service.Kind, out _);
        }
    }
}
