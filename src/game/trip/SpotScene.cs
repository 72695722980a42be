/*
 * Builds the place a trip's status names, at its current spot, time and weather, then puts the
 * angler and camera where that place says.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.Runtime.Trip;

/// <summary>The spot of a trip, above water, with the angler.</summary>
sealed class SpotScene : Scene
{
    public Angler Angler { get; }

    public SpotScene(DestinationStatusDto trip)
    {
        // The id must parse as an integer index into the destinations. The time is shifted down by
        // one, so 1 becomes 0, while the weather is cast unshifted.
        var place = Add(new Place(Atlas.Destinations[int.Parse(trip.DestinationId)], trip.CurrentSpotIndex)
        {
            Look = LookTable.At((World.TimeOfDay)((int)trip.TimeOfDay - 1), (Weather)trip.WeatherCondition),
        });
        Angler = Add(new Angler { Position = place.Stand, Rotation = place.Facing });
        Angler.Add(new GroundShadow(place.Air));
        Add(place.Camera());
    }
}
