using System.Numerics;
using Kestro.Engine;
using SkiaSharp;

namespace Kestro.Thumbnails;

/// <summary>The studio: shows one thing on a transparent ground and saves its picture.</summary>
sealed class ThumbGenManager : Scene
{
    readonly string folder;
    readonly int size;
    SceneObject? shown;

    public ThumbGenManager(string folder, int size)
    {
        (this.folder, this.size) = (folder, size);
        Camera = Add(new CameraPicture(size * 2, size * 2) { FieldOfView = 20 });
        Game.Light["faceLightWay"] = Vector3.Normalize(new(0.35f, 0.8f, 0.75f));
    }

    public CameraPicture Camera { get; }
    public ThumbPreset Preset { get; private set; } = ThumbPreset.All[0];
    /// <summary>What is shown; empty if nothing is.</summary>
    public string ThingName { get; private set; } = "";

    /// <summary>After a save, a thing whose name is a number makes room for the next one.</summary>
    public bool SkipToNextOnSave { get; set; }

    public void SetPreset(ThumbPreset preset)
    {
        Clear();
        Preset = preset;
    }

    public bool LoadAsset(string name)
    {
        if (name == "")
        {
            Game.Log.Warn("Please enter the prefab name before loading");
            return false;
        }
        Clear();
        shown = Preset.Place(Camera, name);
        if (shown == null) Game.Log.Warn($"There is no {Preset.LoadPath}/{name}");
        else ThingName = name;
        return shown != null;
    }

    /// <summary>Gives the picture that was saved, or nothing.</summary>
    public async Task<SKImage?> SaveScreenshot()
    {
        if (ThingName == "")
        {
            Game.Log.Warn("Please enter the prefab name before saving");
            return null;
        }
        for (int i = 0; i < 3; i++) await Wait.Frame(); // until it has taken its pose
        var photo = await Camera.Take();
        using var cutout = Preset.IsFramed ? SKBitmap.FromImage(photo).Resize(new SKImageInfo(size, size), SKSamplingOptions.Default) : Cutout.Fill(photo, size);
        var picture = SKImage.FromBitmap(cutout);
        string path = Path.Combine(folder, Preset.SavePath, ThingName + ".png");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (var png = picture.Encode(SKEncodedImageFormat.Png, 100))
        using (var file = File.Create(path)) png.SaveTo(file);
        Game.Log.Info($"SAVED: {path}");
        if (SkipToNextOnSave && int.TryParse(ThingName, out int number)) LoadAsset($"{number + 1}");
        return picture;
    }

    void Clear()
    {
        shown?.End();
        (shown, ThingName) = (null, "");
    }
}
