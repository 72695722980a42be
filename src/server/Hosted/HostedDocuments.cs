/*
 * Hands out the manifest that the call puts together for its caller.
 */
using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Hosted;

sealed class HostedDocuments(Call call) : IHostedDocuments
{
    public Task<List<DocumentEntry>> GetManifest() => Task.FromResult(call.Manifest());
}
