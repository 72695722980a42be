using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Player;
using Kestro.Server.Requests;

namespace Kestro.Server.Competitions;

/// <summary>The caller's leaderboard seasons: each spot of the world has a board of its own.</summary>
sealed class Seasons
{
    readonly Call call;
    readonly Boards boards;
    readonly List<int> days;
    readonly List<LESeasonProgressData> progress;
    readonly SeasonPrizes told;

    public Seasons(Call call)
    {
        (this.call, boards, days) = (call, new(call), call.Content.Plan.SeasonDays());
        (progress, told) = (call.Player.Get<LESeasonProgressDto>().SeasonProgressList, call.Player.Get<SeasonPrizes>());
    }

    public LESeasonResponse Tell()
    {
        var answer = new LESeasonResponse();
        if (days.Count == 0) return answer;
        var now = Calendar.At(days, call.Now);
        answer.SeasonList.Add(Tell(now, LiveEventState.Running));
        answer.SeasonListUpcoming.Add(Tell(Calendar.At(days, now.End), LiveEventState.Upcoming));
        foreach (var past in progress.Where(past => past.SeasonState >= LiveEventState.Expired))
            if (Calendar.Find(days, past.Id) is { } turn) answer.SeasonListExpired.Add(Tell(turn, past.SeasonState));
        return answer;
    }

    LESeasonResponseItem Tell(Turn turn, LiveEventState state)
    {
        var planned = call.Content.Plan.Seasons[turn.Place];
        if (state < LiveEventState.Expired) told.Levels[turn.Id] = call.Player.Get<PlayerDataDto>().Level;
        return new()
        {
            SeasonId = turn.Id, SeasonState = state, StartDateTicks = turn.Start.Ticks, EndDateTicks = turn.End.Ticks, Title = planned.Id,
            Description = planned.Id + "_Descr", ImageName = planned.Image, LeaderboardIdPrefix = Board.PrefixOfSeason(turn.Id), RankRewardList = Prizes(turn.Id),
        };
    }

    /// <summary>Adds a catch to the board of its spot. Null while seasons are closed to the player.</summary>
    public LESeasonScoreResponseItem? Add(string destinationId, int spot, int score)
    {
        if (days.Count == 0 || !call.Player.Get<PlayerDataDto>().UnlockedFeatures.Contains(nameof(UnlockableFeatureType.LESeason))) return null;
        var now = Calendar.At(days, call.Now);
        var mine = progress.Find(mine => mine.Id == now.Id);
        if (mine == null) progress.Add(mine = new() { Id = now.Id, EndDateTicks = now.End.Ticks });
        mine.SeasonState = LiveEventState.Running; // also if a clock that was ahead for a while had ended it
        string board = Board.OfSeason(now.Id, destinationId, spot);
        long sum = (long)call.Boards.ScoreOf(board, call.Player.Id) + score;
        boards.SetScore(board, sum);
        return new(now.Id) { CurrentScore = sum };
    }

    /// <summary>Pays seasons that have ended since: one message for all the boards on which the player stands.</summary>
    public void Close()
    {
        foreach (var ended in progress.Where(mine => mine.SeasonState == LiveEventState.Running && mine.EndDateTicks <= call.Now.Ticks))
        {
            ended.SeasonState = LiveEventState.Expired;
            if (Calendar.Find(days, ended.Id) is not { } turn) continue;
            var lines = new LESeasonRankRewardResponse { ItemList = [.. Results(ended.Id)] };
            new Letters(call).SendPrize(ContestLetters.OfSeason(ended.Id, call.Content.Plan.Seasons[turn.Place].Id, lines));
        }
        progress.RemoveAll(past => past.SeasonState == LiveEventState.ExpiryAcknowledged && past.EndDateTicks < (call.Now - LiveEvents.Remembered).Ticks);
    }

    /// <summary>Everybody on a season's boards has his own, as he was told of them last: what opens to him after that changes nothing that he has seen.</summary>
    List<RankRewardDto> Prizes(long season) => call.Content.PrizesAt(told.Levels.GetValueOrDefault(season, 1), "Season");

    IEnumerable<LESeasonRankRewardResponseItem> Results(long season) =>
        from destination in call.Catalogue.All<FishingDestinationContent>()
        let id = destination.ContentId.Split('.')[1]
        from spot in Enumerable.Range(0, destination.Spots.Count)
        let entry = boards.Find(Board.OfSeason(season, id, spot), call.Player.Id)
        where entry != null
        select new LESeasonRankRewardResponseItem
        {
            DestId = id, SpotId = spot, Rank = entry.Rank, Score = (long)entry.Score, Rewards = RankRewardDto.Find(Prizes(season), entry.Rank),
        };

    /// <summary>The player has seen how these have ended.</summary>
    public void Acknowledge(List<long> ids)
    {
        foreach (long id in ids.Distinct())
            (progress.Find(past => past.Id == id && past.SeasonState >= LiveEventState.Expired)
                ?? throw new BackendException("There is no such season", ResponseStatusType.Not_Found)).SeasonState = LiveEventState.ExpiryAcknowledged;
    }
}

/// <summary>The level for which a player was told last what a season's ranks pay, by the season's id. Before there was this record, they paid everybody the same.</summary>
sealed class SeasonPrizes
{
    public Dictionary<long, int> Levels = [];
}
