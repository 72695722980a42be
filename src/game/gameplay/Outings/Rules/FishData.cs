using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>One fish of the match: what it is, and once it is hooked its strength, its temper and the speed that comes of them.</summary>
public sealed class FishData
{
    readonly float staminaMultiplier;
    readonly EquipmentStats player;
    float staminaBuff;

    public FishData(FishSpawnDataDto spawned, FishFamily family, EquipmentStats player, FishingRules rules, Random random)
    {
        (Spawned, Family, this.player) = (spawned, family, player);
        var multipliers = rules.ReelPhase.FishStaminaMultipliers;
        staminaMultiplier = spawned.FishRarity switch
        {
            FishRarityType.Common => multipliers.Common,
            FishRarityType.Rare => multipliers.Rare,
            FishRarityType.Epic => multipliers.Epic,
            FishRarityType.Legendary => multipliers.Legendary,
            _ => 1,
        };
        Stamina = MaxStamina;
        Actions = new(rules.Catalogue.Get<FishActionProfilesContent>(family.RandomizeFishActionsProfile(random)), rules.Catalogue);
        CurrentFishAction = Actions.Idle;
    }

    public FishSpawnDataDto Spawned { get; }
    public FishFamily Family { get; }
    public string FishId => Spawned.FishId;
    public string DisplayName => Family.DisplayName;
    public int Weight => Spawned.Weight;
    public bool IsHooked { get; set; }

    /// <summary>Units a second: above 0 it gets away, below 0 it comes in.</summary>
    public float Speed { get; private set; }
    public float Stamina { get; private set; }
    public float MaxStamina => Family.StaminaCfg.MaxValue * staminaMultiplier;
    public float Mood { get; private set; }
    public MoodStages CurrentMoodStage { get; private set; }
    public StaminaState CurrentStaminaModifier { get; private set; } = StaminaState.Energized;

    public FishActions Actions { get; }
    public GridAction CurrentFishAction { get; set; }
    public bool IsRunningIdleAction => CurrentFishAction == Actions.Idle;
    /// <summary>How well the reel does at the moment.</summary>
    public InsideOutsideAreaValues RodAndReelGain { get; set; } = new();

    /// <summary>The speed with which it crosses the screen.</summary>
    public float GetFishAreaSpeed() => CurrentFishAction.SpeedMultiplier * Family.InitialSpeed * (1 - player.FishSpeedReduction);

    public void Update(float seconds, bool isReeling)
    {
        UpdateMood(seconds, isReeling);
        UpdateStamina(seconds, isReeling);
        float target = GetFishAreaSpeed() - (isReeling ? player.ReelSpeed : 0) * RodAndReelGain.ReelSpeedGain;
        Speed += (target - Speed) * Math.Clamp(seconds * 10, 0, 1);
    }

    /// <summary>Being reeled in makes it angry in the end, which gives it new strength; then it needs time to boil up again.</summary>
    void UpdateMood(float seconds, bool isReeling)
    {
        var mood = Family.MoodCfg;
        bool boils = isReeling && mood.CurrentStage != MoodStages.Angry && mood.AngryCooldownFinished;
        Mood = boils ? MathF.Min(Mood + mood.Config.IncreaseRate * seconds, mood.Config.MaxValue) : MathF.Max(Mood - mood.Config.DecreaseRate * seconds, 0);
        if (Stamina == 0) Mood = 0;
        var stage = mood.UpdateCurrentStage(Mood, Stamina, seconds);
        if (stage == MoodStages.Angry && CurrentMoodStage == MoodStages.Calm) staminaBuff = mood.Config.StaminaRecharged;
        CurrentMoodStage = stage;
    }

    /// <summary>Anger refreshes only a fish that is about to do something.</summary>
    void UpdateStamina(float seconds, bool isReeling)
    {
        var config = Family.StaminaCfg;
        float stamina = Stamina + seconds * (isReeling ? -config.SpendingSpeed : config.RegenerationSpeed);
        if (!IsRunningIdleAction) stamina += staminaBuff - CurrentFishAction.StaminaCost * seconds;
        staminaBuff = 0;
        stamina = Math.Clamp(stamina, 0, MaxStamina);
        var stage = Family.GetStaminaStage(stamina);
        Stamina = Math.Clamp(stamina + stage.SpeedModifier * seconds, 0, MaxStamina);
        CurrentStaminaModifier = stage.StaminaState;
    }
}
