/*
 * Opens each spot ashore and prints one line for it, with the place where an angler would stand in
 * stage coordinates. OUTSIDE marks a point beyond the margins, and a count of shoals appears only
 * if some lie too high.
 */
using System.Numerics;
using Kestro.World;

namespace Kestro.Viewer;

/// <summary>Checks what a recipe composed: does the angler stand in the picture, above the buttons, and do all shoals lie in deep water?</summary>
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
                // Adds up the positions for each number from 1 to MostShoals, so the count covers
                // all these layouts together, not one of them.
                int ashore = Enumerable.Range(1, Aim.MostShoals).SelectMany(new Aim(place.Plan).Shoals).Count(at => place.Plan.Land.Height(at.X, at.Z) > Depth);
                Console.WriteLine($"{spot.Name}: angler {Where(place.Stand)}{(ashore > 0 ? $", {ashore} SHOALS ON LAND" : "")}");
            }
    }

    string Where(Vector3 point)
    {
        var at = studio.Game.Cameras.ToStage(point).At;
        bool isSeen = at.X > Edge && at.X < 540 - Edge && at.Y > Edge && at.Y < Buttons;
        return $"{at.X:0} {at.Y:0}{(isSeen ? "" : " OUTSIDE")}";
    }
}
