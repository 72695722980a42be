using Kestro.Core;

namespace Kestro.Backend.Protocol;

/// <summary>Sends one request, which stays the same however often it is sent.</summary>
/// <param name="requestId">null: a new one, or that of the same request if it had no answer</param>
sealed class SingleRequest(LiveOpsContext context, Receipts receipts, string? requestId, RewardDto? gift) : IRequestSender
{
    Receipt? receipt;
    bool isOld, mayHaveChanged;

    public async Task<T> Send<T>(string service, string route, IReadOnlyList<KeyValuePair<string, object?>> arguments)
    {
        string body = BackendWire.Body(arguments);
        if (requestId == null) receipt ??= receipts.Begin(context.PlayerId, service, route, body, gift, out isOld);
        string id = receipt?.RequestId ?? (requestId ??= RequestSender.NewRequestId());
        try
        {
            mayHaveChanged = !BackendWire.IsLook(route);
            string answer = await context.Ask(service, route, body, id);
            var read = RequestSender.Read<T>(answer);
            bool isRefused = receipt != null && receipts.Answer(receipt, answer);
            if (isOld || isRefused) context.Doubt(); // it tells of the player as he was then, or he was offered what he can't have
            return read;
        }
        catch (BackendException refusal) when (!refusal.CanSucceedLater())
        {
            // Nothing was done.
            mayHaveChanged = false;
            if (receipt != null)
            {
                receipts.Forget(receipt);
                context.Doubt();
            }
            receipt = null;
            throw;
        }
    }

    /// <summary>It has failed, and isn't sent again.</summary>
    public void Leave()
    {
        if (receipt != null) receipts.Leave(receipt);
        if (mayHaveChanged) context.Doubt();
    }
}
