/*
 * Runs the thumbnail tool from the command line: it matches the arguments to a window with
 * controls, a batch of pictures or a usage text, and returns the exit code. Both modes hand their
 * work to a game loop first and then start the loop. The batch sets a preset, loads and saves its
 * names in turn, and quits; the window redraws and saves until it is closed.
 */
using Kestro.Engine;
using Kestro.Thumbnails;
using Kestro.Ui;

// Pictures of things as the game itself draws them.
const int size = 512;
string folder = Path.GetFullPath(args.Length > 2 ? args[2] : "thumbnails");
switch (args)
{
    case ["view"]:
        View();
        return 0;
    case [var kind, ..] when kind == "all" || ThumbPreset.All.Any(preset => preset.Label == kind):
        // A missing name becomes "", which means all of the kind. The folder is the third
        // argument, so choosing one takes a name or "" before it.
        return TakePictures(args[0], args.ElementAtOrDefault(1) ?? "");
    default:
        Console.WriteLine($"""
            thumbnails KIND [NAME] [FOLDER]   pictures of all things of a kind, or of those whose name is NAME
            thumbnails all "" [FOLDER]        of everything
            thumbnails view                   the studio in a window: Space saves
            Kinds: {string.Join(", ", ThumbPreset.All.Select(preset => preset.Label))}
            """);
        return 1;
}

int TakePictures(string kind, string wanted)
{
    int taken = 0;
    using var game = new GameLoop(new RaylibPlatform(framesPerSecond: 0), new GameSettings { Title = "Thumbnails", Data = Path.GetTempPath() });
    game.App.Run(async () =>
    {
        var studio = await game.Scenes.Open(new ThumbGenManager(folder, size));
        foreach (var preset in ThumbPreset.All.Where(preset => kind == "all" || preset.Label == kind))
        {
            // Comes before the names are loaded, because LoadAsset looks each one up in the
            // current preset.
            studio.SetPreset(preset);
            foreach (string name in Names(preset, wanted))
                if (studio.LoadAsset(name) && await studio.SaveScreenshot() != null) taken++;
        }
        // Lets game.Run() below return, after which the count is final.
        game.Quit();
    });
    game.Run();
    if (taken == 0 && wanted != "") Console.Error.WriteLine($"There is no {wanted} among {kind}.");
    Console.WriteLine($"{taken} pictures in {folder}");
    return taken > 0 ? 0 : 1;
}

// A preset with its own list keeps that order; otherwise the model files are the names, sorted. A
// file "3-far.glb" is passed over even if asked for by name.
static IEnumerable<string> Names(ThumbPreset preset, string wanted) => preset.Names.Length > 0 ? preset.Names.Where(name => wanted == "" || name == wanted)
    : Directory.GetFiles(Assets.PathOf(preset.LoadPath), "*.glb")
    .Select(file => Path.GetFileNameWithoutExtension(file)).Where(name => !name.EndsWith("-far") && (wanted == "" || name == wanted)).Order();

void View()
{
    using var game = new GameLoop(new RaylibPlatform(), new GameSettings { Title = "Thumbnails", Data = Path.GetTempPath() });
    game.App.Run(async () =>
    {
        var studio = await game.Scenes.Open(new ThumbGenManager(folder, size) { SkipToNextOnSave = true });
        var view = new ThumbGenView(studio);
        game.Stage.Show(view);
        studio.LoadAsset("1");
        while (true)
        {
            await Wait.Frame();
            // The loop waits for the save to end before it looks at the key again.
            if (game.Input.WasPressed(Key.Space)) await view.Save();
        }
    });
    game.Run();
}
