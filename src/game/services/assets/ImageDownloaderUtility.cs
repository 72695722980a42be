using Kestro.Engine;
using SkiaSharp;

namespace Kestro.Runtime.Services;

/// <summary>A banner that a server has chosen: shipped with the game, kept from an earlier download, or fetched from the content server.</summary>
public sealed class ImageDownloaderUtility(GameLoop game, IIconMapProxy icons, ContentServer server)
{
    /// <summary>In pixels. A file of some kilobytes can hold a picture that fills the memory.</summary>
    const int LongestSide = 4096;
    const double SecondsOfSilence = 120;

    double asksAgainAt;

    /// <summary>Null if the picture can't be had.</summary>
    /// <param name="folderName">with "{0}" for the picture: "LiveEvent/{0}"</param>
    public async Task<SKImage?> GetDownloadedImage(string imageName, string folderName, string serverFileExt, string clientFileExt)
    {
        if (await icons.GetDownloadedImage(imageName + clientFileExt, folderName) is { } shipped) return shipped;
        if (StoredFile(imageName + serverFileExt, folderName) is not { } file)
        {
            game.Log.Warn($"A picture's name leads out of its folder and is left alone: {imageName}");
            return null;
        }
        if (File.Exists(file) && Fitting(SKImage.FromEncodedData(file)) is { } kept) return kept;
        return server.Url == "" ? null : await Download(folderName.Replace("{0}", Uri.EscapeDataString(imageName + serverFileExt)), file);
    }

    /// <summary>The name comes from a server: whatever it holds, it stays a file's name in its folder.</summary>
    string? StoredFile(string fileName, string folderName)
    {
        if (fileName.AsSpan().ContainsAny("/\\:") || fileName.Contains("..") || fileName.Any(char.IsControl)) return null;
        return Path.Combine(game.Settings.Data, folderName.Replace("{0}", fileName));
    }

    async Task<SKImage?> Download(string relativeName, string file)
    {
        if (game.Clock.RealSeconds < asksAgainAt) return null; // somebody has just waited in vain
        game.Log.Info("Downloading image: " + relativeName);
        try
        {
            byte[] bytes = await server.Http.GetByteArrayAsync(server.Url + relativeName);
            if (Fitting(SKImage.FromEncodedData(bytes)) is not { } image) throw new HttpRequestException("This is no picture for the game.");
            Save(image, file);
            return image;
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException or UriFormatException) // the last one after being sent on to nowhere
        {
            game.Log.Warn($"Failed to download image. Error: {failure.Message}");
            if (failure is OperationCanceledException or HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError or HttpRequestError.NameResolutionError })
                asksAgainAt = game.Clock.RealSeconds + SecondsOfSilence;
            return null;
        }
    }

    /// <summary>Its size stands in its first bytes, and it isn't unpacked before it is drawn.</summary>
    static SKImage? Fitting(SKImage? image) => image is { Width: <= LongestSide, Height: <= LongestSide } ? image : null;

    void Save(SKImage image, string file)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            using var png = image.Encode(SKEncodedImageFormat.Png, 100);
            using (var stream = File.Create(file + ".new")) png.SaveTo(stream);
            File.Move(file + ".new", file, overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            game.Log.Warn($"A picture can't be kept: {failure.Message}");
        }
    }
}
