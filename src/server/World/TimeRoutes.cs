/*
 * Tells games the server's clock, taken from the call's own time.
 */
using Kestro.Server.Requests;

namespace Kestro.Server.World;

[Microservice("GameWorldMicroService")]
sealed class TimeRoutes(Call call)
{
    /// <summary>UTC, in ticks.</summary>
    public long GetServerTime() => call.Now.Ticks;
}
