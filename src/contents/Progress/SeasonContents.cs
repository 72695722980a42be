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

    public DateTime StartDateTime => IsoDate.Parse(StartDate);
    public DateTime EndDateTime => IsoDate.Parse(EndDate);

    /// <summary>The pass as it is sent to the game.</summary>
    public SeasonDto ToDto() => new()
    {
        Id = Id,
        Number = Number,
        Name = Name,
        StartDate = StartDate,
        EndDate = EndDate,
        Price = Price,
        EliteAdd = EliteAdd,
        Currency = Currency,
        Levels = Levels,
        MaxLevel = MaxLevel,
    };
}
