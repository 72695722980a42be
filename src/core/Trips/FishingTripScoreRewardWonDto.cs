namespace Kestro.Core;

/// <summary>The reward tier that a trip's score has reached.</summary>
public sealed class FishingTripScoreRewardWonDto
{
    public DestinationScoreRewardItem CompleteScoreReward = new();
    public bool HasGearBox;
    public RewardDto Reward = new();

    /// <summary>The timed gear box of the tier and the slot that it went to; null if the tier has none.</summary>
    public GearboxWonDto? GearBoxWon;
    public NotificationListDto NotificationListDto = new();
}
