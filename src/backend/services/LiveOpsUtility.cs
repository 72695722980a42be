using Kestro.Backend.Protocol;
using Kestro.Core;

namespace Kestro.Backend.Services;

/// <summary>
/// The request runner: whatever the game asks of the backend passes here, so that a bad line is handled in one place.
/// A request that fails is sent again; when that doesn't help, the player decides in a dialog.
/// </summary>
public sealed class LiveOpsUtility(LiveOpsContext context, IBackendHost host)
{
    const int ResendsWithoutDialog = 2;

    /// <summary>Waits until the player is signed in. Fails when that fails.</summary>
    public async Task<LiveOpsContext> GetLiveOpsContextReady()
    {
        await context.Start();
        return context;
    }

    /// <summary>
    /// Answers what the first successful attempt answers. If the player gives up, or nothing can be gained by another attempt,
    /// it fails with the last attempt's failure; the player has then seen it (<see cref="ShownFailures.WasShown"/>).
    /// </summary>
    /// <param name="backendRequest">Called for each attempt, with the player signed in. If it changes something, use <see cref="SendOnce"/>.</param>
    /// <param name="errorUtility">Null for work in the background: it fails without a dialog.</param>
    public async Task<T> SendBackendRequestRecursive<T>(Func<Task<T>> backendRequest, IErrorUtility? errorUtility)
    {
        int autoRetryCount = errorUtility?.AutoRetryCount ?? ResendsWithoutDialog;
        while (true)
        {
            try
            {
                await context.Start();
                return await backendRequest();
            }
            catch (Exception failure) when (!IsEndOfGame(failure))
            {
                host.LogError("A request to the backend failed", failure);
                if (autoRetryCount-- > 0) continue;
                if (errorUtility == null) throw;
                bool again = await ShowFailure(errorUtility, failure);
                if (!again) throw;
            }
        }
    }

    public Task SendBackendRequestRecursive(Func<Task> backendRequest, IErrorUtility? errorUtility) => SendBackendRequestRecursive(async () =>
    {
        await backendRequest();
        return true;
    }, errorUtility);

    /// <summary>The same for a single request that may change something: all attempts count as one, so that its effect happens once.</summary>
    /// <param name="requestId">Given: one request with all others of this id, also with those of an earlier run of the game.</param>
    /// <param name="gift">What it gives, if the answer doesn't say.</param>
    public async Task<T> SendOnce<T>(Func<IRequestSender, Task<T>> request, IErrorUtility? errorUtility, string? requestId = null, RewardDto? gift = null)
    {
        SingleRequest? sender = null;
        try
        {
            return await SendBackendRequestRecursive(() => request(sender ??= context.Once(requestId, gift)), errorUtility);
        }
        catch
        {
            sender?.Leave();
            throw;
        }
    }

    /// <summary>
    /// Shows a refusal. Answers whether to send the request again, which only helps a server that is busy. Somebody whom the server doesn't know any more has to
    /// sign in again, and somebody who has spent his money on another computer is short of it: they are told just that.
    /// </summary>
    public static async Task<bool> ShowErrorException(IErrorUtility errorUtility, BackendException refusal)
    {
        if (refusal.Status is ResponseStatusType.Service_Unavailable or ResponseStatusType.Client_Timeout or ResponseStatusType.Request_Timeout)
            return await errorUtility.ShowError(ResponseStatusType.Generic_NoConnection);
        await errorUtility.ShowError(
            refusal.Status is ResponseStatusType.Unauthorized or ResponseStatusType.No_Currency ? refusal.Status : ResponseStatusType.Internal_Server_Error);
        return false;
    }

    async Task<bool> ShowFailure(IErrorUtility errorUtility, Exception failure)
    {
        failure.SetShown();
        return failure switch
        {
            BackendException refusal => await ShowErrorException(errorUtility, refusal),
            HttpRequestException or TaskCanceledException => await errorUtility.ShowError(ResponseStatusType.Generic_NoConnection),
            _ when !host.HasNetwork => await errorUtility.ShowError(ResponseStatusType.Generic_NoConnection),
            _ => await errorUtility.ShowError(ResponseStatusUtility.GetResponseStatusType(failure.HResult)),
        };
    }

    /// <summary>A cancelled wait means that the game closes, unless the HTTP client has lost its patience.</summary>
    static bool IsEndOfGame(Exception failure) => failure is OperationCanceledException { InnerException: not TimeoutException };
}
