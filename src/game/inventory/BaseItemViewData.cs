using Kestro.Core;
using Kestro.Runtime.Player;
using SkiaSharp;

namespace Kestro.Runtime.Inventory;

/// <summary>
/// An owned item as the screens show it; several equal ones are one. After each change of the player all of them are made anew: who keeps one finds it again
/// by its id and instance id, never by the object.
/// </summary>
/// <param name="displayName">the term of its name</param>
/// <param name="instanceId">of several that of the first</param>
public abstract class BaseItemViewData(string displayName, string id, long instanceId, int level, Rarity rarity, int artId) : INewItem
{
    Func<SKImage?>? icon;

    public string DisplayName { get; } = displayName;
    public string Id { get; } = id;
    public long InstanceId { get; } = instanceId;
    public int Level { get; } = level;
    public Rarity Rarity { get; } = rarity;
    public int ArtID { get; } = artId;

    /// <summary>How many the player owns.</summary>
    public int Count { get; protected set; } = 1;
    /// <summary>How many of them are chosen to be melted down.</summary>
    public int CountAsMaterial { get; protected set; }
    public SKImage? Icon => icon?.Invoke();
    /// <summary>It belongs to the set in use. Only who lists what can be melted down says so.</summary>
    public bool IsEquipped { get; set; }

    string INewItem.Type => KindOfItem;
    protected abstract string KindOfItem { get; }

    public void AddItem() => Count++;
    public void ResetCount() => Count = 0;
    /// <param name="picture">asked when it is shown: nobody waits for the pictures of all that he owns</param>
    public void SetIcon(Func<SKImage?> picture) => icon = picture;

    public bool IsGroupItem(string id) => id == Id;
    public bool IsGroupItem(string id, int level) => id == Id && level == Level;

    public void AddMaterial() => CountAsMaterial++;
    /// <summary>For lists that count by themselves what is chosen of a group; the workshop counts by units.</summary>
    public void RemoveMaterial() => CountAsMaterial--;
    /// <summary>Likewise, when the choice begins anew.</summary>
    public void RemoveAllMaterial() => CountAsMaterial = 0;

    /// <param name="isEquippedOrSelected">one of them is in use, or is what the others are melted down for: it stays</param>
    public bool CanAddAnotherMaterial(bool isEquippedOrSelected) => CountAsMaterial < Count - (isEquippedOrSelected ? 1 : 0);
}
