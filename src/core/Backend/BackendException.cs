namespace Kestro.Core;

/// <summary>A refusal by the rules or the server. Its <see cref="Exception.HResult"/> is the <see cref="ResponseStatusType"/>.</summary>
public class BackendException : Exception
{
    public BackendException() { }

    public BackendException(string message) : base(message) { }

    public BackendException(string message, ResponseStatusType status) : base(message) => HResult = (int)status;

    public BackendException(string message, Exception innerException, ResponseStatusType status) : base(message, innerException) => HResult = (int)status;

    /// <summary>The status it was made with; 500 if it was made without one.</summary>
    public ResponseStatusType Status => ResponseStatusUtility.GetResponseStatusType(HResult);
}

public static class FailedRequests
{
    /// <summary>The server has refused, or no answer came: the player can be told so and go on. Anything else is a fault of the game.</summary>
    public static bool IsFailedRequest(this Exception failure) => failure is BackendException or HttpRequestException;

    /// <summary>The server has failed or was out of reach: the same request can succeed another time.</summary>
    public static bool CanSucceedLater(this BackendException refusal) => refusal.Status.CanSucceedLater();

    public static bool CanSucceedLater(this ResponseStatusType status) => status is ResponseStatusType.Internal_Server_Error
        or ResponseStatusType.Service_Unavailable or ResponseStatusType.Client_Timeout or ResponseStatusType.Request_Timeout or ResponseStatusType.Generic_NoConnection;
}
