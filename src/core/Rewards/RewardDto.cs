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

    public const string GearBoxTag = "Gearbox";

    public bool HasAnyReward() => XP > 0 || HC > 0 || SC > 0 || Tickets > 0 || RewardList is { Length: > 0 } || UnlockList is { Length: > 0 };

    /// <summary>What the screens list: experience, currencies, then the items, each with its amount. Gear boxes are opened on their own.</summary>
    public List<IRewardItem> GetRewardItems()
    {
        var items = new List<IRewardItem>();
        if (XP > 0) items.Add(new XPRewardData(XP));
        if (HC > 0) items.Add(new CurrencyRewardData(KestroCurrency.Hard, HC));
        if (SC > 0) items.Add(new CurrencyRewardData(KestroCurrency.Soft, SC));
        if (Tickets > 0) items.Add(new CurrencyRewardData(KestroCurrency.BookingTickets, Tickets));
        items.AddRange(ExtractItemsAmount(RewardList).Select(item => new EquipamentRewardData(item.Key, item.Value.Kind, item.Value.Amount)));
        return items;
    }

    /// <summary>Each item of a list once, with its kind and how many there are, in the list's order. Gear boxes are left out.</summary>
    public static OrderedDictionary<string, (string Kind, int Amount)> ExtractItemsAmount(string[]? rewardArray) =>
        new(Entries(rewardArray).Where(entry => !IsGearBox(entry)).CountBy(entry => entry)
            .Select(item => KeyValuePair.Create(item.Key, (Parts(item.Key).Kind, item.Value))));

    /// <summary>The gear boxes, one for each that is received.</summary>
    public List<GearBoxRewardData> GetReceivedGearBoxed() => [.. GetGearboxIdsFromRewards().Select(entry => new GearBoxRewardData(Parts(entry).Id))];

    /// <summary>The entries of the gear boxes, whole: "ID_Gearbox_7".</summary>
    public List<string> GetGearboxIdsFromRewards() => [.. Entries(RewardList).Where(IsGearBox)];

    /// <summary>What is unlocked, by destination id or feature name, in the list's order. Spots of one destination come together.</summary>
    public OrderedDictionary<string, IUnlockableFeature> GetUnlockedItems()
    {
        var features = new OrderedDictionary<string, IUnlockableFeature>();
        foreach (string entry in Entries(UnlockList))
        {
            if (!entry.StartsWith(nameof(UnlockableFeatureType.FishingDestination) + ".", StringComparison.Ordinal))
            {
                features.TryAdd(entry, new UnlocableFeatureRewardData(entry, Enum.Parse<UnlockableFeatureType>(entry)));
                continue;
            }
            var (destination, spot) = SpotParts(entry);
            if (features.GetValueOrDefault(destination) is SpotRewardData known) known.AddNewSpot(spot);
            else features.Add(destination, new SpotRewardData(nameof(UnlockableFeatureType.FishingDestination), destination, spot));
        }
        return features;
    }

    /// <summary>The numbers in "FishingDestination.12_Spot.3".</summary>
    public static (int Destination, int Spot) GetDestinationAndSpotIds(string unlockFeature)
    {
        var (destination, spot) = SpotParts(unlockFeature);
        return (int.Parse(destination), int.Parse(spot));
    }

    /// <summary>Adds another reward to this one and gives this one back.</summary>
    public RewardDto MergeReward(RewardDto rewardToMerge)
    {
        XP += rewardToMerge.XP;
        HC += rewardToMerge.HC;
        SC += rewardToMerge.SC;
        Tickets += rewardToMerge.Tickets;
        RewardList = Together(RewardList, rewardToMerge.RewardList);
        UnlockList = Together(UnlockList, rewardToMerge.UnlockList);
        return this;
    }

    /// <summary>What is in this one and not in the other.</summary>
    public RewardDto Without(RewardDto other) => new()
    {
        XP = Math.Max(0, XP - other.XP), HC = Math.Max(0, HC - other.HC), SC = Math.Max(0, SC - other.SC), Tickets = Math.Max(0, Tickets - other.Tickets),
        RewardList = Rest(RewardList, other.RewardList), UnlockList = Rest(UnlockList, other.UnlockList),
    };

    public RewardDto Clone() => new RewardDto().MergeReward(this);

    public override string ToString() => $"XP: {XP}, HC: {HC}, SC: {SC}, RewardList: {RewardList}, UnlockList: {UnlockList}";

    static IEnumerable<string> Entries(string[]? list) => (list ?? []).Where(entry => !string.IsNullOrEmpty(entry));

    static bool IsGearBox(string entry) => Parts(entry).Kind == GearBoxTag;

    static (string Kind, string Id) Parts(string entry) =>
        entry.Split('_', 3) is [_, var kind, var id] ? (kind, id) : throw new FormatException($"\"{entry}\" is no entry of a reward.");

    static (string Destination, string Spot) SpotParts(string entry) =>
        entry.Split('.', '_') is [_, var destination, _, var spot] ? (destination, spot) : throw new FormatException($"\"{entry}\" is no spot.");

    static string[]? Rest(string[]? list, string[]? taken)
    {
        var rest = list?.ToList();
        foreach (string entry in taken ?? []) rest?.Remove(entry);
        return rest?.ToArray();
    }

    static string[]? Together(string[]? first, string[]? second) => second is not { Length: > 0 } ? first : [.. first ?? [], .. second];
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

    /// <summary>The same as any other reward, without the experience.</summary>
    public RewardDto ToReward() => new() { SC = Currency, Tickets = Tickets, RewardList = [.. Gears.Select(gear => gear.Id)] };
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
