using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Hosted;

sealed class HostedLeaderboards(Call call) : IHostedLeaderboards
{
    public Task<List<RankEntry>> GetPage(string boardId, int from, int max)
    {
        var page = call.Boards.Page(boardId, from, max);
        if (page.Count == 0 && call.Boards.Page(boardId, 1, 1).Count == 0)
            throw new BackendException($"There is no board {boardId}", ResponseStatusType.Not_Found);
        return Task.FromResult(page);
    }

    public Task<RankEntry> GetEntry(string boardId, long playerId) =>
        Task.FromResult(call.Boards.Find(boardId, playerId)
            ?? throw new BackendException($"{playerId} isn't on the board {boardId}", ResponseStatusType.Not_Found));

    public Task SetScore(string boardId, double score, List<RankStat> stats)
    {
        call.Boards.SetScore(boardId, call.Player.Id, score, stats);
        return Task.CompletedTask;
    }
}
