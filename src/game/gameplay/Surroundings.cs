using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>The trip as a match sees it.</summary>
public interface IMatchTrip
{
    DestinationStatusDto CurrentSpotStatusDto { get; }
    /// <summary>The one that the cast went to.</summary>
    int SelectedShoal { get; }
    /// <summary>The live event at this spot.</summary>
    EventResponseItem? GetEventResponseItem { get; }
    List<FishSpawnDataDto> GetTripFishes(int shoalIndex);
    /// <summary>Another fish takes its place after the match.</summary>
    void AddFishToReplace(string fishId);
}

/// <summary>The shore as a match sees it: three ways back to it.</summary>
public interface IMatchHome
{
    /// <summary>To the results, or to the harbour if there are none.</summary>
    void ReturnFromUnderwater();
    /// <summary>The trip may be over.</summary>
    void Reset();
    /// <summary>To the next cast of the same trip.</summary>
    void ReturnToCastPhase();
}
