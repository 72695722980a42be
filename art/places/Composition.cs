using System.Numerics;
using Kestro.World;

namespace Kestro.Viewer;

/// <summary>Checks what a recipe composed: do the angler and all shoals lie in the picture, above the buttons, and the shoals in deep water?</summary>
sealed class Composition(Studio studio)
{
    const float Edge = 30, Buttons = 670, Depth = -.4f;

    public void Check()
    {
        foreach (var destination in Atlas.Destinations)
            foreach (var spot in destination.Spots)
            {
                Place place = null!;
                studio.Open(() =>
                {
                    var visit = new Ashore(destination, spot.Number, withAngler: false);
                    place = visit.Place;
                    return visit;
                });
                Console.WriteLine($"{spot.Name}: angler {Where(place.Stand)}, shoals {string.Join(", ", new Aim(place.Plan).Shoals(Aim.MostShoals).Select(at => Where(at) + Ground(place, new(at.X, at.Z))))}");
            }
    }

    string Where(Vector3 point)
    {
        var at = studio.Game.Cameras.ToStage(point).At;
        bool isSeen = at.X > Edge && at.X < 540 - Edge && at.Y > Edge && at.Y < Buttons;
        return $"{at.X:0} {at.Y:0}{(isSeen ? "" : " OUTSIDE")}";
    }

    static string Ground(Place place, Vector2 at) => place.Plan.Land.Height(at.X, at.Y) > Depth ? " ON LAND" : "";
}
