using System.Data.Common;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestro.Server.Storage;

/// <summary>Why a data folder can't be used.</summary>
public enum StorageTrouble
{
    /// <summary>None of the others.</summary>
    Unusable,
    /// <summary>Another game holds it.</summary>
    InUse,
    NotAllowed,
    ReadOnly,
    NoRoom,
    /// <summary>A newer version of the game has written it.</summary>
    Newer,
}

/// <summary>The data folder can't be used. The game has words for each trouble; the message is for the log.</summary>
public sealed class StorageException(StorageTrouble trouble, string place, Exception? cause = null) : Exception(Describe(trouble, place), cause)
{
    // As the systems number them: Linux and macOS by errno, Windows by HRESULT.
    const int NoSpace = 28, NoQuota = 122, ReadOnlySystem = 30, WouldBlock = 11, WouldBlockOnMac = 35;
    const int SharingViolation = unchecked((int)0x80070020), LockViolation = unchecked((int)0x80070021);
    const int HandleDiskFull = unchecked((int)0x80070027), DiskFull = unchecked((int)0x80070070), WriteProtected = unchecked((int)0x80070013);

    public StorageTrouble Trouble => trouble;

    public string Place => place;

    /// <summary>What a failure of the file system means.</summary>
    public static StorageTrouble TroubleOf(Exception failure) => failure switch
    {
        UnauthorizedAccessException => StorageTrouble.NotAllowed,
        IOException { HResult: NoSpace or NoQuota or DiskFull or HandleDiskFull } => StorageTrouble.NoRoom,
        IOException { HResult: ReadOnlySystem or WriteProtected } => StorageTrouble.ReadOnly,
        IOException { HResult: WouldBlock or WouldBlockOnMac or SharingViolation or LockViolation } => StorageTrouble.InUse,
        SqliteException { SqliteErrorCode: raw.SQLITE_FULL } => StorageTrouble.NoRoom,
        SqliteException { SqliteErrorCode: raw.SQLITE_READONLY or raw.SQLITE_PERM or raw.SQLITE_CANTOPEN } => StorageTrouble.NotAllowed,
        SqliteException { SqliteErrorCode: raw.SQLITE_BUSY or raw.SQLITE_LOCKED } => StorageTrouble.InUse,
        _ => StorageTrouble.Unusable,
    };

    static string Describe(StorageTrouble trouble, string place) => trouble switch
    {
        StorageTrouble.InUse => $"The game is running already with the progress in \"{place}\".",
        StorageTrouble.NotAllowed => $"The game isn't allowed to write to \"{place}\".",
        StorageTrouble.ReadOnly => $"\"{place}\" lies on a disk that can only be read.",
        StorageTrouble.NoRoom => $"There is no room left on the disk with \"{place}\".",
        StorageTrouble.Newer => $"The saved progress in \"{place}\" comes from a newer version of the game.",
        _ => $"The game can't keep its progress in \"{place}\".",
    };
}

/// <summary>The database isn't what this server has written. The message is for the log.</summary>
sealed class DamagedException(string message) : Exception(message);

/// <summary>Another request has changed what this one had read. Nothing of it stays, and it can begin anew.</summary>
sealed class OvertakenException() : DbException("Another request was faster")
{
    public override bool IsTransient => true;
}

/// <summary>A request that was only to look has something to change. Nothing of it stays, and it begins anew as one that changes things.</summary>
sealed class LookOnlyException() : DbException("This request was only to look")
{
    public override bool IsTransient => true;
}

/// <summary>A newer server has changed the database's form. This one must not write in the old one; whoever asks again finds the newer.</summary>
sealed class OutdatedException() : DbException("A newer version of this server has taken over the database: this one can be stopped")
{
    public override bool IsTransient => true;
}
