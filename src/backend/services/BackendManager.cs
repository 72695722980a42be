/*
 * Bundles the five service interfaces so that a caller can be handed one object; the record only
 * holds the instances given to its constructor and neither creates nor checks them.
 */
namespace Kestro.Backend.Services;

/// <summary>The backend's services in one hand.</summary>
public interface IBackend
{
    IPlayerService PlayerService { get; }
    ITutorialService TutorialService { get; }
    ILiveOpsContentService ContentService { get; }
    IBaseCloudDataService BaseCloudDataService { get; }
    IGameWorldService GameWorldService { get; }
}

public sealed record BackendManager(
    IPlayerService PlayerService, ITutorialService TutorialService, ILiveOpsContentService ContentService, IBaseCloudDataService BaseCloudDataService,
    IGameWorldService GameWorldService) : IBackend;
