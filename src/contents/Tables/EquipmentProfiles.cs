namespace Kestro.LiveOpsContents;

/// <summary>Base stats of rods, reels or lines; also the table of what a line's rarity adds.</summary>
public sealed class EquipmentInitialProfileContent : ProfileTable<InitialEquipmentProfile>
{
    public List<InitialEquipmentProfile> InitialProfiles = [];

    public override InitialEquipmentProfile? Find(string id) => InitialProfiles.Find(row => row.Id == id);
}

/// <summary>How rods, reels or lines grow with their level.</summary>
public sealed class EquipmentProgressionProfileContent : ProfileTable<EquipmentProgression>
{
    public List<EquipmentProgression> Profiles = [];

    public override EquipmentProgression? Find(string id) => Profiles.Find(row => row.Id == id);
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

public sealed class InitialEquipmentProfile : EquipmentProfileRow
{
    public string Id = "";
}

public sealed class EquipmentProgression : ProgressionProfile<EquipmentProfileData>;

public sealed class EquipmentProfileData : EquipmentProfileRow, IProgressionStep
{
    public int GearLevel;

    public int FromLevel => GearLevel;
}
