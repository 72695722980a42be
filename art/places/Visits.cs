/*
 * Wraps a place above the water or the depths below it as scenes with one common Look, so that
 * callers can change the light without knowing which of the two is open. Each visit builds its
 * world first and then takes the camera from it.
 */
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Viewer;

/// <summary>A scene that shows one spot, above or below.</summary>
abstract class Visit : Scene
{
    public abstract Look Look { get; set; }

    /// <summary>The sky above the spot, as its destination likes it best.</summary>
    public static TimeOfDay BestTime(Destination destination, int spot) => destination.Spots[spot].BestTime ?? destination.BestTime;
}

sealed class Ashore : Visit
{
    readonly Place place;

    public Ashore(Destination destination, int spot, bool withAngler)
    {
        place = Add(new Place(destination, spot));
        // Without blending and noise the view stands still at its final position from the start.
        var camera = Add(place.Camera());
        (camera.BlendSeconds, camera.Noise) = (0, 0);
        // The figure needs the finished place for its position, its facing and the air of its
        // shadow.
        if (withAngler) Add(new Visitor(place) { Position = place.Stand, Rotation = place.Facing });
    }

    public override Look Look { get => place.Look; set => place.Look = value; }
    public Place Place => place;
}

sealed class Diving : Visit
{
    readonly Depths depths;

    public Diving(Destination destination, int spot)
    {
        depths = Add(new Depths(destination, spot));
        var camera = Add(depths.Camera());
        (camera.BlendSeconds, camera.Noise) = (0, 0);
    }

    public override Look Look { get => depths.Look; set => depths.Look = value; }
}

/// <summary>An angler who waits for a bite.</summary>
sealed class Visitor : Figure
{
    public Visitor(Place place) : base(new("angler/models/clips") { ["Cast-Idle"] = new() { Loops = true } }, "Cast-Idle")
    {
        Wear("body", "angler/models/bodies/1").Wear("outfit", "angler/models/outfits/5").Wear("head", "angler/models/heads/5");
        // Hangs on the joint, so the rod follows the movement of the clip.
        Joint("Rod").Add(new Prop("angler/models/rods/4"));
        Add(new GroundShadow(place.Air));
    }
}
