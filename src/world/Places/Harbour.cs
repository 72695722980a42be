using static Kestro.World.Paint;

namespace Kestro.World;

/// <summary>Where the player is at home between two trips: a small fishing harbour. Nobody fishes here.</summary>
public static class Harbour
{
    static readonly Piece Tree = Trees.Round(0x3F8A4C, 0xA4D05C);

    public static readonly Destination Place = new(8, "Kestro Harbour", "Home", TimeOfDay.Day,
        new(0x6F9C88, 0xC9B48C, 0xE6D2A0, 0x66A848, 0x98C956, 0x6E9CC0, 0xFFFFFF),
        new(Light(0x78D4CC), Light(0x1878A4), .8f), ForestLake.Place.Water, [new(0, "Kestro Harbour", Town, 8, _ => { })]);

    static void Town(HomePlan plan)
    {
        (plan.Eye, plan.LookAt, plan.Lens) = (new(1.7f, 3.6f, 9.4f), new(-.5f, 2.7f, -6), 54);
        (plan.Shoals, plan.Choppy) = ([], .7f);
        plan.CloudTurn = .55f;
        plan.Land.Bank(-18, -21, 9, -21.5f, 4.6f, 1.15f, 1.2f).Bank(-30, -52, 6, -56, 9, 11, 16).Bank(26, -84, 50, -80, 8, 20, 24);
        plan.Put(Buildings.Lighthouse, 4.3f, -28, 1.5f, 20, 1.1f, 2.2f);
        plan.Clear(4.3f, -28, 3);
        Houses(plan);
        Moorings(plan);
        plan.Float(Buildings.Sailboat(0x2E7FA8), 13, -52, 1.2f, 15, new(6, 0, 0));
        plan.Float(Buildings.Buoy(), 2.9f, -11.5f, .8f);
        plan.Birds.Add(new(new(2, 8.5f, -17), 7, 5, .8f, 0xFFFFFF, 0xDCE6F0, .24f));
    }

    static void Houses(HomePlan plan)
    {
        plan.Put(Buildings.Quay(17, 2.6f, 0xC8B8A2), 4.2f, -16.6f, 1, 90, .95f);
        (float X, int Wall, int Roof, float Size)[] row = [(-9.3f, 0xE8B84C, 0x6A5A58, 1.5f), (-5, 0x3F86A8, 0x54606F, 1.65f), (-.6f, 0xC4503F, 0x4C5A6A, 1.55f), (3.4f, 0xF0E2C4, 0x8C4A3C, 1.4f)];
        foreach (var (x, wall, roof, size) in row) plan.Put(Buildings.Cabin(wall, roof), x, -20.2f, size, x * 1.4f, 1.1f);
        plan.Scatter(Tree, 22, new(-22, 8, -36, -24, .8f), 1, 1.6f, 1.6f);
        plan.Scatter(Tree, 30, new(-32, 8, -58, -44, 1.5f), 1.3f, 2, 1.8f);
        foreach (var (x, turn) in new[] { (-7.1f, 10f), (1.5f, 40f) }) plan.Put(Buildings.Barrel(), x, -17.2f, 1, turn, .95f);
        plan.Put(Buildings.Crate(), -2.9f, -17.3f, 1.1f, 20, .95f);
        plan.Put(Buildings.Crate(0xB98554), -3.7f, -17.1f, .9f, 50, .95f);
    }

    /// <summary>Boats at a jetty, close enough to step in.</summary>
    static void Moorings(HomePlan plan)
    {
        plan.Put(Buildings.Jetty(10, 1.7f, 0xC9965E), -1.6f, 6.8f, height: .62f);
        plan.Light(-2.3f, -2.6f, 0, .62f);
        plan.Put(Buildings.Barrel(), -2.05f, .6f, .85f, 0, .62f);
        plan.Put(Buildings.Crate(), -1.1f, -2.4f, .8f, 25, .62f);
        plan.Put(Buildings.Tackle, -1.2f, 1.2f, .8f, -25, .62f);
        plan.Put(Animals.Gull, -1.1f, -2.4f, 1, 150, 1.16f, 0);
        plan.Float(Buildings.RowBoat(0xD8503F), .8f, -1.2f, 1, 84);
        plan.Float(Buildings.RowBoat(0x2E9C94), 1.5f, -5.6f, 1, 70);
        plan.Float(Buildings.RowBoat(0xF2B63E, 0xFFF4DC), -4, -6.4f, 1, 100);
        plan.Float(Animals.Mallard, .4f, -8.6f, 1.1f, 60);
    }
}
