/*
 * Builds the underwater scene: the depths, a shoal that circles in them, and a camera that looks
 * at the shoal. Each frame Shoal.Update works out every fish's place from the game clock and its
 * index. PortraitOfNearest relies on the positions and directions left by that, and takes its
 * picture with a camera of the shoal's own.
 */
using System.Numerics;
using Kestro.Engine;
using Kestro.World;
using SkiaSharp;

namespace Kestro.Runtime.App;

/// <summary>Below the surface.</summary>
sealed class Lake : Scene
{
    public Shoal Shoal { get; }

    public Lake()
    {
        // Depths and shoal come before the camera, which takes its bounds from the one and its aim
        // from the other.
        var depths = Add(new Depths(Atlas.Destinations[0]));
        Shoal = Add(new Shoal { Position = new(0, -4.4f, 0) });
        Add(new VirtualCamera("Diver")
        {
            Position = new(0, -4.8f, 4.6f), Aim = Shoal, StaysWithin = depths.Free, Priority = 10, BlendSeconds = 0, FieldOfView = 60, Noise = 0.8f,
        });
    }
}

/// <summary>Perches on their rounds.</summary>
sealed class Shoal : FishSwarm
{
    readonly CameraPicture camera;

    public Shoal() : base("06-YellowPerch", 34)
    {
        foreach (ref var one in Fish) one.Length = 0.45f + 0.35f * Game.Random.NextSingle();
        camera = Add(new CameraPicture(420, 280));
    }

    protected override void Update(float seconds)
    {
        for (int i = 0; i < Fish.Length; i++)
        {
            ref var one = ref Fish[i];
            // A round takes 2π / 0.25, about 25 seconds. Fish 7 swims in lane 2, 1.28 radians
            // ahead of fish 0, with a radius of 2.1 across and 1.5 in depth, and between 0.3 below
            // and 0.3 above the shoal's centre.
            float angle = (float)Game.Clock.Seconds * 0.25f + i * 0.183f, lane = i % 5, height = MathF.Sin(angle * 2 + i) * 0.3f + lane * 0.4f - 0.8f;
            var at = WorldPosition + new Vector3(MathF.Sin(angle) * (1.5f + lane * 0.3f), height, MathF.Cos(angle) * (1 + lane * 0.25f));
            // A fish that hasn't moved keeps its direction: a zero vector couldn't be normalized
            // for the portrait.
            if (at != one.Position) (one.Direction, one.Position) = (at - one.Position, at);
            one.Advance(seconds, SwimMood.Patrol);
        }
    }

    /// <summary>Takes a picture of the fish under a finger, from its side.</summary>
    public Task<SKImage> PortraitOfNearest(SKPoint finger)
    {
        // Distances are measured on the stage, where the finger is, so a fish's depth doesn't
        // count.
        var nearest = Fish.ToArray().MinBy(one => SKPoint.Distance(Game.Cameras.ToStage(one.Position).At, finger));
        var side = Vector3.Cross(Vector3.Normalize(nearest.Direction), Vector3.UnitY);
        camera.Frame(nearest.Position, nearest.Length * 0.6f, from: side + new Vector3(0, 0.1f, 0));
        return camera.Take();
    }
}
