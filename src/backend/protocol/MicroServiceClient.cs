using System.Runtime.CompilerServices;
using Kestro.Core;

namespace Kestro.Backend.Protocol;

/// <summary>One of the game's own services on the server: a method for each route, named like it, with arguments named like the route's.</summary>
public abstract class MicroServiceClient(IRequestSender sender)
{
    public abstract string ServiceName { get; }

    /// <param name="arguments">A member for each argument, in the route's order: <c>new { destinationId, spotIndex }</c>.</param>
    /// <param name="route">Left out: the method's name.</param>
    protected Task<T> Send<T>(object? arguments = null, [CallerMemberName] string route = "") =>
        sender.Send<T>(BackendWire.Microservice + ServiceName, route, Members(arguments));

    /// <summary>The same for the many routes that answer with an envelope, in which a refusal is an answer like any other.</summary>
    protected Task<BackendResponse<T>> Ask<T>(object? arguments = null, [CallerMemberName] string route = "") => Send<BackendResponse<T>>(arguments, route);

    static List<KeyValuePair<string, object?>> Members(object? arguments) => arguments == null ? [] :
    [
        .. from member in arguments.GetType().GetProperties()
           orderby member.MetadataToken // as declared
           select KeyValuePair.Create(member.Name, member.GetValue(arguments)),
    ];
}
