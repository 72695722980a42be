/*
 * Runs a preview loop. Each Update reads the keys, compares the newest write time in the recipe
 * folder with builtAt, and calls Build when the folder is newer. Build rereads the tables, writes
 * the model file and swaps the swarm in the scene. A change of species only clears builtAt, so the
 * same comparison brings about the rebuild.
 */
using System.Numerics;
using Kestro.Engine;
using Kestro.World;

namespace Kestro.FishMaker;

/// <summary>For work on the recipes: shows one fish in the lake and builds it anew whenever a table is saved. Left and right change the species, 1 to 5 its mood.</summary>
sealed class Aquarium : Scene
{
    static readonly SwimMood[] Moods = [SwimMood.Patrol, SwimMood.Idle, SwimMood.Excited, SwimMood.Fighting, SwimMood.Exhausted];

    readonly string recipes;
    List<Recipe> species = [];
    FishSwarm? fish;
    DateTime builtAt;
    int shown, mood;

    public Aquarium(string recipes, string wanted)
    {
        this.recipes = recipes;
        species = Tables.ReadSpecies(recipes);
        shown = Math.Max(0, species.FindIndex(one => one.FileName.Contains(wanted, StringComparison.OrdinalIgnoreCase)));
        Add(new Depths(Atlas.Destinations[3]));
        var camera = Add(new VirtualCamera { Position = new(0.3f, -3.1f, 2.4f), FieldOfView = 45 });
        camera.LookAt(new(0, -3.3f, 0));
    }

    protected override void Update(float seconds)
    {
        // Left adds Count - 1 so that the remainder wraps without going negative: with 10 species,
        // 0 steps to 9.
        int step = Game.Input.WasPressed(Key.Right) ? 1 : Game.Input.WasPressed(Key.Left) ? species.Count - 1 : 0;
        if (step != 0) (shown, builtAt) = ((shown + step) % species.Count, default);
        for (int i = 0; i < Moods.Length; i++) if (Game.Input.WasPressed(Key.D1 + i)) mood = i;
        var saved = Directory.GetFiles(recipes).Max(File.GetLastWriteTimeUtc);
        if (saved > builtAt) Build(saved);
        if (fish == null) return;
        fish.Fish[0].Position = new Vector3(0, -3.3f, 0);
        fish.Fish[0].Advance(seconds, Moods[mood]);
    }

    void Build(DateTime saved)
    {
        // Set before the try, so a table with a mistake is reported once and then left until the
        // next save. A mistake found before End leaves the earlier fish in view.
        builtAt = saved;
        try
        {
            species = Tables.ReadSpecies(recipes);
            string name = species[shown].FileName;
            FishBuilder.WriteModel(species[shown], Kestro.Ui.Assets.PathOf("fish/models"));
            Game.Art.Forget($"fish/models/{name}");
            fish?.End();
            fish = Add(new FishSwarm(name, 1));
        }
        catch (Exception mistake) when (mistake is FormatException or IOException or IndexOutOfRangeException)
        {
            Game.Log.Warn(mistake.Message);
        }
    }
}
