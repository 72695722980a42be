/*
 * Holds the designers' settings in memory, as an interface for those who read them and a class
 * that fetches them. One load takes the phase, global, quest, contextual and ad settings from the
 * document service and the two gear tables from the content service, then calls the refresh
 * callback. Readers take the properties directly, so they need a completed load first.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Backend.Adapters;

/// <summary>The numbers that designers have set, for everyone who plays by them. They are loaded once, before the game begins.</summary>
public interface IGameRemoteData
{
    /// <summary>Called after each complete load.</summary>
    Action? OnRefreshData { get; set; }

    LurePhaseConfigsDto LurePhaseConfigsDto { get; set; }
    HookPhaseConfigsDto HookPhaseConfigsDto { get; set; }
    ReelPhaseConfigsDto ReelPhaseConfigsDto { get; set; }
    GlobalConfigsDto GlobalConfigsDto { get; set; }
    QuestConfigsDto QuestConfigsDto { get; set; }
    ContextualMetaListDto ContextualConfigsDto { get; set; }
    AdsConfigDto AdsConfig { get; set; }
    GearUpgradeConfigsDto GearUpgradeConfigsDto { get; set; }

    /// <summary>
    /// This and the next three are views into LurePhaseConfigsDto and store nothing themselves.
    /// Setting one changes the current object, and a later load that replaces the object replaces
    /// all four with it.
    /// </summary>
    OrbitSystemConfigDto OrbitSystem { get => LurePhaseConfigsDto.OrbitSystem; set => LurePhaseConfigsDto.OrbitSystem = value; }
    WaveSystemDto WaveSystem { get => LurePhaseConfigsDto.WaveSystem; set => LurePhaseConfigsDto.WaveSystem = value; }
    AttentionSystemDto AttentionSystem { get => LurePhaseConfigsDto.AttentionSystem; set => LurePhaseConfigsDto.AttentionSystem = value; }
    CameraSystemDto CameraSystem { get => LurePhaseConfigsDto.CameraSystem; set => LurePhaseConfigsDto.CameraSystem = value; }

    /// <summary>Loads everything. It fails when something can't be had, and then the game must not begin: it would be played with zeros.</summary>
    Task UpdateGameRemoteData();
}

/// <summary>
/// Each property starts with an object of its own, so reading before the load gives defaults
/// instead of null.
/// </summary>
public sealed class GameRemoteData(IBaseCloudDataService documents, ILiveOpsContentService contents) : IGameRemoteData
{
    public Action? OnRefreshData { get; set; }
    public LurePhaseConfigsDto LurePhaseConfigsDto { get; set; } = new();
    public HookPhaseConfigsDto HookPhaseConfigsDto { get; set; } = new();
    public ReelPhaseConfigsDto ReelPhaseConfigsDto { get; set; } = new();
    public GlobalConfigsDto GlobalConfigsDto { get; set; } = new();
    public QuestConfigsDto QuestConfigsDto { get; set; } = new();
    public ContextualMetaListDto ContextualConfigsDto { get; set; } = new();
    public AdsConfigDto AdsConfig { get; set; } = new();
    /// <summary>
    /// Both tables are empty until the load, so looking up a cost or points before it throws.
    /// </summary>
    public GearUpgradeConfigsDto GearUpgradeConfigsDto { get; set; } = new([], []);

    /// <summary>
    /// The requests run one after another, and each result is visible as soon as it arrives. If one
    /// throws, the properties before it are already new, those after it keep their old values, and
    /// OnRefreshData isn't called.
    /// </summary>
    public async Task UpdateGameRemoteData()
    {
        LurePhaseConfigsDto = await documents.GetLurePhaseConfigs();
        HookPhaseConfigsDto = await documents.GetHookPhaseConfigs();
        ReelPhaseConfigsDto = await documents.GetReelPhaseConfigs();
        GlobalConfigsDto = await documents.GetGlobalConfigs();
        QuestConfigsDto = await documents.GetQuestConfigs();
        ContextualConfigsDto = await documents.GetContextualMeta();
        AdsConfig = await documents.GetAdsConfig();
        var costs = await contents.GetContent<GearUpgradeCostContent>(ContentIdFinder.GearUpgradeCost());
        var points = await contents.GetContent<GearMergePointsContent>(ContentIdFinder.GearMergePoints());
        // Made only once both tables are there, so costs and points change together.
        GearUpgradeConfigsDto = new(costs.UpgradeCost, points.MergePointsGiven);
        // Comes last, so that a listener finds every property already replaced.
        OnRefreshData?.Invoke();
    }
}
