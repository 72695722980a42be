/*
 * Builds a lake bed from code and draws it around the fish. The constructor paints the textures,
 * loads the shaders and joins sand, boulders and weed into one mesh; Height gives the ground level
 * for all three, so that they meet. In each frame Draw comes before the fish and DrawLight after
 * them, since the light is added onto what is already there. A raylib window must be open before
 * construction, and callers pass Caustics on to the fish painter.
 */
using System.Numerics;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Kestro.FishMaker;

/// <summary>A plain lake bed to show the fish in: sand, boulders, weed, backdrop and light shafts.</summary>
public sealed unsafe class Scenery
{
    readonly Shader shader, backdropShader;
    Material material, backdropMaterial;
    readonly Mesh ground, backdrop;
    readonly Texture2D shaft, bubble;
    /// <summary>
    /// The fixed seed gives the same bed on each run. Boulders and weed draw from it in turn, so
    /// one more call to Between shifts everything built after it.
    /// </summary>
    readonly Random random = new(5);

    public Texture2D Caustics { get; }

    public Scenery(string folder, WaterLook water)
    {
        Caustics = MakeCaustics();
        shader = LoadShader(Path.Combine(folder, "scenery.vs"), Path.Combine(folder, "scenery.fs"));
        backdropShader = LoadShader(Path.Combine(folder, "scenery.vs"), Path.Combine(folder, "backdrop.fs"));
        // The water stays the same for the life of the scenery, so these values are set once; Draw
        // sets those that change with each frame.
        foreach (var s in new[] { shader, backdropShader })
        {
            SetShaderValue(s, GetShaderLocation(s, "waterDeep"), water.Deep, ShaderUniformDataType.Vec3);
            SetShaderValue(s, GetShaderLocation(s, "waterMiddle"), water.Middle, ShaderUniformDataType.Vec3);
            SetShaderValue(s, GetShaderLocation(s, "waterLight"), water.Light, ShaderUniformDataType.Vec3);
            SetShaderValue(s, GetShaderLocation(s, "fogDensity"), water.Fog, ShaderUniformDataType.Float);
        }
        material = LoadMaterialDefault();
        material.Shader = shader;
        SetMaterialTexture(ref material, MaterialMapIndex.Albedo, Caustics);
        backdropMaterial = LoadMaterialDefault();
        backdropMaterial.Shader = backdropShader;
        SetMaterialTexture(ref backdropMaterial, MaterialMapIndex.Albedo, Caustics);
        backdrop = GenMeshSphere(80, 16, 24);
        ground = MakeGround();
        // The sine fades the shaft out to both sides, the second factor towards the foot, and the
        // last fades it in over the top twelfth. In the very middle that gives 1 * .41 * 1.
        shaft = MakeGlow(64, 256, (x, y) => MathF.Pow(MathF.Sin(MathF.PI * x), 2.2f) * MathF.Pow(1 - y, 1.3f) * MathF.Min(1, y * 12));
        // Here r is 0 in the middle and 1 where the circle touches the sides. The fifth power
        // keeps the inside faint and lifts only the rim: .15 at r = 0, .18 at r = .5, towards 1 at
        // the edge. The second term is a highlight around (.34, .32).
        bubble = MakeGlow(64, 64, (x, y) =>
        {
            float r = new Vector2(x * 2 - 1, y * 2 - 1).Length();
            return Ease.Step(1, .82f, r) * (.15f + .85f * MathF.Pow(Math.Min(r, 1), 5)) + Ease.Step(.22f, .05f, new Vector2(x - .34f, y - .32f).Length() * 2);
        });
    }

