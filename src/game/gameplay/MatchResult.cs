using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>How a match has ended, as the server has answered (<see cref="EventType.Gameplay_FishingEnd"/>): what quests, the fishpedia and statistics go by.</summary>
public sealed class MatchResult : IEventDataType
{
    public EndGameStatus Status;
    public int Xp;
    /// <summary>What the fish is worth on the trip.</summary>
    public int Score;
    public string? TripId;
    /// <summary>Null if the player has left before the cast: then there was no match.</summary>
    public FishingData? Match;
    public PlayerData? Player;
    /// <summary>0 away from a live event's spot.</summary>
    public long EventId;

    public static MatchResult Of(EndGameStatus status, FinishFishingResponse answer, FishingData match, PlayerData player, EventResponseItem? liveEvent)
    {
        var xp = answer.ProgressionSystemResponseDto;
        return new()
        {
            Status = status, Xp = xp.PlayerWon ? xp.AmountXpEarned : 0, Score = xp.PlayerWon ? answer.ResultFishingSlot.Score : 0, TripId = answer.DestinationStatus.TripId,
            Match = match, Player = player, EventId = liveEvent?.EventId ?? 0,
        };
    }

    public void ParseEventData(EventData data)
    {
        (Status, Xp, Score, TripId) = (data.GetParam<EndGameStatus>(0), data.GetParam<int>(1), data.GetParam<int>(2), data.GetParam<string>(3));
        (Match, Player, EventId) = (data.GetParam<FishingData>(4), data.GetParam<PlayerData>(5), data.GetParam<long>(6));
    }

    public object?[] ToObjectArray() => [Status, Xp, Score, TripId, Match, Player, EventId];
}
