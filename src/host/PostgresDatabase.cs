using System.Data;
using System.Data.Common;
using System.Globalization;
using System.Runtime.CompilerServices;
using Kestro.Server.Storage;
using Npgsql;

namespace Kestro.Host;

/// <summary>A connection to a database that speaks PostgreSQL's protocol.</summary>
sealed class PostgresDatabase(NpgsqlConnection connection) : Database(connection)
{
    /// <summary>What the migrations say in SQLite's words.</summary>
    static readonly (string Theirs, string Ours)[] Words =
    [
        ("integer primary key autoincrement", "bigint generated always as identity primary key"),
        ("integer", "bigint"), ("real", "double precision"), ("blob", "bytea"), (" collate nocase", ""), (" strict, without rowid", ""), (" strict", ""),
    ];

    readonly Dictionary<string, string> texts = [];

    /// <summary>What goes out with the next question, or with the end: each way to the database and back costs more than most statements.</summary>
    readonly List<(FormattableString Sql, Action<DbDataReader>? Read)> waiting = [];

    bool isLook, mustBegin, hasBegun, isChecked = true;
    int writesBefore;

    /// <summary>Whether it can be used again.</summary>
    public bool IsOpen => connection.State == ConnectionState.Open;

    public override long Version
    {
        get
        {
            Run($"create table if not exists migration (step bigint primary key)");
            return Value<long>($"select count(*) from migration");
        }
        set => Run($"insert into migration values ({value})");
    }

    public override FormattableString Translate(FormattableString migration) =>
        FormattableStringFactory.Create(Words.Aggregate(migration.Format, (text, word) => text.Replace(word.Theirs, word.Ours, StringComparison.Ordinal)));

    /// <summary>Requests of one player wait here for each other, also those of other processes.</summary>
    public override FormattableString Hold(FormattableString rows) => FormattableStringFactory.Create(rows.Format + " for no key update", rows.GetArguments());

    public override void Ask(params ReadOnlySpan<Question> questions)
    {
        foreach (var question in questions) waiting.Add((question.Sql, question.Read));
        if (!isChecked) waiting.Add(($"select count(*) from migration", CheckVersion)); // last: by then nobody can change the database under this player's hands
        Send();
        isChecked = true;
    }

    static void CheckVersion(DbDataReader row)
    {
        if (row.GetInt64(0) != Migrations.Latest) throw new OutdatedException();
    }

    /// <summary>Where too few rows are found, it divides by zero: then the end, which comes with it, isn't carried out.</summary>
    public override void Later(FormattableString sql, int rows = 0)
    {
        BeforeChange();
        if (rows == 0) waiting.Add((sql, null));
        else waiting.Add((FormattableStringFactory.Create($"with changed as ({sql.Format} returning 1) select 1 / (count(*) / {rows}) from changed", sql.GetArguments()),
            _ => { }));
        Writes++;
    }

    public override int Run(FormattableString sql)
    {
        BeforeChange();
        waiting.Add((sql, null));
        int rows = Send();
        if (rows > 0) Writes++;
        return rows;
    }

    protected override void BeforeChange()
    {
        if (isLook) throw new LookOnlyException();
    }

    /// <summary>Answers how many rows the last statement has changed.</summary>
    int Send()
    {
        using var batch = connection.CreateBatch();
        if (mustBegin) Add(batch, $"begin");
        (hasBegun, mustBegin) = (hasBegun || mustBegin, false);
        foreach (var (sql, _) in waiting) Add(batch, sql);
        Action<DbDataReader>[] reads = [.. waiting.Select(statement => statement.Read).OfType<Action<DbDataReader>>()];
        waiting.Clear();
        try
        {
            using var reader = batch.ExecuteReader();
            foreach (var read in reads)
            {
                while (reader.Read()) read(reader);
                reader.NextResult();
            }
            while (reader.NextResult()) { }
        }
        catch (PostgresException failure) when (failure.SqlState == PostgresErrorCodes.DivisionByZero)
        {
            throw new OvertakenException();
        }
        return batch.BatchCommands[^1].RecordsAffected;
    }

    /// <summary>Values without names: then nobody needs to look for them in the text each time.</summary>
    void Add(NpgsqlBatch batch, FormattableString sql)
    {
        if (!texts.TryGetValue(sql.Format, out string? text))
            texts[sql.Format] = text = string.Format(CultureInfo.InvariantCulture, sql.Format, [.. Enumerable.Range(1, sql.ArgumentCount).Select(i => $"${i}")]);
        var command = new NpgsqlBatchCommand(text);
        foreach (object? value in sql.GetArguments()) command.Parameters.Add(new() { Value = value ?? DBNull.Value });
        batch.BatchCommands.Add(command);
    }

    /// <summary>Questions that come together need no transaction.</summary>
    public override void Begin(bool isLook = false)
    {
        this.isLook = isLook;
        mustBegin = !isLook;
        hasBegun = false;
        isChecked = false;
        writesBefore = Writes;
    }

    /// <summary>Requests of older servers end first, and later ones find a database that isn't theirs any more.</summary>
    public override void KeepOthersOut() => Run($"do $$ begin if to_regclass('account') is not null then lock table account in exclusive mode; end if; end $$");

    /// <summary>Who has changed nothing needn't wait for the disk.</summary>
    public override void Commit()
    {
        if (Writes == writesBefore) End($"rollback");
        else End($"commit");
    }

    public override void Rollback()
    {
        waiting.Clear();
        if (IsOpen) End($"rollback"); // a connection that is lost has undone everything by itself
    }

    void End(FormattableString how)
    {
        if (hasBegun || waiting.Count > 0)
        {
            waiting.Add((how, null));
            Send();
        }
        (isLook, mustBegin, hasBegun) = (false, false, false);
    }
}
