using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Competitions;

/// <summary>The boards as players see them: those of events and seasons hold more anglers than have accounts.</summary>
sealed class Boards(Call call)
{
    readonly Rivals rivals = new(call.Content, call.Config<GlobalConfigsDto>("GlobalConfigs"));

    /// <summary>Up to so many entries from a rank on; ranks begin with 1. Null if there is no such board.</summary>
    public List<RankEntry>? Page(string id, long from, int max)
    {
        if (Board.Find(call.Content, id) is not { } board)
            return call.Boards.Page(id, from, max) is { Count: > 0 } page || call.Boards.Page(id, 1, 1).Count > 0 ? call.Boards.Page(id, from, max) : null;
        if (board.Start > call.Now) return null;
        int first = (int)Math.Clamp(from, 1, 1_000_000), count = Math.Clamp(max, 0, 100);
        // Of equal scores that of a player stands first.
        var others = rivals.On(board, call.Now);
        int above = Math.Max(0, first - 1 - others.Count); // so many players stand higher for sure, whoever comes between them
        var all = call.Boards.Page(id, above + 1, first + count - 1 - above).Concat(others).OrderByDescending(entry => entry.Score).ToList();
        for (int i = 0; i < all.Count; i++) all[i].Rank = above + i + 1;
        return [.. all.Skip(first - 1 - above).Take(count)];
    }

    /// <summary>One player's entry; null if the player isn't on the board.</summary>
    public RankEntry? Find(string id, long player)
    {
        var board = Board.Find(call.Content, id);
        var others = board == null || board.Start > call.Now ? [] : rivals.On(board, call.Now);
        if (others.FindIndex(rival => rival.PlayerId == player) is var place and >= 0)
        {
            others[place].Rank = place + 1 + call.Boards.CountFrom(id, others[place].Score);
            return others[place];
        }
        if (call.Boards.Find(id, player) is not { } entry) return null;
        entry.Rank += others.Count(rival => rival.Score > entry.Score);
        return entry;
    }

    /// <summary>Gives the caller a score, with the name and face that others see.</summary>
    public void SetScore(string id, double score)
    {
        var player = call.Player.Get<PlayerDataDto>();
        call.Boards.SetScore(id, player.Id, score, Rivals.Stats(player.Name, Rivals.Head(call.Content, player.AvatarCustomization.GetValueOrDefault(CosmeticType.HeadSkin, ""))));
    }

    public PlayerProfileResponse? Profile(long id) => rivals.Find(id) is { } rival ? rivals.Profile(rival) : null;
}
