namespace Kestro.Core;

/// <summary>The answer to a change of name.</summary>
public sealed class ChangePlayerNameResponse
{
    public string NewName = "";
    public PlayerDataDto PlayerDataDto = new();
}

/// <summary>What another player shows of themselves.</summary>
public sealed class PlayerProfileResponse
{
    public long Id;
    public string Name = "";
    public int Level;
    public CustomSetSlots CustomSetSlots = new();
    public Dictionary<CosmeticType, string> AvatarCustomization = [];
}

public sealed class DailyLoginResponse
{
    public PlayerDataDto PlayerDataDto = new();
}

public sealed class CollectDailyLoginRewardsResponse
{
    /// <summary>Whether there was anything to collect.</summary>
    public bool HasCollectedRewards;
    public PlayerDataDto PlayerDataDto = new();
    public RewardDto Reward = new();
    public NotificationListDto NotificationListDto = new();

    /// <summary>What each box of <see cref="GearboxIds"/> held, in the same order.</summary>
    public List<RewardDto> GearboxReward = [];
    public List<string> GearboxIds = [];
}

/// <summary>The answer to a finished section of the tutorial.</summary>
public sealed class CompletePlayerTutorialResponse
{
    public bool PlayerWasModified;

    /// <summary>Without an id unless the player was modified.</summary>
    public PlayerDataDto PlayerDataDto = new();
}

public sealed class CompleteTutorialQuestResponse
{
    public FtueRewardDto RewardDto = new();
    public bool PlayerWasModified;

    /// <summary>Without an id unless the player was modified.</summary>
    public PlayerDataDto PlayerDataDto = new();
    public NotificationListDto NewEntitiesListDto = new();
    public ProgressionSystemResponseDto ProgressionSystemResponseDto = new();
}

/// <summary>What a timed gear box held.</summary>
public sealed class OpenGearboxResponse
{
    public PlayerDataDto Player = new();
    public RewardDto Reward = new();
    public NotificationListDto NotificationListDto = new();
}

public sealed class OpenStoreGearBoxResponse
{
    /// <summary>A cosmetic box gives nothing twice: whether it had anything left to give.</summary>
    public bool CosmeticBoxAvailable;
    public GearBoxRewardDto Reward = new();
}

/// <summary>The answer to claimed milestones of a live event.</summary>
public sealed class MilestoneRewardClaimResponse
{
    public List<MilestoneRewardProgress> RewardProgressList = [];

    /// <summary>Without an id unless the player was modified.</summary>
    public PlayerDataDto Player = new();
    public RewardDto Reward = new();
    public NotificationListDto NotificationListDto = new();
}

/// <summary>The answer to messages that were read, claimed or deleted.</summary>
public sealed class InboxMessagesUpdateResponse
{
    public List<InboxMessage> MessageList = [];

    /// <summary>Without an id unless the player was modified.</summary>
    public PlayerDataDto Player = new();

    /// <summary>What the claims gave.</summary>
    public RewardDto Rewards = new();
    public NotificationListDto NotificationListDto = new();

    /// <summary>What experience among it has led to; null if there was none.</summary>
    public ProgressionSystemResponseDto? Progress;
}

public sealed class ForgetAccountResponse
{
    public bool Status;
}

/// <summary>Whether the player's sign-in token was revoked.</summary>
public sealed class DeleteAppleTokenResponse
{
    public bool Status;
}

/// <summary>The proof of a sign-in on a phone, for whoever has to take it back when the account is deleted.</summary>
public sealed class GetAppleTokenResponse
{
    public string AccessToken = "";
    public int ExpiresIn;
    public string IdToken = "";
    public string RefreshToken = "";
    public string TokenType = "";
}

/// <summary>The accounts that a search has found: for the tools of player support.</summary>
public sealed class AccountSearchResponse
{
    public Account[] accounts = [];
}

public sealed class Account
{
    public long id;
}
