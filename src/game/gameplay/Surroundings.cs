using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>The session as a match sees it: who plays, and what is known of fish.</summary>
public interface IMatchSession
{
    PlayerData PlayerData { get; }
    /// <summary>The live events as the server last told them.</summary>
    EventResponse? EventResponseDTO { get; }
    FishFamily FindFishFamily(FishFamilyType type);
}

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

/// <summary>The bubbles that cover the picture between air and water.</summary>
public interface IMatchBubbles
{
    /// <summary>Called when they are gone again.</summary>
    Action? OnFinishTransition { get; set; }
    /// <summary>Ends when nothing but bubbles is seen.</summary>
    /// <param name="entering">the way down; false: the way up</param>
    Task StartWaiting(bool entering, Action? onFinish = null);
    void End();
}
