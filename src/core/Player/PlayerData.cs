namespace Kestro.Core;

/// <summary>
/// The player as the game and the server see it: the stored record, what the player owns, and the rules over both. It works on the record itself, so
/// there is nothing to convert: <see cref="ToDto"/> gives the same record back, changed by the rules that were used.
/// </summary>
public sealed partial class PlayerData
{
    public const int MinNameLength = PlayerNameValidator.MinNameLength;
    public const int MaxNameLength = PlayerNameValidator.MaxNameLength;

    readonly PlayerDataDto record;

    /// <summary>A stored player. What older records lack gets its default.</summary>
    public PlayerData(PlayerDataDto record, PlayerInventory? inventory = null, PlayerLevelProgression? levelProgression = null)
    {
        this.record = record;
        ChangeLevel(record.Level);
        ChangeXp(record.Xp);
        record.Version = PlayerDataDto.CurrentVersion;
        record.DailyLogin ??= new();
        record.CustomSetSlots ??= new();
        record.GearBoxSlots ??= new GearBoxSlots().CreateDefaultSlots();
        record.ConsumableSlots ??= new();
        record.ConsumableSlots.FillUp();
        SetPlayerInventory(inventory ?? new());
        if (levelProgression is not null) SetLevelProgression(levelProgression);
    }

    /// <summary>A new player, who owns nothing yet.</summary>
    public PlayerData(long id, DateTimeOffset now, PlayerLevelProgression? levelProgression = null)
        : this(new() { Id = id, Name = CreateGuestName(), CreatedAt = now.ToUnixTimeMilliseconds() }, null, levelProgression) =>
        record.SetInitialPlayerCustomization();

    public long Id => record.Id;
    public string Name => record.Name;

    /// <summary>Unix milliseconds.</summary>
    public long CreatedAt => record.CreatedAt;
    public DeviceInfo? DeviceInfo => record.DeviceInfo;
    public PlayerDailyLogin DailyLogin => record.DailyLogin!;
    public CustomSetSlots CustomSetSlots => record.CustomSetSlots!;
    public ConsumableSlots ConsumableSlots => record.ConsumableSlots!;
    public GearBoxSlots GearBoxSlots => record.GearBoxSlots!;
    public IReadOnlyDictionary<CosmeticType, string> AvatarCustomization => record.AvatarCustomization;

    /// <summary>The stored record. It stays the player's own: whoever keeps it sees later changes too.</summary>
    public PlayerDataDto ToDto() => record;

    public static string CreateGuestName() => "John Doe";

    /// <summary>Takes the name if it is a valid one, without the spaces around it; otherwise says what is wrong with it.</summary>
    public ResponseStatusType ChangeName(string newName)
    {
        var status = PlayerNameValidator.TryValidateName(newName, out string validated);
        if (status == ResponseStatusType.Success) record.Name = validated;
        return status;
    }

    public void ChangeDeviceInfo(DeviceInfo newInfo) => record.DeviceInfo = newInfo;

    public void CustomizeAvatar(CosmeticType slot, string id) => record.AvatarCustomization[slot] = id;

    /// <summary>In the order in which they were unlocked, each once.</summary>
    public IReadOnlyList<string> UnlockedFeatures => record.UnlockedFeatures;

    /// <summary>How many times each was unlocked.</summary>
    public IReadOnlyDictionary<string, int> UnlockedFeaturesAmount => record.UnlockedFeaturesAmount;

    public void AddUnlockedFeature(string featureId)
    {
        if (record.UnlockedFeatures.Contains(featureId))
        {
            record.UnlockedFeaturesAmount[featureId] = record.UnlockedFeaturesAmount.GetValueOrDefault(featureId) + 1;
            return;
        }
        record.UnlockedFeatures.Add(featureId);
        record.UnlockedFeaturesAmount[featureId] = 1;
    }

    // For a new level that the server tells of without the whole player: what it has opened, and how many of each.

    public void UpdateUnlockedFeatureList(List<string> newUnlockedList) => record.UnlockedFeatures = newUnlockedList;

    public void UpdateUnlockedFeatureAmount(IEnumerable<KeyValuePair<string, int>> amounts)
    {
        foreach (var (feature, amount) in amounts) record.UnlockedFeaturesAmount[feature] = amount;
    }
}
