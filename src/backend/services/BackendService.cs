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
