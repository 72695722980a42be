/*
 * Checks for each kind of objective what it counts, what it ignores and how it goes on after a
 * restart. The helpers at the top dispatch the same events as the game, and Kinds says for each
 * kind which of them count and which only come near. Begin makes an objective through the factory,
 * gives it a stored state and writes down what it tells. The general tests run over AllKinds, and
 * the rest covers objectives that are made without the factory. All objectives of a test listen to
 * the same EventSystem, so one that is done with has to be detached.
 */
using Kestro.Core;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;
using Kestro.Tests.Engine;
using Xunit;
using static Kestro.Core.ObjectiveType;
using Rarity = Kestro.Core.Rarity;

namespace Kestro.Tests.Quests;

/// <summary>What counts for each kind of objective. The events are told as the game tells them.</summary>
public sealed class ObjectiveTests : GameTest
{
    const FishFamilyType Perch = FishFamilyType.YellowPerch, Bass = FishFamilyType.SpottedBass;

    readonly EventSystem events = new();
    readonly ObjectiveFactory factory;
    /// <summary>
    /// Read at each catch, so a test can move the angler by changing it.
    /// </summary>
    string spot = "Jetty";

    /// <summary>
    /// Made here and not at the field, because a field initializer can't use the Game of the base
    /// class.
    /// </summary>
    public ObjectiveTests() => factory = new(events, new LocalizationService(Game, new ContentServer()), new SessionData(events, Game.Store), null!);

    // ---- what happens in the game

    void Travel(bool withTicket) => events.Dispatch(EventType.OnFishingTripStart, withTicket, "Clear", "Day");

    /// <summary>
    /// The box gets the short id, while the parameters of the objective name it with "ID_Gearbox_"
    /// in front. The objective has to match the two.
    /// </summary>
    void OpenBox(string id) => events.Dispatch(EventType.GearBox_Opening, new GearboxViewData("", []) { ReceivedGearbox = new(id) });

    void Upgrade(Rarity rarity) => events.Dispatch(EventType.OnGearUpgrade, new GearUpgradeEventData { Gear = new(new Lure { Rarity = rarity }) });

    /// <summary>
    /// By default an ordinary catch that is won. A test names only what matters to it, so it is
    /// clear which property made the catch count. The grade of the hook travels as a number.
    /// </summary>
    void Fish(FishFamilyType family = Perch, FishRarityType rarity = FishRarityType.Common, int weight = 500, int score = 100, string lure = "Spoon",
        int shoal = 0, HookPrecision hook = HookPrecision.Great, EndGameStatus end = EndGameStatus.Win) =>
        events.Dispatch(EventType.Gameplay_FishingEnd, new MatchResult
        {
            Status = end, Score = score, Match = FishingData.Past(end, new(new(new() { FishFamilyType = family }), rarity, weight),
                new() { LureId = lure, ShoalIndex = shoal, CatchPhaseGrade = (int)hook, DestinationId = spot }),
        });

    /// <summary>
    /// The same ordinary fish, but the line breaks, so that only the end of the match differs.
    /// </summary>
    void Lose() => Fish(end: EndGameStatus.LineBreaks);

    /// <summary>For each kind what designers write, what counts twice, and what comes near to it but doesn't count.</summary>
    static readonly Dictionary<ObjectiveType, (string[] Parameters, Action<ObjectiveTests> First, Action<ObjectiveTests> Second, Action<ObjectiveTests> Near)> Kinds = new()
    {
        [CatchFish] = (["2"], game => game.Fish(), game => game.Fish(Bass), game => game.Lose()),
        [CatchFishSize] = (["500", "2"], game => game.Fish(weight: 500), game => game.Fish(weight: 900), game => game.Fish(weight: 499)),
        [CatchFishSpecificTier] = (["Rare", "2"], Rare, Rare, game => game.Fish(rarity: FishRarityType.Epic)),
        [CatchFishWorthScore] = (["100", "2"], game => game.Fish(score: 101), game => game.Fish(score: 200), game => game.Fish(score: 100)),
        [OrderedFishList] = (["YellowPerch,SpottedBass"], game => game.Fish(Perch), game => game.Fish(Bass), game => game.Fish(FishFamilyType.LargemouthBass)),
        [SpendTicket] = (["2"], game => game.Travel(true), game => game.Travel(true), game => game.Travel(false)),
        [CatchEachFamily] = (["YellowPerch,SpottedBass"], game => game.Fish(Bass), game => game.Fish(Perch), game => game.Fish(FishFamilyType.LargemouthBass)),
        [CatchFishBySpecificLure] = (["Jig", "2"], Jig, Jig, game => game.Fish(lure: "Spoon")),
        [HitPerfectHooks] = (["2"], Perfect, Perfect, game =>
        {
            // Two ways to miss: a fish that is caught with a lesser hook, and a perfect hook whose
            // fish gets away.
            game.Fish(hook: HookPrecision.Great);
            game.Fish(hook: HookPrecision.Perfect, end: EndGameStatus.LineBreaks);
        }),
        [OpenGearBox] = (["ID_Gearbox_A,ID_Gearbox_B", "2"], game => game.OpenBox("A"), game => game.OpenBox("B"), game => game.OpenBox("C")),
        [CatchFishInSpecficShoals] = (["Center", "2"], Center, Center, game => game.Fish(shoal: 2)),
        [UpgradeTierGear] = (["Epic", "2"], game => game.Upgrade(Rarity.Epic), game => game.Upgrade(Rarity.Epic), game => game.Upgrade(Rarity.Rare)),
        [UpgradeAmountGear] = (["2"], game => game.Upgrade(Rarity.Epic), game => game.Upgrade(Rarity.Common), game => game.Fish()),
        [CatchFishSpecificFamily] = (["YellowPerch", "2"], game => game.Fish(Perch), game => game.Fish(Perch), game => game.Fish(Bass)),
    };

