/*
 * Sets up a reel fight from a few fixed numbers, without the content folder. The constructor loads
 * the rules into Setup and builds a catalogue with a single fish family; Fish makes a hooked fish
 * from it, and Fight joins fish, gear, rules and event bus into a ReelPhase that has already
 * begun. Listen has to be called before the steps whose events are wanted, and TestFights.Play
 * then moves the fight on.
 */
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;

namespace Kestro.Tests.Gameplay;

/// <summary>
/// Round numbers to count with: a fish of a kilo that swims off with 5 units a second, gear that draws 20 and holds ten kilos, and a line that breaks
/// after ten seconds of reeling.
/// </summary>
sealed class TestWater
{
    /// <summary>
    /// Shared by all fights of a run, so a test that changed it would change the others. Strength
    /// counts in grams, like a fish's weight.
    /// </summary>
    public static readonly EquipmentStats Gear = new() { PlayerForce = 1, ReelSpeed = 20, Recovery = 0.2f, Strength = 10_000 };

    readonly Catalogue catalogue;
    readonly FishFamily family;

    /// <param name="acts">percent: whether a fish that has rested does something</param>
    public TestWater(int acts = 0, params FishActionsContent[] actions)
    {
        // Setup comes from a property initialiser, which runs before this body. The least and the
        // greatest start distance are both 0.5, which leaves nothing to chance there.
        Setup.LoadReelPhaseBackendData(new()
        {
            FishActionGrid = new() { XSize = 5, YSize = 5 }, TensionSystem = new() { MaxTension = 1 }, ComboSystem = new() { ComboForGreat = 2, ComboForPerfect = 3 },
            DistanceSystem = new() { StartFishDistanceMin = 0.5f, StartFishDistanceMax = 0.5f, FleeDistance = 100 },
            RodIndicator = new() { TargetCooldownMin = 1, TargetCooldownMax = 2, RodSpeed = 100, MaxRodRadiusFromGreenArea = 200 },
            RodReelGainConfig = new() { ReelInsideAreaBasicMode = new(1, 1, 0), NotReelingInsideArea = new(0, 0, 1) },
        });
        // With one profile at 100 and one stamina stage, no draw can pick another. The same object
        // goes into the family and the catalogue, so the two agree.
        var content = new FishFamilyContent
        {
            ContentId = "FishFamily.6", FishFamilyType = FishFamilyType.YellowPerch, Name = "YellowPerch", InitialSpeed = 5,
            Stamina = new() { MaxValue = 100, SpendingSpeed = 10, RegenerationSpeed = 5 },
            StaminaStages = [new() { StaminaState = StaminaState.Normal, ThresholdPercentage = new() { To = 1000 } }],
            MoodConfig = new() { MaxValue = 100, IncreaseRate = 50, DecreaseRate = 100, StaminaRecharged = 30, AngryCooldown = 4 },
            ActionProfiles = [new() { Id = "Calm", Probability = 100 }],
        };
        family = new(content);
        // The chance is shared out in whole numbers: two actions get 50 each, three get 33 and
        // leave 1 over. Without actions the selector never runs, so nothing is divided by zero.
        catalogue = new([
            content,
            new FishActionProfilesContent
            {
                ContentId = "FishActionProfiles.Calm", BaseActionExecuteChance = acts, IdleCooldown = 1,
                Actions = [.. actions.Select(action => new FishActionChanceDto { Id = action.Id, Chance = 100 / actions.Length })],
            },
            .. actions,
        ]);
    }

    public GameSetupData Setup { get; } = new();
    public EventSystem Events { get; } = new();

    public static HookPhaseConfigsDto Hook { get; } = new()
    {
        CursorVelocity = 1,
        PrecisionBar =
        [
            new() { Precision = HookPrecision.Great, LevelThicknessBonus = 0.5f },
            new() { Precision = HookPrecision.Perfect, LevelThicknessBonus = 0.25f },
        ],
        HookBonus = [new() { Precision = HookPrecision.Great, DistanceBonus = 0.2f }, new() { Precision = HookPrecision.Perfect, DistanceBonus = 0.9f }],
    };

    /// <summary>Loaded at once: everything is at hand.</summary>
    public FishData Fish(int weight = 1000, FishRarityType rarity = FishRarityType.Common)
    {
        // The seed is the same on each call, so two fish of equal weight and rarity are loaded
        // from the same draws.
        var fish = new FishData(family, rarity, weight) { IsHooked = true };
        fish.LoadFishData(new FishDataLocalLoader(catalogue, new() { Common = 1, Legendary = 2 }), new Random(1)).GetAwaiter().GetResult();
        return fish;
    }

    /// <summary>It has begun.</summary>
    public ReelPhase Fight(FishData? fish = null, float distance = 50, bool isExpert = false) =>
        new(Events, Setup, Hook, fish ?? Fish(), Gear, new Random(1), distance, isExpert) { HasBegun = true };

    /// <summary>What is told on the bus from now on, with its first entry.</summary>
    public List<(EventType, object?)> Listen(params EventType[] types)
    {
        // The list goes on growing after it has been returned. An event without parameters is
        // entered with null.
        var heard = new List<(EventType, object?)>();
        foreach (var type in types) Events.AddListener(type, data => heard.Add((type, data.GetParams().FirstOrDefault())));
        return heard;
    }
}

static class TestFights
{
    /// <summary>In steps as long as a frame.</summary>
    public static void Play(this ReelPhase fight, float seconds, bool isReeling)
    {
        // A part of a frame counts as a whole one: 0.01 s is 0.6 frames and still makes one step,
        // while 0 s makes none.
        for (int frame = 0; frame < seconds * 60; frame++) fight.Step(1 / 60f, 1 / 60f, isReeling);
    }
}
