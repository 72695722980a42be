namespace Kestro.Runtime.Services;

/// <summary>The keys under which the device remembers things.</summary>
public static class PlayerPrefsIdFinder
{
    /// <summary>Present once the player has passed the login view.</summary>
    public const string IS_LOGGED_KEY = "IS_LOGGED";
    /// <summary>The kind of the last sign-in, which the next start repeats.</summary>
    public const string AUTOLOGIN_PLATFORM_KEY = "AUTOLOGIN_PLATFORM";
    /// <summary>1: the player has given consent.</summary>
    public const string GDPR_COMPLIANCE_CONFIRMED_KEY = "GDPR_COMPLIANCE_CONFIRMED";
    /// <summary>0: the player doesn't want play data to be sent.</summary>
    public const string STATISTICS_ALLOWED_KEY = "STATISTICS_ALLOWED";
    /// <summary>Present once a guest was told that nothing is kept elsewhere.</summary>
    public const string WARNING_NO_SYNC_KEY = "WARNED_NO_SYNC";
    /// <summary>Seconds that the player has played since his last level, for statistics.</summary>
    public const string GAMEPLAY_DURATION_KEY = "gameplay-duration";
    /// <summary>Present once the player has seen the store's page to rate the game.</summary>
    public const string RATE_US_VISITED_KEY = "RATE_US_VISITED";
    public const string PP_MusicMute = "MusicMuteKey";
    public const string PP_SoundMute = "SoundMuteKey";
    public const string PP_HaptiDisable = "HaptiDisableKey";
    /// <summary>1 once the player has read what expert mode is, or has it on.</summary>
    public const string AdvancedModeInfoChecked = "AdvancedModeInfoChecked";
    /// <summary>1 once it was on.</summary>
    public const string AdvancedModeTried = "AdvancedModeTried";
}
