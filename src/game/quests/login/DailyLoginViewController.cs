using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using Rarity = Kestro.Core.Rarity;

namespace Kestro.Runtime.Quests;

public enum DailyLoginRewardType : byte { None, BookingTickets, Soft, Hard, Lure, Gearbox }

/// <summary>A part of a day's gift.</summary>
public readonly record struct DailyLonginRewards(DailyLoginRewardType DailyLoginRewardType, int Amount);

/// <summary>The week of gifts for coming back. The server knows which days count, and hands over what is due.</summary>
public sealed class DailyLoginViewController(
    UIManager uiManager, SessionData session, IPlayerService players, ILiveOpsContentService contents, IGameRemoteData numbers, Artwork art, ILocalizationService texts,
    IIconMapProxy icons, Requests requests, GiftRewards gifts, ISoundController sounds, IEventSystem events)
    : ScreenController<DailyLoginView, DailyLoginViewData>(uiManager, ViewType.PopUp)
{
    const int DaysOfWeek = 7, HandfulOfCoins = 200;
    const double LookAtTicks = 0.4;

    List<Gift> week = [];
    bool isCollecting;

    /// <summary>What a day gives, the best part first.</summary>
    sealed record Gift(List<DailyLonginRewards> Rewards, string ItemId, Rarity ItemRarity, Reward Main)
    {
        public GearBoxContent? Box { get; init; }
    }

    PlayerDailyLogin Login => session.PlayerData.DailyLogin;

    /// <summary>There are gifts of days that were reached and not collected.</summary>
    public bool HasRewards => Enumerable.Range(0, DaysOfWeek).Any(card => StateOf(card) == CardStateEnum.ToCollect);

    /// <summary>A small picture of the next day's gift. Null if nobody knows it yet: the gifts of another week are drawn when it begins.</summary>
    public string? NextSign
    {
        get
        {
            var table = contents.Known.Find<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards(Login.DailyLoginRewardsId));
            if (Login.RestartNextDay || Login.Streak >= DaysOfWeek || table?.Rewards.ElementAtOrDefault(Login.Streak) is not { } next) return null;
            return GetSortedRewards(next)[0].DailyLoginRewardType switch
            {
                DailyLoginRewardType.Gearbox => "tackle-box", DailyLoginRewardType.Lure => "tackle-fishing-lure", var money => IconOf(money),
            };
        }
    }

    public void OpenView() => UIManager.Run(async () =>
    {
        if (await requests.Ask(LoadData) is not { } loaded) return;
        (week, isCollecting) = (loaded, false);
        Open(GetData, view =>
        {
            (view.OnClickClaimButton, view.CloseButton) = (UIManager.Once(ClaimDailyReward), CloseView);
            view.Listen(events, EventType.Player_UpdateData, Refresh);
            sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
        });
    }, key: "daily login");

    // ---- what it shows

    async Task<List<Gift>> LoadData()
    {
        var table = await contents.GetContent<DailyLoginRewardsContent>(ContentIdFinder.DailyLoginRewards(Login.DailyLoginRewardsId));
        var gifts = new List<Gift>();
        foreach (var day in table.Rewards.Take(DaysOfWeek)) gifts.Add(await LoadGift(day));
        return gifts;
    }

    async Task<Gift> LoadGift(DailyLoginDayRewardsDto day)
    {
        var parts = GetSortedRewards(day);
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
                string picture = main.DailyLoginRewardType switch
                {
                    DailyLoginRewardType.Hard => "4", DailyLoginRewardType.BookingTickets => "2", _ => main.Amount > HandfulOfCoins ? "3" : "1",
                };
                return new(parts, "", Rarity.Common, new(IconOf(main.DailyLoginRewardType), main.Amount) { Picture = art.Picture($"daily/{picture}") });
        }

        Reward Thing(string id, int amount, string picture) =>
            new("gift", amount, Name: (amount > 1 ? $"{amount} × " : "") + texts.GetTranslation(id)) { Picture = art.Picture($"angler/thumbs/{picture}") };
    }

    static List<DailyLonginRewards> GetSortedRewards(DailyLoginDayRewardsDto day) =>
    [
        .. new DailyLonginRewards[]
        {
            new(DailyLoginRewardType.Gearbox, day.GearBoxId == "" ? 0 : 1), new(DailyLoginRewardType.Lure, day.LureAmount), new(DailyLoginRewardType.Hard, day.HardCurrency),
            new(DailyLoginRewardType.Soft, day.SoftCurrency), new(DailyLoginRewardType.BookingTickets, day.BookingTickets),
        }.Where(part => part.Amount > 0),
    ];

    string IconOf(DailyLoginRewardType part) => icons.GetCurrencyIcon(part switch
    {
        DailyLoginRewardType.Hard => KestroCurrency.Hard, DailyLoginRewardType.BookingTickets => KestroCurrency.BookingTickets, _ => KestroCurrency.Soft,
    });

    CardStateEnum StateOf(int card) => Login.RewardsCollected.Contains(card + 1) ? CardStateEnum.Collected : card >= Login.Streak ? CardStateEnum.Skipped : CardStateEnum.ToCollect;

    DailyLoginViewData GetData() => new([.. week.Select(Card)], Login.Streak, Login.BreaksUsed, numbers.GlobalConfigsDto.DailyLoginSystem.MaxBreaks)
    {
        StreakMsg = new("DL_STREAK_MSG", texts.GetTranslation($"DL_STREAK_{Math.Clamp(Login.Streak, 1, DaysOfWeek)}")), IsCollecting = isCollecting,
    };

    DailyCardData Card(Gift gift, int card) => new(card, StateOf(card), gift.Main)
    {
        IsToday = card == Login.Streak - 1, IsNext = card == Login.Streak && !Login.RestartNextDay && !HasRewards,
        Extras = [.. gift.Rewards.Skip(1).Where(part => part.DailyLoginRewardType != DailyLoginRewardType.Lure).Select(part => IconOf(part.DailyLoginRewardType))],
    };

    // ---- collecting

    /// <summary>Everything that is due, at once.</summary>
    async Task ClaimDailyReward()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM);
        isCollecting = true;
        Refresh();
        List<int> before = [.. Login.RewardsCollected];
        var answer = await requests.Ask(players.CollectDailyLoginRewards, LoaderType.None);
        isCollecting = false;
        Refresh();
        if (answer == null) return;
        foreach (int day in Login.RewardsCollected.Except(before)) Tell(day, answer);
        await Wait.Seconds(LookAtTicks);
        CloseView();
        if (answer.HasCollectedRewards) UIManager.Run(() => gifts.Show(answer));
    }

    void Tell(int day, CollectDailyLoginRewardsResponse answer)
    {
        var gift = week[day - 1];
        events.Dispatch(EventType.OnDailyLoginRewardClaimed, day - 1, gift.Rewards, gift.ItemId, $"{gift.ItemRarity}");
        if (gift.Box is not { } box) return;
        events.Dispatch(EventType.OnLootBoxReceived, gift.ItemId, KestroAnalytics.ItemSource.DailyLogin, $"{day}", "Instant", box.Name);
        if (answer.GearboxIds.IndexOf(gift.ItemId) is >= 0 and var place)
            events.Dispatch(EventType.OnLootBoxOpen, new LootBoxOpenEventData(gift.ItemId, answer.GearboxReward[place]) { BoxType = "Instant", BoxCategory = box.Name });
    }
}

