/*
 * Follows catches by fish family. The list objectives keep the families caught rather than a
 * number: their base class listens and adds a wanted fish's family to Caught, and the subclasses
 * decide in IsWanted by comparing the fish with what the list already holds. The two FTUE classes
 * keep a count instead. Where ftueObjective is set, GetState writes a plain text that
 * ForceSetState reads back, so the two have to change together.
 */
using Kestro.Core;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Quests;

/// <summary>An objective that names its fish. The first lessons keep its progress as a plain list of numbers.</summary>
public abstract class FamilyListObjective<TProgress>(IEventSystem events, ObjectiveType type, IReadOnlyList<FishFamilyType> families, bool ftueObjective)
    : QuestObjective<TProgress>(events, type, families.Count), IFamilyObjective where TProgress : class, new()
{
    public IReadOnlyList<FishFamilyType> Families => families;
    /// <summary>
    /// Hands out the live list as read-only, not a copy. ForceSetState can put another list in its
    /// place, so ask again instead of keeping it.
    /// </summary>
    IReadOnlyList<FishFamilyType> IFamilyObjective.Caught => Caught;
    public virtual bool IsOrdered => false;
    public override int Progress => Caught.Count;

    protected abstract ref List<FishFamilyType> Caught { get; }

    protected abstract bool IsWanted(Catch caught);

    public override void Start() => ListenToCatches(caught =>
    {
        if (!IsWanted(caught)) return;
        // Added before Tell, since Progress is the length of this list.
        Caught.Add(caught.Fish.FamilyType);
        Tell();
    });

    /// <summary>
    /// Nothing caught is stored as an empty text in both forms. For the first lessons, families
    /// with the numbers 3 and 7 become "3,7", in the order they were caught.
    /// </summary>
    public override string GetState() => Caught.Count == 0 ? "" : ftueObjective ? string.Join(',', Caught.Select(family => (int)family)) : base.GetState();

    public override void ForceSetState(string? newProgress)
    {
        if (!ftueObjective)
        {
            base.ForceSetState(newProgress);
            return;
        }
        // Null or an empty text gives an empty list, and parts that are not whole numbers are
        // dropped: "3,x,7" restores two catches. The result replaces the current list and is not
        // added to it.
        Caught = [.. (newProgress ?? "").Split(',').Where(number => int.TryParse(number, out _)).Select(number => (FishFamilyType)int.Parse(number))];
        Tell();
    }
}

/// <summary>For whoever shows the fish.</summary>
public interface IFamilyObjective
{
    IReadOnlyList<FishFamilyType> Families { get; }
    IReadOnlyList<FishFamilyType> Caught { get; }
    /// <summary>The families have to be caught one after the other.</summary>
    bool IsOrdered { get; }
}

/// <summary>These fish, one after the other. Others in between do no harm.</summary>
public sealed class OrderedFishListObjective(IEventSystem events, IReadOnlyList<FishFamilyType>? families, bool ftueObjective)
    : FamilyListObjective<OrderedFishQP>(events, ObjectiveType.OrderedFishList, families ?? [], ftueObjective)
{
    public OrderedFishListObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters) : this(events, parameters.Need(1).Families(0), false) =>
        Describe(texts, parameters);

    public override bool IsOrdered => true;
    protected override ref List<FishFamilyType> Caught => ref Progression.progressioncatchfish;

    /// <summary>
    /// The number caught so far is also the index of the family that is due next. The length check
    /// has to come first, or a catch after the last family would read past the end.
    /// </summary>
    protected override bool IsWanted(Catch caught) => Caught.Count < Families.Count && Families[Caught.Count] == caught.Fish.FamilyType;
}

/// <summary>One of each of these fish.</summary>
/// <param name="destinationId">where they have to be caught; empty for anywhere</param>
public sealed class CatchEachFamilyQuestObjective(IEventSystem events, IReadOnlyList<FishFamilyType>? families, bool ftueObjective, string destinationId = "")
    : FamilyListObjective<CatchEachFamilyQP>(events, ObjectiveType.CatchEachFamily, families ?? [], ftueObjective)
{
    public CatchEachFamilyQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(1).Families(0), false) => Describe(texts, parameters);

    protected override ref List<FishFamilyType> Caught => ref Progression.FishFamilyCaptured;

    /// <summary>
    /// A family counts once, so the list should not repeat one: a second mention would raise the
    /// target without a catch that could meet it.
    /// </summary>
    protected override bool IsWanted(Catch caught) => Families.Contains(caught.Fish.FamilyType) && !Caught.Contains(caught.Fish.FamilyType)
        && (destinationId == "" || caught.Match.DestinationId == destinationId);
}

/// <summary>For the first lessons: a number of fish of some families; none for any.</summary>
public sealed class CatchFishQuestObjectiveFTUE(IEventSystem events, int amount, IReadOnlyList<FishFamilyType>? families, bool ftueObjective)
    : CatchObjective<CatchFishFTUEQP>(events, ObjectiveType.CatchFish, amount)
{
    protected override ref int Count => ref Progression.ProgressionCatchamount;

    /// <summary>
    /// The pattern fails for null as well as for an empty list, and both then accept any fish.
    /// </summary>
    protected override bool IsWanted(Catch caught) => families is not { Count: > 0 } || families.Contains(caught.Fish.FamilyType);

    public override string GetState() => ftueObjective ? $"{Progress}" : base.GetState();

    public override void ForceSetState(string? newProgress)
    {
        if (!ftueObjective)
        {
            base.ForceSetState(newProgress);
            return;
        }
        // Null, empty or unreadable text sets the count to zero.
        Count = int.TryParse(newProgress, out int count) ? count : 0;
        Tell();
    }
}

/// <summary>For the first lessons: heavy fish of some families; none for any.</summary>
public sealed class CatchFishSizeQuestObjectiveFTUE(IEventSystem events, int size, int amount, IReadOnlyList<FishFamilyType>? families)
    : CatchObjective<CatchFishSizeFTUEQP>(events, ObjectiveType.CatchFishSize, amount)
{
    protected override ref int Count => ref Progression.ProgressionCatchamount;
    protected override object[] DescriptionArguments => [size, Target];

    protected override bool IsWanted(Catch caught) => caught.Fish.Weight >= size && (families is not { Count: > 0 } || families.Contains(caught.Fish.FamilyType));
}
