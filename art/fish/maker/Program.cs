/*
 * Command line of the fish maker: the first argument picks the task, the second narrows the
 * species by a part of their file names. The recipes are read before the switch, so this happens
 * for each task. Models are written in parallel, pictures taken one after another in a game
 * window.
 */
using Kestro.Engine;
using Kestro.FishMaker;
using Kestro.Ui;

// Makes assets/fish out of the recipes.
string task = args.ElementAtOrDefault(0) ?? "all", wanted = args.ElementAtOrDefault(1) ?? "";
string recipes = Path.Combine(Assets.FolderAbove("art"), "fish", "recipes");
// The file name starts with the number, so "07" finds a species as well as its name does.
var species = Tables.ReadSpecies(recipes).Where(one => one.FileName.Contains(wanted, StringComparison.OrdinalIgnoreCase)).ToList();

switch (task)
{
    case "models": BuildModels(); break;
    case "pictures": TakePictures(); break;
    case "view": View(); break;
    case "all":
        BuildModels();
        TakePictures();
        break;
    default:
        Console.WriteLine("fish [all|models|pictures|view] [part of a name]");
        return 1;
}
return 0;

void BuildModels() =>
    Parallel.ForEach(species,
        recipe => Console.WriteLine($"{recipe.FileName,-28} {new FileInfo(FishBuilder.WriteModel(recipe, Assets.PathOf("fish/models"))).Length / 1024,4} KB"));

void TakePictures()
{
    using var game = new GameLoop(new RaylibPlatform(framesPerSecond: 0), new GameSettings { Title = "Fish", Data = Path.GetTempPath() });
    game.App.Run(async () =>
    {
        var studio = await game.Scenes.Open(new Studio());
        foreach (var recipe in species) await studio.Photograph(recipe);
        // Comes after the last awaited photograph, so none is cut off.
        game.Quit();
    });
    game.Run();
}

void View()
{
    using var game = new GameLoop(new RaylibPlatform(900, 700), new GameSettings { Title = "Fish: saved recipes show at once", Data = Path.GetTempPath() });
    game.App.Run(() => game.Scenes.Open(new Aquarium(recipes, wanted)));
    game.Run();
}
