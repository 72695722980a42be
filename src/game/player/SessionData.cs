using System.Text.Json;
using System.Text.Json.Serialization;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Player;

/// <summary>What the whole game knows of this session without asking the server again: the player, the fish, the season, the running events.</summary>
public sealed class SessionData(IEventSystem eventSystem, Store device) : IBegins
{
    const string EventRanks = "LiveEventPlayerdata", SeasonRanks = "SeasonPlayerdata";

    PlayerData? player;

    /// <summary>It hears of every change of the player before the screens do.</summary>
    void IBegins.Begin()
    {
        eventSystem.AddListener(EventType.Player_UpdateData, news => UpdatePlayerData(news.ParseData<PlayerUpdateDataEventData>().PlayerData), EventPriority.High);
    }

    /// <summary>The player as it is now. There is none before the login (<see cref="HasFinishedLogin"/>).</summary>
    public PlayerData PlayerData => player ?? throw new InvalidOperationException("Nobody has logged in yet.");

    public bool HasFinishedLogin => player != null;
    public GetCurrentSeasonResponse? CurrentSeason { get; private set; }

    /// <summary>The player's test group is known, or nobody waits for it any longer.</summary>
    public bool IsABTestCheckDone { get; set; }
    public Dictionary<FishFamilyType, FishFamily> AllFishes { get; private set; } = [];

    /// <summary>What a new level has offered for a place; the map shows it once.</summary>
    public DestinationPackResponseDto? DestinationPack { get; set; }
    public List<PromotionalResponseDto> PromotionalResponseDtos { get; set; } = [];
    public EventResponse? EventResponseDTO { get; private set; }
    public LESeasonResponse? LESeasonResponseDTO { get; private set; }

    /// <summary>Boards on which the player has scored since they were last read.</summary>
    public List<string> LeaderboardsNeedToRefresh { get; } = [];

    /// <summary>A new record of the player. It takes the level table over from the last one.</summary>
    public void UpdatePlayerData(PlayerData newPlayer)
    {
        if (player != null) newPlayer.KeepLevelProgression(player);
        player = newPlayer;
    }

    public void UpdateInventory(PlayerInventory newInventory)
    {
        if (player == null) return;
        player.SetPlayerInventory(newInventory);
        eventSystem.Dispatch(EventType.Player_UpdateData, new PlayerUpdateDataEventData(player));
    }

    /// <summary>For lessons that look at the player's belongings alone.</summary>
    public PlayerInventory GetplayerInventory => PlayerData.Inventory;

    /// <summary>Throws if nothing of this type is equipped.</summary>
    public GearBase GetEquippedGear(GearType type) => PlayerData.GetEquippedGear(type) ?? throw new KeyNotFoundException($"The player has no {type} equipped.");

    public FishFamily FindFishFamily(FishFamilyType type) => AllFishes[type];

    public async Task LoadAllFishes(IBackend backend)
    {
        var families = await backend.ContentService.FilterContent("FishFamily");
        AllFishes = families.Cast<FishFamilyContent>().ToDictionary(family => family.FishFamilyType, family => new FishFamily(family));
    }

    public void UpdateSeason(GetCurrentSeasonResponse season) => CurrentSeason = season;

    public void UpdatePlayerSeason(PlayerSeasonDto season) => CurrentSeason!.PlayerSeason = season;

    /// <summary>Takes the running events, and remembers ranks only for their boards.</summary>
    public void SetLiveEventResponseData(EventResponse answer)
    {
        EventResponseDTO = answer;
        var known = ReadRanks<LiveEventPlayerPrefsData>(EventRanks);
        var boards = answer.EventList.Select(item => item.LeaderboardId).ToHashSet();
        known.Boards.RemoveAll(board => !boards.Contains(board.LeaderboardId));
        foreach (string id in boards)
            if (!known.Boards.Exists(board => board.LeaderboardId == id)) known.Boards.Add(new() { LeaderboardId = id });
        WriteRanks(EventRanks, known);
    }

    /// <summary>Takes the running seasons, and remembers ranks only for them.</summary>
    public void SetLESeasonResponseData(LESeasonResponse answer)
    {
        LESeasonResponseDTO = answer;
        var known = ReadRanks<AllSeasonLeaderBoardUserData>(SeasonRanks);
        known.Seasons.RemoveAll(season => !answer.SeasonList.Exists(running => running.SeasonId == season.SeasonId));
        foreach (var running in answer.SeasonList)
            if (!known.Seasons.Exists(season => season.SeasonId == running.SeasonId))
                known.Seasons.Add(new() { SeasonId = running.SeasonId, LeaderboardIdPrefix = running.LeaderboardIdPrefix });
        WriteRanks(SeasonRanks, known);
    }

