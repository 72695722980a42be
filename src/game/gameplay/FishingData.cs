using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>Where the match stands. It outlives the water, so that the shore, the results and the records can read it.</summary>
public sealed class FishingData : IBegins
{
    readonly IEventSystem? eventSystem;

    public FishingData(IEventSystem eventSystem, Clock clock) => (this.eventSystem, MatchData) = (eventSystem, new(clock));

    void IBegins.Begin()
    {
        eventSystem!.AddListener(EventType.Gameplay_StartGame, news => MatchData.Begin(news.GetParam(0, "")));
        ResetData();
    }

    /// <summary>A match that is over, as its report has kept it. It changes no more, and nobody hears of it.</summary>
    FishingData(EndGameStatus end, FishData? fish, MatchData match) => (EndGameStatus, HookedFish, MatchData) = (end, fish, match);

    public static FishingData Past(EndGameStatus end, FishData? fish, MatchData match) => new(end, fish, match);

    /// <summary>A change is told to everyone.</summary>
    public FishingState FishingState
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            eventSystem?.Dispatch(EventType.Gameplay_OnPhaseChange, value);
        }
    } = FishingState.None;

    public EndGameStatus EndGameStatus { get; set; }
    /// <summary>The fish that has taken the lure.</summary>
    public FishData? HookedFish { get; set; }
    public MatchData MatchData { get; }
    /// <summary>The families seen in this match, the first one first.</summary>
    public List<FishFamilyType> KnownFishList { get; } = [];
    /// <summary>What the last hook was worth.</summary>
    public float StaminaHookBonus { get; set; }
    public float DistanceHookBonus { get; set; }

    /// <summary>Ready for the next match.</summary>
    public void ResetData()
    {
        Util.DebugLog("Resetting fishing data");
        FishingState = FishingState.Lure;
        EndGameStatus = EndGameStatus.None;
        HookedFish = null;
        MatchData.Reset();
        KnownFishList.Clear();
    }
}
