/*
 * Compares the routes of the client's two service classes with the handlers of the server by
 * reflection, so no request is sent. Both sides are gathered into dictionaries by method name, and
 * then each pair is compared by its answer type, its argument types and names, and which arguments
 * may be null.
 */
using System.Reflection;
using Kestro.Backend.Protocol;
using Kestro.Server;
using Xunit;

namespace Kestro.Tests.Backend;

/// <summary>Client and server write each route down on their own, and only the wire connects them: this compares the two.</summary>
public class RouteTests
{
    [Fact]
    public void The_server_takes_what_the_client_sends_and_gives_what_it_reads()
    {
        var handlers = Routes(typeof(EmbeddedServer).Assembly.GetTypes()
            .Where(type => type.GetCustomAttributesData().Any(attribute => attribute.AttributeType.Name == "MicroserviceAttribute")));
        var requests = Routes([typeof(PlayerMicroServiceClient), typeof(GameWorldMicroServiceClient)]);

        // Handlers without a client method are ruled out first, so the lookup in the loop can't
        // miss.
        Assert.Empty(handlers.Keys.Except(requests.Keys));
        foreach (var (route, handler) in handlers)
        {
            var request = requests[route];
            Assert.Equal((route, Answer(request), Arguments(request)), (route, Answer(handler), Arguments(handler)));
            // This holds in one direction only: the server may accept null where the client never
            // sends it, but not the reverse.
            Assert.Empty(MayBeNull(request).Except(MayBeNull(handler)));
        }
        Assert.Empty(requests.Keys.Except(handlers.Keys));
    }

    /// <summary>
    /// Inherited methods and property accessors are left out. A name used twice on one side makes
    /// ToDictionary throw, so a route can't be overloaded or shared by two services.
    /// </summary>
    static Dictionary<string, MethodInfo> Routes(IEnumerable<Type> types) => types
        .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
        .Where(method => !method.IsSpecialName)
        .ToDictionary(method => method.Name);

    static string Arguments(MethodInfo route) => string.Join(", ", route.GetParameters().Select(p => $"{p.ParameterType} {p.Name}"));

    static IEnumerable<string?> MayBeNull(MethodInfo route)
    {
        // A nullable reference has the same runtime type as one that isn't, so comparing parameter
        // types can't see the difference.
        var nullability = new NullabilityInfoContext();
        return route.GetParameters().Where(p => nullability.Create(p).WriteState == NullabilityState.Nullable).Select(p => p.Name);
    }

    /// <summary>An answer that nobody reads counts as none, also inside an envelope.</summary>
    static Type Answer(MethodInfo route)
    {
        var answer = route.ReturnType;
        // Task<bool> becomes bool, while Task and void become object and so match a Task<object>
        // on the other side.
        if (answer.IsGenericType && answer.GetGenericTypeDefinition() == typeof(Task<>)) answer = answer.GetGenericArguments()[0];
        return answer == typeof(Task) || answer == typeof(void) ? typeof(object) : answer;
    }
}
