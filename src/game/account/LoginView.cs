using Kestro.Runtime.Profile;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Account;

/// <param name="MessageValue">why one would sign in, or what a guest should know</param>
/// <param name="Picture">who welcomes the player</param>
/// <param name="Ways">the sign-in providers that this build has</param>
public sealed record LoginViewData(string MessageValue, SKImage Picture, IReadOnlyList<SignIn> Ways)
{
    /// <summary>The way that is being tried.</summary>
    public string Trying { get; init; } = "";
    public Action<SignIn>? OnThirdPartyLoginButton { get; init; }
    public Action? OnGuestLoginButton { get; init; }
}

/// <summary>The welcome at the first start: with an account, if there are any, or as a guest.</summary>
public sealed class LoginView : PopupView<LoginViewData>
{
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build() => new PopupFrame("SL_LOGIN_TITLE")
    {
        Content = new Column
        {
            Gap = Theme.Space.L,
            Children =
            [
                new Showcase(new Image(Data.Picture) { Height = 212, Align = Align.Bottom }) { Height = 228, Room = new(0, 0, 0, 3) },
                new Label((Term)Data.MessageValue, Theme.Body.Sized(20)) { Wrap = true, Align = Align.Top },
                new Column { Gap = Theme.Space.M }
                    .Each(() => Data.Ways.Select(way => (Way: way, Data.Trying)),
                        item => new SecondaryButton(Data.Ways.Count == 1 ? "SL_SIGN_IN" : item.Way.Name, () => Data.OnThirdPartyLoginButton?.Invoke(item.Way))
                {
                    Id = $"signIn-{item.Way.Id}", Icon = item.Way.Sign, IconTint = Theme.White, IsBusy = item.Trying == item.Way.Id,
                    Enabled = item.Trying == "" || item.Trying == item.Way.Id,
                }),
            ],
        },
        Buttons = [Guest().Bind(button => (button.Id, button.Enabled) = ("guest", Data.Trying == ""))],
    };

    ActionButton Guest() => Data.Ways.Count > 0 ? new QuietButton("SL_GUEST", Press) : new PrimaryButton("SL_GO", Press);

    void Press() => Data.OnGuestLoginButton?.Invoke();
}

/// <summary>Asks at the first start how the player wants to play.</summary>
public sealed class LoginViewController(ScreenServices services) : ScreenController<LoginView, LoginViewData>(services, ViewType.PopUp)
{
    string trying = "";

    /// <summary>Gets the provider and what to call when the attempt is over, however it went.</summary>
    public Action<SignIn, Action>? OnThirdPartyLogin { get; set; }
    public Action? OnGuestLogin { get; set; }
    public IReadOnlyList<SignIn> Ways { get; set; } = [];

    public void OpenView() => Open(() => new(Ways.Count > 0 ? "SL_LOGIN_GOOGLE" : "SL_LOGIN_GUEST", Art.Picture("angler/thumbs/people/captain-friendly"), Ways)
    {
        Trying = trying, OnGuestLoginButton = OnGuestLogin,
        OnThirdPartyLoginButton = way =>
        {
            Try(way.Id);
            OnThirdPartyLogin?.Invoke(way, () => Try(""));
        },
    });

    void Try(string way)
    {
        trying = way;
        Refresh();
    }
}
