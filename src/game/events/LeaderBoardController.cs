using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Engine;

namespace Kestro.Runtime.Events;

/// <summary>
/// Reads boards: the ten best, and the player with those around him. What was read stays good for a minute, or until the player has scored.
/// </summary>
public sealed class LeaderBoardController(GameLoop game, LiveOpsContext backend)
{
    /// <summary>The caller knows no score to compare.</summary>
    public const long AnyScore = -1;

    const int Best = 10, Neighbours = 5, Tries = 5, TriesOnDeadLine = 3;
    const float RefreshSeconds = 60;
    const double SecondsBetweenTries = 0.5;

    readonly Dictionary<string, List<RankEntry>> boards = [];
    double nextRefresh;

    long Me => backend.PlayerId;

    /// <summary>For a board that is open: has it shown anew now and then. One that can't be read stays as it is, and troubles nobody.</summary>
    public async Task Follow(Func<Task> show)
    {
        while (true)
        {
            await Wait.RealSeconds(RefreshSeconds + 1);
            try
            {
                await show();
            }
            catch (Exception failure) when (failure.IsFailedRequest())
            {
                game.Log.Info($"The open board stays as it was: {failure.Message}");
            }
        }
    }

    /// <summary>The entries of a board by rank; null if it couldn't be read. Who hasn't scored isn't among them.</summary>
    /// <param name="myScore">what the player must have there by now, or <see cref="AnyScore"/></param>
    /// <param name="myName">the player's name today; the board may still have an older one</param>
    public async Task<List<RankEntry>?> GetRankEntries(string lbId, long myScore, string myName, bool bForceRefresh)
    {
        if (bForceRefresh || !boards.TryGetValue(lbId, out var known) || game.Clock.RealSeconds > nextRefresh || IsOutdated(known, myScore))
        {
            nextRefresh = game.Clock.RealSeconds + RefreshSeconds;
            await FetchLeaderBoard(lbId);
        }
        if (!boards.TryGetValue(lbId, out var board)) return null;
        if (myName != "" && board.Find(entry => entry.PlayerId == Me) is { } own)
            foreach (var stat in own.Stats.Where(stat => stat.Name == "Name")) stat.Value = myName;
        return board;
    }

    bool IsOutdated(List<RankEntry> board, long myScore)
    {
        if (myScore == AnyScore) return false;
        if (board.Find(entry => entry.PlayerId == Me) is not { } own) return myScore > 0;
        if (own.Score == myScore) return false;
        own.Score = myScore; // true at once, even if the board can't be read now
        return true;
    }

    public async Task FetchLeaderBoard(string leaderBoardId)
    {
        for (int i = 1; ; i++)
        {
            try
            {
                boards[leaderBoardId] = await Read(leaderBoardId);
                return;
            }
            catch (HttpRequestException) when (i < TriesOnDeadLine)
            {
                await Wait.RealSeconds(SecondsBetweenTries);
            }
            catch (BackendException failure) when (failure.Status == ResponseStatusType.Not_Found)
            {
                if (i == Tries)
                {
                    game.Log.Warn("Error fetching leaderboard: " + failure.Message);
                    return;
                }
                await Wait.RealSeconds(SecondsBetweenTries);
            }
        }
    }

    async Task<List<RankEntry>> Read(string id)
    {
        var board = await backend.Leaderboards.GetPage(id, 0, Best);
        RankEntry own;
        try
        {
            own = await backend.Leaderboards.GetEntry(id, Me);
        }
        catch (BackendException failure) when (failure.Status == ResponseStatusType.Not_Found)
        {
            return board; // the player hasn't scored there
        }
        var around = await backend.Leaderboards.GetPage(id, (int)own.Rank - Neighbours / 2, Neighbours);
        return [.. board.Concat(around).DistinctBy(entry => entry.PlayerId).OrderBy(entry => entry.Rank)];
    }

    /// <summary>For whoever tests the game. Tells whether the score was accepted.</summary>
    public async Task<bool> SetScore(string lbId, long score)
    {
        try
        {
            await backend.Leaderboards.SetScore(lbId, score, []);
            return true;
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            game.Log.Warn(failure.Message);
            return false;
        }
    }
}
