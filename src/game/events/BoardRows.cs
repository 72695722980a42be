/*
 * Goes through a board or a prize list in its given order, and returns rows in that same order.
 * GetRanks joins each entry with the prize for its rank, a face and a capped score; GetPrizes
 * names each prize by its place in the list. Both await their reward tiles from the same source,
 * and no results are kept between calls.
 */
using Kestro.Core;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

/// <summary>Turns boards and their prizes, as the server tells them, into what the screens show.</summary>
public sealed class BoardRows(SessionData session, IIconMapProxy icons, RewardTiles rewards, Character angler)
{
    /// <summary>From this one on, a prize is for all up to its rank.</summary>
    const int SingleRanks = 3;

    /// <param name="change">how many places the player has climbed since he last looked</param>
    public async Task<IReadOnlyList<RankData>> GetRanks(IEnumerable<RankEntry> board, IReadOnlyList<RankRewardDto> prizes, int change)
    {
        var tiles = new Dictionary<RewardDto, List<Reward>>();
        var rows = new List<RankData>();
        foreach (var entry in board)
        {
            var prize = RankRewardDto.Find(prizes, entry.Rank);
            // Entries that win the same prize share one list of tiles, built when the first of
            // them comes up.
            if (!tiles.TryGetValue(prize, out var reward)) tiles[prize] = reward = [.. (await rewards.GetRewards(prize)).Select(tile => tile with { Name = "" })];
            bool isPlayer = entry.PlayerId == session.PlayerData.Id;
            rows.Add(new((int)entry.Rank, GetStat(entry, "Name"), (int)Math.Min(entry.Score, int.MaxValue))
            {
                PlayerId = entry.PlayerId, Face = isPlayer ? angler.Portrait : await GetFace(GetStat(entry, "Head")), IsPlayer = isPlayer, Change = isPlayer ? change : 0,
                Rewards = reward,
            });
        }
        return rows;
    }

    public async Task<IReadOnlyList<Prize>> GetPrizes(IReadOnlyList<RankRewardDto> prizes)
    {
        var all = new List<Prize>();
        foreach (var (place, prize) in prizes.Index())
        {
            // Of six prizes, places 0 to 2 are named by rank, 3 and 4 as "top", and 5 is for
            // taking part. With three or fewer, all are named by rank.
            string name = place < SingleRanks ? "LE_RANK_NUMBER" : place < prizes.Count - 1 ? "LE_TOP_NUMBER" : "LE_PARTICIPATION_REWARDS";
            all.Add(new(prize.Rank, new(name, prize.Rank), await rewards.GetRewards(prize.Rewards)));
        }
        return all;
    }

    static string GetStat(RankEntry entry, string name) => entry.Stats.Find(stat => stat.Name == name)?.Value ?? "";

    /// <summary>
    /// An entry without a "Head" stat arrives here as "" and gets face 1.
    /// </summary>
    Task<SKImage?> GetFace(string head) => icons.GetSpriteAddressable($"{ArtFinder.GetPath("HeadSkin")}{(head == "" ? "1" : head)}.png");
}
