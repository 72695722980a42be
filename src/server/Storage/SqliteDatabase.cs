using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestro.Server.Storage;

/// <summary>The one connection to the database of a server inside the game.</summary>
sealed class SqliteDatabase : Database
{
    readonly SqliteConnection connection;

    public SqliteDatabase(string path)
        : this(new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 5 }.ToString())) { }

    SqliteDatabase(SqliteConnection connection) : base(connection)
    {
        this.connection = connection;
        try
        {
            connection.Open();
            // A commit is on the disk when it returns. The log needs a single write for that, and no other process may join in.
            Run($"pragma locking_mode = exclusive");
            Run($"pragma journal_mode = wal");
            Run($"pragma synchronous = full");
            Run($"pragma foreign_keys = on");
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    const string OwnTables = "select sum(name in ('account', 'token', 'document', 'item')) = 4 from sqlite_master where type = 'table'";

    /// <summary>Whether a file is another program's database, or one without anything in it. It isn't touched for that, not even by a lock.</summary>
    public static bool IsForeign(string path, bool mayBeEmpty)
    {
        // What isn't in the file yet but in its log can only be read by opening both for good.
        if (new FileInfo(path) is not { Exists: true, Length: > 0 } || File.Exists(path + "-wal")) return false;
        try
        {
            using var connection = new SqliteConnection($"Data Source=\"{new Uri(Path.GetFullPath(path)).AbsoluteUri}?immutable=1\";Pooling=False;Mode=ReadOnly");
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = OwnTables;
            return command.ExecuteScalar() is long answer ? answer == 0 : !mayBeEmpty;
        }
        catch (SqliteException)
        {
            return false; // whoever opens it will hear more
        }
    }

    /// <summary>Whether it has the tables that this server makes; null if it has none at all.</summary>
    public bool? IsOwn => Value<long?>(FormattableStringFactory.Create(OwnTables)) is { } answer ? answer == 1 : null;

    /// <summary>Reads the whole file.</summary>
    public void RequireSound()
    {
        if (Value<string>($"pragma integrity_check(1)") is { } found and not "ok") throw new DamagedException(found);
    }

    /// <summary>The database doesn't know what the texts in it mean: a spoilt one would fail at every start.</summary>
    public void RequireReadable()
    {
        long spoilt = Value<long>(
            $"""
            select (select count(*) from document where not json_valid(body)) + (select count(*) from item where not json_valid(properties))
                + (select count(*) from score where not json_valid(stats))
            """);
        if (spoilt > 0) throw new DamagedException($"{spoilt} texts are spoilt");
    }

    public override long Version
    {
        get => Value<long>($"pragma user_version");
        set => Run(FormattableStringFactory.Create($"pragma user_version = {value}"));
    }

    public override void Begin(bool isLook = false) => Run($"begin");

    public override void Commit() => Run($"commit");

    public override void Rollback()
    {
        if (raw.sqlite3_get_autocommit(connection.Handle) == 0) Run($"rollback");
    }
}
