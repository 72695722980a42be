namespace Kestro.Core;

/// <summary>How well a fish was hooked.</summary>
public enum HookPrecision
{
    Normal = 0,
    Great = 1,
    Perfect = 2,
}

/// <summary>The document "HookPhaseConfigs": the timing bar, what a good hook gives and how long a lure lasts.</summary>
public sealed class HookPhaseConfigsDto
{
    public List<PrecisionBarConfig> PrecisionBar = [];
    public List<HookPrecisionBonusConfig> HookBonus = [];
    public LureEndurancePerRarityConfig LureEndurance = new();
    public EnduranceLossConfig EnduranceLoss = new();
    public float CursorVelocity;

    /// <summary>Null if the document says nothing of this precision.</summary>
    public PrecisionBarConfig? GetPrecisionBarConfig(HookPrecision precision) => PrecisionBar.Find(bar => bar.Precision == precision);

    /// <summary>Null if the document says nothing of this precision.</summary>
    public HookPrecisionBonusConfig? GetBonusConfig(HookPrecision precision) => HookBonus.Find(bonus => bonus.Precision == precision);

    /// <summary>Null if the document says nothing of this rarity and level.</summary>
    public LureEnduranceConfig? GetLureEndurance(Rarity rarity, int level) => LureEndurance.Of(rarity).Find(endurance => endurance.Level == level);
}

/// <summary>How much wider a precision's zone on the timing bar is.</summary>
public sealed class PrecisionBarConfig
{
    public HookPrecision Precision;
    public float LevelThicknessBonus;
}

/// <summary>What a hook of this precision gives.</summary>
public sealed class HookPrecisionBonusConfig
{
    public HookPrecision Precision;

    /// <summary>The share of the flee distance by which the fish starts nearer.</summary>
    public float DistanceBonus;
    public float StaminaBonus;
}

/// <summary>What wears a lure out.</summary>
public sealed class EnduranceLossConfig
{
    public int ReleaseFish;
    public int TouchTheEnduranceIcon;
}

/// <summary>The endurance of lures by their level, one list for each rarity.</summary>
public sealed class LureEndurancePerRarityConfig
{
    public List<LureEnduranceConfig> Common = [];
    public List<LureEnduranceConfig> Rare = [];
    public List<LureEnduranceConfig> Epic = [];
    public List<LureEnduranceConfig> Legendary = [];

    public List<LureEnduranceConfig> Of(Rarity rarity) => rarity switch
    {
        Rarity.Common => Common,
        Rarity.Rare => Rare,
        Rarity.Epic => Epic,
        Rarity.Legendary => Legendary,
        _ => [],
    };
}

public sealed class LureEnduranceConfig
{
    public int Level;
    public int Endurance;
}
