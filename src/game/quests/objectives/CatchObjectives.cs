/*
 * Counts fish towards a target, with a class for each kind of condition. The constructor that
 * takes texts and parameters reads the strings by position, passes the values to the primary
 * constructor and then calls Describe, so both ways of making an objective share one rule.
 * IsWanted decides whether a catch counts, and Count points at the field of the progress object
 * that holds the number. PerfectHooksQuestObjective differs: it listens to matches instead of
 * catches, since a lost fish can count there too.
 */
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Quests;

// Objectives with a number of landed fish. Each is made from values, or from the parameters of the quest tables.

/// <summary>Any fish.</summary>
public sealed class CatchFishQuestObjective(IEventSystem events, int amount) : CatchObjective<CatchFishQP>(events, ObjectiveType.CatchFish, amount)
{
    public CatchFishQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters) : this(events, parameters.Need(1).Whole(0)) =>
        Describe(texts, parameters);

    /// <summary>
    /// Returned by reference, so that counting writes straight into Progression; a plain value
    /// would change only a copy. The field's name differs between the progress types, hence an
    /// override in each class.
    /// </summary>
    protected override ref int Count => ref Progression.ProgressionCatchamount;
}

/// <summary>Fish of at least a weight, in grams.</summary>
public sealed class CatchFishSizeQuestObjective(IEventSystem events, int size, int amount)
    : CatchObjective<CatchFishSizeQP>(events, ObjectiveType.CatchFishSize, amount)
{
    /// <summary>
    /// Position 0 is the least weight and position 1 the amount: "2000", "3" asks for three fish of
    /// 2000 grams or more.
    /// </summary>
    public CatchFishSizeQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).Whole(0), parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.ProgressionCatchamount;
    /// <summary>
    /// The threshold comes first and the target second. The weight is written with the group
    /// separators of the current culture.
    /// </summary>
    protected override object[] DescriptionArguments => [$"{size:N0}", Target];
    protected override bool IsWanted(Catch caught) => caught.Fish.Weight >= size;
}

/// <summary>Fish of a rarity.</summary>
public sealed class CatchFishSpecificTierObjective(IEventSystem events, FishRarityType rarity, int amount)
    : CatchObjective<CatchFishSpecificTierQP>(events, ObjectiveType.CatchFishSpecificTier, amount)
{
    public CatchFishSpecificTierObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).One<FishRarityType>(0), parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.progressionAmount;
    protected override object[] DescriptionArguments => [rarity, Target];
    protected override bool IsWanted(Catch caught) => caught.Fish.FishRarity == rarity;
}

/// <summary>Fish of a family.</summary>
public sealed class CatchFishSpecificFamilyQuestObjective(IEventSystem events, FishFamilyType family, int amount)
    : CatchObjective<CatchFishSpecificFamilyQP>(events, ObjectiveType.CatchFishSpecificFamily, amount)
{
    /// <summary>
    /// Stays null when the objective is made from plain values; the description then falls back on
    /// the enum's name for the family.
    /// </summary>
    readonly SessionData? session;

    public CatchFishSpecificFamilyQuestObjective(IEventSystem events, ILocalizationService texts, SessionData session, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).One<FishFamilyType>(0), parameters.Whole(1))
    {
        // Set before Describe, so that a text built there can already use the family's display
        // name.
        this.session = session;
        Describe(texts, parameters);
    }

    protected override ref int Count => ref Progression.ProgressionCatchamount;
    protected override object[] DescriptionArguments => [Translate(session?.FindFishFamily(family).DisplayName ?? $"{family}"), Target];
    protected override bool IsWanted(Catch caught) => caught.Fish.FamilyType == family;
}

/// <summary>Fish that are worth more than a score.</summary>
public sealed class CatchFishWorthScoreObjective(IEventSystem events, int score, int amount)
    : CatchObjective<CatchFishWorthScoreQP>(events, ObjectiveType.CatchFishWorthScore, amount)
{
    public CatchFishWorthScoreObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).Whole(0), parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.ProgressionCatchamount;
    protected override object[] DescriptionArguments => [$"{score:N0}", Target];
    /// <summary>
    /// Strictly more, unlike the weight rule: with a score of 500, a catch worth 500 does not count
    /// and one worth 501 does.
    /// </summary>
    protected override bool IsWanted(Catch caught) => caught.Score > score;
}

/// <summary>Fish with a certain lure on the line.</summary>
public sealed class CatchFishBySpecificLureQuestObjective(IEventSystem events, string lureId, int amount)
    : CatchObjective<CatchFishBySpecificLureQP>(events, ObjectiveType.CatchFishBySpecificLure, amount)
{
    public CatchFishBySpecificLureQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2)[0], parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.progressionAmount;
    protected override object[] DescriptionArguments => [Translate(lureId), Target];
    /// <summary>
    /// The ids are compared exactly, upper and lower case included.
    /// </summary>
    protected override bool IsWanted(Catch caught) => caught.Match.LureId == lureId;
}

/// <summary>Fish from one of the shoals at a spot.</summary>
public sealed class CatchFishInSpecficShoalsQuestObjective(IEventSystem events, Shoalsenum shoal, int amount)
    : CatchObjective<CatchFishInSpecficShoalsQP>(events, ObjectiveType.CatchFishInSpecficShoals, amount)
{
    public CatchFishInSpecficShoalsQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).One<Shoalsenum>(0), parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.progressionAmount;
    protected override object[] DescriptionArguments => [Translate($"{shoal}"), Target];
    /// <summary>
    /// The enum's numbers have to match the shoal indexes of a match; renumbering Shoalsenum would
    /// make this objective count fish from another shoal.
    /// </summary>
    protected override bool IsWanted(Catch caught) => caught.Match.ShoalIndex == (int)shoal;
}

/// <summary>Fish that were hooked perfectly.</summary>
/// <param name="afterWinState">only those that were landed, too</param>
public sealed class PerfectHooksQuestObjective(IEventSystem events, int amount, bool afterWinState = true)
    : CountingObjective<PerfectHooksQP>(events, ObjectiveType.HitPerfectHooks, amount)
{
    /// <summary>
    /// Two forms are read, with the amount last in both: "5" means five perfect hooks on landed
    /// fish, as a lone amount takes true for afterWinState, while "false", "5" lets hooks on lost
    /// fish count as well.
    /// </summary>
    public PerfectHooksQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(Math.Max(parameters.Count, 1) > 1 ? 2 : 1).Whole(parameters.Count - 1), parameters.Count == 1 || bool.Parse(parameters[0])) =>
        Describe(texts, parameters);

    protected override ref int Count => ref Progression.ProgressionCatchamount;

    public override void Start() => ListenToMatches((result, match) =>
    {
        // The match holds the grade as a number, so the enum is cast for the comparison. With
        // afterWinState false, the result of the match makes no difference.
        if (match.CatchPhaseGrade == (int)HookPrecision.Perfect && (result.Status == EndGameStatus.Win || !afterWinState)) CountOne();
    });
}
