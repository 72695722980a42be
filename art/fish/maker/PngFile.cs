/*
 * Converts between raw RGBA bytes, Skia bitmaps and PNG data. Both Encode methods end in the same
 * lossless encoder; EncodeBelow repeats it on ever coarser colours.
 */
using SkiaSharp;

namespace Kestro.FishMaker;

public static class PngFile
{
    public static byte[] Encode(byte[] rgba, int width, int height)
    {
        using var bitmap = ToBitmap(rgba, width, height);
        return Encode(bitmap);
    }

    public static byte[] Encode(SKBitmap bitmap)
    {
        using var pixels = bitmap.PeekPixels();
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.AllFilters, 9));
        return data!.ToArray();
    }

    /// <summary>Rounds the colours just as much as it takes to stay below a size.</summary>
    public static byte[] EncodeBelow(SKBitmap bitmap, int bytes)
    {
        var exact = bitmap.GetPixelSpan().ToArray();
        // The first round encodes the untouched pixels, later ones those rounded to steps of 2 up
        // to 12. After that the result is returned even if it is still too large. The caller's
        // bitmap keeps the rounded pixels.
        for (int step = 2; ; step++)
        {
            var png = Encode(bitmap);
            if (png.Length <= bytes || step > 12) return png;
            // Starts from the exact values each time, so errors don't add up. With step 7, 100
            // becomes 103 / 7 * 7 = 98.
            var rounded = Array.ConvertAll(exact, value => (byte)Math.Min((value + step / 2) / step * step, 255));
            for (int i = 3; i < exact.Length; i += 4)
                for (int c = i - 3; c < i; c++) rounded[c] = Math.Min(rounded[c], rounded[i]);      // premultiplied
            System.Runtime.InteropServices.Marshal.Copy(rounded, 0, bitmap.GetPixels(), rounded.Length);
        }
    }

    public static SKBitmap ToBitmap(byte[] rgba, int width, int height, SKAlphaType alpha = SKAlphaType.Unpremul)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, alpha));
        System.Runtime.InteropServices.Marshal.Copy(rgba, 0, bitmap.GetPixels(), rgba.Length);
        return bitmap;
    }
}
