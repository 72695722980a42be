/*
 * Turns a recipe into a .glb file. WriteModel calls Write, which paints and encodes one texture
 * and has BuildMesh make three meshes that share it: near, far and glint. BuildMesh lets the
 * helpers append body, extras, eyes and fins to one MeshData, then finishes it.
 */
namespace Kestro.FishMaker;

/// <summary>Puts one fish together from its recipe.</summary>
public static class FishBuilder
{
    /// <summary>Builds and paints the fish and writes its file.</summary>
    public static string WriteModel(Recipe recipe, string folder)
    {
        // A bad number or an unknown kind deep in the helpers surfaces here as a FormatException
        // and gets the species' name put in front.
        try { return Write(recipe, folder); }
        catch (FormatException problem) { throw new FormatException($"{recipe.Name}: {problem.Message}"); }
    }

    static string Write(Recipe recipe, string folder)
    {
        var png = PngFile.Encode(new SkinPainter(recipe).Paint(), Cell.TextureWidth, Cell.TextureHeight);
        string file = Path.Combine(folder, recipe.FileName + ".glb");
        // The order matters: GlbFile puts only the first mesh, the near one, into the scene.
        GlbFile.Write(file, recipe.Name, [BuildMesh(recipe, Detail.Near), BuildMesh(recipe, Detail.Far), BuildMesh(recipe, Detail.Glint)], png);
        return file;
    }

    public static MeshData BuildMesh(Recipe recipe, Detail detail)
    {
        var mesh = new MeshData(detail);
        var body = new BodyShape(recipe);
        BodyMesh.Build(mesh, body);
        if (!detail.IsGlint)
        {
            foreach (var extra in recipe.Extras)
                if (detail.IsNear || extra.Kind is "fangs" or "barbels" or "threads") DetailMesh.AddExtra(mesh, body, extra);
            DetailMesh.AddEyes(mesh, body, recipe.Eye);
        }

        // Fins come last, so that the body shows through them.
        for (int i = 0; i < recipe.Dorsal.Count; i++)
            FinMesh.AddSail(mesh, body, recipe.Dorsal[i], true, i == 0 ? Cell.Dorsal : Cell.Dorsal2);
        FinMesh.AddSail(mesh, body, recipe.Anal, false, Cell.Anal);
        FinMesh.AddTail(mesh, body, recipe.Tail);
        if (!detail.IsGlint)
        {
            FinMesh.AddPair(mesh, body, recipe.Pelvic, Cell.Pelvic);
            FinMesh.AddPair(mesh, body, recipe.Pectoral, Cell.Pectoral);
        }
        // Must follow the last fin, because length and middle are measured over all vertices and
        // the normals are still sums of their triangles.
        mesh.Finish();
        return mesh;
    }
}
