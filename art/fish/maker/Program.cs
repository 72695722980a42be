using Kestro.World;
using Raylib_cs;
using static Raylib_cs.Raylib;

// dotnet run --project maker -- [view|models|pictures|sheet|shoal|moods|figures|all] [part of a name]
string root = FindRoot();
string task = args.Length > 0 ? args[0] : "all", wanted = args.Length > 1 ? args[1] : "";
var species = Tables.ReadSpecies(Path.Combine(root, "recipes"));
var chosen = species.Where(s => s.FileName.Contains(wanted, StringComparison.OrdinalIgnoreCase)).ToList();
string Folder(string name) => Directory.CreateDirectory(Path.Combine(root, name)).FullName;

if (task is "models" or "all") BuildModels();
if (task is "models") return;

SetTraceLogLevel(TraceLogLevel.Warning);
SetConfigFlags(task == "view" ? ConfigFlags.ResizableWindow | ConfigFlags.Msaa4xHint : ConfigFlags.HiddenWindow);
InitWindow(task == "view" ? 1100 : 540, task == "view" ? 700 : 960, "FishMaker");
if (task is "view") new Viewer(root).Run(wanted);
if (task is "pictures" or "all") DrawPictures();
if (task is "sheet" or "pictures" or "all") ContactSheet.Write(root, species);
if (task is "shoal" or "all") ShoalScene.Write(root, species);
if (task is "moods" or "all") MoodSheet.Write(root, species[2]);
if (task is "figures") Figures.Print(root, species);
CloseWindow();

void BuildModels()
{
    string folder = Folder("models");
    Parallel.ForEach(chosen, recipe =>
        Console.WriteLine($"{recipe.FileName,-28} {new FileInfo(FishBuilder.WriteModel(recipe, folder)).Length / 1024,4} KB"));
}

void DrawPictures()
{
    using var thumbnails = new Thumbnails(Path.Combine(root, "shaders"));
    var saving = new List<Task>();
    foreach (var recipe in chosen)
    {
        using var fish = new FishModel(Path.Combine(root, "models", recipe.FileName + ".glb"));
        var picture = thumbnails.Draw(fish);
        saving.Add(Task.Run(() => SavePictures(recipe, picture)));
    }
    Task.WaitAll(saving);
}

void SavePictures(Recipe recipe, SkiaSharp.SKBitmap picture)
{
    using var dark = Thumbnails.Silhouette(picture);
    File.WriteAllBytes(Path.Combine(Folder("silhouettes"), recipe.FileName + ".png"), PngFile.Encode(dark));
    File.WriteAllBytes(Path.Combine(Folder("thumbnails"), recipe.FileName + ".png"), PngFile.EncodeBelow(picture, 118_000));
    picture.Dispose();
}

static string FindRoot()
{
    var folder = new DirectoryInfo(Directory.GetCurrentDirectory());
    while (folder != null && !File.Exists(Path.Combine(folder.FullName, "recipes", "species.txt"))) folder = folder.Parent;
    return folder?.FullName ?? throw new DirectoryNotFoundException("Start this inside the fish folder.");
}
