using Autofac;
using Autofac.Core;
using Autofac.Core.Activators.Reflection;
using Autofac.Core.Registration;
using Autofac.Core.Resolving.Pipeline;

namespace Kestro.Runtime.Services;

/// <summary>Has something to do from the moment it is made, such as listening to events. So its constructor is nothing but the list of what it needs.</summary>
public interface IBegins
{
    /// <summary>Called once by the composition, when the object has all that it needs and before anybody gets it.</summary>
    void Begin();
}

/// <summary>Autofac compiles a way into every constructor while the game waits for its composition. Here other cores are ahead of it.</summary>
public sealed class CompiledConstructors : Module
{
    protected override void AttachToComponentRegistration(IComponentRegistryBuilder registry, IComponentRegistration registration)
    {
        if (registration.Activator is not ReflectionActivator { LimitType: var type }) return;
        Task.Run(() =>
        {
            foreach (var constructor in type.GetConstructors()) _ = new ConstructorBinder(constructor); // Autofac keeps what it has compiled
        });
    }
}

/// <summary>Has everything that is made by the composition begin. What a binding only hands on, under another name, has begun already.</summary>
public sealed class Beginnings : Module
{
    protected override void AttachToComponentRegistration(IComponentRegistryBuilder registry, IComponentRegistration registration)
    {
        if (registration.Activator is not ReflectionActivator) return;
        registration.PipelineBuilding += (_, pipeline) => pipeline.Use(nameof(IBegins), PipelinePhase.Activation, MiddlewareInsertionMode.StartOfPhase, (making, next) =>
        {
            next(making);
            if (making is { NewInstanceActivated: true, Instance: IBegins made }) made.Begin();
        });
    }
}
