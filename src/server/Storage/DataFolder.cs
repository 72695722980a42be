using Microsoft.Data.Sqlite;

namespace Kestro.Server.Storage;

/// <summary>A folder with a server's database. It belongs to one server at a time.</summary>
sealed class DataFolder : IDisposable
{
    const string File = "server.db";
    const int Corrupt = 11, NoDatabase = 26;

    readonly FileStream owned;

    public Database Database { get; }

    /// <summary>Where the database that stood here was put because it couldn't be read; null if all was well.</summary>
    public string? SetAside { get; private set; }

    public DataFolder(string path, DateTime now)
    {
        owned = Own(path);
        try
        {
            Database = Open(path, now);
        }
        catch
        {
            owned.Dispose();
            throw;
        }
    }

    public void Dispose()
    {
        Database.Dispose();
        owned.Dispose();
    }

    /// <summary>An open file that nobody else can open. The system closes it even if the process dies.</summary>
    static FileStream Own(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new StorageException($"The game can't keep its progress in \"{path}\": {e.Message}", e);
        }
        string file = Path.Combine(path, "in-use");
        try
        {
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e)
        {
            throw new StorageException($"The game is running already with the progress in \"{path}\". Close it first, or choose another data folder.", e);
        }
        catch (UnauthorizedAccessException e)
        {
            throw new StorageException($"The game isn't allowed to write to \"{path}\".", e);
        }
    }

    Database Open(string path, DateTime now)
    {
        string file = Path.Combine(path, File);
        try
        {
            return Open(file);
        }
        catch (SqliteException e) when (e.SqliteErrorCode is Corrupt or NoDatabase)
        {
            SetAside = Path.Combine(path, $"unreadable-{now:yyyyMMdd-HHmmss}");
            Directory.CreateDirectory(SetAside);
            foreach (string part in Directory.GetFiles(path, File + "*")) System.IO.File.Move(part, Path.Combine(SetAside, Path.GetFileName(part)));
            return Open(file);
        }
    }

    static Database Open(string file)
    {
        var database = new Database(file);
        try
        {
            if (database.Value<string>($"pragma quick_check(1)") is { } found and not "ok") throw new SqliteException(found, Corrupt);
            Migrations.Run(database);
            return database;
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }
}
