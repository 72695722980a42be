using Raylib_cs;

namespace Kestro.Engine;

/// <summary>Raylib keeps every mesh a second time beside the one on the graphics card. Nobody reads it again.</summary>
public static unsafe class MeshCopy
{
    /// <param name="keepsForm">Corners and normals stay, for whoever will move them.</param>
    public static void Free(ref Mesh mesh, bool keepsForm = false)
    {
        if (!keepsForm)
        {
            Drop(ref mesh.Vertices);
            Drop(ref mesh.Normals);
        }
        Drop(ref mesh.TexCoords);
        Drop(ref mesh.TexCoords2);
        Drop(ref mesh.Tangents);
        Drop(ref mesh.AnimVertices);
        Drop(ref mesh.AnimNormals);
        Drop(ref mesh.BoneWeights);
        Raylib.MemFree(mesh.Colors);
        Raylib.MemFree(mesh.BoneIds);
        mesh.Colors = null;
        mesh.BoneIds = null;
        if (mesh.Indices != null) mesh.Indices = (ushort*)Raylib.MemRealloc(mesh.Indices, sizeof(ushort)); // that there are any is how raylib knows what to draw
    }

    static void Drop(ref float* numbers)
    {
        Raylib.MemFree(numbers);
        numbers = null;
    }
}
