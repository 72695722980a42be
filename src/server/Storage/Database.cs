using System.Data.Common;
using System.Globalization;

namespace Kestro.Server.Storage;

/// <summary>One of several questions that are asked together, and who reads each row of its answer.</summary>
readonly record struct Question(FormattableString Sql, Action<DbDataReader> Read);

/// <summary>
/// A connection to the database, for one thread at a time. Each engine has its own; the statements are the same, in words that all of them know.
/// SQL comes as an interpolated text whose holes become parameters, so that no value can ever be read as SQL.
/// </summary>
abstract class Database(DbConnection connection) : IDisposable
{
    readonly Dictionary<string, DbCommand> commands = [];

    /// <summary>How many statements have changed something.</summary>
    public int Writes { get; protected set; }

    /// <summary>Somebody's account was deleted, and mustn't come back out of a copy.</summary>
    public bool HasForgotten { get; set; }

    /// <summary>How many of the migrations it has had.</summary>
    public abstract long Version { get; set; }

    /// <summary>A migration in this engine's words.</summary>
    public virtual FormattableString Translate(FormattableString migration) => migration;

    /// <summary>Until the transaction ends, no other process does anything for a player.</summary>
    public virtual void KeepOthersOut() { }

    /// <summary>The same rows, which nobody else can hold until the transaction ends.</summary>
    public virtual FormattableString Hold(FormattableString rows) => rows;

    /// <summary>Asks several questions at once: an engine elsewhere is asked only once for it. The rows come in the order of the questions.</summary>
    public virtual void Ask(params ReadOnlySpan<Question> questions)
    {
        foreach (var question in questions)
        {
            using var reader = Command(question.Sql).ExecuteReader();
            while (reader.Read()) question.Read(reader);
        }
    }

    /// <summary>Changes something of which nobody needs to hear more. An engine elsewhere gets such changes together, before anything else is asked.</summary>
    /// <param name="isSure">a change that finds no row any more was overtaken, and the request with it</param>
    public virtual void Later(FormattableString sql, bool isSure = false)
    {
        if (Run(sql) == 0 && isSure) throw new OvertakenException();
    }

    /// <summary>Runs a statement and answers how many rows it changed.</summary>
    public int Run(FormattableString sql)
    {
        int rows = Command(sql).ExecuteNonQuery();
        if (rows > 0) Writes++;
        return rows;
    }

    /// <summary>All rows, read to the end before anything else happens.</summary>
    public List<T> Query<T>(FormattableString sql, Func<DbDataReader, T> read)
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

    /// <summary>Writes something to find out whether there is room to go on. Nothing of it stays.</summary>
    public void RequireRoom()
    {
        int writes = Writes;
        Begin();
        try
        {
            Run($"create table room (for_writing text)");
            Run($"insert into room values ({new string('x', 10_000)})");
            Ask([new($"select for_writing from room", _ => { })]);
            Run($"drop table room");
            Commit();
            Writes = writes; // nobody needs a copy of that
        }
        catch
        {
            Rollback();
            throw;
        }
    }

    public abstract void Begin();

    public abstract void Commit();

    /// <summary>Undoes what the running transaction has done. Some failures have ended it already.</summary>
    public abstract void Rollback();

    public virtual void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        connection.Dispose();
    }

    /// <summary>The statement with its values, prepared.</summary>
    protected virtual DbCommand Command(FormattableString sql)
    {
        bool isKnown = commands.TryGetValue(sql.Format, out var command);
        if (!isKnown)
        {
            command = connection.CreateCommand();
            command.CommandText = Text(sql);
            for (int i = 0; i < sql.ArgumentCount; i++)
            {
                var parameter = command.CreateParameter();
                parameter.ParameterName = $"@{i}";
                command.Parameters.Add(parameter);
            }
            commands.Add(sql.Format, command);
        }
        for (int i = 0; i < sql.ArgumentCount; i++) command!.Parameters[i].Value = sql.GetArgument(i) ?? DBNull.Value;
        if (!isKnown) command!.Prepare();
        return command!;
    }

    /// <summary>With a name for each value: @0, @1 ...</summary>
    static string Text(FormattableString sql) => string.Format(CultureInfo.InvariantCulture, sql.Format, [.. Enumerable.Range(0, sql.ArgumentCount).Select(i => $"@{i}")]);
}
