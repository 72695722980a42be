/*
 * Carries out what the player does on the account's settings, between the sign-in manager, the
 * player service and the popups. Signing out and deleting first pass through Confirm, and only a
 * yes lets a request go out. Nothing is kept here: the state of each way to sign in is read from
 * the manager at every call.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Account;

/// <summary>The account's part of the settings: signing in and out, the medals, and leaving for good.</summary>
public sealed class AccountSettings(SocialLoginManager accounts, IPlayerService players, GenericPopupViewController popups, Requests requests, AchivementsController achievements)
    : IAccountSettings
{
    public IReadOnlyList<SignIn> Ways => accounts.Ways;

    public void OnAchievementButton() => achievements.OpenView();

    public async Task OnGenericLoginButton(SignIn way)
    {
        if (!way.IsSignedIn) await accounts.StartLogin(SocialLoginManager.KindOf(way));
        else if (await Confirm(LocalizationTexts.SL_LOGOUT_CONFIRM_TITLE, LocalizationTexts.SL_LOGOUT_CONFIRM_MESSAGE))
            await requests.Do(accounts.StartLogout, LoaderType.Animation_2);
    }

    /// <summary>Asks twice. The device forgets the player only when the server has deleted him.</summary>
    public async Task OnDeleteAccountButton()
    {
        if (!await Confirm(LocalizationTexts.UI_ACCOUNT_DELETION_TITLE, LocalizationTexts.UI_ACCOUNT_DELETION_1_DESC)) return;
        if (!await Confirm(LocalizationTexts.UI_ACCOUNT_DELETION_TITLE, LocalizationTexts.UI_ACCOUNT_DELETION_2_DESC)) return;
        var way = Ways.FirstOrDefault(way => way.IsSignedIn);
        // A guest has no way signed in: the kind is then only a default, sent with an empty code.
        var kind = way == null ? AuthThirdParty.GoogleGamesServices : SocialLoginManager.KindOf(way);
        var answer = await requests.Ask(async () => await players.DeleteAccount(kind, way == null ? "" : await accounts.GetAuthCode(kind)));
        // No answer, or one whose Status is false, leaves the account on the device.
        if (answer is { Status: true }) accounts.ForgetAccount();
    }

    Task<bool> Confirm(string title, string message) =>
        popups.Ask(new(GenericPopupType.ConfirmWarning, title, message) { MainButtonText = LocalizationTexts.UI_CONFIRM });
}
