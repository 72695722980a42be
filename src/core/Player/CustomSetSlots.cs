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
    const string NoName = "Noname";

    public string Name = NoName;
    public Dictionary<GearType, EquippedItemDto> CustomSet = [];

    /// <summary>The player has given it one.</summary>
    public bool HasName => Name != NoName;
}

/// <summary>The player's gear sets. The current one is what the player fishes with.</summary>
public sealed class CustomSetSlots
{
    /// <summary>What a set must hold to fish with it.</summary>
    public static readonly GearType[] Needed = [GearType.Rod, GearType.Reel, GearType.Lure, GearType.Line];

    public int CurrentSetIndex;
    public int MaxQuantity = 2;
    public List<CustomSetData> CustomSets = [];

    /// <summary>The first set if the index is beyond the last one. Throws if there is no set at all.</summary>
    public CustomSetData CurrentSet => CustomSets[CurrentSetIndex < CustomSets.Count ? CurrentSetIndex : 0];

    /// <summary>Makes a set the current one. Refused unless it has all that fishing needs.</summary>
    public void SelectCustomSet(int index)
    {
        RequireSet(index);
        foreach (var type in Needed)
            if (!CustomSets[index].CustomSet.ContainsKey(type)) throw Refusal($"CustomSet {index} has no {type} equipped");
        CurrentSetIndex = index;
    }

    public bool CanCreateCustomSet() => CustomSets.Count < MaxQuantity;

    /// <summary>A further set. It starts with the current one's gear, so that it can be fished with at once.</summary>
    public CustomSetData CreateCustomSet()
    {
        if (!CanCreateCustomSet()) throw Refusal("Max amount of sets available reached");
        var created = new CustomSetData();
        if (CustomSets.Count > 0)
            foreach (var (type, item) in CurrentSet.CustomSet)
                created.CustomSet[type] = new() { Id = item.Id, InstanceId = item.InstanceId };
        CustomSets.Add(created);
        return created;
    }

    /// <summary>Refused if another set has the name.</summary>
    public void ChangeCustomSetName(int customSetIndex, string newName)
    {
        RequireSet(customSetIndex);
        int other = CustomSets.FindIndex(set => set.Name == newName && set != CustomSets[customSetIndex]);
        if (other >= 0) throw Refusal($"Custom set {other} with same name");
        CustomSets[customSetIndex].Name = newName;
    }

    /// <summary>Whether any set holds this unit.</summary>
    public bool Holds(GearBase gear) =>
        CustomSets.Exists(set => set.CustomSet.TryGetValue(gear.GearType, out var item) && item.Id == gear.Id && item.InstanceId == gear.InstanceId);

    void RequireSet(int index)
    {
        if (index >= CustomSets.Count) throw Refusal("Selected Index greater than available custom sets");
        if (index < 0) throw Refusal("Selected Index is less than zero");
    }

    static BackendException Refusal(string message) => new(message, ResponseStatusType.Invalid_Operation);
}
