using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Backend.Services;

/// <summary>The game's door to the content catalogue.</summary>
public interface ILiveOpsContentService
{
    /// <summary>What has been read so far, for rules that can't wait.</summary>
    ICatalogue Known { get; }

    /// <summary>Reads many records at once. Ids that the catalogue lacks are passed over.</summary>
    Task Read(IEnumerable<string> ids);

    Task<T> GetContent<T>(string id) where T : Content;

    /// <summary>Fails at its first attempt, to try out how requests are sent again.</summary>
    Task<T> GetContentTestErrror<T>(string id) where T : Content;

    /// <summary>An item; null if the id is that of something else, or of nothing.</summary>
    Task<ItemContent?> GetContent(string contentId);

    /// <summary>Every record of some content types, such as "items.Rod".</summary>
    Task<List<Content>> FilterContent(params IEnumerable<string> contentsToFilter);
    Task<List<Content>> GetAllGear();
    Task<List<CosmeticContent>> GetAllCosmetics();

    /// <summary>One of the ways in which fish of a family fight.</summary>
    Task<FishActionProfilesContent> GetFishActionProfile(FishFamilyType fishId, int profileIndex);

    /// <summary>The actions of a profile, in its order.</summary>
    Task<FishActionsContent[]> GetFishActions(FishActionProfilesContent profile);
}

/// <summary>Reads the catalogue through the request runner.</summary>
public sealed class LiveOpsContentService(LiveOpsUtility liveOps, ContentUtility contents, IErrorUtility errorUtility) : ILiveOpsContentService
{
    public ICatalogue Known => contents.Known;

    public Task Read(IEnumerable<string> ids) => liveOps.SendBackendRequestRecursive(() => contents.Read(ids), errorUtility);

    public Task<T> GetContent<T>(string id) where T : Content => Read(() => contents.GetContent<T>(id));

    public Task<T> GetContentTestErrror<T>(string id) where T : Content => Read(() => contents.GetContentTestErrror<T>(id));

    public Task<ItemContent?> GetContent(string contentId) => Read(() => contents.GetContent(contentId));

    public Task<List<Content>> FilterContent(params IEnumerable<string> contentsToFilter) => Read(() => contents.FilterContent(contentsToFilter));

    public Task<List<Content>> GetAllGear() => FilterContent("items.Lure", "items.Line", "items.Reel", "items.Rod");

    public async Task<List<CosmeticContent>> GetAllCosmetics() =>
        [.. (await FilterContent("items.BodyType", "items.CostumeSkin", "items.RaceSkin")).Cast<CosmeticContent>()];

    public async Task<FishActionProfilesContent> GetFishActionProfile(FishFamilyType fishId, int profileIndex)
    {
        var family = await GetContent<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)fishId}"));
        return await GetContent<FishActionProfilesContent>(ContentIdFinder.FishActionProfile(family.ActionProfiles[profileIndex].Id));
    }

    public async Task<FishActionsContent[]> GetFishActions(FishActionProfilesContent profile)
    {
        var actions = new List<FishActionsContent>();
        foreach (var action in profile.Actions) actions.Add(await GetContent<FishActionsContent>(ContentIdFinder.FishAction(action.Id)));
        return [.. actions];
    }

    Task<T> Read<T>(Func<Task<T>> read) => liveOps.SendBackendRequestRecursive(read, errorUtility);
}
