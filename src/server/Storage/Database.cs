using System.Data.Common;
using System.Globalization;
using System.Runtime.CompilerServices;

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
    /// <param name="rows">so many rows it has to find: if there are fewer, it was overtaken, and the request with it</param>
    public virtual void Later(FormattableString sql, int rows = 0)
    {
        if (Run(sql) < rows) throw new OvertakenException();
    }

    /// <summary>One statement about several rows, instead of one for each.</summary>
    /// <param name="sql">with a * where the rows' values belong, as in "insert into name values *"</param>
    public static FormattableString ForEach(string sql, IReadOnlyList<object[]> rows)
    {
        int hole = 0;
        string values = string.Join(", ", rows.Select(row => $"({string.Join(", ", row.Select(_ => $"{{{hole++}}}"))})"));
        return FormattableStringFactory.Create(sql.Replace("*", values, StringComparison.Ordinal), [.. rows.SelectMany(row => row)]);
    }

    /// <summary>Runs a statement and answers how many rows it changed.</summary>
    public virtual int Run(FormattableString sql)
    {
        int rows = Command(sql).ExecuteNonQuery();
        if (rows > 0) Writes++;
        return rows;
    }

    /// <summary>All rows, read to the end before anything else happens.</summary>
    public List<T> Query<T>(FormattableString sql, Func<DbDataReader, T> read)
    {
        var rows = new List<T>();
        Ask(new Question(sql, row => rows.Add(read(row))));
        return rows;
    }

    /// <summary>Changes something and answers what comes of it.</summary>
    public List<T> Change<T>(FormattableString sql, Func<DbDataReader, T> read)
    {
        BeforeChange();
        Writes++;
        return Query(sql, read);
    }

    protected virtual void BeforeChange() { }

    /// <summary>The first column of the first row; the type's default value when there is no row.</summary>
    public T? Value<T>(FormattableString sql) => Query(sql, row => row.IsDBNull(0) ? default : row.GetFieldValue<T>(0)).FirstOrDefault();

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

    /// <param name="isLook">Nothing will be changed. An engine elsewhere needs no transaction for that; if something has to be changed all the same, it throws
    /// a <see cref="LookOnlyException"/>.</param>
    public abstract void Begin(bool isLook = false);

    public abstract void Commit();

    /// <summary>Undoes what the running transaction has done. Some failures have ended it already.</summary>
    public abstract void Rollback();

    public virtual void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        connection.Dispose();
    }

    /// <summary>The statement with its values, prepared.</summary>
    DbCommand Command(FormattableString sql)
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
