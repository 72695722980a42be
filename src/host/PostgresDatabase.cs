using System.Data;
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

    NpgsqlTransaction? transaction;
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
    public override long? Reserve(long player) => Value<long?>($"select change from account where id = {player} for no key update");

    public override void Begin() => (transaction, writesBefore) = (connection.BeginTransaction(), Writes);

    /// <summary>Who has only looked needn't wait for the disk.</summary>
    public override void Commit()
    {
        if (Writes == writesBefore) transaction!.Rollback();
        else transaction!.Commit();
    }

    public override void Rollback()
    {
        // A connection that is lost has undone everything by itself.
        if (IsOpen) transaction?.Rollback();
    }
}
