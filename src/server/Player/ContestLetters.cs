using Kestro.Core;

namespace Kestro.Server.Player;

/// <summary>What the harbour writes at the end of live events and leaderboard seasons. Who ends them sends it with <see cref="Letters"/>.</summary>
public static class ContestLetters
{
    /// <summary>The player's final place in an event, and what it pays.</summary>
    /// <param name="name">The event's, as a term or plain words.</param>
    public static InboxMessageInfoDto OfRank(long eventId, string name, long rank, RewardDto reward) => new()
    {
        Id = $"{eventId}_L", MessageType = InboxMessageType.FF_LB, TagText = "INB_TAG_EVENT", TagBgColor = Coral, ImageName = "event.png",
        Title = "INB_EVENT_TITLE", Message = "INB_EVENT_MESSAGE", MessageParams = [name, $"{rank}"], Rewards = reward,
    };

    /// <summary>What an event's milestones had paid, and the player hasn't taken.</summary>
    public static InboxMessageInfoDto OfMilestones(long eventId, string name, RewardDto reward) => new()
    {
        Id = $"{eventId}_MS_L", MessageType = InboxMessageType.FF_MS_Unclaimed, TagText = "INB_TAG_EVENT", TagBgColor = Coral, ImageName = "gift.png",
        Title = "INB_MILESTONES_TITLE", Message = "INB_MILESTONES_MESSAGE", MessageParams = [name], Rewards = reward,
    };

    /// <summary>The player's places on a season's boards. The letter lists them, and holds the rewards of all.</summary>
    public static InboxMessageInfoDto OfSeason(long seasonId, string name, LESeasonRankRewardResponse ranks) => new()
    {
        Id = $"{seasonId}_S_L", MessageType = InboxMessageType.Seasonal_LB, TagText = "INB_TAG_SEASON", TagBgColor = Blue, ImageName = "season.png",
        Title = "INB_SEASON_TITLE", Message = "INB_SEASON_MESSAGE", MessageParams = [WireJson.Write(ranks), name],
        Rewards = ranks.ItemList.Aggregate(new RewardDto(), (all, item) => all.MergeReward(item.Rewards)),
    };

    /// <summary>
    /// Pays what a contest's end is worth. It may have ended before, while the clock was ahead: what came then counts, and a further letter brings what it
    /// lacked, and says so.
    /// </summary>
    public static void SendPrize(this Letters letters, InboxMessageInfoDto letter)
    {
        string id = letter.Id;
        for (int ends = 2; letters.BroughtBy(letter.Id) is { } brought; ends++)
        {
            letter.Rewards = letter.Rewards.Without(brought);
            (letter.Id, letter.Message) = ($"{id}_{ends}", letter.MessageType == InboxMessageType.Seasonal_LB ? "INB_SEASON_REST" : "INB_EVENT_REST");
        }
        if (letter.Rewards.HasAnyReward()) letters.Send(letter);
    }

    static ColorDto Coral => new() { r = 1, g = 0.42f, b = 0.33f, a = 1 };
    static ColorDto Blue => new() { r = 0.18f, g = 0.52f, b = 0.9f, a = 1 };
}
