using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Player;

/// <summary>The report of a match lies on the device from the end of the match until the server has answered.</summary>
public sealed class ProgressionSystem(
    IPlayerService playerService, IGameWorldService gameWorldService, ILiveOpsContentService contents, SessionData sessionData, IEventSystem eventSystem,
    Store device, IFishpedia? fishpedia = null)
    : IProgressionSystem
{
    readonly Pending<MatchReport> report = new(device, "MatchReport");
    Task<(EndGameStatus, FinishFishingResponse)>? sending;

    public event Action<ProgressionSystemResponseDto>? OnChangeXpEvent;
    public event Action<ProgressionSystemResponseDto>? OnLevelUpEvent;
    public event Action<string>? OnAddXpErrorEvent;
    public event Action<FinishFishingResponse>? OnLateReport;

    public PlayerData PlayerData => sessionData.PlayerData;
    public bool HasReportToSend => report.Value != null;

    public async Task Initialize() => PlayerData.SetLevelProgression(await LoadAndSetProgressionLevel());

    public Task<PlayerDataDto?> GetPlayerData(long id) => playerService.GetPlayerData(id);

    public void ApplyAddXpResponse(BackendResponse<ProgressionSystemResponseDto> answer)
    {
        if (answer.IsCompletedSuccessfully() && answer.Result != null)
        {
            ApplyAddXp(answer.Result);
            return;
        }
        OnAddXpErrorEvent?.Invoke(answer.ExceptionMsg ?? "");
        Util.DebugLogError($"[backend] Exception: {answer.ExceptionMsg}");
    }

    public Task<BackendResponse<ProgressionSystemResponseDto>> AddRandomXp() => Apply(playerService.AddRandomXp());
    public Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnUpgradeGear() => Apply(playerService.AddXpOnUpgradeGear());
    public Task<BackendResponse<ProgressionSystemResponseDto>> AddXpOnCompleteQuest() => Apply(playerService.AddXpOnCompleteQuests());
    public Task<BackendResponse<ProgressionSystemResponseDto>> ResetXpAndLevel() => Apply(playerService.ResetXpAndLevel());

    async Task<BackendResponse<ProgressionSystemResponseDto>> Apply(Task<BackendResponse<ProgressionSystemResponseDto>> request)
    {
        var answer = await request;
        ApplyAddXpResponse(answer);
        return answer;
    }

    public void ApplyAddXp(ProgressionSystemResponseDto answer)
    {
        var player = PlayerData;
        player.ChangeXp(answer.Xp);
        OnChangeXpEvent?.Invoke(answer);
        bool isNews = player.Level != answer.Level; // the answer to a trip's last catch brings the player with its new level first
        if (isNews) player.ChangeLevel(answer.Level);
        if (isNews || answer.LevelChanged) OnLevelUpEvent?.Invoke(answer);
        if (isNews) foreach (string feature in answer.Rewards.UnlockList ?? []) player.AddUnlockedFeature(feature);
        if (answer.DestinationPack.destination != "") sessionData.DestinationPack = answer.DestinationPack;
        eventSystem.Dispatch(EventType.Player_UpdateNewEntities, answer.NotificationListDto);
    }

    public void SetupFinishFishingData(
        EndGameStatus status, string fishId, int timeSpent, List<Consumable> usedConsumables, List<FishFamilyType> knownFishes) =>
        report.Value = new()
        {
            PlayerId = PlayerData.Id, RequestId = Guid.NewGuid().ToString("N"), Status = status, FishId = fishId, TimeSpent = timeSpent,
            UsedConsumables = [.. usedConsumables], KnownFishes = [.. knownFishes],
        };

    /// <summary>Whoever asks while the report is on its way gets the same answer.</summary>
    public Task<(EndGameStatus Status, FinishFishingResponse Response)> FinishFishing() =>
        sending is { IsCompleted: false } ? sending : sending = Send(report.Value ?? throw new InvalidOperationException("Fishing already called"));

    public async Task FinishPendingFishing()
    {
        if (report.Value == null) return;
        if (report.Value.PlayerId != PlayerData.Id)
        {
            report.Value = null; // another player has fished with this device
            return;
        }
        bool isLate = sending is not { IsCompleted: false }; // if not, its results are about to be shown
        try
        {
            var (_, response) = await FinishFishing();
            if (isLate && response.ProgressionSystemResponseDto.PlayerWon) OnLateReport?.Invoke(response);
        }
        catch (BackendException refusal) when (!refusal.CanSucceedLater())
        {
            Util.DebugLogError($"A match can't be reported any more, and its catch doesn't count: {refusal.Message}");
            report.Value = null;
        }
    }

    async Task<(EndGameStatus, FinishFishingResponse)> Send(MatchReport match)
    {
        // The same report must be the same request to the letter, also after a restart.
        foreach (string id in match.FishesToReplace) gameWorldService.AddFishToReplace(id);
        match.FishesToReplace = [.. gameWorldService.FishesToReplace];
        report.Value = match;
        var answer = await gameWorldService.FinishFishing(match.FishId, match.TimeSpent, match.UsedConsumables, match.KnownFishes, match.RequestId);
        report.Value = null;
        fishpedia?.SetFishpediaStateToKnownInLocalData(match.KnownFishes);
        if (answer.ProgressionSystemResponseDto.PlayerWon)
        {
            ApplyAddXp(answer.ProgressionSystemResponseDto);
            if (sessionData.CurrentSeason is { HasActiveSeason: true } season && answer.PlayerSeason is { } learned && learned.Id == season.Season.Id)
                sessionData.UpdatePlayerSeason(learned);
            sessionData.UpdateEventScoreResponse(answer.EventScore);
            sessionData.SetSeasonLeaderboardNeedToRefresh(Util.ConvertStringToInt(answer.DestinationStatus.DestinationId, 0),
                answer.DestinationStatus.CurrentSpotIndex);
        }
        await playerService.DispatchUpdateEvent(answer.PlayerDataDto);
        return (match.Status, answer);
    }

    public async Task<PlayerLevelProgression> LoadAndSetProgressionLevel() =>
        new() { Progression = (await contents.GetContent<PlayerLevelProgressionContent>(ContentIdFinder.PlayerLevelProgression())).Progression };

    public async Task<int> GetFeatureUnlockLevel(UnlockableFeatureType feature) =>
        (await LoadAndSetProgressionLevel()).Progression.FirstOrDefault(row => row.Rewards.UnlockList?.Contains(feature.ToString()) == true)?.Level ?? 0;
}

/// <summary>How a match has ended, until the server knows.</summary>
public sealed class MatchReport
{
    public long PlayerId;
    public string RequestId = "";
    public EndGameStatus Status;
    public string FishId = "";
    public int TimeSpent;
    public List<Consumable> UsedConsumables = [];
    public List<FishFamilyType> KnownFishes = [];
    public List<string> FishesToReplace = [];
}
