using System.Runtime.InteropServices;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>The rules of the house. It keeps nothing itself: sounds, screen and statistics know their own switches.</summary>
public sealed class SettingsViewController(
    UIManager uiManager, GameLoop game, AppSettings app, ISoundController sounds, IHapticFeedbackController haptics, ScreenSettings screen, LiveOpsStatsUtility statistics,
    EventGate gate, SessionData session, ILocalizationService texts, GenericPopupViewController popups, CreditsViewController credits, AdvancedModeInfoViewController advancedModeInfo,
    IAccountSettings? account = null) : ScreenController<SettingsPopup, SettingsData>(uiManager, ViewType.PopUp)
{
    public UIOpenResponseView OpenView()
    {
        if (IsAdvancedModeActive) // on another device, too
            foreach (string known in (string[])[PlayerPrefsIdFinder.AdvancedModeInfoChecked, PlayerPrefsIdFinder.AdvancedModeTried]) game.Store.Set(known, 1);
        return Open(GetData, Prepare);
    }

    void Prepare(SettingsPopup view)
    {
        (view.OnBackButton, view.OnSwitch, view.OnQuality, view.OnOpen) = (CloseView, Switch, ChangeQuality, OpenLink);
        view.OnLanguage = ChangeLanguage;
        view.OnExpertInfo = ShowAdvancedModeInfo;
        view.OnSignIn = UIManager.Once<SignIn>(async way =>
        {
            await account!.OnGenericLoginButton(way);
            Refresh();
        });
        view.OnCopyId = () => game.Platform.Clipboard = $"{session.PlayerData.Id}";
    }

    // ---- what it shows

    /// <summary>Expert mode is worth a look, and the player hasn't had one.</summary>
    public bool HasNews => !IsAdvancedModeActive && !game.Store.Has(PlayerPrefsIdFinder.AdvancedModeInfoChecked);

    bool IsAdvancedModeActive => statistics.GetStat(StatsKeys.ExpertModeActive, false);

    SettingsData GetData() => new(!sounds.IsMusicMuted, !sounds.IsSoundMuted, IsAdvancedModeActive)
    {
        Vibration = haptics.IsSupported ? !haptics.IsHaptiDisabled : null, FullScreen = game.Platform.IsFullScreen, Quality = screen.Quality,
        Languages = [.. texts.GetAllLanguagesCode().Select(texts.NameOf)], Language = texts.GetAllLanguagesCode().IndexOf(texts.CurrentLanguageCode),
        Statistics = gate.IsCounting ? gate.HasConsent : null, ExpertIsNew = HasNews, SignIns = account?.Ways ?? [], Links = [.. Links()],
        PlayerId = $"{session.PlayerData.Id}", Version = BuildInfo.Version,
    };

    IEnumerable<string> Links()
    {
        if (account?.OnAchievementButton != null) yield return "achievements";
        if (app.SupportMail != "") yield return "support";
        yield return "credits";
        if (app.TermsPage != "") yield return "terms";
        if (app.PrivacyPage != "") yield return "privacy";
        if (account != null) yield return "delete";
    }

    // ---- switches

    void Switch(string name, bool on)
    {
        switch (name)
        {
            case "music": sounds.MuteMusic(!on); break;
            case "sound": sounds.MuteSounds(!on); break;
            case "fullScreen": game.Platform.IsFullScreen = on; break;
            case "expert": ChangeAdvancedMode(on); break;
            case "statistics": gate.HasConsent = on; break;
            case "vibration":
                haptics.DisableHaptic(!on);
                if (on) haptics.TriggerTaptic(HapticType.LIGHT);
                break;
        }
        Refresh();
    }

    void ChangeQuality(string quality)
    {
        screen.Quality = quality;
        sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        Refresh();
    }

    void ChangeLanguage(int chosen)
    {
        texts.ChangeLanguageCode(texts.GetAllLanguagesCode()[chosen]);
        Refresh();
    }

    /// <summary>The next cast asks for it, so it holds at once; if it can't be stored, the switch goes back.</summary>
    void ChangeAdvancedMode(bool on)
    {
        string before = $"{IsAdvancedModeActive}".ToLowerInvariant(), now = on ? "true" : "false";
        statistics.SetStat(StatsKeys.ExpertModeActive, now);
        UIManager.Run(async () =>
        {
            try
            {
                await statistics.UpdatePlayerStat(new() { [StatsKeys.ExpertModeActive] = now });
            }
            catch (Exception failure) when (failure.IsFailedRequest() || failure is InvalidOperationException)
            {
                game.Log.Warn($"Expert mode can't be stored: {failure.Message}");
                statistics.SetStat(StatsKeys.ExpertModeActive, before);
                Refresh();
            }
        }, key: "expert mode");
        if (!on) return;
        bool isFirstTime = !game.Store.Has(PlayerPrefsIdFinder.AdvancedModeTried);
        game.Store.Set(PlayerPrefsIdFinder.AdvancedModeTried, 1);
        if (isFirstTime) ShowAdvancedModeInfo();
    }

    void ShowAdvancedModeInfo()
    {
        game.Store.Set(PlayerPrefsIdFinder.AdvancedModeInfoChecked, 1);
        game.Store.Save();
        advancedModeInfo.OpenView();
        Refresh();
    }

    // ---- ways out

    void OpenLink(string link)
    {
        switch (link)
        {
            case "achievements": account?.OnAchievementButton?.Invoke(); break;
            case "support": WriteToSupport(); break;
            case "credits": credits.OpenView(); break;
            case "terms": game.Platform.OpenAddress(app.TermsPage); break;
            case "privacy": game.Platform.OpenAddress(app.PrivacyPage); break;
            case "delete": UIManager.Run(account!.OnDeleteAccountButton, key: "delete account"); break;
        }
    }

    void WriteToSupport()
    {
        if (!game.Platform.HasNetwork)
        {
            popups.OpenView(new(GenericPopupType.Info, LocalizationTexts.ErrorTitle(ResponseStatusType.Generic_NoConnection), LocalizationTexts.ErrorMessage(ResponseStatusType.Generic_NoConnection))
            {
                PopupSprite = "anchor",
            }, autoClose: true);
            return;
        }
        string country = statistics.GetStatPrivate(StatsKeys.Location, "");
        (string Name, string Value)[] facts =
        [
            ("SETTINGS_APP_VERSION", BuildInfo.Version), ("SETTINGS_OS_VERSION", RuntimeInformation.OSDescription), ("SETTINGS_DEVICE", $"{RuntimeInformation.OSArchitecture}"),
            ("SETTINGS_COUNTRY", country), ("PP_USER_ID", $"{session.PlayerData.Id}"),
        ];
        var lines = facts.Where(fact => fact.Value != "").Select(fact => $"{texts.GetTranslation(fact.Name)}: {fact.Value}");
        game.Platform.OpenMail(app.SupportMail, game.Settings.Title, string.Join("\n", ["", texts.GetTranslation("SETTINGS_SUPPORT_MAIL_BODY"), .. lines, ""]));
    }
}

