/*
 * Builds the first destination in clear daylight, then takes the angler's stand, its shadow and
 * the camera from that place, which therefore comes first.
 */
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Runtime.Trip;

/// <summary>The jetty with the angler.</summary>
sealed class Home : Scene
{
    public Angler Angler { get; }

    public Home()
    {
        var place = Add(new Place(Atlas.Destinations[0]) { Look = LookTable.At(TimeOfDay.Day, Weather.Clear) });
        Angler = Add(new Angler { Position = place.Stand, Rotation = place.Facing });
        Angler.Add(new GroundShadow(place.Air));
        Add(place.Camera());
    }
}
