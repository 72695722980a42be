using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.World;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// The water of one cast, with the fixed points that the phases work with. Away from the angler is Z, and the surface lies at 0. The driver joins it when it opens.
/// </summary>
public sealed class UnderwaterScenario : Scene
{
    readonly Lazy<PhaseControllerBehaviour> driver;
    readonly ILiveOpsContentService contents;
    readonly DestinationStatusDto place;

    public UnderwaterScenario(Lazy<PhaseControllerBehaviour> driver, GameSetupData setup, IGameRemoteData remoteData, ILiveOpsContentService contents, IMatchTrip trip)
    {
        (this.driver, this.contents, place) = (driver, contents, trip.CurrentSpotStatusDto);
        setup.LoadReelPhaseBackendData(remoteData.ReelPhaseConfigsDto);
        LureRoot = Add(new SceneObject("LureRoot"));
        LineStart = Add(new SceneObject("LineStart"));
        LureCamera = Add(new VirtualCamera("LureCamera") { FieldOfView = 60, FollowsTurns = true, Lag = 0.35f, Noise = 0.5f, BlendSeconds = 1.3f, Active = false });
    }

    /// <summary>Carries the lure; reeling moves it.</summary>
    public SceneObject LureRoot { get; }
    /// <summary>The rod's tip.</summary>
    public SceneObject LineStart { get; }
    public VirtualCamera LureCamera { get; }

    protected override async Task Build()
    {
        const float clearOfWeeds = 5.2f, highest = 2.4f, lowest = 6.4f, ahead = 3.4f;
        var look = Atlas.Destinations[(await contents.GetContent<FishingDestinationContent>(ContentIdFinder.FishingDestination(place.DestinationId))).ArtId];
        var depths = Add(new Depths(look, place.CurrentSpotIndex % look.Spots.Length)
        {
            Look = LookTable.At((World.TimeOfDay)((int)place.TimeOfDay - 1), (Weather)place.WeatherCondition),
        });
        LureRoot.Position = new(depths.Eye.X, -Math.Clamp(depths.Depth - clearOfWeeds, highest, lowest), depths.Eye.Z + ahead);
        LureCamera.StaysWithin = eye => LureCamera.Follow is { HasEnded: false } lure ? depths.InView(eye, lure.WorldPosition) : depths.Free(eye);
        Add(driver.Value);
    }
}
