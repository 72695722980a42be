using System.Data.Common;
using Kestro.Core;
using Kestro.Server.Storage;

namespace Kestro.Server.State;

/// <summary>The boards of scores: the highest first, and of equal scores the earlier one. A board exists as soon as it has a score.</summary>
public sealed class Leaderboards
{
    readonly Database database;
    readonly DateTime now;

    internal Leaderboards(Database database, DateTime now) => (this.database, this.now) = (database, now);

    /// <summary>Up to so many entries from a rank on; ranks begin with 1.</summary>
    public List<RankEntry> Page(string board, long from, int max)
    {
        long skipped = Math.Max(from, 1) - 1;
        long rank = skipped;
        return database.Query(
            $"select account, score, stats from score where board = {board} order by score desc, reached, account limit {Math.Max(max, 0)} offset {skipped}",
            row => Read(row, ++rank));
    }

    /// <summary>What a player has scored; 0 for one who isn't on the board. It costs less than the whole entry, for which all higher ones are counted.</summary>
    public double ScoreOf(string board, long player) => database.Value<double>($"select score from score where board = {board} and account = {player}");

    /// <summary>One player's entry; null if the player isn't on the board.</summary>
    public RankEntry? Find(string board, long player) =>
        database.Query(
            $"""
            select account, score, stats,
                (select count(*) from score o where o.board = s.board and (o.score > s.score
                    or o.score = s.score and (o.reached < s.reached or o.reached = s.reached and o.account <= s.account)))
            from score s where board = {board} and account = {player}
            """,
            row => Read(row, row.GetInt64(3))).FirstOrDefault();

    /// <summary>How many players have this score or a higher one.</summary>
    public long CountFrom(string board, double score) => database.Value<long>($"select count(*) from score where board = {board} and score >= {score}");

    /// <summary>Puts a player on the board or gives the player another score, higher or lower.</summary>
    public void SetScore(string board, long player, double score, List<RankStat> stats) =>
        database.Run(
            $"""
            insert into score values ({board}, {player}, {score}, {now.Ticks}, {WireJson.Write(stats)})
            on conflict (board, account) do update set
                reached = case when score.score = excluded.score then score.reached else excluded.reached end, score = excluded.score, stats = excluded.stats
            """);

    static RankEntry Read(DbDataReader row, long rank) =>
        new() { PlayerId = row.GetInt64(0), Rank = rank, Score = row.GetDouble(1), Stats = WireJson.Read<List<RankStat>>(row.GetString(2)) };
}
