using Autofac;
using Autofac.Core;
using Autofac.Core.Lifetime;
using Kestro.Engine;
using Kestro.Runtime.App;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.App;

public class CompositionTests : GameTest
{
    [Fact]
    public void Everything_that_is_bound_can_be_made()
    {
        using var game = new KestroGame(Game, new AppSettings { IsScripted = true });
        var failures = new List<string>();
        int made = 0;
        Game.App.Run(async () =>
        {
            var services = await game.Start();
            var scopes = new Dictionary<object, ILifetimeScope>();
            foreach (var binding in services.ComponentRegistry.Registrations.ToArray())
            {
                var scope = binding.Lifetime is MatchingScopeLifetime scene ? Scope(scene.TagsToMatch.First()) : services;
                foreach (var service in binding.Services)
                {
                    try
                    {
                        scope.ResolveService(service);
                        made++;
                    }
                    catch (DependencyResolutionException failure)
                    {
                        failures.Add($"{service.Description}: {failure.GetBaseException().Message}");
                    }
                }
            }

            ILifetimeScope Scope(object tag) => scopes.TryGetValue(tag, out var scope) ? scope : scopes[tag] = services.BeginLifetimeScope(tag);
        });
        Step(3);
        Assert.True(failures.Count == 0, string.Join('\n', failures));
        Assert.True(made > 50, $"Only {made} were made: {string.Join('\n', Logged)}");
    }
}
