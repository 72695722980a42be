using System.Runtime.CompilerServices;
using Kestro.Core;

namespace Kestro.Backend.Services;

/// <summary>What the services share: answers become results or exceptions, and the game hears of what has changed.</summary>
public abstract class BackendService(IEventSystem eventSystem, IBackendHost host)
{
    protected IBackendHost Host => host;
    protected IEventSystem Events => eventSystem;

    /// <summary>The result in an envelope. A refusal is logged with the operation's name and thrown with its status.</summary>
    protected T ResultOf<T>(BackendResponse<T> answer, string operation)
    {
        if (answer.IsCompletedSuccessfully()) return answer.Result!;
        host.LogError($"{operation} error:{answer.ExceptionMsg}");
        throw new BackendException(answer.ExceptionMsg ?? "", answer.StatusCode);
    }

    /// <summary>Tells the game. The backend has done its part by then, so a listener that fails doesn't make the operation fail.</summary>
    protected void Dispatch(EventType type, params object?[] parameters) => Tell(type, () => eventSystem.Dispatch(type, parameters));

    protected void Dispatch(EventType type, IEventDataType record) => Tell(type, () => eventSystem.Dispatch(type, record));

    /// <summary>The badges of new items, if the answer brought them.</summary>
    protected void DispatchNewEntities(NotificationListDto? newEntities)
    {
        if (newEntities != null) Dispatch(EventType.Player_UpdateNewEntities, newEntities);
    }

    /// <summary>For what follows after the backend has done its part: a failure is logged with what it costs the player, and the operation goes on.</summary>
    protected async Task LogFailure(string consequence, Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.LogError(consequence, failure);
        }
    }

    void Tell(EventType type, Action dispatch)
    {
        try
        {
            dispatch();
        }
        catch (Exception failure)
        {
            host.LogError($"A listener of {type} has failed", failure);
        }
    }
}

/// <summary>A service over one of the game's microservices: its routes through the request runner, in the three ways in which they are needed.</summary>
public abstract class MicroService<TClient>(
    Func<IRequestSender, TClient> connect, LiveOpsUtility liveOps, IEventSystem eventSystem, IErrorUtility errorUtility, IBackendHost host)
    : BackendService(eventSystem, host)
{
    protected LiveOpsUtility LiveOps => liveOps;
    protected IErrorUtility ErrorUtility => errorUtility;

    /// <summary>The result in the route's envelope; a refusal is thrown.</summary>
    protected async Task<T> Ask<T>(
        Func<TClient, Task<BackendResponse<T>>> route, string? requestId = null, bool quietly = false, [CallerMemberName] string operation = "") =>
        ResultOf(await Send(route, requestId, quietly), operation);

    /// <summary>The route's answer as it comes.</summary>
    /// <param name="quietly">without a dialog: nobody waits for it, and it fails after the last resend</param>
    protected Task<T> Send<T>(Func<TClient, Task<T>> route, string? requestId = null, bool quietly = false) =>
        liveOps.SendOnce(sender => route(connect(sender)), quietly ? null : errorUtility, requestId);

    protected Task Send(Func<TClient, Task> route) => Send(async client =>
    {
        await route(client);
        return true;
    });

    /// <summary>For one attempt without the request runner: no dialog, and failures are the caller's.</summary>
    protected async Task<TClient> Direct() => connect(await liveOps.GetLiveOpsContextReady());
}
