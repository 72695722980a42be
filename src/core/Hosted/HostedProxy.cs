using System.Reflection;

namespace Kestro.Core;

/// <summary>Sends one request and answers its result; what a client of the backend is built on.</summary>
public interface IRequestSender
{
    /// <param name="service">As on the wire, with its prefix: "hosted_Inventory", "micro_PlayerMicroService".</param>
    /// <param name="route">The route's name.</param>
    /// <param name="arguments">In the order in which they are to be written.</param>
    Task<T> Send<T>(string service, string route, IReadOnlyList<KeyValuePair<string, object?>> arguments);
}

/// <summary>
/// Makes a client out of an interface of <c>HostedServices.cs</c>: every method sends the request of its name.
/// An operation without a result is sent as one with a result that is not read.
/// </summary>
public class HostedProxy : DispatchProxy
{
    static readonly MethodInfo Sending = typeof(IRequestSender).GetMethod(nameof(IRequestSender.Send))!;

    IRequestSender _sender = null!;
    string _service = "";

    public static T Make<T>(IRequestSender sender) where T : class
    {
        T client = Create<T, HostedProxy>();
        var proxy = (HostedProxy)(object)client;
        proxy._sender = sender;
        proxy._service = ServiceName(typeof(T));
        return client;
    }

    /// <summary>The name on the wire: "hosted_Inventory" for <see cref="IHostedInventory"/>.</summary>
    public static string ServiceName(Type service) => BackendWire.Hosted + service.Name["IHosted".Length..];

    protected override object? Invoke(MethodInfo? method, object?[]? values)
    {
        var arguments = method!.GetParameters().Select((p, i) => KeyValuePair.Create(p.Name!, values![i])).ToList();
        Type result = method.ReturnType.IsGenericType ? method.ReturnType.GetGenericArguments()[0] : typeof(object);
        return Sending.MakeGenericMethod(result).Invoke(_sender, BindingFlags.DoNotWrapExceptions, null, [_service, method.Name, arguments], null);
    }
}
