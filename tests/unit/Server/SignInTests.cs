/*
 * Tries the sign-in through an outside identity service with honest, forged, late and missing
 * tokens. BeginSignIn gives a ticket, IdentityServer makes a token for the ticket's ClientId and
 * Nonce, and CredentialWith joins the two into what AttachIdentity, IsIdentityFree and LogIn take.
 * xUnit makes a new instance for each test, so the server, its clock and the identity service are
 * never shared between tests.
 */
using System.Buffers.Text;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Play;
using Kestro.Server.Content;
using Xunit;

namespace Kestro.Tests.Server;

/// <summary>What others say about who somebody is counts only if they have really said it, to this game, just now, and once.</summary>
public sealed class SignInTests : IDisposable
{
    const AuthThirdParty Kind = AuthThirdParty.Google;

    readonly IdentityServer identity;
    readonly TestServer server;

    public SignInTests()
    {
        // Each needs the other: the service the server's clock, the server the service's address.
        // The lambda reads the field only when it is called, so nothing may ask for the time
        // before the next statement is done.
        identity = new(() => server!.Now);
        server = new(new GameContent
        {
            Catalogue = new Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "",
        }, new IdentityService(Kind, identity.Address, IdentityServer.Client));
    }

    public void Dispose()
    {
        server.Dispose();
        // One test has already disposed of it by then, so a second call must do no harm.
        identity.Dispose();
    }

    /// <summary>
    /// Goes the honest way once. Each call begins a new sign-in, since a credential is worth
    /// nothing after its use.
    /// </summary>
    async Task<string> SignIn(TestPlayer player)
    {
        var ticket = await player.Hosted<IHostedAccounts>().BeginSignIn(Kind);
        return ticket.CredentialWith(identity.Token(ticket.ClientId, ticket.Nonce));
    }

    static async Task Refused(Func<Task> request) =>
        Assert.Equal(ResponseStatusType.Unauthorized, (await Assert.ThrowsAsync<BackendException>(request)).Status);

    [Fact]
    public async Task A_token_leads_to_its_person_and_counts_once()
    {
        var player = await server.Join();
        var other = await server.Join();
        string credential = await SignIn(player);
        // Asking whether an identity is free doesn't use the credential up: the same one is
        // attached next, and only then refused.
        Assert.True(await player.Hosted<IHostedAccounts>().IsIdentityFree(Kind, credential));
        Assert.Equal(["Google"], (await player.Hosted<IHostedAccounts>().AttachIdentity(Kind, credential)).Identities);
        await Refused(() => other.Hosted<IHostedAccounts>().LogIn(Kind, credential));

        // A fresh credential for the same person leads the other player to the first one's
        // account.
        Assert.Equal(player.Id, (await other.Hosted<IHostedAccounts>().LogIn(Kind, await SignIn(other))).PlayerId);
        identity.Person = "harriet";
        Assert.True(await other.Hosted<IHostedAccounts>().IsIdentityFree(Kind, await SignIn(other)));
    }

    [Fact]
    public async Task Whatever_is_wrong_with_a_token_opens_nothing()
    {
        var owner = await server.Join();
        // With the identity attached, a forgery that got through would really open somebody's
        // account.
        await owner.Hosted<IHostedAccounts>().AttachIdentity(Kind, await SignIn(owner));
        var thief = await server.Join();
        var accounts = thief.Hosted<IHostedAccounts>();
        using var otherKey = RSA.Create(2048);
        long now = new DateTimeOffset(server.Now).ToUnixTimeSeconds();

        // Each entry turns a fresh ticket into a credential with something wrong about it; the key
        // only names it when the test fails.
        var forgeries = new Dictionary<string, Func<SignInTicket, string>>
        {
            ["another signature"] = ticket => ticket.CredentialWith(identity.Token(ticket.ClientId, ticket.Nonce, otherKey)),
            ["no signature"] = ticket => ticket.CredentialWith(Unsigned(identity.Token(ticket.ClientId, ticket.Nonce))),
            ["other words under the signature"] = ticket => ticket.CredentialWith(Mixed(identity.Token(ticket.ClientId, ticket.Nonce), identity.Token("another-game", ""))),
            ["for another game"] = ticket => ticket.CredentialWith(identity.Token("another-game", ticket.Nonce)),
            ["for two, and given to the other"] = ticket => Forged(ticket, claims => (claims["aud"], claims["azp"]) = (new[] { ticket.ClientId, "another-game" }, "another-game")),
            ["expired"] = ticket => Forged(ticket, claims => claims["exp"] = now - 600),
            ["from somebody else"] = ticket => Forged(ticket, claims => claims["iss"] = "https://elsewhere.example"),
            ["a stranger's, from his own sign-in"] = ticket => ticket.CredentialWith(identity.Token(ticket.ClientId, "his-nonce")),
            ["without a ticket"] = ticket => identity.Token(ticket.ClientId, ticket.Nonce),
            ["a made-up ticket"] = ticket => new SignInTicket { Secret = "guess" }.CredentialWith(identity.Token(ticket.ClientId, ticket.Nonce)),
            ["no token at all"] = ticket => ticket.CredentialWith("a.b.c"),
        };
        foreach (var (wrong, forge) in forgeries)
        {
            // A new ticket for each forgery, so that none is refused merely because its ticket was
            // spent by the one before.
            string credential = forge(await accounts.BeginSignIn(Kind));
            // Recorded instead of asserted, so that the message can say which forgery failed to be
            // refused; without an exception it reads "let in".
            var refusal = await Record.ExceptionAsync(() => accounts.LogIn(Kind, credential));
            Assert.True(refusal is BackendException { Status: ResponseStatusType.Unauthorized }, $"{wrong}: {refusal?.Message ?? "let in"}");
        }

        // Nothing is wrong with this one but its age: the server's clock moves on an hour between
        // making and using it.
        string late = await SignIn(thief);
        server.Running.Clock.Advance(TimeSpan.FromHours(1));
        await Refused(() => accounts.LogIn(Kind, late));
    }

