namespace Kestro.Core;

public enum InboxMessageType
{
    General = 0,
    GeneralGlobal = 1,
    WhatsNew = 2,

    /// <summary>Ranks of a live event.</summary>
    FF_LB = 3,

    /// <summary>Milestones of a live event that the player hadn't claimed.</summary>
    FF_MS_Unclaimed = 4,

    /// <summary>Ranks of a leaderboard season.</summary>
    Seasonal_LB = 5,
}

/// <summary>A colour, each part from 0 to 1.</summary>
public struct ColorDto
{
    public float r;
    public float g;
    public float b;
    public float a;
}

/// <summary>A message as the player receives it. Times are ticks.</summary>
public sealed class InboxMessage
{
    public string Id = "";
    public InboxMessageType MessageType;

    /// <summary>A short label; empty if there is none.</summary>
    public string TagText = "";
    public ColorDto TagBgColor;
    public string Title = "";
    public string Message = "";

    /// <summary>Terms that fill the gaps of the message.</summary>
    public List<string> MessageParams = [];
    public string ImageName = "";
    public string Url = "";

    /// <summary>What the link's button says.</summary>
    public string UrlText = "";
    public long SentTime;
    public long ExpiryTime;
    public bool IsRewarded;
    public RewardDto Rewards = new();
    public LESeasonRankRewardResponse LeaderboardRewards = new();
    public bool IsRead;
    public bool IsClaimed;
    public bool IsDeleted;

    /// <summary>Set by the client when the message's time runs out.</summary>
    public bool IsExpired;

    public DateTime SentDate => new(SentTime, DateTimeKind.Utc);
    public DateTime ExpiryDate => new(ExpiryTime, DateTimeKind.Utc);

    /// <summary>The link to open; null if there is none or it isn't one of the web.</summary>
    public Uri? Link => WebLink.Parse(Url);
}

public sealed class InboxMessagesResponse
{
    public List<InboxMessage> MessageList = [];
}

/// <summary>A message as the server keeps it. Times are ticks.</summary>
public sealed class InboxMessageInfoDto
{
    public string Id = "";
    public InboxMessageType MessageType;
    public string TagText = "";
    public ColorDto TagBgColor;
    public string Title = "";
    public string Message = "";
    public List<string> MessageParams = [];
    public string ImageName = "";
    public string Url = "";
    public string UrlText = "";
    public long SentTime;
    public long ExpiryTime;
    public RewardDto Rewards = new();
    public bool IsRead;
    public bool IsClaimed;
    public bool IsDeleted;
    public long LastUpdateTime;

    public bool IsExpired(long currentTimeTicks) => currentTimeTicks >= ExpiryTime;

    public bool IsRunning(long currentTimeTicks) => EventTimes.IsRunning(currentTimeTicks, SentTime, ExpiryTime);
}

/// <summary>What a player has done with a message that goes to many.</summary>
public sealed class InboxMessageState
{
    public string Id = "";
    public bool IsRead;
    public bool IsClaimed;
    public bool IsDeleted;
    public long LastUpdateTime;
}

/// <summary>The player's inbox.</summary>
public sealed class InboxPersonalMessageDto : MongoDocumentBase
{
    public List<InboxMessageInfoDto> MessageList = [];
    public List<InboxMessageState> GlobalMessages = [];
}

/// <summary>The document "InboxGlobalMessageConfig": messages to whole cohorts.</summary>
public sealed class InboxGlobalMessageConfigDto
{
    public List<InboxGlobalMessageInfo> GlobalMessages = [];
}

public sealed class InboxGlobalMessageInfo
{
    public InboxMessageInfoDto MessageInfo = new();
    public CohortInfoData CohortInfo = new();
}

public enum PlatformType
{
    All = 0,
    Android = 1,
    IPhonePlayer = 2,
}

/// <summary>Which players belong to a cohort: from a minimum to a maximum of each value.</summary>
public sealed class CohortInfoData
{
    public int TotalSpendMin;
    public int TotalSpendMax;
    public int HighestSpendMin;
    public int HighestSpendMax;
    public int InstallDaysMin;
    public int InstallDaysMax;
    public int SessionMin;
    public int SessionMax;
    public int HCMin;
    public int HCMax;
    public int TicketMin;
    public int TicketMax;
    public int LevelMin;
    public int LevelMax;
    public PlatformType Platform;
    public List<string> CountryCodes = [];
}
