namespace Kestro.Core;

/// <summary>A document that the server keeps for one player.</summary>
public class MongoDocumentBase
{
    /// <summary>The player's id.</summary>
    public long Id;
}

/// <summary>The player as stored and sent. <see cref="PlayerData"/> holds the rules over it.</summary>
public sealed class PlayerDataDto : MongoDocumentBase
{
    public const int CurrentVersion = 3;

    public string Name = "";
    public int Version = CurrentVersion;

    /// <summary>Experience within the level.</summary>
    public int Xp;
    public int Level = 1;

    /// <summary>Unix milliseconds; -1 for never.</summary>
    public long CreatedAt = -1;

    /// <summary>The chosen cosmetic for each part of the avatar.</summary>
    public Dictionary<CosmeticType, string> AvatarCustomization = [];
    public CustomSetSlots? CustomSetSlots;
    public ConsumableSlots? ConsumableSlots;
    public GearBoxSlots? GearBoxSlots;
    public PlayerDailyLogin? DailyLogin;
    public DeviceInfo? DeviceInfo;

    /// <summary>In the order in which they were unlocked, each once.</summary>
    public List<string> UnlockedFeatures = [];

    /// <summary>How many times each feature was unlocked.</summary>
    public Dictionary<string, int> UnlockedFeaturesAmount = [];

    public void SetInitialPlayerCustomization() => AvatarCustomization = new()
    {
        [CosmeticType.Ethnicity] = "ID_Race_0",
        [CosmeticType.BodyType] = "ID_BodyType_0",
        [CosmeticType.OutfitSkin] = "ID_OutfitSkin_13",
        [CosmeticType.HeadSkin] = "ID_HeadSkin_0",
    };
}
