using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>A family of fish: how strong, quick and heavy they are and what they do on the line.</summary>
public sealed class FishFamilyContent : Content
{
    public FishFamilyType FishFamilyType;
    public string Name = "";
    public int BaseXp;
    public bool IsMythical;
    public float Force;
    public float InitialSpeed;
    public StaminaConfig Stamina = new();
    public List<StaminaStage> StaminaStages = [];
    public MoodConfig MoodConfig = new();
    public ActionCooldown ActionCooldown = new();
    /// <summary>The weight range of each rarity. A rarity without one doesn't exist in this family.</summary>
    public List<RarityBalancing> RarityBalancing = [];
    public EliteConfig EliteConfig = new();
    public List<ActionProfile> ActionProfiles = [];
}

/// <summary>A temperament: which actions a fish takes, and how often.</summary>
public sealed class FishActionProfilesContent : Content
{
    public string ProfileId = "";
    public string Name = "";
    /// <summary>Out of 100: whether a fish that is ready for an action starts one.</summary>
    public float BaseActionExecuteChance;
    public float IdleCooldown;
    public List<FishActionChanceDto> Actions = [];
}

/// <summary>One action of a hooked fish, as steps on the grid of the reel phase.</summary>
public sealed class FishActionsContent : Content
{
    public string Id = "";
    public AxisXY[] GridPositionSequence = [];
    public int ActionCooldown;
    public float SpeedMultiplier;
    public int StaminaCost;
}
