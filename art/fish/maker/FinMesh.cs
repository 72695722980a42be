/*
 * Builds fins as grids of columns from front to rear, or from top to bottom for the tail, and rows
 * from root to edge. AddSail serves the middle line, AddTail the tail and AddPair the sides; each
 * looks up its shape by the part's kind in a table and scales it by the part's numbers. Vertices
 * are added column by column, the order in which Grid is told to join them. The row's fraction v
 * doubles as flex, so roots stay on the body and edges move most.
 */
using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>Fins are thin sheets, seen from both sides. To add a kind of fin, add a line to one of the tables.</summary>
public static class FinMesh
{
    /// <summary>Height from front to rear, how far the tips lean back, and how deep the skin dips between spines.</summary>
    sealed record Sail(Curve Height, Curve Lean, Curve Dip);

    /// <summary>
    /// Each curve is read with 0..1 along the fin, so curves in one line may have different numbers
    /// of values. Heights and leans are multiples of the part's height; a dip of .85 leaves 15% of
    /// the height between spines.
    /// </summary>
    static readonly Dictionary<string, Sail> Sails = new()
    {
        ["spiny"] = new(new(.40f, .85f, 1, .98f, .88f, .74f, .52f), new(.35f, .45f, .55f), new(.20f, .20f)),
        ["soft"] = new(new(.30f, .80f, .97f, 1, .94f, .80f, .44f), new(.25f, .38f, .58f, .95f), new(.03f, .03f)),
        ["sail"] = new(new(.16f, .42f, .70f, .93f, 1, .92f, .62f), new(.5f, .5f, .55f, .85f), new(.06f, .06f)),
        ["blade"] = new(new(.10f, .70f, 1, .62f, .36f, .24f, .18f), new(.5f, .75f, .85f, .8f, 1.2f), new(.0f, .0f)),
        ["trail"] = new(new(.12f, .80f, 1, .62f, .38f, .26f, .16f), new(.4f, .6f, .7f, .7f, .8f, 12f), new(.0f, .0f)),
        ["lobe"] = new(new(.08f, .50f, .82f, .98f, 1, .85f, .40f), new(.6f, .8f, 1.1f, 1.6f), new(.0f, .0f)),
        ["long"] = new(new(.25f, .80f, 1, .98f, .92f, .80f, .46f), new(.4f, .5f, .7f, .9f), new(.03f, .03f)),
        ["even"] = new(new(.45f, .98f, 1, .98f, .93f, .82f, .44f), new(.5f, .6f, .7f, .8f), new(.02f, .02f)),
        ["sword"] = new(new(.55f, 1.05f, .62f, .55f, .50f, .44f, .34f), new(.5f, .6f, .7f), new(.30f, .30f)),
        ["spikes"] = new(new(.8f, 1, .9f, .8f, .7f, .6f), new(.6f, .6f, .7f), new(.85f, .85f)),
    };

    /// <summary>Length at the tips, length in the middle, spread in radians, and how sharply the fork is cut.</summary>
    sealed record Fan(float Tip, float Middle, float Spread, float Cut, float UpperLobe = 1);

    /// <summary>
    /// Lengths are multiples of the part's length. A middle shorter than the tip gives a fork, a
    /// longer one a rounded tail.
    /// </summary>
    static readonly Dictionary<string, Fan> Tails = new()
    {
        ["forked"] = new(1.04f, .52f, .66f, 1.2f),
        ["deep"] = new(1.06f, .34f, .72f, 1.05f),
        ["notched"] = new(1.04f, .80f, .62f, 1.7f),
        ["square"] = new(.98f, .94f, .56f, 2),
        ["round"] = new(.76f, 1.02f, .66f, 2.2f),
        ["crescent"] = new(1, .30f, .88f, 1.3f),
        ["shark"] = new(1, .30f, .92f, 1.25f, 1.12f),
    };

    /// <summary>A fin on the body's middle line: kind, front, rear, height, number of spines.</summary>
    public static void AddSail(MeshData mesh, BodyShape body, Part part, bool onTop, Cell cell)
    {
        if (part.Kind == "-") return;
        var sail = part.Find(Sails);
        float front = part.Number(0), rear = part.Number(1), height = part.Number(2);
        // Close up, each spine gets two columns, the even one on the spine and the odd one in the
        // dip behind it: 8 spines make 16 columns. Without spines, or further off, the fixed count
        // applies and nothing dips. FinPainter.Ray relies on this layout.
        int spines = mesh.Detail.IsNear ? (int)part.Number(3) : 0, columns = spines > 0 ? spines * 2 : mesh.Detail.SailColumns, rows = mesh.Detail.FinRows;
        float up = onTop ? 1 : -1;
        int first = mesh.Positions.Count;
        for (int c = 0; c < columns; c++)
        {
            float s = c / (columns - 1f), place = Ease.Mix(front, rear, s);
            // The root is sunk .012 into the body to hide the seam; the rows below win it back
            // gradually, so the edge still stands at the full height above the skin.
            var root = new Vector3(-place, (onTop ? body.Top(place) : body.Bottom(place)) - up * .012f, 0);
            float dip = spines > 0 && c % 2 == 1 ? sail.Dip.At(s) : 0, tall = height * sail.Height.At(s) * (1 - dip);
            // Lean is multiplied by the height at that column, so low parts trail less unless the
            // table makes up for it: "trail" ends with .16 * 12, which draws its rear out to 1.92
            // heights.
            float lean = height * sail.Lean.At(s) * sail.Height.At(s);
            for (int r = 0; r < rows; r++)
            {
                float v = r / (rows - 1f);
                mesh.Add(root + new Vector3(-lean * v, up * (tall * v + .012f * v), 0), cell.At(s, v), v, Limb.Fin);
            }
        }
        mesh.Grid(first, columns, rows);
    }