    /// <summary>
    /// Has a name because the same event serves as the first and as the second one that counts. The
    /// three below are like it.
    /// </summary>
    static void Rare(ObjectiveTests game) => game.Fish(rarity: FishRarityType.Rare);

    static void Jig(ObjectiveTests game) => game.Fish(lure: "Jig");

    static void Perfect(ObjectiveTests game) => game.Fish(hook: HookPrecision.Perfect);

    /// <summary>
    /// The center is the shoal with index 1. The near miss in the table uses 2.
    /// </summary>
    static void Center(ObjectiveTests game) => game.Fish(shoal: 1);

    /// <summary>All that can come as a quest: one that has no line above fails.</summary>
    public static TheoryData<ObjectiveType> AllKinds => [.. Enum.GetValues<ObjectiveType>().Where(type => ObjectiveKind.Of(type) is { IsDrawn: true })];

    (IQuestObjective Objective, List<string> Heard) Begin(ObjectiveType kind, string stored = "")
    {
        var objective = factory.Make(new() { ObjectiveType = kind, ParamsList = [.. Kinds[kind].Parameters] })!;
        // Before the handlers are attached and before the start, as when a saved game is loaded:
        // what was stored isn't reported as new progress.
        objective.ForceSetState(stored);
        var heard = new List<string>();
        objective.OnUpdate += () => heard.Add($"{objective.Progress}");
        objective.OnCompleted += () => heard.Add("completed");
        // Last, so that an objective which is complete from the start is heard as well.
        objective.Start();
        return (objective, heard);
    }

    [Theory]
    [MemberData(nameof(AllKinds))]
    public void An_objective_counts_what_it_names_and_nothing_else_also_after_a_restart(ObjectiveType kind)
    {
        // The near events lie close to the limit. A weight of 500 counts where 500 is asked for,
        // and 499 doesn't. A score has to be above 100, so 101 counts and 100 doesn't.
        var (_, first, second, near) = Kinds[kind];
        var (before, heard) = Begin(kind);
        near(this);
        Assert.Empty(heard);
        first(this);
        // Once more after the first success, because a wrong event must not count then either.
        near(this);
        Assert.Equal(["1"], heard);
        // Detaches the old objective. Otherwise it would hear the events meant for its successor
        // and add to heard.
        before.ClearEvent();

        var (after, heardLater) = Begin(kind, before.GetState());
        second(this);
        // One more than is needed. The objective tells of its completion once, without a separate
        // word about the progress, and stays at 2 of 2.
        second(this);
        Assert.Equal(["completed"], heardLater);
        Assert.Single(heard);
        Assert.Equal((2, "(2/2)"), (after.Progress, after.GetProgression()));
        if (kind != CatchFishSpecificFamily) Assert.DoesNotContain("{", after.DescriptionBuilder()); // the session would know the fish's name
    }

    [Theory]
    [MemberData(nameof(AllKinds))]
    public void What_designers_have_written_wrongly_is_an_error_and_no_quest_that_is_done_at_once(ObjectiveType kind)
    {
        var parameters = Kinds[kind].Parameters;
        Assert.True(ObjectiveKind.Of(kind)!.Fits(parameters));
        // No parameters at all, and two too many. Both must fail when the objective is made, not
        // later while it counts.
        foreach (string[] wrong in (string[][])[[], [.. parameters, "1", "1"]])
            Assert.Throws<FormatException>(() => factory.Make(new() { ObjectiveType = kind, ParamsList = [.. wrong] }));
    }

    [Fact]
    public void Another_spot_is_played_at_however_the_match_ends()
    {
        // The objective wants any spot but "Jetty". A win there doesn't count, while a lost match
        // at "Reeds" completes it.
        var objective = new PlayOnDifferentSpotQuestObjective(events, match => match.DestinationId, "Jetty");
        objective.Start();
        Fish();
        Assert.False(objective.IsCompleted);
        spot = "Reeds";
        Lose();
        // The state of this kind is a bare number and not JSON.
        Assert.Equal((true, "1", "(1/1)"), (objective.IsCompleted, objective.GetState(), objective.GetProgression()));
    }

    /// <summary>A later version of the game can ask for less than was done.</summary>
    [Theory]
    [InlineData(OpenGearBox)]
    [InlineData(CatchFishBySpecificLure)]
    public void More_than_enough_is_enough(ObjectiveType kind) => Assert.True(Begin(kind, """{"progressionAmount":4}""").Objective.IsCompleted);

    [Fact]
    public void The_first_lessons_keep_their_fish_as_numbers()
    {
        var lesson = new OrderedFishListObjective(events, [(FishFamilyType)3, (FishFamilyType)7, Perch], ftueObjective: true);
        // The entry that is no number is dropped when the state is read. Two fish remain, and they
        // are written back as "3,7".
        lesson.ForceSetState("3,x,7");
        Assert.Equal((2, "3,7"), (lesson.Progress, lesson.GetState()));
        lesson.Start();
        // The third and last fish of the list, so the lesson is complete.
        Fish(Perch);
        Assert.True(lesson.IsCompleted);
    }
}
