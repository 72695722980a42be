namespace Kestro.Core;

/// <summary>One line of what the player receives, as the screens show it.</summary>
public interface IRewardItem
{
    /// <summary>The word for its kind: "XP", a currency's name or an item type.</summary>
    string Type { get; }
    string Id { get; }

    /// <summary>The content id of what is received.</summary>
    string ContentPath { get; }
    int Amount { get; }
}

public sealed class XPRewardData(int amount) : IRewardItem
{
    public string Type => "XP";
    public string Id => "XP";
    public string ContentPath => "XP";
    public int Amount => amount;
}

public sealed class CurrencyRewardData(KestroCurrency currency, int amount) : IRewardItem
{
    public KestroCurrency CurrencyType => currency;
    public string Type => currency.ToString();
    public string Id => currency.ToString();
    public string ContentPath => ContentIdFinder.Currency(currency);
    public int Amount => amount;
}

/// <summary>A consumable by the word for its kind.</summary>
public sealed class ConsumableRewardData(string type, int amount) : IRewardItem
{
    public string Type => type;
    public string Id => type;
    public string ContentPath => ContentIdFinder.Equipment(type, "Consumable");
    public int Amount => amount;
}

/// <summary>Gear, a consumable or a cosmetic.</summary>
public sealed class EquipamentRewardData(string id, string type, int amount) : IRewardItem
{
    /// <summary>The item type of its content id, which is not always the word in a reward's list.</summary>
    public string Type { get; } = type switch
    {
        "Race" => "RaceSkin",
        "OutfitSkin" or "HeadSkin" => "CostumeSkin",
        _ => type,
    };
    public string Id => id;
    public string ContentPath => ContentIdFinder.Equipment(id, Type);
    public int Amount => amount;
}

/// <summary>A closed gear box. Its id is what follows "ID_Gearbox_".</summary>
public sealed class GearBoxRewardData(string id) : IRewardItem
{
    public string Type => RewardDto.GearBoxTag;
    public string Id => id;
    public string ContentPath => ContentIdFinder.GearBox($"ID_{RewardDto.GearBoxTag}_{id}");
    public int Amount => 1;
}

/// <summary>Something that a reward unlocks.</summary>
public interface IUnlockableFeature
{
    string Identifier { get; }
    UnlockableFeatureType FeatureType { get; }

    /// <summary>The content id of what is unlocked; empty for a slot.</summary>
    string ContentPath { get; }
}

/// <summary>Spots of one destination.</summary>
public sealed class SpotRewardData : IUnlockableFeature
{
    readonly List<int> spotsIds = [];

    public SpotRewardData(string identifier, string contentId, string spotId)
    {
        (Identifier, ContentId) = (identifier, contentId);
        AddNewSpot(spotId);
    }

    public string Identifier { get; }

    /// <summary>The destination's id.</summary>
    public string ContentId { get; }
    public IReadOnlyList<int> SpotsIds => spotsIds;
    public UnlockableFeatureType FeatureType => UnlockableFeatureType.FishingDestination;
    public string ContentPath => ContentIdFinder.FishingDestination(ContentId);

    public void AddNewSpot(string spotId) => spotsIds.Add(int.TryParse(spotId, out int spot) ? spot : throw new FormatException("Error on parse spot index"));
}

/// <summary>A slot or another feature.</summary>
public sealed class UnlocableFeatureRewardData(string identifier, UnlockableFeatureType featureType) : IUnlockableFeature
{
    public string Identifier => identifier;
    public UnlockableFeatureType FeatureType => featureType;
    public string ContentPath => "";
}
