/*
 * Lays out the home harbour by hand as a Destination with a single spot. Place hands over Town as
 * the function that fills a HomePlan; Town sets the view, the land and the landmarks, then calls
 * Houses for the shore and Moorings for the jetty and boats. The three share coordinates and
 * heights, so what stands on something must move along with it.
 */
using static Kestro.World.Paint;

namespace Kestro.World;

/// <summary>Where the player is at home between two trips: a small fishing harbour. Nobody fishes here.</summary>
public static class Harbour
{
    /// <summary>
    /// These pieces stay above Place, as static fields are set in the order they are written and
    /// Town's layout needs them.
    /// </summary>
    static readonly Piece Tree = Trees.Round(0x3F8A4C, 0xA4D05C), Blossom = Trees.Round(0xC8688C, 0xFFC8D8, height: 2.2f, balls: 4);
    static readonly Piece Poplar = Trees.Round(0x4A9448, 0xC4DC64, height: 4.4f), Fir = Trees.Fir(0x1F6650, 0x6CAE62), Shrub = Trees.Bush(0x4A9A42, 0xB8DC5C, 0xFF8AA8);

    /// <summary>
    /// The water is ForestLake's, so a change there shows here too.
    /// </summary>
    public static readonly Destination Place = new(8, 8, "Kestro Harbour", "Home", TimeOfDay.Day,
        new(0x6F9C88, 0xC9B48C, 0xE6D2A0, 0x66A848, 0x98C956, 0x6E9CC0, 0xFFFFFF),
        new(Light(0x78D4CC), Light(0x1878A4), .8f), ForestLake.Place.Water, [new(0, "Kestro Harbour", Town, 8, _ => { })]);

    static void Town(HomePlan plan)
    {
        (plan.Eye, plan.LookAt, plan.Lens) = (new(1.7f, 3.6f, 9.4f), new(-.5f, 2.7f, -6), 54);
        // The height .62 is that of the jetty in Moorings and of the things on it; change them
        // together.
        plan.Stand = new(-1.45f, .62f, 1.9f);
        (plan.HasShoals, plan.Choppy) = (false, .7f);
        plan.CloudTurn = .55f;
        // The first bank, at z of about -21, carries the cabins of Houses.
        plan.Land.Bank(-18, -21, 9, -21.5f, 4.6f, 1.15f, 1.2f).Bank(-30, -52, 6, -56, 9, 11, 16).Bank(26, -84, 50, -80, 8, 20, 24);
        plan.Put(Buildings.Lighthouse, 4.3f, -28, 1.5f, 20, 1.1f, 2.2f);
        // Comes before Houses, whose first scattered trees range over x -22 to 8 and z -36 to -25,
        // around the lighthouse too.
        plan.Clear(4.3f, -28, 3);
        Houses(plan);
        Moorings(plan);
        plan.Float(Buildings.Sailboat(0x2E7FA8), 13, -52, 1.2f, 15, new(6, 0, 0));
        plan.Float(Buildings.Buoy(), 2.9f, -11.5f, .8f);
        plan.Birds.Add(new(new(2, 8.5f, -17), 7, 5, .8f, 0xFFFFFF, 0xDCE6F0, .24f));
    }

    static void Houses(HomePlan plan)
    {
        // The quay's .95 is also the height given to the pennants, barrels and crates that stand
        // on it.
        plan.Put(Buildings.Quay(17, 2.6f, 0xC8B8A2), 4.2f, -16.6f, 1, 90, .95f);
        (float X, float Z, float Turn, int Wall, int Roof, float Width, float Size)[] row =
        [
            (-9.7f, -20.6f, 10, 0xF2C04C, 0x7A4A40, 2.6f, 1.55f), (-5.7f, -21.4f, 4, 0x3F8FB4, 0x5A6472, 2.7f, 1.95f),
            (-1.4f, -20, -3, 0xD4503C, 0x4C5A6A, 3.1f, 1.3f), (2.5f, -21, -12, 0xFFF2DC, 0xB0583C, 2.4f, 1.6f),
        ];
        // Each cabin is a piece of its own, since walls, roof and width differ.
        foreach (var (x, z, turn, wall, roof, width, size) in row) plan.Put(Buildings.Cabin(wall, roof, width), x, z, size, turn, 1.1f);
        // The shrubs fill the gaps between neighbouring cabins, a little in front: x -7.8 lies
        // between -9.7 and -5.7. Turning by x * 40 shows each from another side, here -312, -144
        // and 30 degrees.
        foreach (var (x, z, size) in new[] { (-7.8f, -18.8f, .8f), (-3.6f, -18.6f, .7f), (.75f, -18.7f, .85f) }) plan.Put(Shrub, x, z, size, x * 40, 1.1f);
        plan.Put(Buildings.Pennants(9.5f), -3.4f, -17.2f, 1, 0, .95f, 0);
        plan.Put(Poplar, -3.5f, -24.5f, 1.7f);
        plan.Put(Blossom, .4f, -24, 1.6f);
        plan.Put(Fir, -8, -26, 1.5f);
        plan.Put(Fir, -9.8f, -27.4f, 1.2f);
        // Close behind the cabins; the firs and the second lot of trees below go much farther
        // back, to z -58 to -42.
        plan.Scatter(Tree, 14, new(-22, 8, -36, -25, .8f), .9f, 1.5f, 2);
        plan.Scatter(Blossom, 5, new(-16, 6, -38, -27, .8f), 1, 1.4f, 1.6f);
        plan.Scatter(Fir, 14, new(-30, 8, -58, -42, 1.5f), 1.1f, 1.7f, 1.6f);
        plan.Scatter(Tree, 20, new(-32, 8, -58, -44, 1.5f), 1.3f, 2, 1.8f);
        foreach (var (x, turn) in new[] { (-7.1f, 10f), (1.5f, 40f) }) plan.Put(Buildings.Barrel(), x, -17.2f, 1, turn, .95f);
        plan.Put(Buildings.Crate(), -2.9f, -17.3f, 1.1f, 20, .95f);
        plan.Put(Buildings.Crate(0xB98554), -3.7f, -17.1f, .9f, 50, .95f);
    }

    /// <summary>Boats at a jetty, close enough to step in.</summary>
    static void Moorings(HomePlan plan)
    {
        plan.Jetty(-1.6f, 6.8f, .62f, 10, 1.7f, 0xC9965E);
        plan.Light(-2.3f, -2.6f, 0, .62f);
        plan.Put(Buildings.Barrel(), -2.05f, .6f, .85f, 0, .62f);
        plan.Put(Buildings.Crate(), -1.1f, -2.4f, .8f, 25, .62f);
        plan.Put(Buildings.Tackle, -1.2f, 1.2f, .8f, -25, .62f);
        // Shares x and z with the crate above and sits on it: 1.16 is .54 over the jetty.
        plan.Put(Animals.Gull, -1.1f, -2.4f, 1, 150, 1.16f, 0);
        // Float gets no height, unlike Put. Two boats lie on one side of the jetty at x -1.6 and
        // the third on the other, at x -4.
        plan.Float(Buildings.RowBoat(0xD8503F), .8f, -1.2f, 1, 84);
        plan.Float(Buildings.RowBoat(0x2E9C94), 1.5f, -5.6f, 1, 70);
        plan.Float(Buildings.RowBoat(0xF2B63E, 0xFFF4DC), -4, -6.4f, 1, 100);
        plan.Float(Animals.Mallard, .4f, -8.6f, 1.1f, 60);
    }
}
