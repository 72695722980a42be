using Kestro.Core;
using Kestro.Server.Competitions;
using Kestro.Server.Requests;

namespace Kestro.Server.Hosted;

sealed class HostedLeaderboards(Call call) : IHostedLeaderboards
{
    /// <summary>More entries than anybody looks at. A board that no event has any more still holds all who were there.</summary>
    const int Most = 1000;

    readonly Boards boards = new(call);

    public Task<List<RankEntry>> GetPage(string boardId, int from, int max) =>
        Task.FromResult(boards.Page(boardId, from, Math.Min(max, Most)) ?? throw new BackendException($"There is no board {boardId}", ResponseStatusType.Not_Found));

    public Task<RankEntry> GetEntry(string boardId, long playerId) =>
        Task.FromResult(boards.Find(boardId, playerId)
            ?? throw new BackendException($"{playerId} isn't on the board {boardId}", ResponseStatusType.Not_Found));

    public Task SetScore(string boardId, double score, List<RankStat> stats)
    {
        call.Boards.SetScore(boardId, call.Player.Id, score, stats);
        return Task.CompletedTask;
    }
}
