using Kestro.Core;
using Kestro.Runtime.Gameplay;

namespace Kestro.Runtime.Player;

/// <summary>What the player has become by fishing. The server counts; here its word is applied and told, and each match is reported to it once.</summary>
public interface IProgressionSystem
{
    /// <summary>Experience has changed; told before a new level is.</summary>
    event Action<ProgressionSystemResponseDto>? OnChangeXpEvent;
    event Action<ProgressionSystemResponseDto>? OnLevelUpEvent;
    /// <summary>The server has refused to count something, and says why. The player is as before.</summary>
    event Action<string>? OnAddXpErrorEvent;
    /// <summary>A fish was landed, and the server has counted it: now, or after a dead line or a power cut. Told before <see cref="EventType.Gameplay_FishingEnd"/>.</summary>
    event Action<FinishFishingResponse>? OnLanded;

    PlayerData PlayerData { get; }

    /// <summary>Gives the player the table of levels. Whoever wants to hear of matches is there by now.</summary>
    Task Initialize();

    Task<PlayerDataDto?> GetPlayerData(long id);

    /// <summary>The same as <see cref="ApplyAddXp"/> for an answer that can be a refusal.</summary>
    void ApplyAddXpResponse(BackendResponse<ProgressionSystemResponseDto> answer);

    /// <summary>Takes over what the server has made of the player's experience.</summary>
    void ApplyAddXp(ProgressionSystemResponseDto answer);

    /// <summary>Keeps what <see cref="FinishFishing"/> will report. From now on neither a bad line nor a crash can lose the fish.</summary>
    /// <param name="fishId">empty if the player gave up</param>
    /// <param name="timeSpent">seconds of the match; 0 if nothing was landed</param>
    void SetupFinishFishingData(EndGameStatus status, string fishId, int timeSpent, List<Consumable> usedConsumables, List<FishFamilyType> knownFishes);

    /// <summary>
    /// Tells the server how the match ended, and with its answer everyone else. If that fails, the report waits: the next call sends the very same one again.
    /// </summary>
    Task<(EndGameStatus Status, FinishFishingResponse Response)> FinishFishing();

    /// <summary>What the latest match has taught for the season pass, and the level that this has reached; 0 for none.</summary>
    (int Xp, int NewLevel) SeasonGain { get; }

    /// <summary>
    /// Sends a report that still waits. To be called before the next cast, journey or end of a trip, because with them the match
    /// would be lost.
    /// </summary>
    Task FinishPendingFishing();

    // For developers: the server gives what it would give for it.
    Task<BackendResponse<ProgressionSystemResponseDto>> AddRandomXp();
    Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnUpgradeGear();
    Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnCompleteQuest();
    Task<BackendResponse<ProgressionSystemResponseDto>> ResetXpAndLevel();

    Task<PlayerLevelProgression> LoadAndSetProgressionLevel();

    /// <summary>The first level that unlocks a feature; 0 if none does.</summary>
    Task<int> GetFeatureUnlockLevel(UnlockableFeatureType feature);
}
