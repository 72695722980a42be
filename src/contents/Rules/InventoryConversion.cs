using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>From what the backend stores of a player's belongings to the records that the game works with.</summary>
public static partial class LiveOpsInventoryUtility
{
    const string Level = "Level", MergePoints = "MergePoints";

    /// <summary>The properties of a newly granted item.</summary>
    public static Dictionary<string, string> CreateItemDefaultProps() => new() { [Level] = "1", [MergePoints] = "0" };

    /// <summary>
    /// Everything a player owns, gear with its statistics. An item that can't be read, or whose profiles are missing, is left out with a line for the log:
    /// it doesn't cost the player the rest.
    /// </summary>
    public static PlayerInventory GetInventory(
        IReadOnlyCollection<OwnedItem> items, IReadOnlyDictionary<string, long> balances, HookPhaseConfigsDto hookPhase, ICatalogue catalogue,
        Action<string> log)
    {
        var inventory = new PlayerInventory();
        foreach (var (currency, amount) in ConvertCurrencies(balances)) inventory.Currencies[currency] = amount;
        foreach (var gear in SetGearStats(ConvertGear(items, catalogue, log), hookPhase, catalogue, log)) inventory.AddGear(gear);
        inventory.Consumables.AddRange(ConvertConsumables(items, catalogue));
        inventory.Cosmetics.AddRange(ConvertCosmetics(items, catalogue));
        return inventory;
    }

    /// <summary>The gear among the owned items, without statistics. One that can't be read is left out with a line for the log.</summary>
    public static List<GearBase> ConvertGear(IEnumerable<OwnedItem> items, ICatalogue catalogue, Action<string> log)
    {
        var gears = new List<GearBase>();
        foreach (var item in items)
        {
            var content = catalogue.Find<ItemContent>(item.ContentId);
            if (content is null) log($"Left out of the inventory: the catalogue has no \"{item.ContentId}\".");
            else if (content is EquipmentContent or LureContent && !item.Properties.ContainsKey(Level))
                log($"Left out of the inventory: \"{item.ContentId}\" ({item.InstanceId}) has no level.");
            else if (ConvertGear(content, Number(item, Level), item.InstanceId, Number(item, MergePoints)) is { } gear) gears.Add(gear);
        }
        return gears;
    }

    /// <summary>The record of a piece of gear, without statistics; null for an item that isn't gear.</summary>
    public static GearBase? ConvertGear(ItemContent content, int level, long instanceId = 0, int mergePoints = 0)
    {
        GearBase? gear = content switch
        {
            RodContent rod => new Rod { RodType = rod.RodType },
            ReelContent reel => new Reel { ReelType = reel.ReelType },
            LineContent line => new Line { LineType = line.LineType, InitialRarityProfile = line.RarityInitialProfile },
            LureContent lure => ConvertLure(lure),
            _ => null,
        };
        if (gear is null) return null;
        if (gear is Equipment equipment && content is EquipmentContent profiles)
        {
            equipment.InitialProfile = profiles.InitialProfile;
            equipment.ProgressionProfile = profiles.ProgressionProfile;
            equipment.RequiredLevel = profiles.RequiredLevel;
        }
        gear.Id = content.Id;
        gear.ArtID = content.ArtId;
        gear.Name = content.Name;
        gear.Rarity = content.Rarity;
        gear.Level = level;
        gear.InstanceId = instanceId;
        gear.MergePoints = mergePoints;
        return gear;
    }

    static Lure ConvertLure(LureContent lure) => new()
    {
        LureType = lure.LureType,
        RequiredLevel = lure.RequiredLevel,
        Category = lure.Category,
        Environment = lure.Environment,
        FishFamilies = lure.FishFamilies,
        ExtraFishFamilies = lure.ExtraFishFamilies,
        InitialProfile = lure.InitialProfile,
        InitialRarityProfile = lure.InitialRarityProfile,
        InitialPowerProfile = lure.InitialPowerProfile,
        InitialPowerRarityProfile = lure.InitialPowerRarityProfile,
        PowerProgressionProfile = lure.PowerProgressionProfile,
        PowerProgressionRarityProfile = lure.PowerProgressionRarityProfile,
        Extra1InitialPowerProfile = lure.Extra1InitialPowerProfile,
        Extra1InitialPowerRarityProfile = lure.Extra1InitialPowerRarityProfile,
        Extra1PowerProgressionProfile = lure.Extra1PowerProgressionProfile,
        Extra1PowerProgressionRarityProfile = lure.Extra1PowerProgressionRarityProfile,
        Extra2InitialPowerProfile = lure.Extra2InitialPowerProfile,
        Extra2InitialPowerRarityProfile = lure.Extra2InitialPowerRarityProfile,
        Extra2PowerProgressionProfile = lure.Extra2PowerProgressionProfile,
        Extra2PowerProgressionRarityProfile = lure.Extra2PowerProgressionRarityProfile,
    };

