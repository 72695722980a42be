using Kestro.Backend.Protocol;
using Kestro.LiveOpsContents;

namespace Kestro.Backend.Adapters;

/// <summary>
/// Reads the backend's content catalogue, each record and each query once: it stays as it is while the backend runs.
/// Failures are the caller's; the content service asks through the request runner.
/// </summary>
public sealed class ContentUtility(LiveOpsContext context)
{
    const int BatchSize = 50;

    readonly Catalogue known = new();
    readonly HashSet<string> read = [];
    readonly Dictionary<string, List<string>> found = [];
    int testCalls;

    /// <summary>What has been read so far, for rules that can't wait.</summary>
    public ICatalogue Known => known;

    public async Task<T> GetContent<T>(string id) where T : Content
    {
        await Read([id]);
        return known.Get<T>(id);
    }

    /// <summary>An item of the catalogue; null if the id is that of something else, or of nothing.</summary>
    public async Task<ItemContent?> GetContent(string contentId)
    {
        await Read([contentId]);
        return known.Find<ItemContent>(contentId);
    }

    /// <summary>Every record of some content types ("items.Rod"), in the catalogue's order.</summary>
    public async Task<List<Content>> FilterContent(params IEnumerable<string> contentsToFilter)
    {
        string query = "t:" + string.Join(' ', contentsToFilter);
        if (!found.TryGetValue(query, out var ids)) found[query] = ids = await context.Content.Find(query);
        await Read(ids);
        return [.. ids.Select(known.Get<Content>)];
    }

    /// <summary>The same for types of items alone.</summary>
    public async Task<List<ItemContent>> FilterItemContent(params IEnumerable<string> itemsToFilter) => [.. (await FilterContent(itemsToFilter)).Cast<ItemContent>()];

    /// <summary>One thing with all that is filed under it, such as a place with its spots: for tools that show a part of the catalogue.</summary>
    public async Task<List<Content>> FilterContentWithId(string contentIdToFilter)
    {
        var ids = await context.Content.Find("id:" + contentIdToFilter);
        await Read(ids);
        return [.. ids.Select(known.Get<Content>)];
    }

    /// <summary>Fails the first time, to try out how requests are sent again.</summary>
    public Task<T> GetContentTestErrror<T>(string id) where T : Content =>
        testCalls++ == 0 ? throw new InvalidOperationException("The first test call fails.") : GetContent<T>(id);

    /// <summary>Reads the records with these ids into <see cref="Known"/>. What the catalogue lacks, or this game is too old for, is passed over.</summary>
    public async Task Read(IEnumerable<string> ids)
    {
        foreach (string[] batch in ids.Distinct().Where(id => !read.Contains(id)).Chunk(BatchSize).ToArray())
        {
            foreach (var entry in await context.Content.GetContents([.. batch]))
                if (!read.Contains(entry.Id) && ContentTypes.Of(entry.Id) != null) known.Add(ContentTypes.Read(entry.Id, entry.Body));
            read.UnionWith(batch);
        }
    }
}
