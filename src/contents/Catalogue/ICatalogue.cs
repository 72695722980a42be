namespace Kestro.LiveOpsContents;

/// <summary>The catalogue as rules see it: everything is there already, nothing waits.</summary>
public interface ICatalogue
{
    /// <summary>The content of that id; null if there is none or it is of another type.</summary>
    T? Find<T>(string contentId) where T : Content;

    /// <summary>Every content of a type, or of the types that derive from it, in authored order.</summary>
    IEnumerable<T> All<T>() where T : Content;
}

public static class CatalogueExtensions
{
    /// <summary>The content of that id. Throws if the catalogue lacks it.</summary>
    public static T Get<T>(this ICatalogue catalogue, string contentId) where T : Content =>
        catalogue.Find<T>(contentId) ?? throw new KeyNotFoundException($"The catalogue has no \"{contentId}\" of the type asked for.");
}

/// <summary>A catalogue in memory. Fill it first, then share it: reading is safe from any thread.</summary>
public sealed class Catalogue : ICatalogue
{
    readonly OrderedDictionary<string, Content> contents = [];

    public Catalogue(params IEnumerable<Content> contents)
    {
        foreach (var content in contents) Add(content);
    }

    /// <summary>Adds a content under its id. Throws if the id is taken or isn't one of that type.</summary>
    public void Add(Content content)
    {
        if (ContentTypes.Of(content.ContentId) != content.GetType())
            throw new ArgumentException($"\"{content.ContentId}\" isn't the id of a {content.GetType().Name}.", nameof(content));
        if (!contents.TryAdd(content.ContentId, content))
            throw new ArgumentException($"The catalogue has \"{content.ContentId}\" already.", nameof(content));
    }

    public T? Find<T>(string contentId) where T : Content => contents.GetValueOrDefault(contentId) as T;

    public IEnumerable<T> All<T>() where T : Content => contents.Values.OfType<T>();
}
