/*
 * Prints file sizes, triangle counts and timings to the console. Print goes through the model
 * files, the meshes, loading and drawing in turn, and passes lists of measured milliseconds to
 * Report. The models must have been written first, and a raylib window must be open, since
 * textures are loaded and frames drawn.
 */
using System.Diagnostics;
using System.Numerics;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Kestro.FishMaker;

/// <summary>Measures what the fish cost: files, loading, and building them from their recipes instead.</summary>
public static class Figures
{
    public static void Print(string root, List<Recipe> species)
    {
        string folder = Path.Combine(root, "models");
        // Sorted, so the first and last entries are the extremes. Each size is cut to whole
        // kilobytes, which makes the sum in megabytes slightly low.
        var sizes = Directory.GetFiles(folder, "*.glb").Select(f => new FileInfo(f).Length / 1024).Order().ToList();
        Console.WriteLine($"{sizes.Count} models, {sizes.Sum() / 1024.0:F1} MB; smallest {sizes[0]} KB, largest {sizes[^1]} KB");

        foreach (var detail in new[] { Detail.Near, Detail.Far })
        {
            var triangles = species.Select(s => FishBuilder.BuildMesh(s, detail).Triangles).Order().ToList();
            Console.WriteLine($"{(detail.IsNear ? "near" : "far")} mesh: {triangles[0]} to {triangles[^1]} triangles");
        }

        var times = new List<double>();
        using (var library = new FishLibrary(folder))
        {
            // The library is new, so each time covers the first request for that species. Drawing
            // is measured afterwards, with a fish already requested here, to keep loading out of
            // the frame times.
            foreach (var s in species) times.Add(Milliseconds(() => library.Get(s.Id)));
            MeasureDrawing(root, library.Get(2));
        }
        Report("load a model", times);
        Report("build a mesh from its recipe", species.Select(s => Milliseconds(() => FishBuilder.BuildMesh(s, Detail.Near))).ToList());
        Report("paint a skin from its recipe", species.Select(s => Milliseconds(() => new SkinPainter(s).Paint())).ToList());
    }

    /// <summary>Time for a whole frame with 42 fish, half of them near.</summary>
    static void MeasureDrawing(string root, FishModel fish)
    {
        var white = LoadTextureFromImage(GenImageColor(8, 8, Color.White));
        using var painter = new FishInWater(Path.Combine(root, "shaders"), white);
        var camera = new Camera3D(new Vector3(0, 0, 9), Vector3.Zero, Vector3.UnitY, 60, CameraProjection.Perspective);
        // Six columns and seven rows centred on the origin. Odd columns lie 4 further back, so the
        // distances in depth from the camera are 9 and 13.
        var swimmers = Enumerable.Range(0, 42).Select(i => new Swimmer
        {
            Position = new Vector3(i % 6 - 2.5f, i / 6 - 3, i % 2 * -4), Direction = Vector3.UnitX, Length = 1, Mood = SwimMood.Patrol, Beat = i,
        }).ToArray();
        // The first 5 of 40 frames are run but not counted, as they may include one-time setup.
        // The times include whatever EndDrawing waits for.
        Report("draw 42 fish, 540x960", Enumerable.Range(0, 40).Select(_ => Milliseconds(() =>
        {
            BeginDrawing();
            ClearBackground(Color.DarkBlue);
            BeginMode3D(camera);
            painter.BeginFrame(camera.Position, 0);
            painter.Draw(fish, swimmers, camera.Position);
            EndMode3D();
            EndDrawing();
        })).Skip(5).ToList());
        UnloadTexture(white);
    }

    /// <summary>
    /// For an even count this takes the upper of the two middle values: of four times, the third.
    /// The list must not be empty.
    /// </summary>
    static void Report(string what, List<double> times) =>
        Console.WriteLine($"{what}: median {times.Order().ElementAt(times.Count / 2):F1} ms, all {times.Sum():F0} ms");

    static double Milliseconds(Action work)
    {
        var watch = Stopwatch.StartNew();
        work();
        return watch.Elapsed.TotalMilliseconds;
    }
}