/// <summary>How much the pictures may cost. The choice is taken up at every start.</summary>
public sealed class ScreenSettings
{
    const string Key = "QUALITY", Usual = "medium";

    static readonly Dictionary<string, Quality> Qualities = new() { ["low"] = Engine.Quality.Low, [Usual] = Engine.Quality.Medium, ["high"] = Engine.Quality.High };

    readonly GameLoop game;

    public ScreenSettings(GameLoop game)
    {
        this.game = game;
        if (game.Store.Has(Key)) game.Quality = Qualities[Quality];
    }

    /// <summary>"low", "medium" or "high". Places that stand already keep their details until the next journey.</summary>
    public string Quality
    {
        get => game.Store.Get(Key, Usual) is var chosen && Qualities.ContainsKey(chosen) ? chosen : Usual;
        set
        {
            game.Store.Set(Key, value);
            game.Store.Save();
            game.Quality = Qualities[Quality];
        }
    }
}

/// <summary>From the main menu to the settings, which stand over it.</summary>
sealed class SettingsDoor(SettingsViewController settings, SessionData session, NavigationRecorder navigation) : IMainMenuDoor
{
    /// <summary>Before that nobody is an expert, and other things are new.</summary>
    const int FirstExpertLevel = 5;

    public MainMenuButton Button => MainMenuButton.Settings;
    public string Badge => settings.HasNews && session.PlayerData.Level >= FirstExpertLevel ? "!" : "";

    public void Open(MainMenuViewController menu) => navigation.Follow("Settings", settings.OpenView(), next: "Home");
}
