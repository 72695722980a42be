using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// How a match has ended, as the server has answered (<see cref="EventType.Gameplay_FishingEnd"/>): what quests, the fish book and statistics go by. Each
/// match is told once, also one that was reported late.
/// </summary>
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

    public void ParseEventData(EventData data)
    {
        Status = data.GetParam<EndGameStatus>(0);
        Xp = data.GetParam<int>(1);
        Score = data.GetParam<int>(2);
        TripId = data.GetParam<string>(3);
        (Match, Player, EventId) = (data.GetParam<FishingData>(4), data.GetParam<PlayerData>(5), data.GetParam<long>(6));
    }

    public object?[] ToObjectArray() => [Status, Xp, Score, TripId, Match, Player, EventId];
}
