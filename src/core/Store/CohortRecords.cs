namespace Kestro.Core;

public enum PlatformType
{
    All = 0,
    Android = 1,
    IPhonePlayer = 2,
}

/// <summary>Which players something is for: the least and the most of what they have spent and played. Both ends belong to it.</summary>
public abstract class CohortRanges
{
    public int TotalSpendMin;
    public int TotalSpendMax;
    public int HighestSpendMin;
    public int HighestSpendMax;
    public int InstallDaysMin;
    public int InstallDaysMax;
    public int SessionMin;
    public int SessionMax;
    public int LevelMin;
    public int LevelMax;
}

/// <summary>A cohort of players.</summary>
public sealed class CohortInfoData : CohortRanges
{
    public int HCMin;
    public int HCMax;
    public int TicketMin;
    public int TicketMax;
    public PlatformType Platform;
    public List<string> CountryCodes = [];
}
