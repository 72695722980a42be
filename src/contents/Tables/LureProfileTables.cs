namespace Kestro.LiveOpsContents;

/// <summary>Range, wave and hook bonus of lures, by profile or by rarity.</summary>
public sealed class LureInitialProfileContent : Content
{
    public List<LureInitialProfile> Profiles = [];
}

/// <summary>The power over a lure's first three fish families that it starts with.</summary>
public sealed class LureInitialPowerProfileContent : Content
{
    public List<PowerProfileContent> InitialPowerProfiles = [];
}

/// <summary>How the power over a lure's first three fish families grows.</summary>
public sealed class LurePowerProgressionContent : Content
{
    public List<LurePowerProgression> Profiles = [];
}

/// <summary>The power over a lure's fourth or fifth fish family that it starts with.</summary>
public sealed class LureExtraInitialPowerContent : Content
{
    public List<ExtraInitialPowerContent> InitialPowerProfiles = [];
}

/// <summary>How the power over a lure's fourth or fifth fish family grows.</summary>
public sealed class LureExtraPowerProgressionContent : Content
{
    public List<LureExtraPowerProgression> Profiles = [];
}

public sealed class LureInitialProfile
{
    public string Id = "";
    public float RangeRadial;
    public float WaveFrequency;
    public float HookBonusStamina;
    public float HookBonusDistance;
}

/// <summary>Power over three fish families, for the wave all round and for the aimed one.</summary>
public abstract class FamilyPowerRow
{
    public float Family1Radial;
    public float Family1Directed;
    public float Family2Radial;
    public float Family2Directed;
    public float Family3Radial;
    public float Family3Directed;
}

public sealed class PowerProfileContent : FamilyPowerRow
{
    public string Id = "";
}

public sealed class LurePowerProgression
{
    public string Id = "";
    public List<LurePowerProgressionData> ProfileValues = [];
}

public sealed class LurePowerProgressionData : FamilyPowerRow
{
    /// <summary>The lure's level from which the row counts.</summary>
    public int Attractiveness;
}

public sealed class ExtraInitialPowerContent
{
    public string Id = "";
    public float Radial;
    public float Directed;
}

public sealed class LureExtraPowerProgression
{
    public string Id = "";
    public List<LureExtraPowerProgressionData> ProfileValues = [];
}

public sealed class LureExtraPowerProgressionData
{
    /// <summary>The lure's level from which the row counts.</summary>
    public int Attractiveness;
    public float Radial;
    public float Directed;
}
