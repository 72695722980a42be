using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Gameplay;

/// <summary>One fish of the match: what it is, and once it is hooked its strength, its temper and the speed that comes of them.</summary>
public sealed class FishData(FishFamily family, FishRarityType fishRarity, int weight)
{
    float staminaMultiplier = 1, staminaBuff;
    EquipmentStats player = new();

    public FishFamilyType FamilyType => family.Id;
    /// <summary>The key of its name.</summary>
    public string DisplayName => family.DisplayName;
    public FishRarityType FishRarity => fishRarity;
    /// <summary>Grams.</summary>
    public int Weight => weight;
    /// <summary>It has taken the lure.</summary>
    public bool IsHooked { get; set; }

    /// <summary>Units a second: above 0 it gets away, below 0 it comes in.</summary>
    public float Speed { get; set; }
    public float Force => family.PullForce;
    public float Stamina { get; private set; } = family.StaminaCfg.MaxValue;
    public float MaxStamina => family.StaminaCfg.MaxValue * staminaMultiplier;
    public float Mood { get; private set; }
    public MoodStages CurrentMoodStage { get; private set; }
    public StaminaState CurrentStaminaModifier { get; private set; } = StaminaState.Energized;

    /// <summary>Its temperament. There is none before the fish is loaded.</summary>
    public FishActionProfilesContent FishActionsProfile { get; private set; } = new();
    /// <summary>What one of its temperament can do, in the profile's order.</summary>
    public GridAction[] FishActions { get; private set; } = [];
    public GridAction IdleAction { get; private set; } = GridAction.Idle(0);
    public GridAction CurrentFishAction { get => field ?? IdleAction; set; }
    public bool IsRunningIdleAction => CurrentFishAction == IdleAction;
    /// <summary>How well rod and reel do at the moment.</summary>
    public InsideOutsideAreaValues RodAndReelGain { get; set; } = new();

    /// <summary>Gives the fish its temperament and its full strength.</summary>
    public async Task LoadFishData(IFishDataLoader loader, Random random)
    {
        staminaMultiplier = loader.GetStaminaMultiplier(fishRarity);
        Stamina = MaxStamina;
        FishActionsProfile = await loader.GetFishActionProfile(FamilyType, family.RandomizeFishActionsProfile(random));
        var actions = await loader.GetFishActions(FishActionsProfile);
        FishActions = [.. FishActionsProfile.Actions.Zip(actions, (entry, action) => new GridAction(action, entry.Chance))];
        IdleAction = GridAction.Idle(FishActionsProfile.IdleCooldown);
        SelectIdleAction();
    }

    /// <summary>The fight begins: against this gear.</summary>
    public void Setup(EquipmentStats player) => this.player = player;

    public void SelectIdleAction() => CurrentFishAction = IdleAction;

    /// <summary>The speed with which it crosses the screen.</summary>
    public float GetFishAreaSpeed() => CurrentFishAction.SpeedMultiplier * family.InitialSpeed * (1 - player.FishSpeedReduction);

    /// <summary>Once a frame while it is fought. A tired fish draws out little line, so that every fight ends. One that isn't on the hook just swims.</summary>
    public void Update(float seconds, bool isReeling)
    {
        float target = family.InitialSpeed;
        if (IsHooked)
        {
            UpdateMood(seconds, isReeling);
            UpdateStamina(seconds, isReeling);
            float strength = CurrentStaminaModifier == StaminaState.Tired ? family.StaminaCfg.TiredSpeedModifier : 1;
            target = GetFishAreaSpeed() * strength - (isReeling ? player.ReelSpeed : 0) * RodAndReelGain.ReelSpeedGain;
        }
        Speed += (target - Speed) * Math.Clamp(seconds * 10, 0, 1);
    }

    /// <summary>Being reeled in makes it angry in the end, which gives it new strength; then it needs time to boil up again.</summary>
    void UpdateMood(float seconds, bool isReeling)
    {
        var mood = family.MoodCfg;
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
        var config = family.StaminaCfg;
        float stamina = Stamina + seconds * (isReeling ? -config.SpendingSpeed : config.RegenerationSpeed);
        if (!IsRunningIdleAction) stamina += staminaBuff - CurrentFishAction.StaminaCost * seconds;
        staminaBuff = 0;
        stamina = Math.Clamp(stamina, 0, MaxStamina);
        var stage = family.GetStaminaStage(stamina);
        Stamina = Math.Clamp(stamina + stage.SpeedModifier * seconds, 0, MaxStamina);
        CurrentStaminaModifier = stage.StaminaState;
    }
}
