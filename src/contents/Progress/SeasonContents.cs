using System.Globalization;
using Kestro.Core;

namespace Kestro.LiveOpsContents;

/// <summary>A week of daily-login rewards. The next week's table is drawn by weight.</summary>
public sealed class DailyLoginRewardsContent : Content
{
    public string Id = "";
    public int Number;
    public int Weight;
    public int Chance;
    public List<DailyLoginDayRewardsDto> Rewards = [];
}

/// <summary>A season pass: when it runs, what it costs and what its levels give.</summary>
public sealed class SeasonContent : Content
{
    public string Id = "";
    public int Number;
    public string Name = "";
    public string StartDate = "";
    public string EndDate = "";
    public int Price;
    public int EliteAdd;
    public KestroCurrency Currency;
    public List<SeasonLevelDto> Levels = [];
    public SeasonMaxLevelDto MaxLevel = new();

    public DateTime StartDateTime => ContentDate.Parse(StartDate);
    public DateTime EndDateTime => ContentDate.Parse(EndDate);
}

static class ContentDate
{
    /// <summary>An ISO 8601 text with the time zone it states, or none.</summary>
    public static DateTime Parse(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind);
}
