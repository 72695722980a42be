using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Gameplay;

/// <summary>Where a fish's strength and behaviour come from.</summary>
public interface IFishDataLoader
{
    float GetStaminaMultiplier(FishRarityType fishRarity);
    Task<FishActionProfilesContent> GetFishActionProfile(FishFamilyType fishFamilyType, int selectedProfileIndex);
    Task<FishActionsContent[]> GetFishActions(FishActionProfilesContent profile);
}

/// <summary>The game's: the server's documents and catalogue.</summary>
public sealed class FishDataBackendLoader(IGameRemoteData gameRemoteData, ILiveOpsContentService contentService) : IFishDataLoader
{
    public float GetStaminaMultiplier(FishRarityType fishRarity) => gameRemoteData.ReelPhaseConfigsDto.FishStaminaMultipliers.Of(fishRarity);

    public Task<FishActionProfilesContent> GetFishActionProfile(FishFamilyType fishFamilyType, int selectedProfileIndex) =>
        contentService.GetFishActionProfile(fishFamilyType, selectedProfileIndex);

    public Task<FishActionsContent[]> GetFishActions(FishActionProfilesContent profile) => contentService.GetFishActions(profile);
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

    public Task<FishActionsContent[]> GetFishActions(FishActionProfilesContent profile) =>
        Task.FromResult<FishActionsContent[]>([.. profile.Actions.Select(action => catalogue.Get<FishActionsContent>(ContentIdFinder.FishAction(action.Id)))]);
}

static class RarityMultipliers
{
    public static float Of(this FishStaminaMultipliers multipliers, FishRarityType rarity) => rarity switch
    {
        FishRarityType.Common => multipliers.Common,
        FishRarityType.Rare => multipliers.Rare,
        FishRarityType.Epic => multipliers.Epic,
        FishRarityType.Legendary => multipliers.Legendary,
        _ => 1,
    };
}
