/*
 * Lays out the finished thumbnails in rows of six on a gradient, writes id and label under each,
 * and saves the sheet as contact-sheet.png in the root folder. The thumbnails must be in place
 * before Write is called, as it only reads them.
 */
using SkiaSharp;

namespace Kestro.FishMaker;

/// <summary>All fish on one picture, with their names.</summary>
public static class ContactSheet
{
    const int Columns = 6, CellWidth = 300, CellHeight = 212;

    public static void Write(string root, List<Recipe> species)
    {
        // Rounds up, so a last row that is only partly filled still gets its height: 13 species
        // need 3 rows.
        int rows = (species.Count + Columns - 1) / Columns;
        using var sheet = new SKBitmap(Columns * CellWidth, rows * CellHeight);
        using var canvas = new SKCanvas(sheet);
        using var background = new SKPaint();
        background.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, sheet.Height), [new SKColor(0xd9, 0xf1, 0xf6), new SKColor(0x9f, 0xd3, 0xe4)], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, sheet.Width, sheet.Height, background);
        using var face = SKTypeface.FromFile(Path.Combine(root, "maker", "font", "Nunito-ExtraBold.ttf"));
        using var font = new SKFont(face, 17) { Subpixel = true, Edging = SKFontEdging.Antialias };
        using var ink = new SKPaint { Color = new SKColor(0x1d, 0x3f, 0x5a), IsAntialias = true };
        for (int i = 0; i < species.Count; i++)
        {
            float x = i % Columns * CellWidth, y = i / Columns * CellHeight;
            using var picture = SKBitmap.Decode(Path.Combine(root, "thumbnails", species[i].FileName + ".png"));
            // A picture that can't be decoded leaves its cell blank, without a name, and the
            // others keep their places.
            if (picture == null) continue;
            using var image = SKImage.FromBitmap(picture);
            // Scales by the height Bounds reports, not the whole picture, to fill 166 pixels: 400
            // of 512 gives a size of 212, and 280 is the limit.
            float size = Math.Min(280, (CellHeight - 46f) * picture.Height / Thumbnails.Bounds(picture).Height);
            float left = x + (CellWidth - size) / 2, top = y + (CellHeight - 30 - size) / 2;
            canvas.DrawImage(image, SKRect.Create(left, top, size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.DrawText($"{species[i].Id}  {species[i].Label}", x + CellWidth / 2f, y + CellHeight - 12, SKTextAlign.Center, font, ink);
        }
        File.WriteAllBytes(Path.Combine(root, "contact-sheet.png"), PngFile.Encode(sheet));
    }
}
