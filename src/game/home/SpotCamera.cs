using Kestro.Engine;
using Kestro.World;

namespace Kestro.Runtime.Home;

/// <summary>A camera of the shore: it finds its place anew at each spot.</summary>
public sealed class SpotCamera : VirtualCamera
{
    readonly FishingSpotSceneryManager scenery;
    readonly Func<HomePlan, Shot> shot;
    (Place Place, bool IsWide)? seen;

    public SpotCamera(string name, FishingSpotSceneryManager scenery, Func<HomePlan, Shot> shot) : base(name) =>
        (this.scenery, this.shot, Noise) = (scenery, shot, .4f);

    /// <summary>How it sees the place in a wide window, if that is another way.</summary>
    public Func<HomePlan, Shot>? WideShot { get; init; }

    protected override void LateUpdate(float seconds)
    {
        if (scenery.Place is not { } place || (place, Game.Stage.IsWide) == seen) return;
        seen = (place, Game.Stage.IsWide);
        var (eye, lookAt, lens) = (Game.Stage.IsWide ? WideShot ?? shot : shot)(place.Plan);
        (WorldPosition, FieldOfView) = (eye, lens);
        LookAt(lookAt);
    }
}
