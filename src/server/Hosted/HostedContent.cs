/*
 * Lets a client look up the catalogue in two steps: Find turns a query into ids, and GetContents
 * turns ids into serialized contents.
 */
using System.Text.Json;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Requests;

namespace Kestro.Server.Hosted;

sealed class HostedContent(Call call) : IHostedContent
{
    const int Most = 50;

    public Task<List<string>> Find(string query)
    {
        // Only the first colon splits, so "t:a b" matches the types a and b, while an id may
        // itself contain colons.
        Func<string, bool> fits = query.Split(':', 2) switch
        {
            ["t", var types] when types.Split(' ').ToHashSet() is var names => id => names.Contains(ContentTypes.NameOf(id)),
            ["id", var wanted] => id => id == wanted,
            _ => throw new BackendException($"\"{query}\" is no query", ResponseStatusType.Bad_Request),
        };
        return Task.FromResult(call.Catalogue.All<LiveOpsContents.Content>().Select(content => content.ContentId).Where(fits).ToList());
    }

    public Task<List<ContentEntry>> GetContents(List<string> ids)
    {
        if (ids.Count > Most) throw new BackendException($"More than {Most} contents at a time", ResponseStatusType.Bad_Request);
        // Unknown ids are dropped, so the answer can be shorter than the question. The runtime
        // type is passed so that members of derived contents are written too.
        return Task.FromResult(ids.Select(call.Catalogue.Find<LiveOpsContents.Content>).OfType<LiveOpsContents.Content>().Select(content => new ContentEntry
        {
            Id = content.ContentId,
            Body = JsonSerializer.SerializeToElement(content, content.GetType(), WireJson.Options),
        }).ToList());
    }
}
