namespace Kestro.Runtime.Services;

/// <summary>The keys under which the device remembers things.</summary>
public static class PlayerPrefsIdFinder
{
    public const string PP_MusicMute = "MusicMuteKey";
    public const string PP_SoundMute = "SoundMuteKey";
    public const string PP_HaptiDisable = "HaptiDisableKey";
}
