using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Gameplay;

public enum MoodStages : byte
{
    Calm = 0,
    Angry = 1,
}

/// <summary>
/// A family of fish as a match sees it. Its mood stays with the family: who has just fought one angry fish finds the next one calm for a while.
/// </summary>
public sealed class FishFamily(FishFamilyContent content)
{
    public FishFamilyType Id => content.FishFamilyType;
    /// <summary>The key of its name.</summary>
    public string DisplayName => content.Name;
    public float InitialSpeed => content.InitialSpeed;
    public float PullForce => content.Force;
    public StaminaConfig StaminaCfg => content.Stamina;
    public MoodCfg MoodCfg { get; } = new(content.MoodConfig);

    /// <summary>The first stage that holds at this stamina, otherwise the last one.</summary>
    public StaminaStage GetStaminaStage(float stamina)
    {
        foreach (var stage in content.StaminaStages)
            if (stage.ThresholdPercentage.From <= stamina && stamina < stage.ThresholdPercentage.To) return stage;
        return content.StaminaStages[^1];
    }

    /// <summary>The place of one of its temperaments in the family's list.</summary>
    public int RandomizeFishActionsProfile(Random random) => random.RandomItemByProbability(content.ActionProfiles, profile => profile.Probability);
}

/// <summary>How a family loses its temper, and where it stands with that.</summary>
public sealed class MoodCfg(MoodConfig config)
{
    const float NoCooldown = -1;

    float angryCooldownTimer = NoCooldown;

    public MoodConfig Config => config;
    public MoodStages CurrentStage { get; private set; }
    public bool AngryCooldownFinished => angryCooldownTimer == NoCooldown;

    public MoodStages UpdateCurrentStage(float mood, float stamina, float seconds)
    {
        if (mood >= config.MaxValue) CurrentStage = MoodStages.Angry;
        if ((stamina == 0 || mood == 0) && AngryCooldownFinished)
        {
            if (CurrentStage == MoodStages.Angry) angryCooldownTimer = config.AngryCooldown;
            CurrentStage = MoodStages.Calm;
        }
        angryCooldownTimer = angryCooldownTimer > 0 ? MathF.Max(angryCooldownTimer - seconds, 0) : NoCooldown;
        return CurrentStage;
    }
}
