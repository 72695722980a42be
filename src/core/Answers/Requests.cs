namespace Kestro.Core;

/// <summary>One piece of gear to equip.</summary>
public sealed class EquipGearRequest
{
    public string ItemId = "";
    public long InstanceId;
}

/// <summary>What the experience of a catch is made of.</summary>
public sealed class AddXpOnCatchFishRequest
{
    public int score;
    public float fishRarityMultiplier;
    public int fishFamilyBaseXp;
}
