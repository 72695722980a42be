using Kestro.Audio;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Services;

/// <summary>How the whole mix sounds.</summary>
public enum SoundSnapshot
{
    /// <summary>The normal mix of the place: open above water, muffled below.</summary>
    Default,
    Pause,
}

/// <summary>Plays every sound of the game by its key, and keeps the player's two switches.</summary>
public interface ISoundController
{
    bool IsMusicMuted { get; }
    bool IsSoundMuted { get; }

    /// <summary>What the place of the trip sounds like.</summary>
    AmbienceType EnvironmentAmbience { get; }

    void Init();

    /// <summary>Ends when the sounds that are needed at once are ready.</summary>
    Task WaitInitialization();

    /// <summary>Decodes a sound that will be needed in a moment.</summary>
    void LoadAudioClip<TKey>(TKey key) where TKey : struct, Enum;

    /// <summary>
    /// A key of any of the five families. A loop that plays already goes on; one ambience and one piece of music play at a time. The ambience tells the place:
    /// with that of the water everything but interface and jingles is muffled, with any other it opens up.
    /// </summary>
    void PlayAudioClip<TKey>(TKey key) where TKey : struct, Enum;

    /// <summary>Sounds of the key's family that climb with every play begin at the bottom again.</summary>
    void ResetPitch<TKey>(TKey key) where TKey : struct, Enum;

    /// <param name="forceStopLoop">at once, instead of at the end of its pass</param>
    void StopClip<TKey>(TKey key, bool forceStopLoop) where TKey : struct, Enum;

    /// <summary>The player's switch for everything but music.</summary>
    void MuteSounds(bool value);

    /// <summary>For a while, without touching the player's switch.</summary>
    void MuteSoundsWithoutSave(bool value, bool excludeUISfx);

    void MuteMusic(bool value);
    void MuteMusicWithoutSave(bool value);
    void ChangeSnapshot(SoundSnapshot snapshot, float seconds);

    /// <summary>The harbour's music, with the sounds of the place during a trip.</summary>
    void PlayAboveWater(bool isOnTrip)
    {
        PlayAudioClip(MusicType.SND_MSC_MAINMENU);
        if (isOnTrip) PlayAudioClip(EnvironmentAmbience);
        else StopClip(EnvironmentAmbience, forceStopLoop: true);
        StopClip(AmbienceType.SND_AMB_UNDERWATER, forceStopLoop: true);
    }
}

public sealed class SoundController(GameLoop game, Lazy<IGameWorldService> world) : ISoundController
{
    const float MinVolume = -80, SurfaceSeconds = 0.5f;
    const string Coast = "0"; // the destination by the sea

    SoundSnapshot snapshot;
    bool isUnderWater;

    public bool IsMusicMuted => game.Store.Has(PlayerPrefsIdFinder.PP_MusicMute);
    public bool IsSoundMuted => game.Store.Has(PlayerPrefsIdFinder.PP_SoundMute);

    /// <summary>Surf and gulls at the sea; birds by day and crickets by night at lakes and rivers.</summary>
    public AmbienceType EnvironmentAmbience => world.Value.CurrentDestinationStatusDto switch
    {
        null or { DestinationId: Coast } => AmbienceType.SND_AMB_OUTOFWATER,
        { TimeOfDay: TimeOfDay.Dark } => AmbienceType.SND_AMB_DEST_0_0_NIGHT,
        _ => AmbienceType.SND_AMB_DEST_0_0_DAY,
    };

    public void Init()
    {
        MuteMusicWithoutSave(IsMusicMuted);
        MuteSoundsWithoutSave(IsSoundMuted, excludeUISfx: false);
    }

    public Task WaitInitialization() => game.Sound.Preloaded;

    public void LoadAudioClip<TKey>(TKey key) where TKey : struct, Enum => game.Sound.Load(key.ToString());

    public void PlayAudioClip<TKey>(TKey key) where TKey : struct, Enum
    {
        if (key is MusicType) game.Sound.PlayMusic(key.ToString());
        else game.Sound.Play(key.ToString());
        if (key is not AmbienceType place) return;
        foreach (var other in Enum.GetValues<AmbienceType>()) if (other != place) game.Sound.Stop(other.ToString());
        Enter(underWater: place == AmbienceType.SND_AMB_UNDERWATER);
    }

    public void ResetPitch<TKey>(TKey key) where TKey : struct, Enum => game.Sound.ResetPitch(BusOf<TKey>());

    public void StopClip<TKey>(TKey key, bool forceStopLoop) where TKey : struct, Enum
    {
        if (key is MusicType)
        {
            if (game.Sound.Music == key.ToString()) game.Sound.StopMusic(); // whoever has asked for another piece since keeps it
        }
        else if (forceStopLoop) game.Sound.Stop(key.ToString(), fade: 0);
        else game.Sound.Finish(key.ToString());
        if (key is AmbienceType.SND_AMB_UNDERWATER) Enter(underWater: false);
    }

    public void MuteMusic(bool value)
    {
        Keep(PlayerPrefsIdFinder.PP_MusicMute, value);
        MuteMusicWithoutSave(value);
    }

    public void MuteSounds(bool value)
    {
        Keep(PlayerPrefsIdFinder.PP_SoundMute, value);
        MuteSoundsWithoutSave(value, excludeUISfx: false);
    }

    public void MuteMusicWithoutSave(bool value) => game.Sound.SetVolume(Bus.Music, value ? MinVolume : 0);

    public void MuteSoundsWithoutSave(bool value, bool excludeUISfx)
    {
        foreach (var bus in Enum.GetValues<Bus>())
            if (bus != Bus.Music && !(excludeUISfx && bus == Bus.Interface)) game.Sound.SetVolume(bus, value ? MinVolume : 0);
    }

    public void ChangeSnapshot(SoundSnapshot snapshot, float seconds)
    {
        this.snapshot = snapshot;
        game.Sound.MoveTo(snapshot == SoundSnapshot.Pause ? Snapshot.Paused : isUnderWater ? Snapshot.UnderWater : Snapshot.Default, seconds);
    }

    void Enter(bool underWater)
    {
        if (isUnderWater == underWater) return;
        isUnderWater = underWater;
        ChangeSnapshot(snapshot, SurfaceSeconds);
    }

    void Keep(string key, bool isOn)
    {
        if (isOn) game.Store.Set(key, 1);
        else game.Store.Delete(key);
        game.Store.Save();
    }

    static Bus BusOf<TKey>() => typeof(TKey) == typeof(GameplaySfxType) ? Bus.Effects : typeof(TKey) == typeof(UISfxType) ? Bus.Interface
        : typeof(TKey) == typeof(JingleType) ? Bus.Jingle : typeof(TKey) == typeof(AmbienceType) ? Bus.Ambience : Bus.Music;
}
