namespace Kestro.Core;

/// <summary>What the player receives: experience, currencies, items and what they unlock.</summary>
public sealed class RewardDto
{
    public int XP;

    /// <summary>Hard currency.</summary>
    public int HC;

    /// <summary>Soft currency.</summary>
    public int SC;

    /// <summary>Booking tickets.</summary>
    public int Tickets;

    /// <summary>One entry for each item: "ID_Rod_0"; a gear box is "ID_Gearbox_" and its id.</summary>
    public string[]? RewardList;

    /// <summary>Spots ("FishingDestination.5_Spot.1") and names of <see cref="UnlockableFeatureType"/>.</summary>
    public string[]? UnlockList;
}

/// <summary>What a tutorial quest gives.</summary>
public sealed class FtueRewardDto
{
    public string Id = "";
    public int Xp;

    /// <summary>Soft currency.</summary>
    public int Currency;
    public int Tickets;
    public List<FtueRewardGearDto> Gears = [];
}

public sealed class FtueRewardGearDto
{
    public string Id = "";
    public GearType GearType;

    public FtueRewardGearDto() { }

    public FtueRewardGearDto(string id, GearType gearType) => (Id, GearType) = (id, gearType);
}

/// <summary>What a gear box from the store held.</summary>
public sealed class GearBoxRewardDto
{
    public string GearBoxId = "";
    public RewardDto RewardDto = new();
    public NotificationListDto NotificationListDto = new();
}
