using Autofac;
using Kestro.Backend.Adapters;
using Kestro.Backend.Protocol;
using Kestro.Backend.Services;

namespace Kestro.Runtime.App;

/// <summary>
/// Binds the road to the backend, one of everything for each running game. It needs an <see cref="HttpClient"/>, <see cref="BackendSettings"/>,
/// an <see cref="Backend.IBackendHost"/>, and the game's event bus, error dialog and reminders.
/// </summary>
public sealed class BackendInstaller : Module
{
    protected override void Load(ContainerBuilder builder) => builder.RegisterTypes(
            typeof(LiveOpsContext), typeof(LiveOpsUtility), typeof(KestroHttpUtility), typeof(LiveOpsTrialUtility), typeof(ContentUtility),
            typeof(InventoryAdapter), typeof(GameRemoteData), typeof(LiveOpsStatsUtility), typeof(LiveOpsContentService), typeof(BaseCloudDataService),
            typeof(PlayerService), typeof(GameWorldService), typeof(StoreService), typeof(TutorialService), typeof(BackendManager))
        .AsSelf().AsImplementedInterfaces().SingleInstance();
}
