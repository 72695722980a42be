namespace Kestro.Core;

/// <summary>One owned unit of gear: the last part of its content id, and the unit.</summary>
public sealed class EquippedItemDto
{
    public string Id = "";
    public long InstanceId;
}

/// <summary>A set of gear with a name: at most one unit of each type.</summary>
public sealed class CustomSetData
{
    public string Name = "Noname";
    public Dictionary<GearType, EquippedItemDto> CustomSet = [];

    public void ChangeName(string newName) => Name = newName;
}

/// <summary>The player's gear sets. The current one is what the player fishes with.</summary>
public sealed class CustomSetSlots
{
    public int CurrentSetIndex;
    public int MaxQuantity = 2;
    public List<CustomSetData> CustomSets = [];

    /// <summary>The first set if the index is beyond the last one. Throws if there is no set at all.</summary>
    public CustomSetData CurrentSet => CustomSets[CurrentSetIndex < CustomSets.Count ? CurrentSetIndex : 0];
}
