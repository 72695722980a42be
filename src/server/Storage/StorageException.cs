namespace Kestro.Server.Storage;

/// <summary>The data folder can't be used. The message is for the player and says what to do.</summary>
public sealed class StorageException(string message, Exception? cause = null) : Exception(message, cause);
