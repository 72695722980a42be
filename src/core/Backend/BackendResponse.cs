namespace Kestro.Core;

/// <summary>The envelope around a result: either the result, or why there is none.</summary>
public sealed class BackendResponse<T>
{
    public T? Result;
    public ResponseStatusType StatusCode = ResponseStatusType.Success;
    public string? ExceptionMsg;

    public BackendResponse() { }

    public BackendResponse(T? result, ResponseStatusType statusCode) => (Result, StatusCode) = (result, statusCode);

    public BackendResponse(string exceptionMsg, ResponseStatusType statusCode) => (ExceptionMsg, StatusCode) = (exceptionMsg, statusCode);

    public BackendResponse(Exception failure, ResponseStatusType statusCode) : this(failure.Message, statusCode) { }

    public static implicit operator BackendResponse<T>(T result) => new() { Result = result };

    public bool IsCompletedSuccessfully() => StatusCode == ResponseStatusType.Success;

    /// <summary>Throws the refusal's text. Who needs the status reads it first.</summary>
    public void Throw() => throw new Exception(ExceptionMsg);
}
