/*
 * Tells the time of the call, in ticks.
 */
using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Hosted;

sealed class HostedStatus(Call call) : IHostedStatus
{
    public Task<long> GetTime() => Task.FromResult(call.Now.Ticks);
}
