using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay.Outings;

namespace Kestro.Tests.Gameplay;

/// <summary>Round numbers to count with: a fish of a kilo, gear that holds ten, and a line that breaks after ten seconds of reeling.</summary>
static class TestWater
{
    public static readonly EquipmentStats Gear = new() { PlayerForce = 1, ReelSpeed = 20, Recovery = 0.2f, Strength = 10_000 };

    public static FishingRules Rules(int acts = 0, params FishActionsContent[] actions) => new(
        new()
        {
            OrbitSystem = new()
            {
                OrbitRadius = [0.5f, 1, 2], OrbitWidth = [0.2f, 0.2f, 0.2f], OrbitHeight = [0, 0, 0], FishOrbitSpeed = [1, 1, 1],
                OrbitCuriousFishRange = [Values(50, 130), Values(50, 130), Values(50, 130)], OrbitOffset = [Values(0, 0, 0), Values(0, 0, 0), Values(0, 0, 0)],
            },
            WaveSystem = new() { DirectedWaveAngle = 60, DirectedRangeWavePercentage = 0.5f },
            AttentionSystem = new() { TimerStartDecreasing = 2, AttentionDecreaseRate = 1, AttentionDecreaseAmount = 10 },
        },
        new()
        {
            CursorVelocity = 1,
            PrecisionBar =
            [
                new() { Precision = HookPrecision.Great, LevelThicknessBonus = 0.5f },
                new() { Precision = HookPrecision.Perfect, LevelThicknessBonus = 0.25f },
            ],
        },
        new()
        {
            FishActionGrid = new() { XSize = 5, YSize = 5 }, TensionSystem = new() { MaxTension = 1 },
            DistanceSystem = new() { StartFishDistanceMin = 0.5f, StartFishDistanceMax = 0.5f, FleeDistance = 100 },
            FishStaminaMultipliers = new() { Common = 1, Rare = 1, Epic = 1, Legendary = 2 },
            RodReelGainConfig = new() { ReelInsideAreaBasicMode = new(1, 1, 0), NotReelingInsideArea = new(0, 0, 1) },
        },
        new Catalogue([
            new FishFamilyContent
            {
                ContentId = "FishFamily.6", FishFamilyType = FishFamilyType.YellowPerch, Name = "YellowPerch", InitialSpeed = 5,
                Stamina = new() { MaxValue = 100, SpendingSpeed = 10, RegenerationSpeed = 5 },
                StaminaStages = [new() { StaminaState = StaminaState.Normal, ThresholdPercentage = new() { To = 1000 } }],
                MoodConfig = new() { MaxValue = 100, IncreaseRate = 50, DecreaseRate = 100, StaminaRecharged = 30, AngryCooldown = 4 },
                ActionProfiles = [new() { Id = "Calm", Probability = 100 }],
            },
            new FishActionProfilesContent
            {
                ContentId = "FishActionProfiles.Calm", BaseActionExecuteChance = acts, IdleCooldown = 1,
                Actions = [.. actions.Select(action => new FishActionChanceDto { Id = action.Id, Chance = 100 / actions.Length })],
            },
            new ZoneSystemContent { ContentId = ContentIdFinder.ZoneSystem(), ZoneInfos = [Zone("Near", orbit: 1), Zone("Far", orbit: 2)] },
            .. actions,
        ]));

    static FloatData Values(params float[] values) => new() { Value = values };

    /// <summary>Straight away from the angler.</summary>
    static ZoneInfoDto Zone(string id, int orbit) => new() { Id = id, OrbitIndex = orbit, MinRangeAngle = 90, MaxRangeAngle = 90 };

    public static FishData Fish(
        FishingRules rules, FishFamilies? families = null, int weight = 1000, string zone = "Near", FishRarityType rarity = FishRarityType.Common) =>
        new(new() { FishId = "one", FishFamily = FishFamilyType.YellowPerch, Weight = weight, ZoneId = zone, FishRarity = rarity },
            (families ?? new(rules.Catalogue)).Find(FishFamilyType.YellowPerch), Gear, rules, new Random(1));

    public static ReelPhase Fight(FishingRules rules, FishData? fish = null, float distance = 50) =>
        new(rules, fish ?? Fish(rules), Gear, new Random(1), distance);

    /// <summary>In steps as long as a frame.</summary>
    public static void Play(this ReelPhase fight, float seconds, bool isReeling)
    {
        for (int frame = 0; frame < seconds * 60; frame++) fight.Update(1 / 60f, isReeling);
    }
}
