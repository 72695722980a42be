using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Kestro.Server.Storage;

/// <summary>
/// A folder with a server's database. It belongs to one server at a time. Beside the database lie two whole copies of it, the newer one first to take its
/// place if it is damaged, emptied, lost or another program's. What stood there is put aside as it is.
/// </summary>
sealed class DataFolder : IDisposable
{
    const string File = "server.db", Copy = "copy.db", OlderCopy = "copy-before.db";

    static readonly TimeSpan BetweenCopies = TimeSpan.FromMinutes(5);

    readonly string path;
    readonly Action<string> log;
    readonly FileStream owned;
    DateTime copiedAt, renewedAt;
    int copiedWrites = -1;

    public SqliteDatabase Database { get; }

    /// <summary>Where the database that stood here was put because it couldn't be read; null if all was well.</summary>
    public string? SetAside { get; private set; }

    /// <summary>From when the copy is with which the server goes on, UTC; null if it needed none.</summary>
    public DateTime? RestoredFrom { get; private set; }

    public DataFolder(string path, DateTime now, Action<string> log)
    {
        (this.path, this.log) = (path, log);
        owned = Own();
        try
        {
            Database = OpenOrRestore(now);
            KeepCopy(now);
        }
        catch (Exception e)
        {
            Database?.Dispose();
            owned.Dispose();
            if (e is not (SqliteException or IOException or UnauthorizedAccessException)) throw;
            throw new StorageException(IsFull ? StorageTrouble.NoRoom : StorageException.TroubleOf(e), path, e);
        }
    }

    /// <summary>The database has many ways to say so.</summary>
    public bool IsFull
    {
        get
        {
            const int littleRoom = 64 * 1024;
            try
            {
                return new DriveInfo(Path.GetFullPath(path)).AvailableFreeSpace < littleRoom;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return false;
            }
        }
    }

    public void Dispose()
    {
        if (Database.HasForgotten) RenewCopies(copiedAt);
        else KeepCopy(copiedAt);
        Database.Dispose();
        owned.Dispose();
    }

    /// <summary>Makes a copy if the last one is old, by whichever way the clock was turned.</summary>
    public void KeepCopyIfDue(DateTime now)
    {
        if (Database.HasForgotten && IsOld(renewedAt)) RenewCopies(now);
        else if (IsOld(copiedAt)) KeepCopy(now);

        bool IsOld(DateTime made) => (now - made).Duration() >= BetweenCopies;
    }

    /// <summary>
    /// After an account was deleted: no copy may bring it back. The next ones wait for a while, or who deletes one account after another would keep the server
    /// busy with copies alone.
    /// </summary>
    void RenewCopies(DateTime now)
    {
        (Database.HasForgotten, renewedAt) = (false, now);
        foreach (string copy in Copies) TryDelete(copy);
        copiedWrites = -1;
        KeepCopy(now);
    }

    string[] Copies => [Path.Combine(path, Copy), Path.Combine(path, OlderCopy)];

    /// <summary>A copy that can't be made, on a full disk for instance, stops nothing: the one before it stays.</summary>
    void KeepCopy(DateTime now)
    {
        copiedAt = now;
        if (Database.Writes == copiedWrites) return;
        string fresh = Path.Combine(path, Copy + ".new");
        try
        {
            if (Database.Value<long>($"select count(*) from account") == 0) return; // nobody would miss it
            System.IO.File.Delete(fresh);
            Database.Run($"vacuum into {fresh}");
            using (var stream = new FileStream(fresh, FileMode.Open)) stream.Flush(flushToDisk: true);
            if (System.IO.File.Exists(Copies[0])) System.IO.File.Move(Copies[0], Copies[1], overwrite: true);
            System.IO.File.Move(fresh, Copies[0]);
            copiedWrites = Database.Writes;
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            log($"[Server] No copy of the progress could be made: {e.Message}");
            TryDelete(fresh);
        }
    }

    static void TryDelete(string file)
    {
        try
        {
            System.IO.File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The next copy is written over it.
        }
    }

    /// <summary>An open file that nobody else can open. The system closes it even if the process dies.</summary>
    FileStream Own()
    {
        try
        {
            Directory.CreateDirectory(path);
            return new FileStream(Path.Combine(path, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new StorageException(StorageException.TroubleOf(e), path, e);
        }
    }

    SqliteDatabase OpenOrRestore(DateTime now)
    {
        string file = Path.Combine(path, File);
        try
        {
            bool isGone = new FileInfo(file) is not { Exists: true, Length: > 0 };
            if (isGone && (Copies.Any(System.IO.File.Exists) || new FileInfo(file + "-wal") is { Exists: true, Length: > 0 })) throw new DamagedException("It is gone");
            return Open(file, mayBeEmpty: !Copies.Any(System.IO.File.Exists));
        }
        catch (Exception e) when (IsDamage(e, file))
        {
            log($"[Server] The saved progress can't be read: {e.Message}");
            PutAside(now);
        }
        foreach (string copy in Copies.Where(System.IO.File.Exists))
        {
            try
            {
                System.IO.File.Copy(copy, file, overwrite: true);
                var database = Open(file, mayBeEmpty: false);
                RestoredFrom = System.IO.File.GetLastWriteTimeUtc(copy);
                return database;
            }
            catch (Exception e) when (IsDamage(e, file))
            {
                log($"[Server] {copy} can't be read, either: {e.Message}");
                foreach (string part in Parts) System.IO.File.Delete(part);
            }
        }
        return Open(file, mayBeEmpty: true);
    }

    string[] Parts => Directory.GetFiles(path, File + "*");

    void PutAside(DateTime now)
    {
        if (Parts.Length == 0) return;
        string aside = Path.Combine(path, $"unreadable-{now:yyyyMMdd-HHmmss}");
        for (int i = 2; Directory.Exists(aside); i++) aside = Path.Combine(path, $"unreadable-{now:yyyyMMdd-HHmmss}-{i}");
        Directory.CreateDirectory(aside);
        foreach (string part in Parts) System.IO.File.Move(part, Path.Combine(aside, Path.GetFileName(part)));
        SetAside = aside;
    }

    /// <summary>Whether the file itself is at fault, and not the disk or the rights to it: those must never cost a good database its place.</summary>
    static bool IsDamage(Exception failure, string file) => failure is DamagedException || failure is SqliteException error && error.SqliteErrorCode switch
    {
        SQLITE_CORRUPT or SQLITE_NOTADB or SQLITE_ERROR or SQLITE_FORMAT => true,
        SQLITE_IOERR => error.SqliteExtendedErrorCode is SQLITE_IOERR_READ or SQLITE_IOERR_SHORT_READ,
        SQLITE_READONLY => CanWrite(file), // a spoilt head says that only a later program may write
        _ => false,
    };

    static bool CanWrite(string file)
    {
        try
        {
            using (new FileStream(file, FileMode.Open, FileAccess.ReadWrite)) return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    SqliteDatabase Open(string file, bool mayBeEmpty)
    {
        if (SqliteDatabase.IsForeign(file, mayBeEmpty)) throw new DamagedException("It is another program's, or empty");
        var database = new SqliteDatabase(file);
        try
        {
            if (!(database.IsOwn ?? mayBeEmpty)) throw new DamagedException("It isn't what this server has written");
            database.RequireSound();
            Migrations.Run(database, path);
            database.RequireReadable();
            database.RequireRoom();
            return database;
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }
}
