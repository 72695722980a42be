using System.Net;
using System.Net.Sockets;

namespace Kestro.Runtime.App;

/// <summary>Nothing was sent: on the way to this server everybody could read the account's key.</summary>
sealed class OpenWayException(Uri server) : Exception($"{server} has to begin with https: it isn't in the home network.")
{
    public string Server => server.GetLeftPart(UriPartial.Authority);
}

/// <summary>
/// Every request to a server elsewhere carries the account's key, and who has it has the account. Without https it is readable on the way, so that way may only
/// lead to this computer, or to another one at home.
/// </summary>
public static class HomeNetwork
{
    /// <summary>What routers call the computers at home.</summary>
    static readonly string[] Endings = [".local", ".lan", ".home.arpa"];

    /// <summary>
    /// The way to a server. It follows no redirection: the next server would get what is meant for this one, without the key that says whose it is. Without
    /// https it takes no proxy, either: one at home would carry the key out into the internet.
    /// </summary>
    public static HttpMessageHandler WayTo(Uri server) => new SocketsHttpHandler
    {
        AllowAutoRedirect = false,
        UseProxy = server.Scheme == Uri.UriSchemeHttps,
        ConnectCallback = server.Scheme == Uri.UriSchemeHttps ? null : (way, end) => Connect(server, way.DnsEndPoint, end),
    };

    static async ValueTask<Stream> Connect(Uri server, DnsEndPoint place, CancellationToken end)
    {
        var addresses = HasNameOf(server) ? Array.FindAll(await Dns.GetHostAddressesAsync(place.Host, end), Has) : [];
        if (addresses.Length == 0) throw new OpenWayException(server);
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(addresses, place.Port, end);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    /// <summary>Other names belong to the internet, whatever address a strange network gives them. The addresses behind the name are looked at, too.</summary>
    public static bool HasNameOf(Uri server) =>
        server.HostNameType is UriHostNameType.IPv4 or UriHostNameType.IPv6 || !server.IdnHost.Contains('.')
        || Array.Exists(Endings, ending => server.IdnHost.EndsWith(ending, StringComparison.OrdinalIgnoreCase));

    public static bool Has(IPAddress address) => address.IsIPv4MappedToIPv6 ? Has(address.MapToIPv4())
        : IPAddress.IsLoopback(address) || address.IsIPv6LinkLocal || address.IsIPv6UniqueLocal || address.Equals(IPAddress.Any) || address.Equals(IPAddress.IPv6Any)
            || address.GetAddressBytes() is [10, _, _, _] or [172, >= 16 and < 32, _, _] or [192, 168, _, _] or [169, 254, _, _];
}
