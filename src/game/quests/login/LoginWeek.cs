/*
 * Turns a login reward table into gifts that can be drawn. Load waits for the table and builds a
 * DayGift for each of its first seven days, while SignOf answers at once from the contents already
 * known and gives null when the table is not among them. Both rank a day's parts through
 * GetSortedRewards, so the small sign and the large picture agree on the main part.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Services;
using Kestro.Ui;
using Rarity = Kestro.Core.Rarity;

namespace Kestro.Runtime.Quests;

public enum DailyLoginRewardType : byte { None, BookingTickets, Soft, Hard, Lure, Gearbox }

/// <summary>A part of a day's gift.</summary>
public readonly record struct DailyLonginRewards(DailyLoginRewardType DailyLoginRewardType, int Amount);

/// <summary>What a day gives, the best part first.</summary>
public sealed record DayGift(List<DailyLonginRewards> Rewards, string ItemId, Rarity ItemRarity, Reward Main)
{
    public GearBoxContent? Box { get; init; }
}

/// <summary>The gifts of a week, as designers have written them, with their pictures.</summary>
public sealed class LoginWeek(ILiveOpsContentService contents, Artwork art, ILocalizationService texts, IIconMapProxy icons)
{
    public const int Days = 7;

    /// <summary>How a sentence calls the day: "first".</summary>
    public string NameOf(int streak) => texts.GetTranslation($"DL_STREAK_{Math.Clamp(streak, 1, Days)}");

    /// <summary>A small picture of a day's gift; null if the week has no such day, or isn't known yet.</summary>
    /// <param name="day">from 0</param>
    public string? SignOf(string id, int day)
    {
        var table = contents.Known.Find<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards(id));
        // The upper bound is checked here because a table may hold more than seven days; a
        // negative day or one past the table's end is caught by ElementAtOrDefault.
        if (day >= Days || table?.Rewards.ElementAtOrDefault(day) is not { } next) return null;
        return GetSortedRewards(next)[0].DailyLoginRewardType switch
        {
            DailyLoginRewardType.Gearbox => "tackle-box", DailyLoginRewardType.Lure => "tackle-fishing-lure", var money => IconOf(money),
        };
    }

    /// <param name="id">of the table that the player is given</param>
    public async Task<List<DayGift>> Load(string id)
    {
        var table = await contents.GetContent<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards(id));
        var gifts = new List<DayGift>();
        foreach (var day in table.Rewards.Take(Days)) gifts.Add(await LoadGift(day, table.Rewards.Max(other => other.SoftCurrency)));
        return gifts;
    }

    /// <param name="mostCoins">of a day of this week; less than half of it is a handful</param>
    async Task<DayGift> LoadGift(DailyLoginDayRewardsDto day, int mostCoins)
    {
        var parts = GetSortedRewards(day);
        // Empty parts are left out of the list, so a day must give at least one thing for this
        // entry to exist.
        var main = parts[0];
        switch (main.DailyLoginRewardType)
        {
            case DailyLoginRewardType.Gearbox:
                var box = await contents.GetContent<GearBoxContent>(ContentIdFinder.GearBox(day.GearBoxId));
                return new(parts, day.GearBoxId, Rarity.Common, Thing(day.GearBoxId, 1, $"chests/{box.ArtId}")) { Box = box };
            case DailyLoginRewardType.Lure:
                var lure = await contents.GetContent<LureContent>(ContentIdFinder.Equipment(day.LureId, GearType.Lure));
                return new(parts, day.LureId, lure.Rarity, Thing(day.LureId, main.Amount, $"lures/{lure.ArtId}"));
            default:
                // Coins are drawn by their size against the best day: with mostCoins at 1000, 501
                // gives picture 3, while 500, exactly half, still gives picture 1.
                string picture = main.DailyLoginRewardType switch
                {
                    DailyLoginRewardType.Hard => "4", DailyLoginRewardType.BookingTickets => "2", _ => main.Amount * 2 > mostCoins ? "3" : "1",
                };
                return new(parts, "", Rarity.Common, new(IconOf(main.DailyLoginRewardType), main.Amount) { Picture = art.Picture($"daily/{picture}") });
        }

        Reward Thing(string id, int amount, string picture) =>
            new("gift", amount, Name: (amount > 1 ? $"{amount} × " : "") + texts.GetTranslation(id)) { Picture = art.Picture($"angler/thumbs/{picture}") };
    }

    /// <summary>
    /// The order written here is the ranking, whatever the amounts: a day with 1 lure and 5000
    /// coins has the lure first. A box has no amount of its own and counts as 1 when its id is set.
    /// </summary>
    static List<DailyLonginRewards> GetSortedRewards(DailyLoginDayRewardsDto day) =>
    [
        .. new DailyLonginRewards[]
        {
            new(DailyLoginRewardType.Gearbox, day.GearBoxId == "" ? 0 : 1), new(DailyLoginRewardType.Lure, day.LureAmount), new(DailyLoginRewardType.Hard, day.HardCurrency),
            new(DailyLoginRewardType.Soft, day.SoftCurrency), new(DailyLoginRewardType.BookingTickets, day.BookingTickets),
        }.Where(part => part.Amount > 0),
    ];

    /// <summary>
    /// Meant for currencies: a gear box or a lure would fall through to the icon of the soft
    /// currency, which is why SignOf picks those two out first.
    /// </summary>
    public string IconOf(DailyLoginRewardType part) => icons.GetCurrencyIcon(part switch
    {
        DailyLoginRewardType.Hard => KestroCurrency.Hard, DailyLoginRewardType.BookingTickets => KestroCurrency.BookingTickets, _ => KestroCurrency.Soft,
    });
}
