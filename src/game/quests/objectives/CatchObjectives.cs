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

    protected override ref int Count => ref Progression.ProgressionCatchamount;
}

/// <summary>Fish of at least a weight, in grams.</summary>
public sealed class CatchFishSizeQuestObjective(IEventSystem events, int size, int amount)
    : CatchObjective<CatchFishSizeQP>(events, ObjectiveType.CatchFishSize, amount)
{
    public CatchFishSizeQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).Whole(0), parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.ProgressionCatchamount;
    protected override object[] DescriptionArguments => [size, Target];
    protected override bool IsWanted(FishData fish) => fish.Weight >= size;
}

/// <summary>Fish of a rarity.</summary>
public sealed class CatchFishSpecificTierObjective(IEventSystem events, FishRarityType rarity, int amount)
    : CatchObjective<CatchFishSpecificTierQP>(events, ObjectiveType.CatchFishSpecificTier, amount)
{
    public CatchFishSpecificTierObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).One<FishRarityType>(0), parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.progressionAmount;
    protected override object[] DescriptionArguments => [rarity, Target];
    protected override bool IsWanted(FishData fish) => fish.FishRarity == rarity;
}

/// <summary>Fish of a family.</summary>
public sealed class CatchFishSpecificFamilyQuestObjective(IEventSystem events, FishFamilyType family, int amount)
    : CatchObjective<CatchFishSpecificFamilyQP>(events, ObjectiveType.CatchFishSpecificFamily, amount)
{
    readonly SessionData? session;

    public CatchFishSpecificFamilyQuestObjective(IEventSystem events, ILocalizationService texts, SessionData session, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).One<FishFamilyType>(0), parameters.Whole(1))
    {
        this.session = session;
        Describe(texts, parameters);
    }

    protected override ref int Count => ref Progression.ProgressionCatchamount;
    protected override object[] DescriptionArguments => [Translate(session?.FindFishFamily(family).DisplayName ?? $"{family}"), Target];
    protected override bool IsWanted(FishData fish) => fish.FamilyType == family;
}

/// <summary>Fish that are worth more than a score.</summary>
public sealed class CatchFishWorthScoreObjective(IEventSystem events, int score, int amount)
    : CountingObjective<CatchFishWorthScoreQP>(events, ObjectiveType.CatchFishWorthScore, amount)
{
    public CatchFishWorthScoreObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).Whole(0), parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.ProgressionCatchamount;
    protected override object[] DescriptionArguments => [score, Target];

    public override void Start() => ListenToResults(result =>
    {
        if (result.Status == EndGameStatus.Win && result.Score > score) CountOne();
    });
}

/// <summary>Fish with a certain lure on the line.</summary>
public sealed class CatchFishBySpecificLureQuestObjective(IEventSystem events, string lureId, int amount)
    : CountingObjective<CatchFishBySpecificLureQP>(events, ObjectiveType.CatchFishBySpecificLure, amount)
{
    public CatchFishBySpecificLureQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2)[0], parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.progressionAmount;
    protected override object[] DescriptionArguments => [Translate(lureId), Target];

    public override void Start() => ListenToResults(result =>
    {
        if (result.Status == EndGameStatus.Win && result.Player?.GetEquippedGear(GearType.Lure)?.Id == lureId) CountOne();
    });
}

/// <summary>As they stand before the player.</summary>
public enum Shoalsenum { Left, Center, Right }

/// <summary>Fish from one of the shoals at a spot.</summary>
public sealed class CatchFishInSpecficShoalsQuestObjective(IEventSystem events, Shoalsenum shoal, int amount)
    : CountingObjective<CatchFishInSpecficShoalsQP>(events, ObjectiveType.CatchFishInSpecficShoals, amount)
{
    int currentShoal = -1;

    public CatchFishInSpecficShoalsQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(2).One<Shoalsenum>(0), parameters.Whole(1)) => Describe(texts, parameters);

    protected override ref int Count => ref Progression.progressionAmount;
    protected override object[] DescriptionArguments => [Translate($"{shoal}"), Target];

    public override void Start()
    {
        // The shore forgets the shoal before the catch is told: here it counts until another one is chosen.
        Listen(EventType.OnShoalsVisualizationStateChanged, news => currentShoal = news.GetParam(1, -1) is >= 0 and var chosen ? chosen : currentShoal);
        ListenToResults(result =>
        {
            if (result.Status == EndGameStatus.Win && currentShoal == (int)shoal) CountOne();
        });
    }
}

/// <summary>Fish that were hooked perfectly.</summary>
/// <param name="afterWinState">only those that were landed, too</param>
public sealed class PerfectHooksQuestObjective(IEventSystem events, int amount, bool afterWinState = true)
    : CountingObjective<PerfectHooksQP>(events, ObjectiveType.HitPerfectHooks, amount)
{
    const int None = -1, Perfect = 2;
    int grade = None;

    public PerfectHooksQuestObjective(IEventSystem events, ILocalizationService texts, IReadOnlyList<string> parameters)
        : this(events, parameters.Need(Math.Max(parameters.Count, 1) > 1 ? 2 : 1).Whole(parameters.Count - 1), parameters.Count == 1 || bool.Parse(parameters[0])) =>
        Describe(texts, parameters);

    protected override ref int Count => ref Progression.ProgressionCatchamount;

    public override void Start()
    {
        Listen(EventType.OnStartPrecisionFeedback, news => grade = news.GetParam(0, None));
        ListenToResults(result =>
        {
            if (grade == Perfect && (result.Status == EndGameStatus.Win || !afterWinState)) CountOne();
            grade = None; // each hook counts once, whatever comes of it
        });
    }
}
