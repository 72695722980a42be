namespace Kestro.Core;

/// <summary>What experience has done to the player's level.</summary>
public sealed class ProgressionSystemResponseDto
{
    /// <summary>Whether there was any; if not, the rest says nothing.</summary>
    public bool PlayerWon;
    public int Xp;
    public int Level;

    /// <summary>The way to the next level, from 0 to 1.</summary>
    public float NormalizedXp;
    public int XpNeededToNextLevel;
    public int AmountXpEarned;
    public bool LevelChanged;

    /// <summary>What the new levels give.</summary>
    public RewardDto Rewards = new();

    /// <summary>What the gear boxes among them held.</summary>
    public RewardDto GearboxReward = new();
    public List<NotificationDto> NotificationDtos = [];
    public List<NotificationDto> NotificationDtosShop = [];
    public NotificationListDto NotificationListDto = new();

    /// <summary>The offer that a new level has opened; its destination is empty if there is none.</summary>
    public DestinationPackResponseDto DestinationPack = new();

    public override string ToString() =>
        $"Xp: {Xp}, Level: {Level}, NormalizedXp: {NormalizedXp}, XpNeededToNextLevel: {XpNeededToNextLevel}, AmountXpEarned: {AmountXpEarned}, "
        + $"LevelChanged: {LevelChanged}\nREWARDS: {Rewards}\n";
}
