using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.App;

/// <summary>Leads from the first frame to the shore.</summary>
public sealed class Boot(
    GameLoop game, ISceneManager scenes, IBackend backend, IGameRemoteData numbers, ILocalizationService texts, ISoundController sounds, SessionData session)
{
    public async Task Run()
    {
        await texts.Initialize();
        sounds.Init();
        session.SetUpdatePlayerDataListener();
        await numbers.UpdateGameRemoteData();
        session.UpdatePlayerData(await backend.PlayerService.Login(retryCount: 3) ?? throw new InvalidOperationException("The backend has no player for this account."));
        await session.LoadAllFishes(backend);
        game.Log.Info($"{session.PlayerData.Name} is on the shore, {scenes.SceneCount} scene is open");
    }
}
