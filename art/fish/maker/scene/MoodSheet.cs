/*
 * Renders moods.png for one species: five rows of swimmers, one for each mood, and below them a
 * row of the same fish drawn by the painter for air. All of it goes into one texture of double
 * size, which is read back, made opaque, scaled down and labelled with Skia. A raylib window must
 * be open and the species' .glb must already lie in the models folder.
 */
using System.Numerics;
using Raylib_cs;
using SkiaSharp;
using static Raylib_cs.Raylib;

namespace Kestro.FishMaker;

/// <summary>One fish in every mood, from the side and from above, at moments of its tail beat.</summary>
public static class MoodSheet
{
    const int Width = 1200, Height = 1100;

    public static unsafe void Write(string root, Recipe species)
    {
        (string Name, SwimMood Mood, float Glow)[] rows =
        [
            ("Idle", SwimMood.Idle, 0), ("Patrol", SwimMood.Patrol, 0), ("Excited", SwimMood.Excited, .6f),
            ("Fighting", SwimMood.Fighting, 1), ("Exhausted", SwimMood.Exhausted, 0),
        ];
        // Only its caustics texture is used, for the painter; the lake bed is not drawn.
        var scenery = new Scenery(Path.Combine(root, "maker", "scene"), WaterLook.ClearLake);
        using var painter = new FishInWater(Path.Combine(root, "shaders"), scenery.Caustics);
        using var air = new FishInAir(Path.Combine(root, "shaders"));
        using var fish = new FishModel(Path.Combine(root, "models", species.FileName + ".glb"));
        var target = LoadRenderTexture(Width * 2, Height * 2);
        // The view is 5.6 units high and so 5.6 * 1200 / 1100 = 6.1 wide, which holds five columns
        // 1.18 apart.
        var camera = new Camera3D(new Vector3(0, 0, 20), Vector3.Zero, Vector3.UnitY, 5.6f, CameraProjection.Orthographic);
        painter.SetWater(WaterLook.ClearLake with { Fog = .004f });
        painter.SetRim(new Vector4(1, .42f, .2f, 1), 1.6f);

        BeginTextureMode(target);
        ClearBackground(new Color(28, 116, 158, 255));
        BeginMode3D(camera);
        painter.BeginFrame(camera.Position, 2);
        var swimmers = new List<Swimmer>();
        // The first two columns show the side; the other three are rolled by 1.35 radians, about
        // 77 degrees, to show the back. Beat grows by a quarter of tau with each column.
        for (int r = 0; r < rows.Length; r++)
            for (int c = 0; c < 5; c++)
                swimmers.Add(new Swimmer
                {
                    Position = new Vector3(-2.36f + c * 1.18f, 2.2f - r * .92f, 0), Direction = new Vector3(1, 0, .25f), Length = 1.02f,
                    Beat = c * MathF.Tau / 4, Glow = rows[r].Glow, Mood = rows[r].Mood with { Roll = c < 2 ? rows[r].Mood.Roll : 1.35f },
                });
        painter.Draw(fish, swimmers.ToArray(), camera.Position);
        // This row lies at -2.4, one more step of .92 below the last mood at 2.2 - 4 * .92 =
        // -1.48.
        for (int c = 0; c < 5; c++)
        {
            air.SetPose(c * MathF.Tau / 4, 1, -.5f, 1);
            // The turn stands before the translation in the product, so each fish turns about its
            // own middle and not about that of the sheet.
            var turn = c < 2 ? Matrix4x4.CreateRotationY(-.25f) : Matrix4x4.CreateRotationX(1.35f);
            air.Draw(fish, turn * Matrix4x4.CreateTranslation(-2.36f + c * 1.18f, -2.4f, 0), camera.Position);
        }
        EndMode3D();
        EndTextureMode();

        var image = LoadImageFromTexture(target.Texture);
        ImageFlipVertical(ref image);
        // The detour through a format without alpha makes each pixel opaque.
        ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        // The copy below counts on exactly Width * Height * 4 bytes, so both the format and the
        // size must be settled before it.
        ImageResize(ref image, Width, Height);
        using var sheet = PngFile.ToBitmap(new Span<byte>(image.Data, Width * Height * 4).ToArray(), Width, Height);
        UnloadImage(image);
        UnloadRenderTexture(target);
        using var canvas = new SKCanvas(sheet);
        using var face = SKTypeface.FromFile(Path.Combine(root, "maker", "font", "Nunito-ExtraBold.ttf"));
        using var font = new SKFont(face, 20);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        // A row step of .92 units is .92 * 1100 / 5.6 = 181 pixels, so labels 180 apart keep pace
        // with the rows.
        for (int r = 0; r < rows.Length; r++) canvas.DrawText(rows[r].Name, 16, 34 + r * 180, SKTextAlign.Left, font, ink);
        canvas.DrawText("In the hand, by daylight", 16, 34 + 5 * 180, SKTextAlign.Left, font, ink);
        File.WriteAllBytes(Path.Combine(root, "moods.png"), PngFile.Encode(sheet));
    }
}
