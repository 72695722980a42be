/*
 * Runs the preview window: each frame reads the keys and mouse, rebuilds the fish if needed and
 * draws it in the scenery. Run and Rebuild share the species list, the index shown, the model and
 * builtAt. A rebuild follows whenever a file in the recipes folder is newer than builtAt, so
 * setting that to default forces one. When a table cannot be read, the message is printed and the
 * last good fish stays on screen.
 */
using System.Numerics;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Kestro.FishMaker;

/// <summary>A window for work on the recipes: shows one fish and rebuilds it whenever a table is saved.</summary>
public sealed class Viewer(string root)
{
    static readonly SwimMood[] Moods = [SwimMood.Patrol, SwimMood.Idle, SwimMood.Excited, SwimMood.Fighting, SwimMood.Exhausted];

    readonly string recipes = Path.Combine(root, "recipes");
    List<Recipe> species = [];
    FishModel? fish;
    int shown;
    DateTime builtAt;

    public void Run(string wanted)
    {
        species = Tables.ReadSpecies(recipes);
        // FindIndex gives -1 when no name matches, which Max turns into the first species.
        shown = Math.Max(species.FindIndex(s => s.FileName.Contains(wanted, StringComparison.OrdinalIgnoreCase)), 0);
        var scenery = new Scenery(Path.Combine(root, "maker", "scene"), WaterLook.ClearLake);
        using var painter = new FishInWater(Path.Combine(root, "shaders"), scenery.Caustics);
        var swimmer = new Swimmer { Direction = Vector3.UnitX, Length = 1 };
        float turn = .5f, height = .15f;
        int mood = 0;
        SetTargetFPS(60);
        while (!WindowShouldClose())
        {
            // Left goes forward by Count - 1, which the remainder turns into one step back without
            // negative numbers: with 10 species, 0 leads to 9.
            int step = IsKeyPressed(KeyboardKey.Right) ? 1 : IsKeyPressed(KeyboardKey.Left) ? species.Count - 1 : 0;
            if (step != 0) (shown, builtAt) = ((shown + step) % species.Count, default);
            for (int i = 0; i < Moods.Length; i++) if (IsKeyPressed(KeyboardKey.One + i)) mood = i;
            if (IsMouseButtonDown(MouseButton.Left))
                (turn, height) = (turn + GetMouseDelta().X * .01f, Math.Clamp(height + GetMouseDelta().Y * .005f, -1, 1));
            // In the first frame builtAt is still default, so this also builds the first fish.
            if (LastSaved() > builtAt) Rebuild();

            swimmer.Advance(GetFrameTime(), Moods[mood]);
            var eye = new Vector3(MathF.Sin(turn) * 1.7f, height * 1.5f, MathF.Cos(turn) * 1.7f);
            var camera = new Camera3D(eye, Vector3.Zero, Vector3.UnitY, 45, CameraProjection.Perspective);
            BeginDrawing();
            ClearBackground(Color.Black);
            BeginMode3D(camera);
            scenery.Draw(camera, (float)GetTime());
            painter.BeginFrame(eye, (float)GetTime());
            if (fish != null) painter.Draw(fish, [swimmer], eye);
            EndMode3D();
            DrawText($"{species[shown].Id}  {species[shown].Label}   arrows: species   1-5: mood   drag: turn", 12, 12, 20, Color.White);
            EndDrawing();
        }
        fish?.Dispose();
    }

    /// <summary>
    /// Looks at each file in the folder, whatever its name, and needs at least one, as Max throws
    /// on an empty sequence.
    /// </summary>
    DateTime LastSaved() => Directory.GetFiles(recipes).Max(File.GetLastWriteTimeUtc);

    void Rebuild()
    {
        // Set before the work starts, so a faulty table is tried once and not in each frame, and a
        // save during the build still counts as newer.
        builtAt = LastSaved();
        try
        {
            species = Tables.ReadSpecies(recipes);
            string file = FishBuilder.WriteModel(species[shown], Path.Combine(root, "models"));
            // The old model goes only after the new file is written, so an error in the tables
            // leaves it in use.
            fish?.Dispose();
            fish = new FishModel(file);
        }
        catch (Exception problem) when (problem is FormatException or IOException or IndexOutOfRangeException)
        {
            Console.WriteLine(problem.Message);
        }
    }
}
