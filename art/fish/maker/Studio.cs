using System.Numerics;
using Kestro.Engine;
using Kestro.Ui;
using Kestro.World;
using SkiaSharp;

namespace Kestro.FishMaker;

/// <summary>Takes the pictures of single fish with a transparent ground, and their dark forms for the undiscovered.</summary>
sealed class Studio : Scene
{
    const int Size = 512, LargestFile = 118_000;

    readonly CameraPicture camera;

    public Studio()
    {
        camera = Add(new CameraPicture(Size * 2, Size * 2) { FieldOfView = 16 });
        Game.Light["faceLightWay"] = Vector3.Normalize(new(.25f, .85f, .75f));
    }

    public async Task Photograph(Recipe recipe)
    {
        var fish = camera.Add(new FishInHand(recipe.FileName) { Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -.58f) });
        fish.Bend(curl: -.55f, jaw: .15f);
        camera.Frame(Vector3.Zero, radius: .75f, from: new(0, MathF.Sin(.2f), MathF.Cos(.2f)));
        for (int i = 0; i < 3; i++) await Wait.Frame(); // until it has taken its pose
        using var picture = Cutout.Fill(await camera.Take(), Size);
        fish.End();
        using var dark = Silhouette(picture);
        Save("thumbnails", PngFile.EncodeBelow(picture, LargestFile));
        Save("silhouettes", PngFile.Encode(dark));
        Console.WriteLine(recipe.FileName);

        void Save(string folder, byte[] png) => File.WriteAllBytes(Assets.PathOf($"fish/{folder}/{recipe.FileName}.png"), png);
    }

    /// <summary>The same form in dark blue with a faint light from above.</summary>
    static SKBitmap Silhouette(SKBitmap picture)
    {
        var dark = new SKBitmap(picture.Info);
        using var canvas = new SKCanvas(dark);
        canvas.Clear(SKColors.Transparent);
        for (int i = 0; i < 3; i++) canvas.DrawBitmap(picture, 0, 0, SKSamplingOptions.Default);      // makes the thin fins solid
        using var paint = new SKPaint { BlendMode = SKBlendMode.SrcIn };
        paint.Shader = SKShader.CreateLinearGradient(new(0, Size * .25f), new(0, Size * .75f), [new SKColor(0x2c, 0x4a, 0x68), new SKColor(0x12, 0x22, 0x38)],
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Size, Size, paint);
        return dark;
    }
}
