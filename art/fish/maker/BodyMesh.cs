/*
 * Skins a BodyShape with rings of vertices from nose to tail. Build picks the ring columns,
 * AddVertex turns each column and row into a point and shifts the lower rows to open the mouth,
 * and Build then joins neighbouring rings with triangles. The index arithmetic counts on equally
 * large rings, added in order.
 */
namespace Kestro.FishMaker;

/// <summary>The closed body with a mouth that really opens.</summary>
public static class BodyMesh
{
    const float LipAngle = .10f;

    /// <summary>The texture's columns are denser at the head, like the rings.</summary>
    public static float PlaceOfColumn(float u) => MathF.Pow(u, 1.4f);
    static float ColumnOfPlace(float place) => MathF.Pow(place, 1 / 1.4f);

    public static void Build(MeshData mesh, BodyShape body)
    {
        // Both sides share the back and belly vertices: with 14 rows a ring has 28, where k = 14
        // is the belly and k = 15 climbs the other side as row 13.
        int first = mesh.Positions.Count, rows = mesh.Detail.Rows, around = 2 * rows;
        var columns = RingColumns(mesh.Detail.Rings, body);
        foreach (float column in columns)
            for (int k = 0; k < around; k++)
                AddVertex(mesh, body, column, k <= rows ? k : around - k, k <= rows ? 1 : -1);

        for (int ring = 0; ring < columns.Length - 1; ring++)
            for (int k = 0; k < around; k++)
            {
                int a = first + ring * around + k, b = first + ring * around + (k + 1) % around;
                mesh.Triangle(a, b, a + around);
                mesh.Triangle(b, b + around, a + around);
            }
    }

    /// <summary>Evenly spread, but one ring lies exactly at the mouth's corner.</summary>
    static float[] RingColumns(int rings, BodyShape body)
    {
        var columns = Enumerable.Range(0, rings + 1).Select(i => i / (float)rings).ToArray();
        float corner = ColumnOfPlace(body.MouthEnd);
        // The nearest ring moves, so the count stays the same: with 33 rings and a mouth ending at
        // .1, ring 6 shifts from column .182 to .193.
        columns[(int)MathF.Round(corner * rings)] = corner;
        return columns;
    }

    static void AddVertex(MeshData mesh, BodyShape body, float column, int row, int side)
    {
        float place = PlaceOfColumn(column);
        float angle = RowAngle(mesh.Detail, row, body.MouthAngle(place));
        float open = body.MouthOpen(place), flex = 0;
        var p = body.Skin(place, angle);
        // The mouth row forms the pocket between the lips, drawn in, back and half as far down as
        // the jaw. Rows below it drop by the full gape and carry flex, which also tags them as
        // jaw.
        if (row == mesh.Detail.MouthRow && open > 0)
        {
            p.Z *= Ease.Mix(1, .2f, Ease.Step(0, .4f, open));
            p.X -= open * .7f * (body.MouthEnd - body.MouthStart);
            p.Y -= open * body.Gape * .5f;
        }
        else if (row > mesh.Detail.MouthRow)
        {
            p.X += open * body.Underbite;
            p.Y -= open * body.Gape;
            flex = open;
        }
        p.Z *= side;
        mesh.Add(p, Cell.Body.At(column, angle / MathF.PI), flex, flex > 0 ? Limb.Jaw : Limb.Body);
    }

    /// <summary>Rows are spread evenly above and below the mouth's line, with one lip close to it on each side.</summary>
    static float RowAngle(Detail detail, int row, float mouth)
    {
        // With 14 rows, rows 0 to 6 run from the back to the upper lip, 7 is the mouth, and 8 to
        // 14 run from the lower lip to the belly.
        if (row == detail.MouthRow) return mouth;
        return row < detail.MouthRow
            ? (mouth - LipAngle) * row / (detail.MouthRow - 1)
            : Ease.Mix(mouth + LipAngle, MathF.PI, (row - detail.MouthRow - 1f) / (detail.Rows - detail.MouthRow - 1));
    }
}
