using Autofac;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.App;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Server;

namespace Kestro.Match;

/// <summary>What is tried out.</summary>
/// <param name="Destination">the place that is seen; null for the one where the trip is</param>
/// <param name="Fish">part of a family's name: only this one bites; null for what the server has put there</param>
/// <param name="Crowd">so many fish; 0 for as many as the server has put there, -1 if the water can't be filled</param>
sealed record Fixture(string? Destination = null, int Spot = 0, int Shoal = 0, string? Fish = null, int Crowd = 0)
{
    public FishFamilyType? Family => Fish is not { } name ? null
        : Enum.GetValues<FishFamilyType>().First(family => $"{family}".Contains(name, StringComparison.OrdinalIgnoreCase));
}

/// <summary>
/// One match after the other, without a shore: the real game with its backend and its screens, and a way home that leads to the next cast.
/// </summary>
sealed class MatchBench : IMatchHome, IDisposable
{
    static readonly string[] Steps =
    [
        "LiveOpsInitBootStep", "LocalizationBootStep", "LiveOpsLoginBootStep", "LoadInitialContentBootStep", "LiveOpsStatsBootStep", "BubblesTransitionBootStep",
    ];

    readonly GameLoop loop;
    readonly KestroGame game;
    readonly Fixture fixture;
    bool isReporting;

    public MatchBench(GameLoop loop, Fixture fixture, bool isScripted = false, Action<ContainerBuilder>? replace = null)
    {
        (this.loop, this.fixture) = (loop, fixture);
        game = new(loop, new()
        {
            IsScripted = isScripted,
            Replace = builder =>
            {
                builder.RegisterInstance(this).As<IMatchHome>().ExternallyOwned();
                builder.Register(services => new ChosenFish(services.Resolve<FishingTripManager>(), fixture)).As<IMatchTrip>().SingleInstance();
                replace?.Invoke(builder);
            },
        });
    }

    public IContainer Services => game.Services ?? throw new InvalidOperationException("The bench hasn't been started.");
    public EmbeddedServer Server => game.Server!;
    /// <summary>How the matches ended, in order.</summary>
    public List<EndGameStatus> Ends { get; } = [];
    /// <summary>Until the server knows how it ended.</summary>
    public bool IsFishing => isReporting || loop.Scenes.All.OfType<UnderwaterScenario>().Any();

    public async Task Start()
    {
        await game.Start();
        foreach (string step in Steps) await ((IMainBootStep)Services.ResolveNamed<object>(step)).MainInitialization();
        await Services.Resolve<IProgressionSystem>().Initialize();
        Services.Resolve<IEventSystem>().AddListener(EventType.Gameplay_EndGame, data => Ends.Add(data.GetParam<EndGameStatus>(0)));
    }

    /// <summary>Into the water. When the trip's casts are used up, the next trip begins.</summary>
    public async Task Cast()
    {
        var (trip, bubbles) = (Services.Resolve<FishingTripManager>(), Services.Resolve<BubblesLoadingViewController>());
        var world = Services.Resolve<IGameWorldService>();
        if (!trip.IsOnTrip)
        {
            var places = await world.GetWorldMapDestinationsInformation(new Dictionary<string, LurePower>());
            await trip.ChangeDestination((places.Find(place => place.DestinationStatusType == DestinationStatusType.Open) ?? places[0]).DestinationID, spotIndex: 0);
        }
        await world.DoPlayerCast([]);
        if (fixture.Family is { } family) Tempt(family);
        await bubbles.StartWaiting(entering: true);
        await Services.Resolve<ISceneManager>().LoadScene(SceneName.UnderwaterScenario);
    }

    /// <summary>The player's lure is the right one for the fish that is tried out.</summary>
    void Tempt(FishFamilyType family)
    {
        var lure = (Lure)Services.Resolve<SessionData>().GetEquippedGear(GearType.Lure);
        lure.FishFamilies = [$"{family}"];
        lure.Stats!.PowerByFishFamily[LureStats.GetNormalizedFishName($"{family}")] = lure.Stats.PowerByFishFamily.Values.MaxBy(power => power.Radial)!;
    }

    // ---- the way home

    public void ReturnFromUnderwater() => loop.App.Run(async () =>
    {
        isReporting = true;
        await Wait.Frame(); // as if the results were read
        var data = Services.Resolve<FishingData>();
        if (data.EndGameStatus != EndGameStatus.None) await Services.Resolve<IProgressionSystem>().FinishFishing();
        data.ResetData();
        isReporting = false;
    });

    public void Reset() => ReturnFromUnderwater();
    public void ReturnToCastPhase() => ReturnFromUnderwater();

    public void Dispose() => game.Dispose();

    /// <summary>The trip, but with the fish that is tried out.</summary>
    sealed class ChosenFish(FishingTripManager trip, Fixture fixture) : IMatchTrip
    {
        public DestinationStatusDto CurrentSpotStatusDto => fixture.Destination is not { } elsewhere ? trip.CurrentSpotStatusDto : new()
        {
            TripId = trip.CurrentSpotStatusDto.TripId, DestinationId = elsewhere, CurrentSpotIndex = fixture.Spot, TimeOfDay = trip.TimeOfDay,
            WeatherCondition = trip.WeatherCondition,
        };
        public int SelectedShoal => fixture.Shoal;
        public EventResponseItem? GetEventResponseItem => trip.GetEventResponseItem;
        public void AddFishToReplace(string fishId) => trip.AddFishToReplace(fishId);

        public List<FishSpawnDataDto> GetTripFishes(int shoalIndex)
        {
            var fishes = trip.GetTripFishes(shoalIndex);
            if (fixture.Crowd < 0) throw new InvalidOperationException("There is no such shoal.");
            if (fixture.Crowd > 0) fishes = [.. Enumerable.Range(0, fixture.Crowd).Select(i => fishes[i % fishes.Count])];
            if (fixture.Family is { } family) foreach (var fish in fishes) fish.FishFamily = family;
            return fishes;
        }
    }
}