/// <summary>From the main menu to the gifts.</summary>
sealed class DailyLoginDoor(DailyLoginViewController login, ZKServerTime time) : IMainMenuDoor
{
    public MainMenuButton Button => MainMenuButton.DailyLogin;
    public string Badge => login.HasRewards ? "!" : "";
    /// <summary>Who has collected sees when the next gift comes: something to look forward to.</summary>
    public DateTime? Until => login.HasRewards || !time.IsInitialized ? null : time.LocalMidnightInUTC.AddDays(1);
    public Term UntilText => login.NextSign is { } sign ? new Term("DL_NEXT_GIFT", sign) : "DL_NEXT";

    public void Open(MainMenuViewController menu) => login.OpenView();
}

/// <summary>What last week has left uncollected is handed over when the player comes back.</summary>
sealed class LastWeekRewards(SessionData session, IPlayerService players, GenericPopupViewController popups, Requests requests, GiftRewards gifts) : ILaunchPopup
{
    public LaunchPopup Turn => LaunchPopup.LastWeekRewards;

    public async Task Show(MainMenuViewController menu)
    {
        if (session.PlayerData.DailyLogin.LastWeekRewards?.HasAnyReward() != true) return;
        await popups.Ask(new(GenericPopupType.Info, "DL_POPUP_TITLE", "DL_POPUP_DESCR") { PopupSprite = "gift", MainButtonText = "DL_POPUP_BUTTON_NAME" });
        if (await requests.Ask(players.CollectLastWeekDailyLoginRewards) is { HasCollectedRewards: true } answer) await gifts.Show(answer);
    }
}
