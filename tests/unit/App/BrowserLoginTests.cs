/*
 * Checks that signing in through the browser is refused when the backend's ticket differs from the
 * service that the game itself has been set up with. Each case takes a correct ticket and
 * falsifies one field.
 */
using Kestro.Core;
using Kestro.Play;
using Kestro.Runtime.Account;
using Kestro.Runtime.Services;
using Kestro.Tests.Backend;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.App;

public sealed class BrowserLoginTests : GameTest
{
    [Theory]
    [InlineData("ClientId", "another-program"), InlineData("AuthorizationAddress", "https://elsewhere/authorize"), InlineData("TokenAddress", "https://elsewhere/token")]
    public void A_backend_that_lies_about_the_service_signs_nobody_in(string what, string lie)
    {
        using var service = new IdentityServer(() => DateTime.UtcNow);
        using var backend = TestGame.Start();
        var ticket = new SignInTicket { ClientId = IdentityServer.Client, AuthorizationAddress = $"{service.Address}authorize", TokenAddress = $"{service.Address}token" };
        // The field is found by its name, so the names in the cases must match public fields of
        // SignInTicket.
        typeof(SignInTicket).GetField(what)!.SetValue(ticket, lie);
        backend.Answers["BeginSignIn"] = () => WireJson.Write(ticket);

        var provider = new BrowserLoginProvider(new(AuthThirdParty.Google, service.Address, IdentityServer.Client), backend.Context, Game, new LocalizationService(Game, new()),
            null!);
        Exception? refusal = null;
        // The exception is kept as a value, since the login runs inside the game's loop while the
        // test steps it.
        Game.App.Run(async () => refusal = await Record.ExceptionAsync(provider.Login));
        StepUntil(() => refusal != null);
        Assert.IsType<SocialLoginException>(refusal);
        // The refusal must come before any page is opened.
        Assert.Empty(Game.Platform.Opened);
    }
}
