using System.Numerics;
using Raylib_cs;

namespace Kestro.Engine;

/// <summary>
/// Draws one mesh in many places with one call. Raylib does that, too, but asks the driver for a new buffer each time: a driver that works on a
/// thread of its own would be waited for.
/// </summary>
sealed unsafe class Copies(int most) : CardItem
{
    const int Columns = 4; // a matrix is four attributes of four numbers
    const int Float = 0x1406; // as the driver calls it
    static readonly int Column = sizeof(Vector4), Size = sizeof(Matrix4x4);

    uint buffer;

    private protected override void Upload() => buffer = Rlgl.LoadVertexBuffer(null, most * Size, true);
    private protected override void Free() => Rlgl.UnloadVertexBuffer(buffer);

    /// <summary>Where they stand from now on, as the shader reads it.</summary>
    public void Place(ReadOnlySpan<Matrix4x4> places)
    {
        Use();
        fixed (Matrix4x4* all = places) Rlgl.UpdateVertexBuffer(buffer, all, places.Length * Size, 0);
    }

    /// <param name="first">of the places</param>
    public void Draw(in Mesh mesh, in Raylib_cs.Material material, int first, int count)
    {
        if (count == 0) return;
        var shader = material.Shader;
        Rlgl.EnableShader(shader.Id);
        Rlgl.SetUniformMatrix(shader.Locs[(int)ShaderLocationIndex.MatrixMvp], Matrix4x4.Multiply(Rlgl.GetMatrixProjection(), Rlgl.GetMatrixModelview()));
        for (int unit = 0; unit <= (int)MaterialMapIndex.Brdf; unit++)
        {
            if (material.Maps[unit].Texture.Id == 0) continue;
            Rlgl.ActiveTextureSlot(unit);
            Rlgl.EnableTexture(material.Maps[unit].Texture.Id);
            Rlgl.SetUniform(shader.Locs[(int)ShaderLocationIndex.MapAlbedo + unit], &unit, (int)ShaderUniformDataType.Int, 1);
        }

        Rlgl.EnableVertexArray(mesh.VaoId);
        Rlgl.EnableVertexBuffer(buffer);
        uint attribute = (uint)shader.Locs[(int)ShaderLocationIndex.MatrixModel];
        for (int i = 0; i < Columns; i++, attribute++)
        {
            Rlgl.EnableVertexAttribute(attribute);
            Rlgl.SetVertexAttribute(attribute, 4, Float, false, Size, first * Size + i * Column);
            Rlgl.SetVertexAttributeDivisor(attribute, 1);
        }
        Rlgl.DrawVertexArrayElementsInstanced(0, mesh.TriangleCount * 3, null, count);

        Rlgl.DisableVertexBuffer();
        Rlgl.DisableVertexArray();
        for (int unit = (int)MaterialMapIndex.Brdf; unit >= 0; unit--)
        {
            if (material.Maps[unit].Texture.Id == 0) continue;
            Rlgl.ActiveTextureSlot(unit);
            Rlgl.DisableTexture();
        }
        Rlgl.DisableShader();
    }
}
