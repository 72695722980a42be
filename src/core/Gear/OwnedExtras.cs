namespace Kestro.Core;

/// <summary>One owned unit of something that is used up.</summary>
public sealed class Consumable
{
    public string Id = "";
    public long InstanceId;
    public string Name = "";
    public int ArtID;
    public ConsumableType Type;
    public ConsumableUsage Usage;
    public int Tier;
    public int Value;
}

/// <summary>Something the avatar wears or is.</summary>
public sealed class Cosmetic
{
    public string Id = "";
    public long InstanceId;
    public string Name = "";
    public int ArtID;
    public Rarity Rarity;
    public CosmeticType CosmeticType;
}
