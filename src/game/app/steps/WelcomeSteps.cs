/*
 * Boot steps that deal with the player before the game opens: signing in, consent, and whether the
 * game may be played at all. Two of them look in the device's store and ask only if no answer is
 * kept there. The others repeat the last sign-in and compare the backend's game status with the
 * installed version. A step holds up the start simply by not completing its task.
 */
using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.App.Steps;

/// <summary>Repeats the sign-in of the last time.</summary>
sealed class AutoLoginBootStep(SocialLoginManager accounts) : IMainBootStep
{
    public Task MainInitialization() => accounts.AutoLogin();
}

/// <summary>Asks a new player once: with an account or as a guest? Who can't sign in may try another way.</summary>
sealed class SocialLoginBootStep(SocialLoginManager accounts, LoginViewController login, PlayerMilestones milestones, Store device, GameLoop game) : IMainBootStep
{
    public async Task MainInitialization()
    {
        // The key's presence is enough; its value isn't looked at.
        if (device.Has(PlayerPrefsIdFinder.IS_LOGGED_KEY)) return;
        login.Ways = accounts.Ways;
        // The wait ends when choose is called: at once for a guest, for an account only after a
        // successful sign-in.
        await Wait.Call(choose =>
        {
            login.OnGuestLogin = () =>
            {
                milestones.Registered("Guest");
                choose();
            };
            // done is called after either result, but choose only after success. After a sign-in
            // that returns false the view stays open and another way can be tried.
            login.OnThirdPartyLogin = (way, done) => game.App.Run(async () =>
            {
                bool isSignedIn = await accounts.StartLogin(SocialLoginManager.KindOf(way));
                done();
                if (isSignedIn) choose();
            });
            // Opened last, when both callbacks are in place.
            login.OpenView();
        });
        // Stored only after a choice, so a player who leaves the game before that is asked again
        // at the next start.
        device.Set(PlayerPrefsIdFinder.IS_LOGGED_KEY, 1);
        login.CloseView();
    }
}

sealed class GDPRComplianceBootStep(GDPRComplianceViewController consent, Store device) : IMainBootStep
{
    public async Task MainInitialization()
    {
        // A missing key counts as 0, so a player who was never asked is asked now.
        if (device.Get(PlayerPrefsIdFinder.GDPR_COMPLIANCE_CONFIRMED_KEY, 0) == 0) await consent.AskGDPRCompliance();
    }
}

/// <summary>Holds the start for good while the game is closed, or when this version is too old.</summary>
sealed class GetGameStatusStep(
    IBaseCloudDataService documents, IBackendHost host, GameLoop game, AppSettings settings, GenericPopupViewController popups) : IMainBootStep
{
    public async Task MainInitialization()
    {
        var status = await documents.GetGameStatusConfigs();
        // Stop doesn't return, so during maintenance the version is never compared.
        if (status.Maintenance)
            await Stop("hammer-and-wrench", "UI_GAME_MAINTENANCE_TITLE", "UI_GAME_MAINTENANCE_DESC", game.Quit);
        var installed = Version.Parse(BuildInfo.Version);
        // With an old version the button opens the store's page, and the game goes on waiting
        // behind the popup.
        if (status.NeedUpdate(host.Device.Platform, installed, out var required))
            await Stop("package", "UI_GAME_VERSION_TITLE", new("UI_GAME_VERSION_DESC", installed, required), () => game.Platform.OpenAddress(settings.StorePage));
    }

    /// <summary>The popup stays, whatever its button does.</summary>
    async Task Stop(string icon, string title, Term message, Action action)
    {
        popups.OpenView(new(GenericPopupType.Info, title, message)
        {
            PopupSprite = icon, MainButtonAction = _ => action(),
        }, autoClose: false);
        // The condition never comes true, so neither this task nor the step that awaits it
        // completes.
        await Wait.Until(() => false);
    }
}
