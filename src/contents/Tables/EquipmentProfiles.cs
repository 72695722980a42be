namespace Kestro.LiveOpsContents;

/// <summary>Base stats of rods, reels or lines, a row for each profile; also the table of what a line's rarity adds.</summary>
public sealed class EquipmentInitialProfileContent : Content
{
    public List<InitialEquipmentProfile> InitialProfiles = [];
}

/// <summary>How rods, reels or lines grow with their level.</summary>
public sealed class EquipmentProgressionProfileContent : Content
{
    public List<EquipmentProgression> Profiles = [];
}

/// <summary>The six stats that every row of an equipment table gives.</summary>
public abstract class EquipmentProfileRow
{
    public float PlayerForce;
    public float FishForceReduction;
    public float ReelSpeed;
    public float FishSpeedReduction;
    public float Recovery;
    public float Strength;
}

/// <summary>The stats a piece of equipment starts with.</summary>
public sealed class InitialEquipmentProfile : EquipmentProfileRow
{
    public string Id = "";
}

/// <summary>One growth profile. It has a row for each level, so their number is the highest level.</summary>
public sealed class EquipmentProgression
{
    public string Id = "";
    public List<EquipmentProfileData> ProfileValues = [];
}

/// <summary>What reaching a level adds.</summary>
public sealed class EquipmentProfileData : EquipmentProfileRow
{
    public int GearLevel;
}
