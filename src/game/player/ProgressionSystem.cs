using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Player;

/// <summary>The report of a match lies on the device from the end of the match until the server has answered.</summary>
public sealed class ProgressionSystem(
    IPlayerService playerService, IGameWorldService gameWorldService, ILiveOpsContentService contents, SessionData sessionData, IEventSystem eventSystem,
    FishingData fishing, Store device, FishpediaController fishpedia)
    : IProgressionSystem
{
    readonly Pending<MatchReport> report = new(device, "MatchReport");
    Task<(EndGameStatus, FinishFishingResponse)>? sending;
    Action? untold;
    bool isHeard;

    public event Action<ProgressionSystemResponseDto>? OnChangeXpEvent;
    public event Action<ProgressionSystemResponseDto>? OnLevelUpEvent;
    public event Action<string>? OnAddXpErrorEvent;
    public event Action<FinishFishingResponse>? OnLanded;

    public PlayerData PlayerData => sessionData.PlayerData;
    public (int Xp, int NewLevel) SeasonGain { get; private set; }

    public async Task Initialize()
    {
        PlayerData.SetLevelProgression(await LoadAndSetProgressionLevel());
        isHeard = true;
        (var late, untold) = (untold, null); // told once, also if somebody can't bear it: the start tries again
        late?.Invoke();
    }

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
            UsedConsumables = [.. usedConsumables], KnownFishes = [.. knownFishes], Match = fishing.MatchData.Copy(),
            Fish = fishing.HookedFish is { } fish ? new() { FishFamilyType = fish.FamilyType, FishRarity = fish.FishRarity, Weight = fish.Weight } : null,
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
        try
        {
            await FinishFishing();
        }
        catch (BackendException refusal) when (!refusal.CanSucceedLater())
        {
            Util.DebugLogError($"A match can't be reported any more, and its catch doesn't count: {refusal.Message}");
            report.Value = null;
        }
    }

    async Task<(EndGameStatus, FinishFishingResponse)> Send(MatchReport match)
    {
        // The report of an earlier start can bring a new level, and who hears of that looks it up.
        if (!isHeard) PlayerData.SetLevelProgression(await LoadAndSetProgressionLevel());
        // The same report must be the same request to the letter, also after a restart.
        foreach (string id in match.FishesToReplace) gameWorldService.AddFishToReplace(id);
        match.FishesToReplace = [.. gameWorldService.FishesToReplace];
        report.Value = match;
        var answer = await gameWorldService.FinishFishing(match.FishId, match.TimeSpent, match.UsedConsumables, match.KnownFishes, match.RequestId);
        fishpedia.SetFishpediaStateToKnownInLocalData(match.KnownFishes);
        SeasonGain = default;
        bool hasWon = answer.ProgressionSystemResponseDto.PlayerWon;
        if (hasWon)
        {
            ApplyAddXp(answer.ProgressionSystemResponseDto);
            Learn(answer.PlayerSeason);
            sessionData.UpdateEventScoreResponse(answer.EventScore);
            sessionData.SetSeasonLeaderboardNeedToRefresh(Util.ConvertStringToInt(answer.DestinationStatus.DestinationId, 0),
                answer.DestinationStatus.CurrentSpotIndex);
        }
        fishing.MatchData.AvailableFishingSlots = FishingTripUtility.FishingSlotsUnlocked(PlayerData.UnlockedFeaturesAmount) - answer.FishingSlotList.Count;
        await playerService.DispatchUpdateEvent(answer.PlayerDataDto);
        if (isHeard) Tell(match, answer);
        else untold = () => Tell(match, answer); // the report of an earlier start goes out before there are quests and events to hear of it
        return (match.Status, answer);
    }

    /// <summary>A season that has begun since the game started is read when the pass is opened.</summary>
    void Learn(PlayerSeasonDto? learned)
    {
        if (sessionData.CurrentSeason is not { HasActiveSeason: true } running || learned == null || learned.Id != running.Season.Id) return;
        int level = learned.GetLevel(running.Season);
        SeasonGain = (learned.Xp - running.PlayerSeason.Xp, level > running.PlayerSeason.GetLevel(running.Season) ? level : 0);
        sessionData.UpdatePlayerSeason(learned);
    }

    /// <summary>
    /// The one place where everyone hears how a match has ended: quests, the fish book, the season pass, live events and what is counted. Until then the
    /// report stays on the device: after a power cut the server answers it once more.
    /// </summary>
    void Tell(MatchReport match, FinishFishingResponse answer)
    {
        report.Value = null;
        fishing.MatchData.AvailableFishingSlots = FishingTripUtility.FishingSlotsUnlocked(PlayerData.UnlockedFeaturesAmount) - answer.FishingSlotList.Count;
        if (answer.ProgressionSystemResponseDto.PlayerWon) OnLanded?.Invoke(answer);
        var (xp, spot) = (answer.ProgressionSystemResponseDto, answer.DestinationStatus);
        var caught = xp.PlayerWon ? answer.ResultFishingSlot : match.Fish;
        var fish = caught == null ? null : new FishData(sessionData.FindFishFamily(caught.FishFamilyType), caught.FishRarity, caught.Weight);
        eventSystem.Dispatch(EventType.Gameplay_FishingEnd, new MatchResult
        {
            Status = match.Status, Xp = xp.PlayerWon ? xp.AmountXpEarned : 0, Score = xp.PlayerWon ? answer.ResultFishingSlot.Score : 0, TripId = spot.TripId,
            Match = FishingData.Past(match.Status, fish, match.Match), Player = PlayerData,
            EventId = sessionData.FindEventAt(spot.DestinationId, spot.CurrentSpotIndex)?.EventId ?? 0,
        });
        if (SeasonGain.NewLevel > 0) eventSystem.Dispatch(EventType.BattlePass_Update, SeasonGain.NewLevel, sessionData.CurrentSeason!.PlayerSeason.Id);
        var score = answer.EventScore.EventScoreItemList.FirstOrDefault();
        var season = answer.LESeasonScore.LESeasonScoreItemList.FirstOrDefault();
        if (score is not { EventId: > 0 } && season is not { SeasonId: > 0 }) return;
        int unlocked = score?.RewardProgressList.Count(reward => reward.BasicRewardStats is MilestoneRewardState.Unlock or MilestoneRewardState.Claimed) ?? 0;
        eventSystem.Dispatch(EventType.LiveEvent_Event, score?.EventId ?? 0, unlocked, 0, score?.CurrentScore ?? 0, season?.SeasonId ?? 0, season?.CurrentScore ?? 0);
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
    public MatchData Match = new();

    /// <summary>The one that took the lure; null if none did.</summary>
    public FishingSlotDto? Fish;
}
