using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>Scores of a live event and what reaching them gives.</summary>
public sealed class MilestonesContent : Content
{
    public string Id = "";
    public string Title = "";
    public string Description = "";
    public List<MilestoneDto> Milestones = [];
}

/// <summary>What the final ranks of a leaderboard give.</summary>
public sealed class RankRewardContent : Content
{
    public string Id = "";
    public List<RankRewardDto> RankRewardList = [];
}

/// <summary>A group of players, by ranges of what they have spent and played.</summary>
public sealed class CohortContent : Content
{
    public string Id = "";
    public Int2Custom TotalSpend;
    public Int2Custom HighestSpend;
    public Int2Custom InstallDays;
    public Int2Custom Sessions;
    public Int2Custom HC;
    public Int2Custom Tickets;
    public Int2Custom Level;
    public PlatformType Platform;
    public List<string> CountryCodes = [];
}

public struct Int2Custom
{
    public int X;
    public int Y;
}
