/*
 * Writes a binary glTF by hand: a 12-byte header, a JSON chunk and a binary chunk. AddMesh and
 * AddView append raw bytes to one stream and note where they lie in views and accessors, whose
 * list positions are the indices the JSON refers to. All data must therefore be added before the
 * document is serialised. An instance serves one file, since its lists and stream are never
 * cleared.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;

namespace Kestro.FishMaker;

/// <summary>Writes the meshes of one fish with their texture as binary glTF. The second texture coordinates carry the motion data.</summary>
public sealed class GlbFile
{
    readonly MemoryStream binary = new();
    readonly List<object> views = [], accessors = [];

    public static void Write(string file, string name, MeshData[] meshes, byte[] png) => new GlbFile().WriteAll(file, name, meshes, png);

    void WriteAll(string file, string name, MeshData[] meshes, byte[] png)
    {
        // ToArray runs AddMesh once per mesh right here. Left lazy, each later use of primitives
        // would append the data again.
        var primitives = meshes.Select(AddMesh).ToArray();
        int picture = AddView(png);
        // The binary chunk's length must be a multiple of 4, and byteLength below has to include
        // this padding.
        Pad();
        // Property names become the JSON keys as they stand, so renaming one breaks the format.
        var document = new
        {
            asset = new { version = "2.0", generator = "FishMaker" },
            scene = 0,
            scenes = new[] { new { nodes = new[] { 0 } } },      // the other meshes are for the game alone
            nodes = primitives.Select((_, i) => new { mesh = i, name = $"{name}{i}" }),
            meshes = primitives.Select((p, i) => new { name = $"{name}{i}", primitives = new[] { p } }),
            accessors,
            materials = new[] { new { name = "skin", doubleSided = true, alphaMode = "BLEND",
                pbrMetallicRoughness = new { baseColorTexture = new { index = 0 }, metallicFactor = 0, roughnessFactor = .45 } } },
            textures = new[] { new { source = 0 } },
            images = new[] { new { bufferView = picture, mimeType = "image/png" } },
            bufferViews = views,
            buffers = new[] { new { byteLength = binary.Length } },
        };
        var json = Encoding.UTF8.GetBytes(JsonSerializer.Serialize(document));
        int length = json.Length;
        // Rounds up to a multiple of 4, as a chunk needs: 1001 bytes become 1004. Resize adds
        // zeros, which the next line turns into spaces, the padding glTF asks for in JSON.
        Array.Resize(ref json, (length + 3) / 4 * 4);
        json.AsSpan(length).Fill((byte)' ');

        using var output = new BinaryWriter(File.Create(file));
        output.Write("glTF"u8);
        output.Write(2);
        // Length of the whole file: header, then an 8-byte head and the content for each of the
        // two chunks.
        output.Write(12 + 8 + json.Length + 8 + (int)binary.Length);
        output.Write(json.Length);
        output.Write("JSON"u8);
        output.Write(json);
        output.Write((int)binary.Length);
        output.Write("BIN\0"u8);
        output.Write(binary.ToArray());
    }

    object AddMesh(MeshData mesh)
    {
        // glTF demands the bounds of the positions. Aggregate throws on an empty list, so a mesh
        // needs at least one vertex.
        var low = mesh.Positions.Aggregate(Vector3.Min);
        var high = mesh.Positions.Aggregate(Vector3.Max);
        const int single = 5126, unsigned16 = 5123;
        // Index of the first of five accessors. The returned object counts on from it, so the
        // order of the Add calls below must match.
        int first = accessors.Count, count = mesh.Positions.Count;
        accessors.Add(new
        {
            bufferView = AddView(Bytes(mesh.Positions)), componentType = single, count, type = "VEC3", min = new[] { low.X, low.Y, low.Z }, max = new[] { high.X, high.Y, high.Z },
        });
        accessors.Add(new { bufferView = AddView(Bytes(mesh.Normals)), componentType = single, count, type = "VEC3" });
        accessors.Add(new { bufferView = AddView(Bytes(mesh.TexCoords)), componentType = single, count, type = "VEC2" });
        accessors.Add(new { bufferView = AddView(Bytes(mesh.Motion)), componentType = single, count, type = "VEC2" });
        accessors.Add(new { bufferView = AddView(Bytes(mesh.Indices)), componentType = unsigned16, count = mesh.Indices.Count, type = "SCALAR" });
        return new { attributes = new { POSITION = first, NORMAL = first + 1, TEXCOORD_0 = first + 2, TEXCOORD_1 = first + 3 }, indices = first + 4, material = 0 };
    }

    int AddView(ReadOnlySpan<byte> bytes)
    {
        // Pads before the offset is read, so that each view starts on a multiple of 4 even after
        // an odd number of 16-bit indices.
        Pad();
        views.Add(new { buffer = 0, byteOffset = binary.Length, byteLength = bytes.Length });
        binary.Write(bytes);
        return views.Count - 1;
    }

    void Pad()
    {
        while (binary.Length % 4 != 0) binary.WriteByte(0);
    }

    /// <summary>
    /// Looks straight into the list's own storage without copying, so the list must not grow until
    /// AddView has written the bytes.
    /// </summary>
    static ReadOnlySpan<byte> Bytes<T>(List<T> list) where T : unmanaged => MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(list));
}
