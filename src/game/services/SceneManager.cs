using Autofac;
using Autofac.Builder;
using Kestro.Engine;

namespace Kestro.Runtime.Services;

public interface ISceneManager
{
    /// <summary>Opens a scene beside the others, with the services that live as long as it. It is shown when it is complete.</summary>
    Task<Scene> LoadScene(SceneName name);

    /// <summary>Closes a scene and everything that lives with it. One that isn't open is only logged.</summary>
    void UnloadScene(SceneName name);
}

/// <summary>
/// Opens scenes together with what belongs to them. A subsystem binds its scene with <see cref="SceneBindings.RegisterScene"/> and what lives with it
/// with <see cref="SceneBindings.InstancePerScene"/>: such a service can ask for the scene, for its neighbours there and for everything that lasts.
/// </summary>
public sealed class SceneManager(GameLoop game, ILifetimeScope services) : ISceneManager
{
    readonly List<(SceneName Name, Scene Scene, ILifetimeScope Services)> open = [];

    public async Task<Scene> LoadScene(SceneName name)
    {
        game.Log.Info($"[SceneManager] {name} loaded");
        var its = services.BeginLifetimeScope(name);
        try
        {
            var scene = its.ResolveKeyed<Scene>(name);
            await game.Scenes.Open(scene);
            open.Add((name, scene, its));
            return scene;
        }
        catch
        {
            its.Dispose();
            throw;
        }
    }

    public void UnloadScene(SceneName name)
    {
        int place = open.FindIndex(scene => scene.Name == name);
        if (place < 0)
        {
            game.Log.Info($"Scene {name} is not loaded.");
            return;
        }
        game.Log.Info($"[SceneManager] {name} unloaded");
        var (_, scene, its) = open[place];
        open.RemoveAt(place);
        its.Dispose();
        game.Scenes.Close(scene);
    }
}

public static class SceneBindings
{
    /// <summary>Binds the scene that a name stands for, by its class too.</summary>
    public static void RegisterScene<T>(this ContainerBuilder builder, SceneName name) where T : Scene =>
        builder.RegisterType<T>().AsSelf().Keyed<Scene>(name).InstancePerScene(name).ExternallyOwned();

    /// <summary>One for each time that the scene is opened; it is disposed of when the scene closes.</summary>
    public static IRegistrationBuilder<TLimit, TActivator, TStyle> InstancePerScene<TLimit, TActivator, TStyle>(
        this IRegistrationBuilder<TLimit, TActivator, TStyle> binding, SceneName name) => binding.InstancePerMatchingLifetimeScope(name);
}
