using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>One match as all its phases share it: the lure, the fish, and where everything else can be asked for.</summary>
public sealed class PhaseControllerData(
    GameLoop game, MatchPools pools, GameSetupData gameSetupData, FishingData fishingData, SessionData sessionData, OrbitController orbitController,
    IGameRemoteData gameRemoteData, IMatchTrip tripManager, IFishDataLoader fishDataLoader, ZKServerTime time)
{
    Action? onFinishConfigureSpot;
    bool isComplete, isLureOut;

    public GameSetupData GameSetupData => gameSetupData;
    public FishingData FishingData => fishingData;
    public SessionData SessionData => sessionData;
    public OrbitController OrbitController => orbitController;
    public IGameRemoteData GameRemoteData => gameRemoteData;
    public IMatchTrip TripManager => tripManager;
    /// <summary>What the player sees, with or without a window.</summary>
    public Cameras CameraRef => game.Cameras;

    public Lure CurrentLure { get; } = (Lure)(sessionData.PlayerData.GetEquippedGear(GearType.Lure) ?? throw new InvalidOperationException("Nobody can fish without a lure."));
    public LureStats LureStats => CurrentLure.Stats ?? throw new InvalidOperationException($"{CurrentLure.Id} has no statistics.");
    /// <summary>What the lure can still take in this match.</summary>
    public int CurrentLureEndurance { get; set; } = ((Lure?)sessionData.PlayerData.GetEquippedGear(GearType.Lure))?.Stats?.Endurance ?? 0;
    /// <summary>Shields that consumables have given in this match.</summary>
    public int ConsumableShields { get; private set; }
    public LureObject ActiveLureObject { get; private set; } = null!;
    /// <summary>What the fish go by while they circle the lure.</summary>
    public Shoal Shoal { get; } = new(gameSetupData, orbitController, game.Random);
    public FishBehaviour[] AllFishes { get => Shoal.Fish; private set => Shoal.Fish = value; }
    /// <summary>The fish of the shoal to which the cast went.</summary>
    public List<FishSpawnDataDto> FilteredFishes { get; private set; } = [];

    public void AddConsumableShields(int shields) => ConsumableShields += shields;

    /// <summary>Calls when lure and fish are in the water; at once if they are already.</summary>
    public void TryAddOnFinishConfigureSpot(Action onFinishConfigureSpot)
    {
        if (isComplete) onFinishConfigureSpot();
        else this.onFinishConfigureSpot += onFinishConfigureSpot;
    }

    /// <summary>Puts the lure into the water and the fish around it.</summary>
    public async Task Setup(SceneObject lureRoot)
    {
        await pools.Lures.ConfigurePools([CurrentLure.ArtID]);
        ActiveLureObject = lureRoot.Add(pools.Lures.GetFromPool(CurrentLure.ArtID));
        (ActiveLureObject.Name, ActiveLureObject.Position, isLureOut) = (CurrentLure.Name, default, true);
        Shoal.LurePosition = lureRoot.WorldPosition;
        fishingData.MatchData.SetPlace(tripManager.CurrentSpotStatusDto, tripManager.SelectedShoal, CurrentLure.Id);
        FilteredFishes = tripManager.GetTripFishes(tripManager.SelectedShoal);
        await ConfigureSpotFishes(await fishDataLoader.GetZones());
        isComplete = true;
        game.Log.Tell(onFinishConfigureSpot, static listener => listener());
        onFinishConfigureSpot = null;
    }

    /// <summary>Everything goes back where it came from. It can be called twice.</summary>
    public void Reset()
    {
        if (isLureOut) ActiveLureObject.Dispatch();
        isLureOut = false;
        foreach (var fish in AllFishes) if (fish.Active) fish.Dispatch();
        AllFishes = [];
        CurrentLureEndurance = LureStats.Endurance;
    }

    async Task ConfigureSpotFishes(ZoneInfoDto[] zones)
    {
        var fishes = new List<FishBehaviour>(FilteredFishes.Count);
        try
        {
            foreach (var spawned in FilteredFishes)
            {
                var family = sessionData.FindFishFamily(spawned.FishFamily);
                var fish = pools.Fish.GetFromPool(spawned.FishFamily);
                fishes.Add(fish);
                (fish.Name, fish.FishID) = ($"{family.DisplayName}_{fishes.Count - 1}", spawned.FishId);
                fish.FishData = new(family, spawned.FishRarity, spawned.Weight);
                Shoal.Place(fish, Shoal.GetZoneInfo(zones, spawned.ZoneId));
                fish.ApplyRarityEffect(gameSetupData.FishRarityEffectCfg);
                if (HasDoubleScore(spawned.FishFamily)) fish.AddDoubleScoreEffect();
                await fish.FishData.LoadFishData(fishDataLoader, game.Random);
                await Wait.Frame(); // so that its art comes to the graphics card while bubbles still cover the picture
            }
        }
        finally
        {
            AllFishes = [.. fishes]; // those that are there already have to go back, too
        }
    }

    /// <summary>Whether a live event wants fish of this family, at this spot, now.</summary>
    bool HasDoubleScore(FishFamilyType family)
    {
        long now = time.ServerTimeNow.Ticks;
        return tripManager.GetEventResponseItem is { } running
            && Array.Exists(running.EventFishDatas, fish => fish.FishFamily == family && fish.FishSchedule.IsRunning(now));
    }
}
