namespace Kestro.LiveOpsContents;

/// <summary>Range, wave and hook bonus of lures, by profile or by rarity.</summary>
public sealed class LureInitialProfileContent : ProfileTable<LureInitialProfile>
{
    public List<LureInitialProfile> Profiles = [];

    public override LureInitialProfile? Find(string id) => Profiles.Find(row => row.Id == id);
}

/// <summary>The power that a lure starts with over its first three fish families.</summary>
public sealed class LureInitialPowerProfileContent : ProfileTable<PowerProfileContent>
{
    public List<PowerProfileContent> InitialPowerProfiles = [];

    public override PowerProfileContent? Find(string id) => InitialPowerProfiles.Find(row => row.Id == id);
}

/// <summary>How a lure's power over its first three fish families grows.</summary>
public sealed class LurePowerProgressionContent : ProfileTable<LurePowerProgression>
{
    public List<LurePowerProgression> Profiles = [];

    public override LurePowerProgression? Find(string id) => Profiles.Find(row => row.Id == id);
}

/// <summary>The power that a lure starts with over its fourth or fifth fish family.</summary>
public sealed class LureExtraInitialPowerContent : ProfileTable<ExtraInitialPowerContent>
{
    public List<ExtraInitialPowerContent> InitialPowerProfiles = [];

    public override ExtraInitialPowerContent? Find(string id) => InitialPowerProfiles.Find(row => row.Id == id);
}

/// <summary>How a lure's power over its fourth or fifth fish family grows.</summary>
public sealed class LureExtraPowerProgressionContent : ProfileTable<LureExtraPowerProgression>
{
    public List<LureExtraPowerProgression> Profiles = [];

    public override LureExtraPowerProgression? Find(string id) => Profiles.Find(row => row.Id == id);
}

public sealed class LureInitialProfile
{
    public string Id = "";
    public float RangeRadial;
    public float WaveFrequency;
    public float HookBonusStamina;
    public float HookBonusDistance;
}

/// <summary>Power over three fish families: of the wave all round, and of the aimed one.</summary>
public abstract class LurePowerRow
{
    public float Family1Radial;
    public float Family1Directed;
    public float Family2Radial;
    public float Family2Directed;
    public float Family3Radial;
    public float Family3Directed;
}

public sealed class PowerProfileContent : LurePowerRow
{
    public string Id = "";
}

public sealed class LurePowerProgression : ProgressionProfile<LurePowerProgressionData>;

public sealed class LurePowerProgressionData : LurePowerRow, IProgressionStep
{
    /// <summary>The lure's level from which the step counts.</summary>
    public int Attractiveness;

    public int FromLevel => Attractiveness;
}

/// <summary>Power over one fish family.</summary>
public abstract class LureExtraPowerRow
{
    public float Radial;
    public float Directed;
}

public sealed class ExtraInitialPowerContent : LureExtraPowerRow
{
    public string Id = "";
}

public sealed class LureExtraPowerProgression : ProgressionProfile<LureExtraPowerProgressionData>;

public sealed class LureExtraPowerProgressionData : LureExtraPowerRow, IProgressionStep
{
    /// <summary>The lure's level from which the step counts.</summary>
    public int Attractiveness;

    public int FromLevel => Attractiveness;
}
