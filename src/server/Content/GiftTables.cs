using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Server.Content;

/// <summary>
/// Gifts for coming back and prizes of ranks are written for the first waters. Whoever has reached a level gets so many times the money.
/// </summary>
public sealed record GiftGrowth(int Level, int Coins, int Platinum)
{
    /// <summary>The tables as they stand.</summary>
    public static readonly GiftGrowth None = new(1, 1, 1);

    /// <summary>Tickets stay as many: there each of them opens a better trip.</summary>
    public RewardDto Of(RewardDto prize)
    {
        var grown = prize.Clone();
        (grown.SC, grown.HC) = (prize.SC * Coins, prize.HC * Platinum);
        return grown;
    }
}

/// <summary>How gifts grow, and the weeks of gifts for coming back: each week once for all waters, with the level from which it is drawn as its number.</summary>
static class GiftTables
{
    const int Days = 7;

    public static IReadOnlyList<GiftGrowth> Read(Draft draft)
    {
        var growth = new List<GiftGrowth>();
        foreach (var row in draft.Rows("gifts.csv"))
        {
            var waters = new GiftGrowth(row.Whole("Level"), row.Whole("Coins"), row.Whole("Platinum"));
            if (growth.Count == 0 ? waters != GiftGrowth.None : waters.Level <= growth[^1].Level || waters.Coins < growth[^1].Coins || waters.Platinum < growth[^1].Platinum)
                row.Wrong("the first row is 1, 1, 1, and each further one is for a higher level and pays no less");
            growth.Add(waters);
        }
        foreach (var week in draft.Rows("daily-login.csv").GroupBy(row => row.Need("Week")))
            for (int place = 0; place < growth.Count; place++) ReadWeek(draft, [.. week], growth[place], place);
        return growth;
    }

    static void ReadWeek(Draft draft, List<Table.Row> days, GiftGrowth waters, int place)
    {
        string id = days[0].Need("Week") + (place == 0 ? "" : $"_Level{waters.Level}");
        var table = draft.Add(days[0], ContentIdFinder.DailyLoginRewards(id),
            new DailyLoginRewardsContent { Id = id, Number = waters.Level, Weight = days[0].Whole("Weight"), Chance = 100 });
        foreach (var row in days)
        {
            string lure = ItemOf(row, "Lure"), box = ItemOf(row, "Box");
            var day = new DailyLoginDayRewardsDto
            {
                Day = row.Whole("Day"), SoftCurrency = row.Amount("Coins") * waters.Coins, HardCurrency = row.Amount("Platinum") * waters.Platinum,
                BookingTickets = row.Amount("Tickets"), LureId = lure, LureAmount = lure.Length > 0 ? 1 : 0, GearBoxId = box,
            };
            table.Rewards.Add(day);
            if (day.Day != table.Rewards.Count) row.Wrong($"a week's days follow each other from 1 to {Days}");
            if (day.SoftCurrency + day.HardCurrency + day.BookingTickets + day.LureAmount + day.GearBoxId.Length == 0) row.Wrong("this day pays nothing");
        }
        if (days.Count != Days) days[0].Wrong($"a week has seven days, not {days.Count}");

        string ItemOf(Table.Row row, string column)
        {
            string[] items = row.Text(column).Split('|', StringSplitOptions.TrimEntries);
            string item = items[Math.Min(place, items.Length - 1)];
            if (item.Length > 0) draft.Refer(row, Items.ContentId(item));
            return item;
        }
    }
}