    /// <summary>The tail: kind, length, and optionally its spread.</summary>
    public static void AddTail(MeshData mesh, BodyShape body, Part part)
    {
        var fan = part.Find(Tails);
        int columns = mesh.Detail.TailColumns, rows = mesh.Detail.FinRows + 1;
        // The fan starts inside the body, ahead of its end at 1. The .05 added to reach below
        // covers that stretch, so the middle ray ends at exactly -1 - reach.
        const float root = .95f;
        float length = part.Number(0), spread = fan.Spread * part.Number(1, 1);
        float top = body.Top(root), bottom = body.Bottom(root), middle = (top + bottom) / 2, half = (top - bottom) / 2 * .92f;
        int first = mesh.Positions.Count;
        for (int c = 0; c < columns; c++)
        {
            // s runs from 1 at the top ray to -1 at the bottom one, and edge is the distance from
            // the middle.
            float s = 1 - 2 * c / (columns - 1f), edge = MathF.Abs(s);
            // A higher cut keeps the middle's length over more of the fan. For "forked", halfway
            // out, .5 to the power 1.2 is .435, which gives .75 of the length between .52 and
            // 1.04.
            float reach = length * Ease.Mix(fan.Middle, fan.Tip, MathF.Pow(edge, fan.Cut)) * (s > 0 ? fan.UpperLobe : 1);
            // Rounds the corners: the outermost ray loses 13%, one at .8 less than 2%.
            reach *= 1 - .13f * MathF.Pow(edge, 9);
            for (int r = 0; r < rows; r++)
            {
                // Rays start at about half their angle and reach the full spread at the edge, so
                // they curve outward.
                float v = r / (rows - 1f), turn = s * spread * (.52f + .48f * v);
                var p = new Vector3(-root - (reach + .05f) * v * MathF.Cos(turn), middle + half * s + reach * v * MathF.Sin(turn), 0);
                mesh.Add(p, Cell.Tail.At(c / (columns - 1f), v), v, Limb.Fin);
            }
        }
        mesh.Grid(first, columns, rows);
    }

    /// <summary>A pair of fins at the sides: kind, place, angle on the body, length, how far it stands off.</summary>
    public static void AddPair(MeshData mesh, BodyShape body, Part part, Cell cell)
    {
        if (part.Kind == "-") return;
        float place = part.Number(0), angle = part.Number(1), length = part.Number(2), off = part.Number(3, .5f);
        var shape = part.Find(Paddles);
        int columns = mesh.Detail.IsNear ? 10 : 4, rows = mesh.Detail.FinRows;
        foreach (int side in new[] { 1, -1 })
        {
            int first = mesh.Positions.Count;
            var root = body.Skin(place, angle);
            // Pulled in to 94% of the width, so the root sits under the skin.
            root.Z = root.Z * .94f;
            // 0 for fins up to the middle of the side, 1 near the belly. It blends the axes below
            // from a fin that stands off sideways to one that hangs down and stays closer to the
            // body.
            float down = Ease.Step(1.5f, 3f, angle);
            var along = Vector3.Normalize(new Vector3(-1, -.18f - .42f * down, off * (1 - .45f * down)));
            var across = Vector3.Lerp(new Vector3(-.35f, 1, -.15f), new Vector3(.5f, -1, .1f), down);
            // Removes the share that points along the fin, so the two axes are at right angles and
            // turning between them doesn't distort the shape.
            across = Vector3.Normalize(across - along * Vector3.Dot(along, across));
            for (int c = 0; c < columns; c++)
            {
                float s = c / (columns - 1f), turn = (.5f - s) * shape.Spread;
                float reach = length * shape.Length.At(s);
                for (int r = 0; r < rows; r++)
                {
                    float v = r / (rows - 1f);
                    var p = root + across * (.5f - s) * length * .28f
                        + (along * MathF.Cos(turn) + across * MathF.Sin(turn)) * reach * v;
                    mesh.Add(p with { Z = p.Z * side }, cell.At(s, v), v, Limb.Paddle);
                }
            }
            // The side that isn't mirrored passes true here, so the two fins of a pair get
            // opposite windings.
            mesh.Grid(first, columns, rows, side > 0);
        }
    }

    /// <summary>
    /// Length holds the reach of each ray from the first edge to the last, as a multiple of the
    /// part's length; Spread is the whole angle of the fan in radians.
    /// </summary>
    sealed record Paddle(Curve Length, float Spread);

    static readonly Dictionary<string, Paddle> Paddles = new()
    {
        ["round"] = new(new(.72f, .94f, 1, .97f, .85f, .62f), 1.15f),
        ["pointed"] = new(new(.90f, 1, .86f, .66f, .50f, .40f), .95f),
        ["wing"] = new(new(.95f, 1, .72f, .48f, .34f, .30f), .70f),
        ["fan"] = new(new(.82f, .97f, 1, 1, .94f, .78f), 1.8f),
    };
}
