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

/// <summary>A message. Times are ticks.</summary>
public abstract class InboxMessageBase
{
    public string Id = "";
    public InboxMessageType MessageType;

    /// <summary>A short label; empty if there is none.</summary>
    public string TagText = "";
    public ColorDto TagBgColor;
    public string Title = "";
    public string Message = "";

    /// <summary>Texts or terms that fill the gaps of the message.</summary>
    public List<string> MessageParams = [];
    public string ImageName = "";
    public string Url = "";

    /// <summary>What the link's button says.</summary>
    public string UrlText = "";
    public long SentTime;
    public long ExpiryTime;
    public RewardDto Rewards = new();
    public bool IsRead;
    public bool IsClaimed;
    public bool IsDeleted;

    /// <summary>The link to open; null if there is none or it isn't one of the web.</summary>
    public Uri? Link => WebLink.Parse(Url);
}

/// <summary>A message as the player receives it.</summary>
public sealed class InboxMessage : InboxMessageBase
{
    public bool IsRewarded;
    public LESeasonRankRewardResponse LeaderboardRewards = new();

    /// <summary>Set by the client when the message's time runs out.</summary>
    public bool IsExpired;

    /// <summary>Something inside is still to be claimed.</summary>
    public bool HasGift => IsRewarded && !IsClaimed;

    /// <summary>For a letter that says how old it is.</summary>
    public DateTime SentDate => new(SentTime, DateTimeKind.Utc);
    public DateTime ExpiryDate => new(ExpiryTime, DateTimeKind.Utc);
}

public sealed class InboxMessagesResponse
{
    public List<InboxMessage> MessageList = [];
}

/// <summary>A message as the server keeps it.</summary>
public sealed class InboxMessageInfoDto : InboxMessageBase
{
    public long LastUpdateTime;

    public bool IsExpired(long currentTimeTicks) => currentTimeTicks >= ExpiryTime;

    public bool IsRunning(long currentTimeTicks) => SentTime <= currentTimeTicks && currentTimeTicks <= ExpiryTime;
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
