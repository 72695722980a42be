namespace Kestro.Core;

/// <summary>What one day of a daily-login week gives.</summary>
public sealed class DailyLoginDayRewardsDto
{
    /// <summary>From 1 to 7.</summary>
    public int Day;
    public int SoftCurrency;
    public int HardCurrency;
    public int BookingTickets;
    public int LureAmount;
    public string LureId = "";
    public string GearBoxId = "";
}
