/*
 * Counts quest goals that aren't about landed fish: paid trips, opened gear boxes, gear upgrades
 * and matches at another spot. Each class registers a handler in Start, picks the events that
 * qualify and calls CountOne, which raises the number in the stored record and reports an update
 * or the completion. A saved state has to be restored before Start, since Listen registers nothing
 * once the target is reached.
 */
using Kestro.Core;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Quests;

// Objectives with something else than fish.

/// <summary>Journeys that were paid with a ticket.</summary>
public sealed class SpendTicketQuestObjective(IEventSystem events, int ticketAmount)
    : CountingObjective<SpendTicketQP>(events, ObjectiveType.SpendTicket, ticketAmount)
{
    public SpendTicketQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters) : this(events, parameters.Need(1).Whole(0)) =>
        Describe(texts, parameters);

    /// <summary>
    /// Returned by reference so that CountOne's increment lands in the stored record itself; with a
    /// copy GetState would go on writing the old number.
    /// </summary>
    protected override ref int Count => ref Progression.progressionAmount;

    public override void Start() => Listen(EventType.OnFishingTripStart, news =>
    {
        if (news.GetParam<bool>(0)) CountOne();
    });
}

/// <summary>Gear boxes, of any kind or of some.</summary>
/// <param name="gearId">such as "ID_Gearbox_TackleBox"; none for any box</param>
public sealed class OpenGearBoxQuestObjective(IEventSystem events, int amount, IReadOnlyList<string>? gearId)
    : CountingObjective<OpenGearBoxQP>(events, ObjectiveType.OpenGearBox, amount)
{
    /// <summary>
    /// Expects exactly two texts: "ID_Gearbox_TackleBox,ID_Gearbox_Other" and "3" give two accepted
    /// ids and a target of 3. Split doesn't trim, so a space after a comma becomes part of the id.
    /// </summary>
    public OpenGearBoxQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).Whole(1), parameters[0].Split(',')) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.progressionAmount;
    protected override object[] DescriptionArguments => [Translate(gearId?.FirstOrDefault() ?? ""), Target];

    public override void Start() => Listen(EventType.GearBox_Opening, news =>
    {
        // Without ids each opening counts. Otherwise the event must carry a received box whose
        // joined type and id equal a listed id exactly.
        if (gearId is not { Count: > 0 } || news.GetParam<GearboxViewData>(0)?.ReceivedGearbox is { } box && gearId.Contains($"ID_{box.Type}_{box.Id}")) CountOne();
    });
}

/// <summary>Upgrades of any gear.</summary>
public sealed class UpgradeEquipmentQuestObjective(IEventSystem events, int amount)
    : CountingObjective<UpgradeEquipmentQP>(events, ObjectiveType.UpgradeAmountGear, amount)
{
    public UpgradeEquipmentQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters) : this(events, parameters.Need(1).Whole(0)) =>
        Describe(texts, parameters);

    protected override ref int Count => ref Progression.UpgradeAmount;

    public override void Start() => Listen(EventType.OnGearUpgrade, _ => CountOne());

    /// <summary>
    /// Nothing counted is stored as an empty text, which ForceSetState reads back as a fresh
    /// record.
    /// </summary>
    public override string GetState() => Progress == 0 ? "" : base.GetState();
}

/// <summary>Upgrades of gear of a rarity.</summary>
public sealed class UpgradeSpecficTierEquipmentQuestObjective(IEventSystem events, Rarity equipmentTier, int amount)
    : CountingObjective<UpgradeSpecficTierEquipmentQP>(events, ObjectiveType.UpgradeTierGear, amount)
{
    /// <summary>
    /// Arguments are evaluated from left to right, so Need has checked the length before Whole
    /// reads index 1.
    /// </summary>
    public UpgradeSpecficTierEquipmentQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).One<Rarity>(0), parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.UpgradeAmount;
    protected override object[] DescriptionArguments => [equipmentTier, Target];

    public override void Start() => Listen(EventType.OnGearUpgrade, news =>
    {
        // Without gear in the event the left side is null, which equals no rarity.
        if (news.GetParam<Inventory.GearViewData>(1)?.Gear.Rarity == equipmentTier) CountOne();
    });

    public override string GetState() => Progress == 0 ? "" : base.GetState();
}

/// <summary>A match at another spot than this one, however it ends. A spot goes by the name of its scenery.</summary>
/// <param name="spotOf">where a match was; null if nobody knows that place</param>
public sealed class PlayOnDifferentSpotQuestObjective(IEventSystem events, Func<MatchData, string?> spotOf, string spotName)
    : CountingObjective<PlayOnDifferentSpotQP>(events, ObjectiveType.PlayOnDifferentSpot, 1)
{
    protected override ref int Count => ref Progression.progressionAmount;

    public override void Start() => ListenToMatches((_, match) =>
    {
        if (spotOf(match) is { } spot && spot != spotName) CountOne();
    });

    public override string GetState() => $"{Progress}";

    public override void ForceSetState(string? newProgress)
    {
        // Reads the bare number that GetState writes, where the base class would expect JSON. "1"
        // completes the objective at once through Tell; null or unreadable text becomes 0.
        Count = int.TryParse(newProgress, out int played) ? played : 0;
        Tell();
    }

    public override string GetProgression() => $"({Progress}/{Target})";
}
