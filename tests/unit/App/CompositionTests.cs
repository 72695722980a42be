/*
 * Checks the container of the game: whatever is registered can be resolved, a part begins only
 * once, and views and controllers can be made by their class. Two tests walk through the
 * registrations of the running game, so new ones are covered without a change here. The test of
 * beginnings builds a small container of its own.
 */
using Autofac;
using Autofac.Core;
using Autofac.Core.Lifetime;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Xunit;

namespace Kestro.Tests.App;

public sealed class CompositionTests : AppTest
{
    [Fact]
    public void Everything_that_is_bound_can_be_made()
    {
        Begin();
        Finish(() => Get<FishingTripManager>().ChangeDestination("0", 0)); // a cast needs a place
        var failures = new List<string>();
        int made = 0;
        Finish(() =>
        {
            // One scope for each scene name, so that parts of the same scene are resolved together
            // and share what belongs to it.
            var scenes = new Dictionary<object, ILifetimeScope>();
            foreach (var binding in Services.ComponentRegistry.Registrations.ToArray())
            {
                // What is bound to a named scope can't be resolved from the root; Autofac throws
                // if no scope around it has the tag.
                var scope = binding.Lifetime is MatchingScopeLifetime scene ? Open(scene.TagsToMatch.First()) : Services;
                // nobody asks for these
                foreach (var service in binding.Services.Where(service => service is not TypedService { ServiceType: var type } || type != typeof(IBegins)))
                {
                    try
                    {
                        scope.ResolveService(service);
                        made++;
                    }
                    catch (DependencyResolutionException failure)
                    {
                        // Failures are gathered instead of thrown, so one run names all of them.
                        // The innermost exception tells the part that is really missing.
                        failures.Add($"{service.Description}: {failure.GetBaseException().Message.ReplaceLineEndings(" ")}");
                    }
                }
            }
            return Task.CompletedTask;

            ILifetimeScope Open(object name) => scenes.TryGetValue(name, out var scope) ? scope : scenes[name] = Services.BeginLifetimeScope(name);
        });
        Assert.True(failures.Count == 0, string.Join('\n', failures));
        // Guards against a run that passes only because it found hardly anything to make.
        Assert.True(made > 100, $"only {made}");
    }

    /// <summary>
    /// Counts how often it is begun.
    /// </summary>
    sealed class Ear : IBegins
    {
        public int Begun { get; private set; }

        void IBegins.Begin() => Begun++;
    }

    [Fact]
    public void What_is_bound_under_a_second_name_begins_once()
    {
        var builder = new ContainerBuilder();
        builder.RegisterModule<Beginnings>();
        builder.RegisterType<Ear>().SingleInstance();
        // The second name leads to the same single instance. ExternallyOwned leaves its disposal
        // to the first registration.
        builder.Register<object>(services => services.Resolve<Ear>()).ExternallyOwned();
        using var services = builder.Build();
        services.Resolve<object>();
        services.Resolve<object>();
        Assert.Equal(1, services.Resolve<Ear>().Begun);
    }

    /// <summary>No installer needs to name views and screens: they are made by their class. One that is bound as something else, too, must still be the same one.</summary>
    [Fact]
    public void Every_view_and_every_screen_can_be_made()
    {
        // Taken before the types are made, so the check at the end looks at what the installers
        // have bound.
        var bindings = Services.ComponentRegistry.Registrations.ToArray();
        // Types that live in a scene are left out, because they can't be made from the root.
        var inScenes = bindings.Where(binding => binding.Lifetime is MatchingScopeLifetime).Select(binding => binding.Activator.LimitType).ToHashSet();
        var types = typeof(IView).Assembly.GetTypes().Where(type =>
            (type.IsAssignableTo(typeof(IView)) || type.IsAssignableTo(typeof(BaseViewController))) && !type.IsAbstract && !inScenes.Contains(type));
        Finish(() =>
        {
            var make = Get<Func<Type, IView>>();
            foreach (var type in types) _ = type.IsAssignableTo(typeof(IView)) ? make(type) : Services.Resolve(type);
            return Task.CompletedTask;
        });
        Assert.DoesNotContain(Logged, line => line.Contains("failed"));
        // A controller that is bound only under another service would be made a second time when
        // asked for by its class. So each binding of one must also name the class itself; the
        // names of those that don't are shown.
        Assert.Empty(bindings.Where(binding => binding.Activator.LimitType.IsAssignableTo(typeof(BaseViewController))
            && !binding.Services.Contains(new TypedService(binding.Activator.LimitType))).Select(binding => binding.Activator.LimitType.Name));
    }
}
