/*
 * Finds the box around what is visible in a picture and draws it, scaled and centred, into a new
 * square bitmap that belongs to the caller.
 */
using SkiaSharp;

namespace Kestro.Engine;

/// <summary>For pictures of single things on a transparent ground.</summary>
public static class Cutout
{
    const int FaintestAlpha = 8;

    /// <summary>A square picture in which the thing is as large as fits, whatever its form.</summary>
    public static SKBitmap Fill(SKImage photo, int size, float margin = 12)
    {
        var box = Bounds(photo);
        // Size 256 and margin 12 leave 232, so a box of 116 by 58 is doubled. The 1 is for a
        // picture with nothing visible, whose box has no width or even a negative one.
        float scale = (size - 2 * margin) / Math.Max(1, Math.Max(box.Width, box.Height));
        var picture = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(size / 2f, size / 2f);
        canvas.Scale(scale);
        canvas.DrawImage(photo, -box.MidX, -box.MidY, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return picture;
    }

    static SKRectI Bounds(SKImage photo)
    {
        using var bitmap = SKBitmap.FromImage(photo);
        var pixels = bitmap.GetPixelSpan();
        int left = bitmap.Width, top = bitmap.Height, right = 0, bottom = 0;
        for (int y = 0; y < bitmap.Height; y++)
            for (int x = 0; x < bitmap.Width; x++)
            {
                // Four bytes a pixel with alpha last, and rows without padding between them.
                if (pixels[(y * bitmap.Width + x) * 4 + 3] <= FaintestAlpha) continue;
                left = Math.Min(left, x);
                top = Math.Min(top, y);
                right = Math.Max(right, x);
                bottom = Math.Max(bottom, y);
            }
        // Right and bottom lie one past the last pixel: a single one at (3, 5) gives a box of 1 by
        // 1.
        return new SKRectI(left, top, right + 1, bottom + 1);
    }
}
