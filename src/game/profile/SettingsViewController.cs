/*
 * Connects the settings popup with the services that own each setting. OpenView shows the popup
 * with GetData as its source and Prepare for its callbacks; a change goes to the owner first and
 * then through Refresh, so that the popup shows what the owner holds. ScreenSettings keeps the
 * picture quality in the game's store and applies it to the game loop. SettingsDoor is the main
 * menu's way in and decides when its button wears a badge.
 */
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Profile;

/// <summary>The rules of the house. It keeps nothing itself: sounds, screen and statistics know their own switches.</summary>
public sealed class SettingsViewController(
    ScreenServices services, ExpertMode expert, SettingsLinks links, IHapticFeedbackController haptics, ScreenSettings screen, EventGate gate,
    IAccountSettings account) : ScreenController<SettingsPopup, SettingsData>(services, ViewType.PopUp)
{
    public UIOpenResponseView OpenView()
    {
        // Has to come before Open, because GetData reads the expert mode's state for what the
        // popup shows first.
        expert.Recall();
        return Open(GetData, Prepare);
    }

    void Prepare(SettingsPopup view)
    {
        view.OnBackButton = CloseView;
        view.OnQuality = ChangeQuality;
        view.OnOpen = links.Open;
        view.OnLanguage = ChangeLanguage;
        // Explaining may change whether expert mode counts as news, so the badge is read again
        // afterwards.
        view.OnExpertInfo = () =>
        {
            expert.Explain();
            Refresh();
        };
        view.OnSignIn = UIManager.Once<SignIn>(async way =>
        {
            // Awaited before the refresh, so that account.Ways is read after the attempt and the
            // buttons show its outcome.
            await account.OnGenericLoginButton(way);
            Refresh();
        });
        view.OnCopyId = () => Game.Platform.Clipboard = links.PlayerId;
    }

    // ---- what it shows

    SettingsData GetData() => new(
        Music: Switch(!Sounds.IsMusicMuted, on => Sounds.MuteMusic(!on)), Sound: Switch(!Sounds.IsSoundMuted, on => Sounds.MuteSounds(!on)),
        Expert: Switch(expert.IsOn, on => expert.Switch(on, Refresh)))
    {
        // The service stores the opposite, disabled, so the value is turned round here and again
        // in SwitchVibration. Music and sound do the same with muted.
        Vibration = haptics.IsSupported ? Switch(!haptics.IsHaptiDisabled, SwitchVibration) : null,
        FullScreen = Game.Platform.IsFullScreen is { } fills ? Switch(fills, on => Game.Platform.IsFullScreen = on) : null,
        Statistics = gate.IsCounting ? Switch(gate.HasConsent, on => gate.HasConsent = on) : null,
        Quality = screen.Quality, ExpertIsNew = expert.IsNews, SignIns = account.Ways, Links = [.. links.All], PlayerId = links.PlayerId, Version = BuildInfo.Version,
        Languages = [.. Texts.GetAllLanguagesCode().Select(Texts.NameOf)], Language = Texts.GetAllLanguagesCode().IndexOf(Texts.CurrentLanguageCode),
    };

    /// <summary>
    /// Wraps a change so that each press ends in a Refresh, which makes new Settings from the
    /// owners' values. If the owner didn't take the change, the toggle falls back to what is really
    /// kept.
    /// </summary>
    Setting Switch(bool isOn, Action<bool> change) => new(isOn, on =>
    {
        change(on);
        Refresh();
    });

    void SwitchVibration(bool on)
    {
        haptics.DisableHaptic(!on);
        // A light tap lets the player feel the choice. It has to follow DisableHaptic, which has
        // just allowed it.
        if (on) haptics.TriggerTaptic(HapticType.LIGHT);
    }

    void ChangeQuality(string quality)
    {
        screen.Quality = quality;
        Sounds.PlayAudioClip(UISfxType.SND_BTN_SELECT);
        Refresh();
    }

    void ChangeLanguage(int chosen)
    {
        // The position counts in the same list from which GetData made the names, so both must
        // keep the same order.
        Texts.ChangeLanguageCode(Texts.GetAllLanguagesCode()[chosen]);
        Refresh();
    }
}

/// <summary>How much the pictures may cost. The choice is taken up at every start.</summary>
public sealed class ScreenSettings
{
    /// <summary>
    /// Usual is the answer when nothing is stored, or a word that Qualities doesn't know.
    /// </summary>
    const string Key = "QUALITY", Usual = "medium";

    /// <summary>
    /// Engine.Quality is written in full because Quality alone would mean the string property of
    /// this class.
    /// </summary>
    static readonly Dictionary<string, Quality> Qualities = new() { ["low"] = Engine.Quality.Low, [Usual] = Engine.Quality.Medium, ["high"] = Engine.Quality.High };

    readonly GameLoop game;

    public ScreenSettings(GameLoop game)
    {
        this.game = game;
        // Without a stored choice the game loop keeps the quality it has; medium is then only what
        // the property reports.
        if (game.Store.Has(Key)) game.Quality = Qualities[Quality];
    }

    /// <summary>"low", "medium" or "high". Places that stand already keep their details until the next journey.</summary>
    public string Quality
    {
        // A stored "ultra", say, reads as "medium". The result is therefore a key of Qualities at
        // any time, and the lookups by it can't fail.
        get => game.Store.Get(Key, Usual) is var chosen && Qualities.ContainsKey(chosen) ? chosen : Usual;
        set
        {
            game.Store.Set(Key, value);
            game.Store.Save();
            // Looks up what the getter returns and not value itself, so an unknown word gives
            // medium instead of an exception.
            game.Quality = Qualities[Quality];
        }
    }
}

/// <summary>From the main menu to the settings, which stand over it.</summary>
sealed class SettingsDoor(SettingsViewController settings, ExpertMode expert, SessionData session, NavigationRecorder navigation) : IMainMenuDoor
{
    /// <summary>Before that nobody is an expert, and other things are new.</summary>
    const int FirstExpertLevel = 5;

    public MainMenuButton Button => MainMenuButton.Settings;
    /// <summary>
    /// At level 4 the badge stays empty even if expert mode is news; from level 5 on it shows.
    /// </summary>
    public string Badge => expert.IsNews && session.PlayerData.Level >= FirstExpertLevel ? "!" : "";

    public void Open(MainMenuViewController menu) => navigation.Follow("Settings", settings.OpenView(), next: "Home");
}
