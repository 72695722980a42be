using System.Globalization;
using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestro.Server.Storage;

/// <summary>
/// The one connection to the server's database. It is used by one thread at a time.
/// SQL comes as an interpolated text whose holes become parameters, so that no value can ever be read as SQL.
/// </summary>
sealed class Database : IDisposable
{
    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];

    public Database(string path)
    {
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 5 }.ToString());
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
            using var connection = new SqliteConnection($"Data Source=\"{new Uri(path).AbsoluteUri}?immutable=1\";Pooling=False;Mode=ReadOnly");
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

    /// <summary>Finds out whether there is room to go on.</summary>
    public void RequireWritable()
    {
        Begin();
        Run($"create table room (for_writing text) strict");
        Run($"drop table room");
        Commit();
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

    /// <summary>Somebody's account was deleted, and mustn't come back out of a copy.</summary>
    public bool HasForgotten { get; set; }

    /// <summary>How many rows have ever been written over this connection.</summary>
    public int Writes => raw.sqlite3_total_changes(connection.Handle);

    /// <summary>Runs a statement and answers how many rows it changed.</summary>
    public int Run(FormattableString sql) => Command(sql).ExecuteNonQuery();

    /// <summary>All rows, read to the end before anything else happens.</summary>
    public List<T> Query<T>(FormattableString sql, Func<SqliteDataReader, T> read)
    {
        using var reader = Command(sql).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add(read(reader));
        return rows;
    }

    /// <summary>The first column of the first row; the type's default value when there is no row.</summary>
    public T? Value<T>(FormattableString sql)
    {
        using var reader = Command(sql).ExecuteReader();
        return reader.Read() && !reader.IsDBNull(0) ? reader.GetFieldValue<T>(0) : default;
    }

    /// <summary>Does all of the work or nothing, inside the running transaction.</summary>
    public void Together(Action work)
    {
        Run($"savepoint part");
        try
        {
            work();
        }
        catch
        {
            Run($"rollback to part");
            throw;
        }
        finally
        {
            Run($"release part");
        }
    }

    public void Begin() => Run($"begin");

    public void Commit() => Run($"commit");

    /// <summary>Undoes what the running transaction has done. Some failures have ended it already.</summary>
    public void Rollback()
    {
        if (raw.sqlite3_get_autocommit(connection.Handle) == 0) Run($"rollback");
    }

    public void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        connection.Dispose();
    }

    SqliteCommand Command(FormattableString sql)
    {
        if (!commands.TryGetValue(sql.Format, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = string.Format(CultureInfo.InvariantCulture, sql.Format, [.. Enumerable.Range(0, sql.ArgumentCount).Select(i => $"@{i}")]);
            for (int i = 0; i < sql.ArgumentCount; i++) command.Parameters.Add(new SqliteParameter { ParameterName = $"@{i}" });
            commands.Add(sql.Format, command);
        }
        for (int i = 0; i < sql.ArgumentCount; i++) command.Parameters[i].Value = sql.GetArgument(i) ?? DBNull.Value;
        return command;
    }
}