    /// <summary>The consumables among the owned items.</summary>
    public static List<Consumable> ConvertConsumables(IEnumerable<OwnedItem> items, ICatalogue catalogue) =>
        [.. from item in items
            let content = catalogue.Find<ConsumableContent>(item.ContentId)
            where content is not null
            select ConvertConsumable(content, item.InstanceId)];

    /// <summary>The record of a consumable; one that nobody owns has no instance.</summary>
    public static Consumable ConvertConsumable(ConsumableContent content, long instanceId = 0) => new()
    {
        Id = content.Id,
        InstanceId = instanceId,
        Name = content.Name,
        ArtID = content.ArtId,
        Type = content.Type,
        Usage = content.Usage,
        Tier = content.Tier,
        Value = content.Value,
    };

    /// <summary>The cosmetics among the owned items.</summary>
    public static List<Cosmetic> ConvertCosmetics(IEnumerable<OwnedItem> items, ICatalogue catalogue) =>
        [.. from item in items
            let content = catalogue.Find<CosmeticContent>(item.ContentId)
            where content is not null
            select new Cosmetic
            {
                Id = content.Id,
                InstanceId = item.InstanceId,
                Name = content.Name,
                ArtID = content.ArtId,
                Rarity = content.Rarity,
                CosmeticType = content.CosmeticType,
            }];

    /// <summary>The balances by currency. One too large for the game's records stands at their limit.</summary>
    public static Dictionary<KestroCurrency, int> ConvertCurrencies(IReadOnlyDictionary<string, long> balances) =>
        Enum.GetValues<KestroCurrency>().Where(currency => balances.ContainsKey(ContentIdFinder.Currency(currency)))
            .ToDictionary(currency => currency, currency => (int)Math.Clamp(balances[ContentIdFinder.Currency(currency)], int.MinValue, int.MaxValue));

    /// <summary>
    /// What to mark as new after a reward: the copy that came last of each item that is gear or a consumable, in the order of the reward.
    /// </summary>
    public static List<NotificationDto> GenerateNotificationDtoList(IEnumerable<string> rewardContentIds, IReadOnlyCollection<OwnedItem> items) =>
        [.. from contentId in rewardContentIds
            let type = ContentTypes.Of(contentId)
            where type is not null && (type.IsSubclassOf(typeof(EquipmentContent)) || type == typeof(LureContent) || type == typeof(ConsumableContent))
            let last = FindLastAdded(contentId, items)
            where last is not null
            select new NotificationDto { Type = contentId.Split('.')[1], Id = ContentIdFinder.InverseEquipment(contentId), InstanceId = last.InstanceId }];

    static OwnedItem? FindLastAdded(string contentId, IEnumerable<OwnedItem> items) => items.Where(item => item.ContentId == contentId).MaxBy(item => item.InstanceId);

    /// <summary>The copy that came last; null if the player has none.</summary>
    public static GearBase? FindLastAddedGear(string contentId, IEnumerable<GearBase> gear) =>
        gear.Where(item => item.Id == ContentIdFinder.InverseEquipment(contentId)).MaxBy(item => item.InstanceId);

    /// <summary>The copy that came last; null if the player has none.</summary>
    public static Consumable? FindLastAddedConsumable(string contentId, IEnumerable<Consumable> consumables) =>
        consumables.Where(item => item.Id == ContentIdFinder.InverseEquipment(contentId)).MaxBy(item => item.InstanceId);

    /// <summary>Whether a player of that level may equip the gear.</summary>
    public static ResponseStatusType GearEquipStatus(GearBase gear, int playerLevel) =>
        playerLevel < gear.RequiredLevel ? ResponseStatusType.Gear_Not_Enough_Level : ResponseStatusType.Success;

    /// <summary>The price of one more gear set: each costs more than the one before.</summary>
    public static int CalculateCustomSetCost(PlayerData player) => 100 * player.CustomSetSlots.CustomSets.Count;

    static int Number(OwnedItem item, string property) => int.TryParse(item.Properties.GetValueOrDefault(property), out int number) ? number : 0;
}
