/*
 * Composes shoal.png from the fixed table of groups. Write loads a model for each group, draws
 * bed, fish and light in that order into a texture of double size, and Save reads it back and
 * scales it down. Swimmers scatters the fish of a group from a seed, so the picture comes out the
 * same each time. A raylib window must be open, and the models of the listed species must already
 * be built.
 */
using System.Numerics;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Kestro.FishMaker;

/// <summary>One picture of many species together under water.</summary>
public static class ShoalScene
{
    const int Width = 720, Height = 1280, Supersampling = 2;

    /// <summary>Species, number of fish, middle of the group, its spread, length of a fish, heading (+1 right, -1 left), mood.</summary>
    sealed record Group(int Species, int Count, Vector3 Middle, Vector3 Spread, float Length, float Heading, SwimMood Mood, float Glow = 0);

    /// <summary>
    /// The camera looks from z = 9.6 towards the origin, so a larger z in the middle means nearer
    /// to the viewer. The first number is matched against the Id of a recipe, not its place in the
    /// list.
    /// </summary>
    static readonly Group[] Groups =
    [
        new(19, 8, new(.6f, 5.6f, -5.5f), new(4.2f, 1.0f, 1.5f), 1.2f, 1, SwimMood.Patrol),
        new(27, 3, new(-.3f, 3.9f, -2.0f), new(2.4f, .7f, .6f), 1.7f, -1, SwimMood.Patrol),
        new(6, 14, new(-.3f, 1.8f, -.9f), new(2.6f, 1.15f, .9f), .98f, 1, SwimMood.Patrol),
        new(17, 4, new(1.55f, -.55f, -1.6f), new(1.3f, .85f, .5f), 1.25f, -1, SwimMood.Idle),
        new(20, 4, new(-1.7f, -2.45f, -.4f), new(1.0f, .75f, .4f), .95f, 1, SwimMood.Idle),
        new(30, 1, new(.95f, -2.5f, .9f), default, 2.8f, -1, SwimMood.Idle),
        new(18, 2, new(-.4f, -3.95f, .6f), new(1.7f, .25f, .4f), 1.75f, 1, SwimMood.Idle),
        new(2, 1, new(-.65f, -.75f, 2.0f), default, 2.5f, 1, SwimMood.Excited),
        new(31, 1, new(.9f, 3.05f, .8f), default, 2.5f, -1, SwimMood.Patrol, 1),
    ];

    public static void Write(string root, List<Recipe> species)
    {
        var water = WaterLook.ClearLake;
        var scenery = new Scenery(Path.Combine(root, "maker", "scene"), water);
        using var painter = new FishInWater(Path.Combine(root, "shaders"), scenery.Caustics);
        painter.SetWater(water);
        var camera = new Camera3D(new Vector3(0, -.4f, 9.6f), new Vector3(0, .1f, 0), Vector3.UnitY, 60, CameraProjection.Perspective);
        var target = LoadRenderTexture(Width * Supersampling, Height * Supersampling);
        // Groups are records and compare by value, so two identical rows would collide as keys.
        // First throws when a species is missing from the tables.
        var models = Groups.ToDictionary(g => g, g => new FishModel(Path.Combine(root, "models", species.First(s => s.Id == g.Species).FileName + ".glb")));

        BeginTextureMode(target);
        ClearBackground(Color.Black);
        BeginMode3D(camera);
        scenery.Draw(camera, 4);
        painter.BeginFrame(camera.Position, 4);
        // Far groups go first, so that the half-transparent fins of nearer ones blend over fish
        // already drawn.
        foreach (var group in Groups.OrderBy(g => g.Middle.Z)) painter.Draw(models[group], Swimmers(group), camera.Position);
        scenery.DrawLight(camera);
        EndMode3D();
        EndTextureMode();
        Save(target, Path.Combine(root, "shoal.png"));
        foreach (var model in models.Values) model.Dispose();
        UnloadRenderTexture(target);
    }

    /// <summary>
    /// Tries random places and keeps those far enough from the fish already placed. After 4000
    /// attempts it gives up, so a crowded group may come back with fewer than Count.
    /// </summary>
    static Swimmer[] Swimmers(Group group)
    {
        var random = new Random(group.Species * 7 + 1);
        // Evenly spread between -1 and 1, so a factor in front of it is the largest deviation to
        // either side.
        float Any() => (float)random.NextDouble() * 2 - 1;
        var swimmers = new List<Swimmer>();
        for (int attempt = 0; swimmers.Count < group.Count && attempt < 4000; attempt++)
        {
            var place = group.Middle + group.Spread * new Vector3(Any(), Any(), Any());
            // Depth does not count here, and height counts 2.1 times because fish are longer than
            // tall. At length .98 the limit is .882: a neighbour .5 aside and .4 higher has a
            // distance of .98 and may stay.
            if (swimmers.Exists(s => Near(s.Position - place) < group.Length * .9f)) continue;
            // The z of the direction lies between -.02 and .58, so nearly all turn somewhat
            // towards the viewer.
            swimmers.Add(new Swimmer
            {
                Position = place, Direction = new Vector3(group.Heading, Any() * .12f, .28f + Any() * .3f),
                Length = group.Length * (1 + .14f * Any()), Mood = group.Mood, Glow = group.Glow, Beat = Any() * 3,
            });
        }
        return swimmers.ToArray();
    }

    /// <summary>As the viewer sees it: fish may pass behind each other at their ends, but not cover each other.</summary>
    static float Near(Vector3 gap) => new Vector2(gap.X, gap.Y * 2.1f).Length();

    static unsafe void Save(RenderTexture2D target, string file)
    {
        var image = LoadImageFromTexture(target.Texture);
        ImageFlipVertical(ref image);
        ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);       // drops the alpha that the fins left behind
        ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        // Scaling down from double size smooths the edges, and the span below relies on the new
        // size.
        ImageResize(ref image, Width, Height);
        File.WriteAllBytes(file, PngFile.Encode(new Span<byte>(image.Data, Width * Height * 4).ToArray(), Width, Height));
        UnloadImage(image);
    }
}
