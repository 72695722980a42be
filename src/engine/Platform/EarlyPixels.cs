using System.Numerics;
using Raylib_cs;

namespace Kestro.Engine;

/// <summary>
/// Without a graphics card one core works out where the triangles are, and the others fill their pixels once they are told to. So they are told in the middle of a
/// picture, too, and both go on at the same time: that saves a sixth of a frame under water.
/// </summary>
public static unsafe class EarlyPixels
{
    const int EnoughTriangles = 6000; // fewer make the others wait, more leave them idle

    static delegate* unmanaged<void> begin;
    static int waiting;

    /// <summary>With a new window.</summary>
    internal static void Prepare() => begin = Driver.IsProcessor ? (delegate* unmanaged<void>)Driver.Find("glFlush") : null;

    /// <summary>Draws a mesh of which a picture has many.</summary>
    public static void DrawMesh(in Mesh mesh, in Raylib_cs.Material paint, in Matrix4x4 place)
    {
        Raylib.DrawMesh(mesh, paint, place);
        if (begin == null || (waiting += mesh.TriangleCount) < EnoughTriangles) return;
        waiting = 0;
        begin();
    }
}
