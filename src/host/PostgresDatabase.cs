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
    readonly List<(FormattableString Sql, bool IsSure)> later = [];
    NpgsqlTransaction? transaction;
    bool isChecked;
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
        SendChanges();
        using var batch = connection.CreateBatch();
        foreach (var question in questions) Add(batch, question.Sql);
        if (!isChecked) Add(batch, $"select count(*) from migration"); // last: by then nobody can change the database under this player's hands
        using var reader = batch.ExecuteReader();
        foreach (var question in questions)
        {
            while (reader.Read()) question.Read(reader);
            reader.NextResult();
        }
        if (isChecked) return;
        reader.Read();
        if (reader.GetInt64(0) != Migrations.Latest) throw new OutdatedException();
        isChecked = true;
    }

    public override void Later(FormattableString sql, bool isSure = false)
    {
        later.Add((sql, isSure));
        Writes++;
    }

    protected override DbCommand Command(FormattableString sql)
    {
        SendChanges();
        return base.Command(sql);
    }

    void SendChanges()
    {
        if (later.Count == 0) return;
        using var batch = connection.CreateBatch();
        foreach (var (sql, _) in later) Add(batch, sql);
        batch.ExecuteNonQuery();
        for (int i = 0; i < later.Count; i++)
            if (later[i].IsSure && batch.BatchCommands[i].RecordsAffected == 0) throw new OvertakenException();
        later.Clear();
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

    public override void Begin() => (transaction, writesBefore, isChecked) = (connection.BeginTransaction(), Writes, false);

    /// <summary>Requests of older servers end first, and later ones find a database that isn't theirs any more.</summary>
    public override void KeepOthersOut() => Run($"do $$ begin if to_regclass('account') is not null then lock table account in exclusive mode; end if; end $$");

    /// <summary>Who has only looked needn't wait for the disk.</summary>
    public override void Commit()
    {
        SendChanges();
        if (Writes == writesBefore) transaction!.Rollback();
        else transaction!.Commit();
    }

    public override void Rollback()
    {
        later.Clear();
        // A connection that is lost has undone everything by itself.
        if (IsOpen) transaction?.Rollback();
    }
}
