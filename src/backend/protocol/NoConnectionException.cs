namespace Kestro.Backend.Protocol;

/// <summary>No answer came: the backend can't be reached, or was silent for too long. Whether the request had its effect isn't known.</summary>
public sealed class NoConnectionException(Exception cause) : HttpRequestException($"The backend doesn't answer: {cause.Message}", cause);
