using System.Runtime.CompilerServices;

namespace Kestro.Server.Storage;

/// <summary>
/// How the database came to its present form, in SQLite's words; each other engine has its own for them. A step that has been released is never edited: the
/// next one changes what it made.
/// </summary>
static class Migrations
{
    static readonly FormattableString[][] Steps =
    [
        [
            $"""
            create table account (
                id integer primary key,
                created_at integer not null,
                created_by integer,
                developer integer not null default 0,
                change integer not null default 0
            ) strict
            """,
            $"create table token (hash blob primary key, account integer not null references account on delete cascade) strict, without rowid",
            $"create index token_account on token (account)",
            $"""
            create table identity (
                kind integer not null,
                subject text not null,
                account integer not null references account on delete cascade,
                primary key (kind, subject)
            ) strict, without rowid
            """,
            $"create index identity_account on identity (account)",
            $"""
            create table name (
                name text primary key collate nocase,
                account integer not null unique references account on delete cascade
            ) strict, without rowid
            """,
            $"""
            create table document (
                account integer not null references account on delete cascade,
                kind text not null,
                body text not null,
                primary key (account, kind)
            ) strict
            """,
            $"""
            create table item (
                instance integer primary key autoincrement,
                account integer not null references account on delete cascade,
                content text not null,
                properties text not null,
                added integer not null
            ) strict
            """,
            $"create index item_account on item (account)",
            $"""
            create table balance (
                account integer not null references account on delete cascade,
                currency text not null,
                amount integer not null check (amount >= 0),
                primary key (account, currency)
            ) strict, without rowid
            """,
            $"""
            create table statistic (
                account integer not null references account on delete cascade,
                access text not null,
                name text not null,
                value text not null,
                primary key (account, access, name)
            ) strict, without rowid
            """,
            $"""
            create table score (
                board text not null,
                account integer not null references account on delete cascade,
                score real not null,
                reached integer not null,
                stats text not null,
                primary key (board, account)
            ) strict, without rowid
            """,
            $"create index score_rank on score (board, score desc, reached, account)",
            $"create index score_account on score (account)",
            $"""
            create table answer (
                token blob not null,
                request text not null,
                asked blob not null,
                body blob not null,
                given_at integer not null,
                primary key (token, request)
            ) strict, without rowid
            """,
        ],
        [$"create table ticket (nonce text primary key, kind integer not null, ends_at integer not null) strict, without rowid"],
        RenumberPlaces(),
        [
            $"create table administrator (name text primary key, hash blob not null, salt blob not null) strict, without rowid",
            $"create table administrator_token (hash blob primary key, name text not null references administrator on delete cascade, ends_at integer not null) strict, without rowid",
            $"create table upload (name text primary key, version integer not null, body text not null, added integer not null, updated integer not null) strict",
        ],
        [
            $"alter table account add column seen_at integer not null default 0",
            $"alter table account add column stage integer not null default 0", // as Absent numbers them
            $"create index account_seen on account (stage, seen_at)",
        ],
        [$"alter table account add column stamp integer not null default 0"],
    ];

    /// <summary>The lakes were numbered anew, so that the map leads from each to the next harder one.</summary>
    static FormattableString[] RenumberPlaces()
    {
        (int Old, int New)[] numbers = [(0, 3), (3, 4), (4, 1), (1, 0)];

        // All new numbers are marked first: a number that is both old and new would be taken for an old one again.
        string Marked(string text, string before, string after) =>
            numbers.Aggregate(text, (all, number) => $"replace({all}, '{before}{number.Old}{after}', '{before}~{number.New}{after}')");

        (string Before, string After)[] inDocuments =
        [
            ("FishingDestination.", "_"), ("DestinationId\":\"", "\""), ("DestId\":\"", "\""),
            ("DestId\\\":\\\"", "\\\""), // a season's letter holds its boards as a text
        ];
        string body = inDocuments.Aggregate("body", (text, place) => $"replace({Marked(text, place.Before, place.After)}, '{place.Before}~', '{place.Before}')");
        return
        [
            FormattableStringFactory.Create($"update document set body = {body}"),
            FormattableStringFactory.Create($"update score set board = {Marked("board", "_", "_")} where board like 'S%'"),
            $"update score set board = replace(board, '~', '') where board like 'S%'",
        ];
    }

    /// <summary>How many there are.</summary>
    public static int Latest => Steps.Length;

    /// <summary>Brings a database to the present form, each step whole or not at all.</summary>
    /// <param name="place">where it lies, for the player</param>
    public static void Run(Database database, string place)
    {
        const long nonsense = 10_000;
        long version = database.Version;
        if (version is < 0 or > nonsense) throw new DamagedException($"There is no version {version}");
        if (version > Steps.Length) throw new StorageException(StorageTrouble.Newer, place);
        for (; version < Steps.Length; version++)
        {
            database.Begin();
            database.KeepOthersOut();
            foreach (var statement in Steps[version]) database.Run(database.Translate(statement));
            database.Version = version + 1;
            database.Commit();
        }
    }
}