    /// <summary>Null while events are closed to the player: nothing points to them then.</summary>
    public EventResponse? OpenEvents => player?.UnlockedFeatures.Contains(nameof(UnlockableFeatureType.LiveEvent)) == true ? EventResponseDTO : null;

    public EventResponseItem? FindEventAt(string destinationId, int spotIndex)
    {
        string spotId = $"{ContentIdFinder.FishingDestination(destinationId)}_Spot.{spotIndex}";
        return OpenEvents?.EventList.Find(item => item.SpotId == spotId);
    }

    /// <summary>What a catch has done to the running events.</summary>
    public void UpdateEventScoreResponse(EventScoreResponse? answer)
    {
        foreach (var item in answer?.EventScoreItemList ?? []) UpdateEventScoreResponseItem(item);
    }

    public void UpdateEventScoreResponseItem(EventScoreResponseItem item)
    {
        if (EventResponseDTO?.EventList.Find(running => running.EventId == item.EventId && running.SubEventId == item.SubEventId) is not { } scored) return;
        scored.CurrentScore = item.CurrentScore;
        if (item.RewardProgressList.Count > 0) scored.MilestoneResponse.RewardProgressList = item.RewardProgressList;
    }

    public void SetSeasonLeaderboardNeedToRefresh(int destinationId, int spotIndex)
    {
        if (LESeasonResponseDTO?.RunningSeason is not { } season) return;
        string board = $"{season.LeaderboardIdPrefix}_{destinationId}_{spotIndex}";
        if (!LeaderboardsNeedToRefresh.Contains(board)) LeaderboardsNeedToRefresh.Add(board);
    }

    /// <summary>How many places the player has climbed on an event's board since he last looked at it, below 0 if he fell; 0 at the first look.</summary>
    public int CompareEventRank(string boardId, long rank)
    {
        var known = ReadRanks<LiveEventPlayerPrefsData>(EventRanks);
        int change = Compare(known.Boards, boardId, rank);
        WriteRanks(EventRanks, known);
        return change;
    }

    /// <summary>The same on a board of a running season.</summary>
    public int CompareSeasonRank(long seasonId, string boardId, long rank)
    {
        var known = ReadRanks<AllSeasonLeaderBoardUserData>(SeasonRanks);
        if (known.Seasons.Find(season => season.SeasonId == seasonId) is not { } season) return 0;
        int change = Compare(season.SeasonLeaderBoardDatas, boardId, rank);
        WriteRanks(SeasonRanks, known);
        return change;
    }

    static int Compare(List<SeenRank> boards, string boardId, long rank)
    {
        var seen = boards.Find(board => board.LeaderboardId == boardId);
        if (seen == null) boards.Add(seen = new() { LeaderboardId = boardId });
        int change = seen.Rank == 0 ? 0 : (int)(seen.Rank - rank);
        seen.Rank = rank;
        return change;
    }

    /// <summary>A rank is only a comparison to show: one that can't be read any more counts as none.</summary>
    T ReadRanks<T>(string key) where T : new()
    {
        if (!device.Has(key)) return new();
        try
        {
            return WireJson.Read<T>(device.Get(key));
        }
        catch (JsonException failure)
        {
            Util.DebugLog($"[Session Data] The ranks seen last can't be read and are forgotten: {failure.Message}");
            return new();
        }
    }

    void WriteRanks<T>(string key, T ranks) => device.Set(key, WireJson.Write(ranks));
}

/// <summary>The ranks that the player saw last on the boards of live events.</summary>
public sealed class LiveEventPlayerPrefsData
{
    [JsonPropertyName("_LiveEventBoardViewDataList")] public List<SeenRank> Boards = [];
}

/// <summary>The ranks that the player saw last in the leaderboard seasons.</summary>
public sealed class AllSeasonLeaderBoardUserData
{
    [JsonPropertyName("_seasonLeaderBoardViewDataList")] public List<SeasonPlayerPrefsdata> Seasons = [];
}

public sealed class SeasonPlayerPrefsdata
{
    public string LeaderboardIdPrefix = "";
    public long SeasonId;
    public List<SeenRank> SeasonLeaderBoardDatas = [];
}

public sealed class SeenRank
{
    [JsonPropertyName("_leaderboardId")] public string LeaderboardId = "";
    public long Rank;
}
