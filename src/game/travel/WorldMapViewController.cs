using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Travel;

/// <summary>The world map: which destinations there are, which one the player looks at, and the way to its spots.</summary>
public sealed class WorldMapViewController(
    HomeScreenServices services, IGameWorldService world, IGameRemoteData numbers, SessionData session, FishingTripManager trip, FtueGeneralModule tutorial,
    ZKServerTime time, FishingSpotSelectorViewController spots) : HomeScreenController<WorldMapView, WorldMapViewData>(services)
{
    /// <summary>A place that should have opened and hasn't is asked again after so many seconds.</summary>
    const double Patience = 10;

    List<DestinationMapDto> destinations = [];
    string? chosen;

    // ---- coming and going

    /// <summary>Opens the map on the destination that it showed last. If it can't be read, the player is told and is back where he came from.</summary>
    public void Open() => UIManager.Run(async () =>
    {
        if (await LoadAndConfigureData()) Way.Enter(this);
    }, key: "map");

    protected override void Prepare(WorldMapView view) =>
        (view.OnPinClick, view.OnSidePanelButton, view.OnUpdateTimerFinish) = (SetDestination, ChooseSpot, OnUpdateTimerFinish);

    void ChooseSpot()
    {
        spots.SetupData(Current);
        Way.Enter(spots);
        Events.Dispatch(EventType.UI_WorldMapSideButton);
    }

    // ---- the destinations

    DestinationMapDto Current => destinations.Find(place => place.DestinationID == chosen) ?? destinations[0];

    /// <summary>Reads all destinations behind a loader. False if that failed; the player knows why.</summary>
    public Task<bool> LoadAndConfigureData() => Requests.Do(LoadData);

    async Task LoadData()
    {
        var powers = (session.PlayerData.GetEquippedGear(GearType.Lure) as Lure)?.Stats?.PowerByFishFamily ?? [];
        var places = (await world.GetWorldMapDestinationsInformation(powers)).OrderBy(place => place.DestinationID, StringComparer.Ordinal).ToList();
        places.RemoveAll(place => place.DestinationID == (tutorial.FtueFinished ? LessonPlace.Id : LessonPlace.Mere));
        if (!tutorial.FtueFinished && places.Find(place => place.DestinationID == LessonPlace.Id) is { } lesson)
        {
            lesson.FishingSpots = [.. lesson.FishingSpots.Take(LessonPlace.MereSpots)];
            chosen = LessonPlace.Id;
        }
        destinations = places;
        if (places.TrueForAll(place => place.DestinationID != chosen)) // at first, and when the captain's place has gone with his last lesson
            chosen = (First(DestinationStatusType.Fishing) ?? First(DestinationStatusType.Open) ?? FirstToReopen ?? places[0]).DestinationID;

        DestinationMapDto? First(DestinationStatusType status) => places.Find(place => place.DestinationStatusType == status);
    }

    DestinationMapDto? FirstToReopen => destinations.Where(place => place.DestinationStatusType == DestinationStatusType.Closed).MinBy(place => place.NextUpdate);

    /// <summary>Shows another destination. Beyond the last one comes the first.</summary>
    void SetDestination(int position) => SetDestination(destinations[(position + destinations.Count) % destinations.Count].DestinationID);

    public void SetDestination(string destinationId)
    {
        if (chosen == destinationId) return;
        chosen = destinationId;
        Refresh();
    }

    void OnUpdateTimerFinish()
    {
        if (IsViewOpen()) UIManager.Run(async () =>
        {
            if (await LoadAndConfigureData()) Refresh();
        }, key: "map");
    }

    // ---- what it shows

    protected override WorldMapViewData GetData() =>
        new(Art.Picture("places/world-map"), [.. destinations.Select(OnMap)], destinations.IndexOf(Current), GetPlayerGearScore(session.PlayerData)) { Money = Money };

    MapDestination OnMap(DestinationMapDto place)
    {
        int fullRest = numbers.GlobalConfigsDto.DestinationSystem.DestinationCooldown;
        double rest = Waits.Until(ref place.NextUpdate, (long)time.ServerTimeInSeconds, fullRest) - time.ServerTimeInSeconds;
        return MapDestination.Of(place, Art.Destination(place.DestinationID)) with
        {
            ReopensIn = rest > 0 ? rest : Patience, Cooldown = (float)(rest / fullRest),
            HasLiveEvent = trip.IsEventActiveAtDestination(place.DestinationID),
            Fishes = [.. place.Fishes.Where(fish => fish.FamilyType != FishFamilyType.FTUE2).Select(Card).DistinctBy(card => card.Name)],
        };
    }

    FishCardData Card(WorldMapFishData fish) => new FishCardData(Texts.GetTranslation(fish.FamilyType.ToString()), Art.Fish(fish.FamilyType)).WithPower(fish.LurePower);

    /// <summary>One number for all that the rod, the reel and the line can do.</summary>
    public static int GetPlayerGearScore(PlayerData player) => player.GearStats.GetGearScore();
}

/// <summary>From the main menu to the world map.</summary>
sealed class WorldMapDoor(WorldMapViewController map, IEventSystem events, ISoundController sounds) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.WorldMap;

    public void Open(MainMenuViewController menu)
    {
        sounds.PlayAudioClip(UISfxType.SND_FX_LOADING_SPOT);
        map.Open();
        events.Dispatch(EventType.UI_ButtonMainMenuSpot);
    }
}
