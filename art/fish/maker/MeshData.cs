using System.Numerics;

namespace Kestro.FishMaker;

/// <summary>What a vertex belongs to; the swim shader moves each kind in its own way.</summary>
public enum Limb { Body = 0, Jaw = 1, Fin = 2, Paddle = 3, Barbel = 4 }

public sealed class MeshData(Detail? detail = null)
{
    public Detail Detail { get; } = detail ?? Detail.Near;

    public readonly List<Vector3> Positions = [];
    public readonly List<Vector3> Normals = [];
    public readonly List<Vector2> TexCoords = [];
    /// <summary>X: how far the vertex follows its limb's own movement, 0..1. Y: the limb.</summary>
    public readonly List<Vector2> Motion = [];
    public readonly List<ushort> Indices = [];

    public int Triangles => Indices.Count / 3;

    public int Add(Vector3 position, Vector2 texCoord, float flex = 0, Limb limb = Limb.Body)
    {
        Positions.Add(position);
        Normals.Add(Vector3.Zero);
        TexCoords.Add(texCoord);
        Motion.Add(new Vector2(flex, (float)limb));
        return Positions.Count - 1;
    }

    public void Triangle(int a, int b, int c)
    {
        var normal = Vector3.Cross(Positions[b] - Positions[a], Positions[c] - Positions[a]);
        if (normal.LengthSquared() < 1e-14f) return;
        Indices.Add((ushort)a);
        Indices.Add((ushort)b);
        Indices.Add((ushort)c);
        foreach (int i in new[] { a, b, c }) Normals[i] += normal;
    }

    /// <summary>Joins a grid of vertices that were added row by row.</summary>
    public void Grid(int first, int rows, int columns, bool flip = false)
    {
        for (int r = 0; r < rows - 1; r++)
            for (int c = 0; c < columns - 1; c++)
            {
                int a = first + r * columns + c, b = a + columns;
                if (flip) { Triangle(a, a + 1, b); Triangle(a + 1, b + 1, b); }
                else { Triangle(a, b, a + 1); Triangle(a + 1, b, b + 1); }
            }
    }

    /// <summary>Centres the fish, makes it one unit long and gives all normals their length.</summary>
    public void Finish()
    {
        float front = Positions.Max(p => p.X), back = Positions.Min(p => p.X), scale = 1 / (front - back);
        var middle = new Vector3((front + back) / 2, 0, 0);
        for (int i = 0; i < Positions.Count; i++)
        {
            Positions[i] = (Positions[i] - middle) * scale;
            Normals[i] = Normals[i].LengthSquared() > 1e-16f ? Vector3.Normalize(Normals[i]) : Vector3.UnitY;
        }
    }
}