    public void Draw(Camera3D camera, float time)
    {
        foreach (var s in new[] { shader, backdropShader })
        {
            SetShaderValue(s, GetShaderLocation(s, "cam"), camera.Position, ShaderUniformDataType.Vec3);
            SetShaderValue(s, GetShaderLocation(s, "time"), time, ShaderUniformDataType.Float);
        }
        // The camera stands inside the backdrop sphere, and the weed is flat ribbon seen from both
        // sides, so back faces must be drawn too.
        Rlgl.DisableBackfaceCulling();
        // System.Numerics keeps the translation in the last row while raylib wants it in the last
        // column, hence the transpose. Moving the sphere with the camera keeps its wall at the
        // same distance.
        DrawMesh(backdrop, backdropMaterial, Matrix4x4.Transpose(Matrix4x4.CreateTranslation(camera.Position)));
        DrawMesh(ground, material, Matrix4x4.Identity);
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>Light shafts and bubbles, after the fish.</summary>
    public void DrawLight(Camera3D camera)
    {
        // Whatever is still queued must be drawn before the state changes, or it would be drawn
        // with the new state.
        Rlgl.DrawRenderBatchActive();
        // Light is still hidden behind nearer fish, but without depth writing the shafts and
        // bubbles do not cut holes into each other.
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        BeginBlendMode(BlendMode.Additive);
        Rlgl.SetTexture(shaft.Id);
        Rlgl.Begin(DrawMode.Quads);
        // The remainder by 3 spreads the shafts over three depths and three widths. Alpha runs
        // from 30 to 69: for i = 2 it is 30 + 46 % 40 = 36.
        for (int i = 0; i < 9; i++)
        {
            var top = new Vector3(-6.5f + i * 1.9f, 9, -5 + i % 3 * 2.4f);
            var foot = top + new Vector3(-4.2f, -17, 0);
            float width = .35f + .3f * (i % 3);
            Rlgl.Color4ub(200, 255, 235, (byte)(30 + i * 23 % 40));
            Corner(top.X - width, top, 0, 0); Corner(foot.X - width * 2.6f, foot, 0, 1);
            Corner(foot.X + width * 2.6f, foot, 1, 1); Corner(top.X + width, top, 1, 0);
        }
        Rlgl.End();
        Rlgl.SetTexture(0);
        // A new generator with the same seed in each call puts the bubbles in the same places; a
        // lasting one would make them jump from frame to frame.
        var bubbles = new Random(11);
        for (int i = 0; i < 46; i++)
        {
            var place = new Vector3(Spread(bubbles, 4.5f), Spread(bubbles, 6), Spread(bubbles, 4));
            DrawBillboard(camera, bubble, place, i % 7 == 0 ? .16f : .05f, new Color(205, 255, 250, 190));
        }
        EndBlendMode();
        // The queue must be emptied while depth writing is still off, so this comes before the two
        // lines that restore the state.
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();

        static void Corner(float x, Vector3 p, float u, float v) { Rlgl.TexCoord2f(u, v); Rlgl.Vertex3f(x, p.Y, p.Z); }
    }

    static float Spread(Random r, float size) => ((float)r.NextDouble() * 2 - 1) * size;
    float Between(float low, float high) => low + (float)random.NextDouble() * (high - low);

    /// <summary>
    /// Two gentle waves around -5.3, plus a slope that starts beyond z = -4 and lifts the distance:
    /// at z = -14 it adds 10 * .11 = 1.1.
    /// </summary>
    static float Height(float x, float z) =>
        -5.3f + .45f * MathF.Sin(x * .35f + 1) * MathF.Cos(z * .30f) + .16f * MathF.Sin(x * .9f + z * .7f) + Math.Max(0, -z - 4) * .11f;

    Mesh MakeGround()
    {
        var mesh = new MeshData();
        var colours = new List<Vector4>();
        AddSand(mesh, colours);
        for (int i = 0; i < 26; i++)
        {
            float x = Between(-9, 9), z = Between(-12, 2.5f);
            AddBoulder(mesh, colours, new Vector3(x, Height(x, z), z), Between(.35f, 1.25f) * (z < -5 ? 1.6f : 1));
        }
        for (int i = 0; i < 190; i++)
        {
            bool tall = i % 5 == 0;
            float x = Between(-8, 8), z = Between(-10, 3);
            // Tall weed in the middle foreground is moved aside to keep the view of the fish open:
            // x = .5 becomes 2.7 and x = -1 becomes -3.2. It must happen before Height is asked,
            // or the root would get the ground level of the old place.
            if (tall && MathF.Abs(x) < 1.8f && z > -5) x += MathF.Sign(x) * 2.2f;
            // The root is sunk by .1 so that the ribbon does not end above uneven ground.
            AddWeed(mesh, colours, new Vector3(x, Height(x, z) - .1f, z), tall ? Between(3, 7) : Between(.5f, 1.3f), tall ? .13f : .05f);
        }
        return Upload(mesh, colours);
    }

    static void AddSand(MeshData mesh, List<Vector4> colours)
    {
        const int steps = 70;
        int first = mesh.Positions.Count;
        for (int i = 0; i <= steps; i++)
            for (int j = 0; j <= steps; j++)
            {
                // The sheet reaches from -26 to 26 in x and, moved back by 10, from -36 to 16 in
                // z.
                float x = (i / (float)steps * 2 - 1) * 26, z = (j / (float)steps * 2 - 1) * 26 - 10;
                mesh.Add(new Vector3(x, Height(x, z), z), default);
                // The fourth value becomes the vertex alpha and tells the kinds apart: 0 for sand
                // and boulders, 1 for weed.
                colours.Add(new Vector4(Vector3.Lerp(new(.86f, .78f, .56f), new(.56f, .66f, .48f), Noise.Soft(x * .4f, z * .4f)), 0));
            }
        mesh.Grid(first, steps + 1, steps + 1);
    }

    void AddBoulder(MeshData mesh, List<Vector4> colours, Vector3 centre, float size)
    {
        const int around = 22, rows = 13;
        int first = mesh.Positions.Count;
        int seed = random.Next(1000);
        var stone = Vector3.Lerp(new(.50f, .54f, .62f), new(.68f, .60f, .54f), Between(0, 1));
        var stretch = new Vector3(Between(.9f, 1.5f), Between(.6f, 1), Between(.9f, 1.2f));
        for (int r = 0; r < rows; r++)
            for (int i = 0; i <= around; i++)
            {
                // The remainder gives the last column the angle of the first, so that the seam
                // closes exactly. Tilt runs from 0 at the top to pi at the bottom.
                float turn = i % around * MathF.Tau / around, tilt = r * MathF.PI / (rows - 1);
                var d = new Vector3(MathF.Sin(tilt) * MathF.Cos(turn), MathF.Cos(tilt), MathF.Sin(tilt) * MathF.Sin(turn));
                // The noise is sampled by direction, so vertices that share a direction at the
                // seam and the poles get the same lump and stay together.
                float lump = .8f + .4f * Noise.Soft(d.X * 1.7f + 9, d.Y * 1.7f + d.Z * 1.3f + 9, seed);
                mesh.Add(centre + d * stretch * size * lump, default);
                // Green tints only the parts that face upwards.
                colours.Add(new Vector4(Vector3.Lerp(stone, new(.46f, .66f, .36f), Ease.Step(.35f, 1, d.Y) * .75f), 0));
            }
        mesh.Grid(first, rows, around + 1, true);
    }

    void AddWeed(MeshData mesh, List<Vector4> colours, Vector3 root, float height, float width)
    {
        const int steps = 12;
        int first = mesh.Positions.Count;
        float turn = Between(0, 6), bow = Between(.04f, .10f) * height;
        for (int i = 0; i <= steps; i++)
        {
            // The width falls to 0 at the tip, where t = 1, and the sine makes the edge uneven on
            // the way.
            float t = i / (float)steps, wide = width * (1 - t * t) * (1 + .35f * MathF.Sin(i * 1.9f));
            // Multiplying the sway by t holds the root in place and lets the tip swing furthest.
            var middle = root + new Vector3(MathF.Sin(t * 3 + turn) * bow * t, t * height, MathF.Cos(t * 2 + turn) * bow * t);
            var side = new Vector3(MathF.Cos(turn + t), 0, MathF.Sin(turn + t) * .5f) * wide;
            foreach (var p in new[] { middle - side, middle + side })
            {
                mesh.Add(p, default);
                colours.Add(new Vector4(Vector3.Lerp(new(.12f, .42f, .30f), new(.62f, .86f, .34f), t), 1));
            }
        }
        mesh.Grid(first, steps + 1, 2);
    }

    /// <summary>
    /// Colours must be as many as positions, since both fill arrays sized by VertexCount. Indices
    /// are 16 bits wide, which allows 65536 vertices; the bed has 5041 for sand, 26 * 299 for
    /// boulders and 190 * 26 for weed, 17755 in all.
    /// </summary>
    static Mesh Upload(MeshData data, List<Vector4> colours)
    {
        var mesh = new Mesh { VertexCount = data.Positions.Count, TriangleCount = data.Triangles };
        mesh.AllocVertices();
        mesh.AllocNormals();
        mesh.AllocColors();
        mesh.AllocIndices();
        data.Positions.ToArray().CopyTo(new Span<Vector3>(mesh.Vertices, data.Positions.Count));
        data.Normals.Select(Vector3.Normalize).ToArray().CopyTo(new Span<Vector3>(mesh.Normals, data.Normals.Count));
        colours.Select(c => new Color(c.X, c.Y, c.Z, c.W)).ToArray().CopyTo(new Span<Color>(mesh.Colors, colours.Count));
        data.Indices.ToArray().CopyTo(new Span<ushort>(mesh.Indices, data.Indices.Count));
        UploadMesh(ref mesh, false);
        return mesh;
    }

    /// <summary>The borders of irregular cells, as sunlight draws them on the ground.</summary>
    static Texture2D MakeCaustics()
    {
        const int size = 256, cells = 6;
        var texture = MakeGlow(size, size, (x, y) =>
        {
            // The waves have whole periods across the picture, so the bent lines still meet at
            // opposite edges when the texture repeats.
            x += .030f * MathF.Sin(y * MathF.Tau * 2) + .014f * MathF.Sin(y * MathF.Tau * 5 + 1);
            y += .030f * MathF.Sin(x * MathF.Tau * 2 + 2) + .014f * MathF.Sin(x * MathF.Tau * 4);
            float nearest = 9, second = 9;
            // One extra ring of cells is searched, because the nearest point may lie across the
            // border.
            for (int i = -1; i <= cells; i++)
                for (int j = -1; j <= cells; j++)
                {
                    // Wraps the ring to the opposite side, -1 to 5 and 6 to 0, so the points there
                    // are the same and the texture tiles.
                    int a = (i + cells) % cells, b = (j + cells) % cells;
                    float d = new Vector2(i + Noise.Hash(a, b, 1) - x * cells, j + Noise.Hash(a, b, 2) - y * cells).Length();
                    if (d < nearest) (nearest, second) = (d, nearest); else second = Math.Min(second, d);
                }
            // The line is 1 where two points are equally near and 0 from a difference of .42. At
            // .21 it is .5, and the result is .08 + .08 = .16; the cube makes a bright core within
            // a faint glow.
            float line = 1 - Math.Clamp((second - nearest) / .42f, 0, 1);
            return .16f * line + .64f * line * line * line;
        }, true);
        GenTextureMipmaps(ref texture);
        SetTextureFilter(texture, TextureFilter.Trilinear);
        SetTextureWrap(texture, TextureWrap.Repeat);
        return texture;
    }

    /// <summary>
    /// Calls strength at the middle of each pixel with x and y between 0 and 1, and clamps the
    /// result. With grey it goes into the colour of an opaque pixel, otherwise into the alpha of a
    /// white one.
    /// </summary>
    static Texture2D MakeGlow(int width, int height, Func<float, float, float> strength, bool grey = false)
    {
        var pixels = new Color[width * height];
        for (int i = 0; i < pixels.Length; i++)
        {
            byte value = (byte)(255 * Math.Clamp(strength((i % width + .5f) / width, (i / width + .5f) / height), 0, 1));
            pixels[i] = grey ? new Color(value, value, value, (byte)255) : new Color((byte)255, (byte)255, (byte)255, value);
        }
        // The array needs to stay pinned only until the upload has copied it to graphics memory.
        // Its memory belongs to the runtime, so the image must not be unloaded through raylib.
        fixed (Color* data = pixels)
        {
            var texture = LoadTextureFromImage(new Image { Data = data, Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
            SetTextureFilter(texture, TextureFilter.Bilinear);
            return texture;
        }
    }
}
