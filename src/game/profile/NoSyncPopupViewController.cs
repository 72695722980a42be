using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>Offers a guest to sign in, once on each device. Where there is no way to, it never comes.</summary>
public sealed class NoSyncPopupViewController(ScreenServices services, Store device, FtueGeneralModule tutorial, IAccountSettings account)
    : ScreenController<NoSyncPopupView, NoSyncPopupViewData>(services, ViewType.PopUp)
{
    /// <summary>Set by the opener. True: the player has signed in. False: he goes on as a guest.</summary>
    public Action<bool>? OnFinishPopup { get; set; }

    /// <summary>After the results, back in the main menu.</summary>
    public void Offer()
    {
        if (!tutorial.FtueFinished || account.Ways.Count == 0 || IsSignedIn || device.Has(PlayerPrefsIdFinder.WARNING_NO_SYNC_KEY)) return;
        OnFinishPopup = _ =>
        {
            CloseView();
            device.Set(PlayerPrefsIdFinder.WARNING_NO_SYNC_KEY, 1);
            device.Save();
        };
        OpenView();
    }

    public void OpenView() => Open(() => new("SL_NOSYNC_GOOGLE", Art.Picture("angler/thumbs/people/captain-worried"), account.Ways)
    {
        LoginAction = UIManager.Once<SignIn>(Login),
        ContinueAsGuestAction = () => OnFinishPopup?.Invoke(false),
    });

    bool IsSignedIn => account.Ways.Any(way => way.IsSignedIn);

    /// <summary>If it fails, the player can try again or stay a guest.</summary>
    async Task Login(SignIn way)
    {
        await account.OnGenericLoginButton(way);
        if (IsSignedIn) OnFinishPopup?.Invoke(true);
    }
}