    /// <summary>
    /// The change to the claims applies to one token only. It is taken back at once, or the honest
    /// tokens of later entries would be spoilt as well.
    /// </summary>
    string Forged(SignInTicket ticket, Action<Dictionary<string, object>> forge)
    {
        identity.Forge = forge;
        string token = identity.Token(ticket.ClientId, ticket.Nonce);
        identity.Forge = _ => { };
        return ticket.CredentialWith(token);
    }

    /// <summary>
    /// Keeps the claims, replaces the header by one that names no algorithm, and leaves the third
    /// part, the signature, empty behind its dot.
    /// </summary>
    static string Unsigned(string token) => $"{Base64Url.EncodeToString(Encoding.ASCII.GetBytes("""{"alg":"none"}"""))}.{token.Split('.')[1]}.";

    /// <summary>
    /// From "a.b.c" and "d.e.f" comes "a.b.f": the signature is genuine, but was made for other
    /// words.
    /// </summary>
    static string Mixed(string words, string signature) => string.Join('.', [.. words.Split('.')[..2], signature.Split('.')[2]]);

    [Fact]
    public async Task Without_an_answer_from_the_service_nobody_is_sent_there()
    {
        var player = await server.Join();
        // Gone before the first sign-in begins, so the server can't have learnt anything from it
        // earlier.
        identity.Dispose();
        var refusal = await Assert.ThrowsAsync<BackendException>(() => player.Hosted<IHostedAccounts>().BeginSignIn(Kind));
        Assert.Equal(ResponseStatusType.Not_Found, refusal.Status);
        Assert.Contains(server.Log, line => line.Contains("can't sign anybody in"));
    }

    /// <summary>Otherwise strangers could besiege that service through this server.</summary>
    [Fact]
    public async Task A_service_that_keeps_silent_is_asked_once_for_all_who_wait()
    {
        // Port 0 lets the system choose a free one, which LocalEndpoint tells only after Start.
        // Connections succeed here, but nobody answers.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        using var unlucky = new TestServer(new GameContent { Catalogue = new Catalogue(), Documents = new Dictionary<string, string>(), Stores = [], TermSheet = "" },
            new IdentityService(Kind, new($"http://{silent.LocalEndpoint}"), IdentityServer.Client));
        var player = await unlucky.Join();
        // ToList starts the 20 requests now; otherwise they would begin only one by one in the
        // loop at the end.
        var waiting = Enumerable.Range(0, 20).Select(_ => player.Hosted<IHostedAccounts>().BeginSignIn(Kind)).ToList();
        using (await silent.AcceptTcpClientAsync(TestContext.Current.CancellationToken))
        {
            // Time for a second connection to arrive, if the server made one; Pending would then
            // be true.
            await Task.Delay(200, TestContext.Current.CancellationToken);
            Assert.False(silent.Pending());
            // Stopped before the accepted connection closes, so that a new attempt can't get
            // through and wait again. Then all 20 must fail.
            silent.Stop();
        }
        foreach (var sent in waiting) await Assert.ThrowsAsync<BackendException>(() => sent);
    }
}
