/*
 * Scans this assembly once by reflection, in the constructor, and keeps a table from service and
 * method name to what is needed to build the class and call it. Both kinds of service go through
 * Add, which throws on a bad class, so construction fails before Find can be called. Afterwards
 * the table is only read.
 */
using System.Reflection;
using Kestro.Core;

namespace Kestro.Server.Requests;

/// <summary>All routes by service and name: the public methods of microservice classes, and the operations of the hosted services.</summary>
sealed class Routes
{
    readonly Dictionary<(string Service, string Route), Route> routes = [];

    public Routes()
    {
        foreach (var type in typeof(Routes).Assembly.GetTypes().Where(t => t is { IsClass: true, IsAbstract: false }))
        {
            // DeclaredOnly keeps inherited methods such as GetHashCode from becoming routes.
            if (type.GetCustomAttribute<MicroserviceAttribute>() is { } microservice)
                foreach (var method in type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
                    Add(BackendWire.Microservice + microservice.Name, type, method, method);

            foreach (var contract in type.GetInterfaces().Where(i => i.Name.StartsWith("IHosted", StringComparison.Ordinal)))
            {
                // The map's two arrays match by index. An explicit implementation has a longer
                // name of its own, so the interface's method names the route.
                var map = type.GetInterfaceMap(contract);
                for (int i = 0; i < map.InterfaceMethods.Length; i++)
                    Add(HostedProxy.ServiceName(contract), type, map.TargetMethods[i], map.InterfaceMethods[i]);
            }
        }
    }

    public Route? Find(string service, string route) => routes.GetValueOrDefault((service, route));

    void Add(string service, Type type, MethodInfo method, MethodInfo declaration)
    {
        var constructor = type.GetConstructor([typeof(Call)]) ?? throw new InvalidOperationException($"{type.Name} needs a public constructor with a Call.");
        // Parameters aren't part of the key: two public overloads in one microservice collide
        // here.
        if (!routes.TryAdd((service, declaration.Name), new Route(constructor, method, declaration)))
            throw new InvalidOperationException($"{service} has two routes {declaration.Name}.");
    }
}
