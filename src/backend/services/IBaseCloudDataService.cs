using Kestro.Backend.Adapters;
using Kestro.Core;

namespace Kestro.Backend.Services;

/// <summary>The configuration documents: rules and numbers that designers change without a new version of the game.</summary>
public interface IBaseCloudDataService
{
    Task<LurePhaseConfigsDto> GetLurePhaseConfigs();
    Task<HookPhaseConfigsDto> GetHookPhaseConfigs();
    Task<ReelPhaseConfigsDto> GetReelPhaseConfigs();
    Task<GlobalConfigsDto> GetGlobalConfigs();
    Task<GameStatusConfigDto> GetGameStatusConfigs();
    Task<QuestConfigsDto> GetQuestConfigs();
    Task<ContextualMetaListDto> GetContextualMeta();
    Task<AdsConfigDto> GetAdsConfig();
}

/// <summary>Loads the documents through the request runner. It keeps none of them.</summary>
public sealed class BaseCloudDataService(LiveOpsUtility liveOps, LiveOpsTrialUtility trials, IErrorUtility errorUtility) : IBaseCloudDataService
{
    public Task<LurePhaseConfigsDto> GetLurePhaseConfigs() => GetNeededData<LurePhaseConfigsDto>("LurePhaseConfigs");
    public Task<HookPhaseConfigsDto> GetHookPhaseConfigs() => GetNeededData<HookPhaseConfigsDto>("HookPhaseConfigs");
    public Task<ReelPhaseConfigsDto> GetReelPhaseConfigs() => GetNeededData<ReelPhaseConfigsDto>("ReelPhaseConfigs");
    public Task<GlobalConfigsDto> GetGlobalConfigs() => GetNeededData<GlobalConfigsDto>(ContentIdFinder.GlobalConfigs());
    public async Task<GameStatusConfigDto> GetGameStatusConfigs() => await GetTrialData<GameStatusConfigDto>("GameStatusConfig") ?? new();
    public async Task<QuestConfigsDto> GetQuestConfigs() => await GetTrialData<QuestConfigsDto>(ContentIdFinder.QuestConfigs()) ?? new();
    public async Task<ContextualMetaListDto> GetContextualMeta() => await GetTrialData<ContextualMetaListDto>("ContextualOfferConfig") ?? new();
    public async Task<AdsConfigDto> GetAdsConfig() => await GetTrialData<AdsConfigDto>(ContentIdFinder.AdsConfig()) ?? new();

    /// <summary>Null if the player has no such document.</summary>
    Task<T?> GetTrialData<T>(string trialRef) where T : class =>
        liveOps.SendBackendRequestRecursive(() => trials.LoadTrialData<T>(trialRef), errorUtility);

    /// <summary>For documents without which the game would play with zeros.</summary>
    async Task<T> GetNeededData<T>(string trialRef) where T : class =>
        await GetTrialData<T>(trialRef) ?? throw new InvalidDataException($"The backend has no document \"{trialRef}\".");
}
