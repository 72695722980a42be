/*
 * Supplies what FishData.LoadFishData needs to give a fish its strength and temperament, and the
 * zones around the lure. That method asks in a fixed order: the stamina multiplier, then the
 * profile at a drawn index, then the actions of that profile. One loader awaits the content
 * service; the other looks everything up in a catalogue and returns finished tasks. Both turn
 * rarity into a multiplier through the same extension method.
 */
using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Gameplay;

/// <summary>Where a fish's strength, behaviour and place come from.</summary>
public interface IFishDataLoader
{
    float GetStaminaMultiplier(FishRarityType fishRarity);
    /// <summary>
    /// The index is a position in the family's list of profiles, not an id.
    /// </summary>
    Task<FishActionProfilesContent> GetFishActionProfile(FishFamilyType fishFamilyType, int selectedProfileIndex);
    /// <summary>
    /// Keep one action per profile entry, in the same order: the caller zips both lists to pair
    /// each action with its chance, and a shorter result would silently drop entries.
    /// </summary>
    Task<FishActionsContent[]> GetFishActions(FishActionProfilesContent profile);
    /// <summary>The rings around the lure in which fish can begin.</summary>
    Task<ZoneInfoDto[]> GetZones();
}

/// <summary>The game's: the server's documents and catalogue.</summary>
public sealed class FishDataBackendLoader(IGameRemoteData gameRemoteData, ILiveOpsContentService contentService) : IFishDataLoader
{
    public float GetStaminaMultiplier(FishRarityType fishRarity) => gameRemoteData.ReelPhaseConfigsDto.FishStaminaMultipliers.Of(fishRarity);

    public Task<FishActionProfilesContent> GetFishActionProfile(FishFamilyType fishFamilyType, int selectedProfileIndex) =>
        contentService.GetFishActionProfile(fishFamilyType, selectedProfileIndex);

    public Task<FishActionsContent[]> GetFishActions(FishActionProfilesContent profile) => contentService.GetFishActions(profile);

    public async Task<ZoneInfoDto[]> GetZones() => (await contentService.GetContent<ZoneSystemContent>(ContentIdFinder.ZoneSystem())).ZoneInfos;
}

/// <summary>For a match without a server: everything is at hand, so a fish is loaded at once.</summary>
public sealed class FishDataLocalLoader(ICatalogue catalogue, FishStaminaMultipliers multipliers) : IFishDataLoader
{
    public float GetStaminaMultiplier(FishRarityType fishRarity) => multipliers.Of(fishRarity);

    public Task<FishActionProfilesContent> GetFishActionProfile(FishFamilyType fishFamilyType, int selectedProfileIndex)
    {
        var family = catalogue.Get<FishFamilyContent>(ContentIdFinder.FishFamily($"{(int)fishFamilyType}"));
        return Task.FromResult(catalogue.Get<FishActionProfilesContent>(ContentIdFinder.FishActionProfile(family.ActionProfiles[selectedProfileIndex].Id)));
    }

    /// <summary>
    /// The lookups run before the task exists, so an exception from one leaves this call directly.
    /// </summary>
    public Task<FishActionsContent[]> GetFishActions(FishActionProfilesContent profile) =>
        Task.FromResult<FishActionsContent[]>([.. profile.Actions.Select(action => catalogue.Get<FishActionsContent>(ContentIdFinder.FishAction(action.Id)))]);

    public Task<ZoneInfoDto[]> GetZones() => Task.FromResult(catalogue.Get<ZoneSystemContent>(ContentIdFinder.ZoneSystem()).ZoneInfos);
}

static class RarityMultipliers
{
    /// <summary>
    /// Scales the family's maximum stamina: 1.5 on 200 gives 300. A rarity not listed gets 1, which
    /// leaves it unchanged.
    /// </summary>
    public static float Of(this FishStaminaMultipliers multipliers, FishRarityType rarity) => rarity switch
    {
        FishRarityType.Common => multipliers.Common,
        FishRarityType.Rare => multipliers.Rare,
        FishRarityType.Epic => multipliers.Epic,
        FishRarityType.Legendary => multipliers.Legendary,
        _ => 1,
    };
}
