using Kestro.Engine;

namespace Kestro.Runtime.Services;

public enum HapticType { WARNING, FAILURE, SUCCESS, LIGHT, MEDIUM, HEAVY, DEFAULT, VIBRATE, SELECTION }

/// <summary>Feedback for the hand, with the player's switch for it.</summary>
public interface IHapticFeedbackController
{
    /// <summary>There is a motor that the player could feel.</summary>
    bool IsSupported { get; }
    bool IsHaptiDisabled { get; }
    void DisableHaptic(bool value);
    void TriggerTaptic(HapticType type);
}

/// <summary>A desktop has no motor that could be felt: the switch is kept for devices that have one.</summary>
public sealed class HapticFeedbackController(GameLoop game) : IHapticFeedbackController
{
    public bool IsSupported => false;
    public bool IsHaptiDisabled => game.Store.Has(PlayerPrefsIdFinder.PP_HaptiDisable);

    public void DisableHaptic(bool value)
    {
        if (value) game.Store.Set(PlayerPrefsIdFinder.PP_HaptiDisable, 1);
        else game.Store.Delete(PlayerPrefsIdFinder.PP_HaptiDisable);
        game.Store.Save();
    }

    public void TriggerTaptic(HapticType type) { }
}
