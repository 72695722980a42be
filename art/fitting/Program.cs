/*
 * Photographs the angler once for each combination of the values given and joins the pictures into
 * one PNG. The job handed to App.Run opens an empty scene, takes the pictures one after another
 * and quits the game; the sheet is put together after game.Run returns. Photograph reads clip,
 * look, from, size and catches from the top level, so they must be set before the game runs.
 */
using System.Globalization;
using Kestro.Engine;
using Kestro.Ui;
using Kestro.World;
using SkiaSharp;

// The angler in front of the mirror: pictures of him in everything he can wear, in any pose.
if (args.Length < 2 || args.Length % 2 != 0)
{
    Console.WriteLine("""
        fitting FILE CLIP [options]    one picture for each value of what is varied, side by side
        --at SECONDS,...   moments of the clip           --slim 0,1         builds
        --outfit N,...     --head N,...  --skin 1,2,3    what he wears
        --from X,Y,Z       where the camera stands       --look HEIGHT,RADIUS   what fills the picture
        --fish N           what he has caught
        --size PIXELS      --columns N
        """);
    return 1;
}

// IndexOf gives -1 for a missing option, and place 0 is the output file, so only later places
// count. The value is the next argument, split at commas, with a point for decimals.
float[] Numbers(string option, params float[] usual) =>
    Array.IndexOf(args, "--" + option) is var at and > 0 ? Array.ConvertAll(args[at + 1].Split(','), text => float.Parse(text, CultureInfo.InvariantCulture)) : usual;

string clip = args[1];
float[] look = Numbers("look", 0.68f, 0.78f), from = Numbers("from", 0.35f, 0.12f, 1);
int size = (int)Numbers("size", 400)[0];
// Sorted, so that a number given to --fish means the same model whatever order the disk lists them
// in. Counting starts at 0.
string[] catches = [.. Directory.GetFiles(Assets.PathOf("fish/models"), "*.glb").Select(file => Path.GetFileNameWithoutExtension(file)).Order()];
var pictures = new List<SKImage>();
using var game = new GameLoop(new RaylibPlatform(framesPerSecond: 0), new GameSettings { Title = "Fitting room", Data = Path.GetTempPath() }) { Quality = Quality.High };
game.App.Run(async () =>
{
    var room = await game.Scenes.Open(new Room());
    // The innermost value changes fastest: --head 1,2 with --at 0,1 gives head 1 at both moments,
    // then head 2 at both.
    foreach (float outfit in Numbers("outfit", 1))
        foreach (float head in Numbers("head", 1))
            foreach (float skin in Numbers("skin", 1))
                foreach (float slim in Numbers("slim", 0))
                    foreach (float at in Numbers("at", 0))
                        pictures.Add(await Photograph(room, outfit, head, skin, slim, at));
    game.Quit();
});
game.Run();

int columns = Math.Min(pictures.Count, (int)Numbers("columns", 8)[0]);
// Adding columns - 1 rounds the rows up: 10 pictures in 8 columns need 17 / 8 = 2 rows.
using var sheet = SKSurface.Create(new SKImageInfo(columns * size, (pictures.Count + columns - 1) / columns * size));
sheet.Canvas.Clear(new SKColor(0xff8fc7d8));
for (int i = 0; i < pictures.Count; i++)
    sheet.Canvas.DrawImage(pictures[i], SKRect.Create(i % columns * size, i / columns * size, size, size), new SKSamplingOptions(SKCubicResampler.Mitchell));
using var whole = sheet.Snapshot();
using var file = File.Create(args[0]);
whole.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
return 0;

async Task<SKImage> Photograph(Scene room, float outfit, float head, float skin, float slim, float at)
{
    // Taken at double size and scaled down on the sheet, which smooths the edges.
    var camera = room.Add(new CameraPicture(size * 2, size * 2) { FieldOfView = 24 });
    camera.Frame(new(0, look[0], 0), look[1], new(from[0], from[1], from[2]));
    // With speed 0 the clip stands still, so the frames waited for below do not carry it past the
    // moment asked for.
    var angler = new Figure(new("angler/models/clips") { [clip] = new() { Speed = 0 } }, clip);
    camera.Add(angler).Wear("body", $"angler/models/bodies/{skin}").Wear("outfit", $"angler/models/outfits/{outfit}").Wear("head", $"angler/models/heads/{head}")
        .Morph("Slim", slim);
    angler.Animator.Play(clip, at);
    // Only this clip holds up a catch; the others get a rod, except those that start with Talk,
    // which leave the hands empty.
    if (clip == "WinPose0")
    {
        var fish = angler.Joint("Catch").Add(new FishInHand(catches[(int)Numbers("fish", 6)[0]]) { Scale = new(0.72f) });
        // The offset carries the same .72 as the scale, so it fits the fish at its reduced size.
        fish.Position = new(0, 0.72f * fish.Belly, 0);
    }
    else if (!clip.StartsWith("Talk")) angler.Joint("Rod").Add(new RodModel(4, 2));
    // Gives the figure time to take its pose before the picture.
    for (int i = 0; i < 3; i++) await Wait.Frame();
    var picture = await camera.Take();
    // Takes the camera and the angler under it out of the room, so that the next picture starts
    // empty.
    camera.End();
    return picture;
}

sealed class Room : Scene;
