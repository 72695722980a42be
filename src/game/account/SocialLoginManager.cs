using Kestro.Backend.Protocol;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Account;

/// <summary>
/// Ties the player's account to identities outside of the game, so that it can be found again from any device. Whatever brings another player ends with
/// the whole game beginning anew: that comes last, because nothing that runs survives it.
/// </summary>
public sealed class SocialLoginManager(
    IEnumerable<ISocialLoginProvider> known, AccountTalk talk, UniversalLoaderViewController loader, IGameReloader reloader, IPlayerService players,
    IProgressionSystem progression, LiveOpsContext context, PlayerMilestones milestones, EventGate gate, GameLoop game) : IBegins
{
    const string AutoLoginKey = PlayerPrefsIdFinder.AUTOLOGIN_PLATFORM_KEY;

    /// <summary>The kinds that screens have buttons for.</summary>
    static readonly Dictionary<AuthThirdParty, SignIn> Buttons = new()
    {
        [AuthThirdParty.Google] = new("account", "SL_WAY_ACCOUNT", "user-fill", false),
        [AuthThirdParty.GoogleGamesServices] = new("games", "SL_WAY_GAMES", "trophy-fill", false),
    };

    readonly OrderedDictionary<AuthThirdParty, ISocialLoginProvider> providers = [];
    readonly Log log = game.Log;
    readonly Store device = game.Store;

    void IBegins.Begin()
    {
        foreach (var provider in known)
            if (providers.TryAdd(provider.AuthThirdParty, provider)) provider.Init();
            else log.Warn($"{provider.GetType().Name} can't be added because a provider for {provider.AuthThirdParty} is already there");
    }

    /// <summary>How one can sign in here, and as what one is. None without a provider.</summary>
    public IReadOnlyList<SignIn> Ways =>
        [.. Buttons.Where(button => providers.ContainsKey(button.Key)).Select(button => button.Value with { IsSignedIn = CheckThirdPartyAssociation(button.Key) })];

    public static AuthThirdParty KindOf(SignIn way) => Buttons.First(button => button.Value.Id == way.Id).Key;

    /// <summary>Whether the player's account holds an identity of that kind.</summary>
    public bool CheckThirdPartyAssociation(AuthThirdParty kind) => context.User.Identities.Contains($"{kind}");

    public bool HasAnyThirdPartyAssociation() => context.User.Identities.Count > 0;

    /// <summary>A fresh proof of who the player is; empty if the provider gives none.</summary>
    public Task<string> GetAuthCode(AuthThirdParty kind) => Find(kind).GetAuthCode();

    /// <summary>
    /// Asks the provider who the player is. An identity that is free goes to this account, or to a new one if this one has another of its kind; one that
    /// belongs to another account leads there. False: nothing has changed, and the player knows why.
    /// </summary>
    public async Task<bool> StartLogin(AuthThirdParty kind)
    {
        var provider = Find(kind);
        try
        {
            return await Connect(provider, await provider.Login());
        }
        catch (Exception failure) when (failure is SocialLoginException || failure.IsFailedRequest())
        {
            log.Warn($"Signing in with {kind} has failed: {failure.Message}");
            if (failure is SocialLoginException { IsWanted: true }) return false;
            var error = failure is SocialLoginException { Error: var known } ? known : SocialLoginErrorType.LoginNotCompleted;
            await talk.Tell(LocalizationTexts.SocialErrorTitle(error), LocalizationTexts.SocialErrorMessage(error));
            return false;
        }
    }

    /// <summary>The device forgets everything and goes on with the guest who played here before somebody signed in, or with a new one.</summary>
    public async Task StartLogout()
    {
        await Leave();
        var guest = await context.FindGuest(); // before anything is lost
        ForgetPlayer();
        await Become(guest);
    }

    /// <summary>A catch that the server hasn't heard of yet can only be reported by the player who has landed it.</summary>
    async Task Leave()
    {
        if (device.Has(PlayerPrefsIdFinder.IS_LOGGED_KEY)) await progression.FinishPendingFishing();
    }

    /// <summary>Nothing of the player stays on this device, nor what was counted of him.</summary>
    void ForgetPlayer()
    {
        gate.HasConsent = false;
        device.DeleteAll();
    }

    /// <summary>The account is no more: the device forgets it, and the next start begins with a guest.</summary>
    public void ForgetAccount()
    {
        ForgetPlayer();
        Reload();
    }

    /// <summary>Repeats the last sign-in of this device, if there was one, without asking.</summary>
    public async Task AutoLogin()
    {
        if (!device.Has(AutoLoginKey)) return;
        var kind = (AuthThirdParty)device.Get(AutoLoginKey, 0);
        if (!CheckThirdPartyAssociation(kind))
        {
            ClearAutoLogin();
            return;
        }
        if (!providers.TryGetValue(kind, out var provider)) return; // the game was started without it this time
        try
        {
            var status = await provider.AutoLogin();
            log.Info($"AutoLogin - Status {status}");
            if (status is AutoLoginStatus.NotFound or AutoLoginStatus.NotConnected) ClearAutoLogin();
            if (status != AutoLoginStatus.Revoked) return;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            ClearAutoLogin();
            throw;
        }
        await talk.Tell(LocalizationTexts.SL_REVOKED_TOKEN_TITLE, LocalizationTexts.SL_REVOKED_TOKEN_MESSAGE);
        await StartLogout();
    }

    /// <summary>A new account takes over the identities of this one, which then is out of reach. What can't be taken over is told.</summary>
    public async Task CreateNewUserWithFreshStart()
    {
        await Leave();
        var old = context.User;
        var fresh = await context.Accounts.Create();
        var left = new List<string>();
        var moved = new List<string>();
        await context.SignIn(fresh, async () =>
        {
            foreach (string name in old.Identities)
                (await players.TransferThirdPartyAssociation(fresh.PlayerId, old.Id, name) ? moved : left).Add(name);
        });
        ForgetPlayer();
        foreach (string name in moved)
            if (Enum.TryParse<AuthThirdParty>(name, out var kind) && kind != AuthThirdParty.Facebook) SaveAutoLogin(kind);
        if (left.Count > 0) await talk.Tell("SL_TRANSFER_FAILED_TITLE", new Term("SL_TRANSFER_FAILED_MESSAGE", string.Join(", ", left)));
        Reload();
    }

    ISocialLoginProvider Find(AuthThirdParty kind) =>
        providers.TryGetValue(kind, out var provider) ? provider : throw new InvalidOperationException($"Provider of type {kind} isn't available");

    async Task<bool> Connect(ISocialLoginProvider provider, string credential)
    {
        var kind = provider.AuthThirdParty;
        bool isFree = await context.Accounts.IsIdentityFree(kind, credential);
        if (kind == AuthThirdParty.GoogleGamesServices && await provider.GetAuthCode() is { Length: > 0 } fresh) credential = fresh; // the first one is used up
        log.Info($"Signing in with {kind}: the identity is {(isFree ? "free" : "taken")}");
        if (!isFree) return await SwitchUser(kind, credential);
        if (CheckThirdPartyAssociation(kind)) await CreateNewUserAndAttachThirdParty(kind, credential);
        else await AttachThirdPartyToUser(kind, credential);
        return true;
    }

    async Task AttachThirdPartyToUser(AuthThirdParty kind, string credential)
    {
        context.User = await context.Accounts.AttachIdentity(kind, credential);
        SaveAutoLogin(kind);
        milestones.Registered($"{kind}");
    }

    async Task CreateNewUserAndAttachThirdParty(AuthThirdParty kind, string credential)
    {
        await Leave();
        var token = await context.Accounts.Create();
        await context.HostedOf<IHostedAccounts>(token.Token).AttachIdentity(kind, credential); // the device changes over when nothing can fail any more
        SaveAutoLogin(kind);
        milestones.Registered($"{kind}");
        await Become(token);
    }

    /// <summary>
    /// To the account that holds the identity. Who has played on this device is asked first, and as a guest finds all again after signing out; whose own
    /// identity it is just is signed in.
    /// </summary>
    async Task<bool> SwitchUser(AuthThirdParty kind, string credential)
    {
        var token = await context.Accounts.LogIn(kind, credential);
        if (token.PlayerId != context.PlayerId)
        {
            if (device.Has(PlayerPrefsIdFinder.IS_LOGGED_KEY) && !await talk.AskToSwitch(token, HasAnyThirdPartyAssociation())) return false;
            await Leave();
            SaveAutoLogin(kind);
            device.Set(PlayerPrefsIdFinder.IS_LOGGED_KEY, 1);
            await loader.Behind(() => Become(token, context.SignInAndKeepGuest), LoaderType.Animation_2);
        }
        SaveAutoLogin(kind);
        return true;
    }

    /// <summary>From now on the device plays with another account. If the backend is silent just now, the next start asks it again.</summary>
    async Task Become(AccountToken token, Func<AccountToken, Task>? signIn = null)
    {
        try
        {
            await (signIn ?? context.SignIn)(token);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            log.Warn($"The new account can't be read yet: {failure.Message}");
        }
        Reload();
    }

    void Reload()
    {
        device.Save();
        reloader.ReloadWholeGame();
    }

    void SaveAutoLogin(AuthThirdParty kind)
    {
        device.Set(AutoLoginKey, (int)kind);
        device.Save();
    }

    void ClearAutoLogin()
    {
        device.Delete(AutoLoginKey);
        device.Save();
    }
}
