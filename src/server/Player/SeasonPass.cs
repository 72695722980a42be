using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Server.Competitions;
using Kestro.Server.Content;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>The caller's season pass. One season follows the other, so there is always one; what a level gives, it gives once.</summary>
public sealed class SeasonPass
{
    /// <summary>Seasons of a player that are kept after they have been paid, so that a clock turned back doesn't pay them again.</summary>
    const int Remembered = 13;

    readonly Call call;
    readonly List<int> days;
    readonly List<PlayerSeasonDto> all;

    public SeasonPass(Call call)
    {
        this.call = call;
        days = [.. Enumerable.Repeat(call.Content.Pass.Days, call.Catalogue.All<SeasonContent>().Count())];
        all = call.Player.Get<PlayerBattlePassDto>().Seasons;
        Season = Make(Competitions.Calendar.At(days, call.Now));
        if (all.Find(mine => mine.Id == Season.Id) is not { } known)
            all.Add(known = new() { Id = Season.Id, CreatedAt = new DateTimeOffset(call.Now).ToUnixTimeMilliseconds() });
        Mine = known;
    }

    /// <summary>The one that runs.</summary>
    public SeasonDto Season { get; }

    /// <summary>How far the player is in it.</summary>
    public PlayerSeasonDto Mine { get; }

    /// <summary>A season by its id; null if there never was one.</summary>
    public SeasonDto? Find(string id) => long.TryParse(id, out long first) && Competitions.Calendar.Find(days, first) is { } turn ? Make(turn) : null;

    public PlayerSeasonDto MineOf(SeasonDto season) => all.Find(mine => mine.Id == season.Id) ?? new() { Id = season.Id };

    SeasonDto Make(Turn turn)
    {
        var season = call.Catalogue.Get<SeasonContent>(ContentIdFinder.Season($"{turn.Place + 1}")).ToDto();
        season.Id = $"{turn.Id}";
        (season.StartDate, season.EndDate) = ($"{turn.Start:yyyy-MM-ddTHH:mm:ssZ}", $"{turn.End:yyyy-MM-ddTHH:mm:ssZ}");
        return season;
    }

    /// <summary>What a landed fish teaches for the pass.</summary>
    public PlayerSeasonDto Learn(FishRarityType fish)
    {
        var xp = call.Content.Pass.XpOfFish;
        Mine.Xp += fish switch { FishRarityType.Rare => xp.Rare, FishRarityType.Epic => xp.Epic, FishRarityType.Legendary => xp.Legendary, _ => xp.Common };
        return Mine;
    }

    /// <summary>Moves the player on by whole levels; what has been reached of the next one stays.</summary>
    public void Rise(int levels)
    {
        int level = Mine.GetLevel(Season), more = Mine.Xp - Season.GetRequiredXp(level);
        Mine.Xp = Math.Min(Season.GetRequiredXp(level + levels) + more, Season.GetRequiredXp(level + levels + 1) - 1);
    }

    /// <summary>The levels that are reached, open to the player, and not collected; after the last one, each that pays again.</summary>
    static List<SeasonLevelDto> Due(SeasonDto season, PlayerSeasonDto mine)
    {
        int reached = mine.GetLevel(season), step = season.MaxLevel.LevelAmountReward;
        var levels = season.Levels.FindAll(level => level.IsFreeLevel || mine.IsPremium);
        for (int level = season.Levels[^1].Level + step; step > 0 && level <= reached; level += step)
            levels.Add(new()
            {
                Level = level, IsFreeLevel = true, SoftCurrency = season.MaxLevel.SoftCurrency, HardCurrency = season.MaxLevel.HardCurrency, Tickets = season.MaxLevel.Tickets,
            });
        var collected = mine.RewardsCollected.Select(reward => reward.Level).ToHashSet();
        return levels.FindAll(level => level.Level <= reached && !collected.Contains(level.Level));
    }

    public CollectBattlePassRewardResponse Collect(int level)
    {
        if (Mine.RewardsCollected.Exists(reward => reward.Level == level))
            throw new BackendException("It is collected", ResponseStatusType.BattlePass_CollectReward_AlreadyCollected);
        var due = Due(Season, Mine).Find(due => due.Level == level) ?? throw new BackendException("It isn't reached", ResponseStatusType.BattlePass_CollectReward_NotAvailable);
        return Answer(Take(Mine, [due]));
    }

    public CollectBattlePassRewardResponse CollectAll() => Due(Season, Mine) is { Count: > 0 } due
        ? Answer(Take(Mine, due))
        : throw new BackendException("Nothing is left to collect", ResponseStatusType.BattlePass_CollectReward_AlreadyCollected);

    /// <summary>What was reached and not collected in seasons that are over. Nothing of it is nothing wrong.</summary>
    public CollectBattlePassRewardResponse CollectPrevious()
    {
        var levels = new List<SeasonLevelDto>();
        foreach (var past in all)
            if (Find(past.Id) is { } season && season.EndDateTime <= Season.StartDateTime) levels.AddRange(Take(past, Due(season, past)));
        // The clock may stand ahead, and the season that really runs be the oldest: those in which nothing was done go first.
        foreach (var past in all.Where(past => past != Mine).OrderBy(past => past.IsPremium || past.Xp > 0).Take(all.Count - Remembered).ToList()) all.Remove(past);
        return Answer(levels);
    }

    List<SeasonLevelDto> Take(PlayerSeasonDto mine, List<SeasonLevelDto> levels)
    {
        long now = new DateTimeOffset(call.Now).ToUnixTimeMilliseconds();
        mine.RewardsCollected.AddRange(levels.Select(level => new PlayerSeasonRewardDto { Level = level.Level, CollectedAt = now }));
        return levels;
    }

    /// <summary>Hands it over. In place of a look that the player has there are coins.</summary>
    CollectBattlePassRewardResponse Answer(List<SeasonLevelDto> levels)
    {
        var reward = levels.ToRewardDto();
        var looks = Rewards.OwnedCosmetics(call);
        var items = reward.RewardList!.Select(ContentIdFinder.InverseEquipment).ToList();
        items.RemoveAll(item =>
        {
            if (call.Catalogue.Find<CosmeticContent>(Items.ContentId(item)) is not { } look || looks.Add(item)) return false;
            reward.SC += call.Content.Pass.CoinsForOwnedLook.Of(look.Rarity);
            return true;
        });
        reward.RewardList = [.. items];
        var boxes = Rewards.Give(call, reward);
        return new() { Player = call.Rules().ToDto(), PlayerSeason = Mine, Reward = reward, GearBoxes = boxes, NotificationListDto = Badges.Of(call.Player) };
    }
}
