using System.Numerics;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Runtime.Home;

/// <summary>A camera of the shore: it finds its place anew at each spot.</summary>
public sealed class SpotCamera : VirtualCamera
{
    readonly FishingSpotSceneryManager scenery;
    readonly Func<HomePlan, Shot> shot;
    Place? seen;

    public SpotCamera(string name, FishingSpotSceneryManager scenery, Func<HomePlan, Shot> shot) : base(name) =>
        (this.scenery, this.shot, Noise) = (scenery, shot, .4f);

    protected override void LateUpdate(float seconds)
    {
        if (scenery.Place is not { } place || place == seen) return;
        seen = place;
        var (eye, lookAt, lens) = shot(place.Plan);
        (WorldPosition, FieldOfView) = (eye, lens);
        LookAt(lookAt);
    }
}
