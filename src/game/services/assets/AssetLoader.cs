using Kestro.Engine;
using SkiaSharp;

namespace Kestro.Runtime.Services;

/// <summary>Loads art by its address. Every consumer has one of its own, which remembers what it has loaded.</summary>
public interface IAssetLoader
{
    /// <summary>The addresses loaded so far, each once.</summary>
    IReadOnlyList<string> PathsLoaded { get; }

    /// <summary>A picture or a model; null if there is none. The placeholder comes where it is shown, because some callers look elsewhere first.</summary>
    Task<T?> LoadAsset<T>(string assetPath) where T : class;

    bool IsAssetLoaded(string assetPath);
}

public sealed class AssetLoader(GameLoop game, AssetIndex index) : IAssetLoader
{
    readonly List<string> loaded = [];

    public IReadOnlyList<string> PathsLoaded => loaded;
    public bool IsAssetLoaded(string assetPath) => loaded.Contains(assetPath);

    public Task<T?> LoadAsset<T>(string assetPath) where T : class
    {
        if (index.Find(assetPath) is not { } art) return Task.FromResult<T?>(null);
        if (!loaded.Contains(assetPath)) loaded.Add(assetPath);
        object? asset = typeof(T) == typeof(SKImage) ? game.Art.Picture(art) : typeof(T) == typeof(Model) ? game.Art.Model(art)
            : throw new NotSupportedException($"There are no addresses for a {typeof(T).Name}.");
        return Task.FromResult((T?)asset);
    }
}
