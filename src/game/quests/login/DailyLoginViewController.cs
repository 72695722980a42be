using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Quests;

/// <summary>The week of gifts for coming back. The server knows which days count, and hands over what is due.</summary>
public sealed class DailyLoginViewController(
    ScreenServices services, LoginWeek gifts, GiftRewards collected, DailyVisit visit, SessionData session, IPlayerService players, IGameRemoteData numbers)
    : ScreenController<DailyLoginView, DailyLoginViewData>(services, ViewType.PopUp)
{
    const int DaysOfWeek = LoginWeek.Days;
    const double LookAtTicks = 0.4;

    List<DayGift> week = [];
    bool isCollecting;

    PlayerDailyLogin Login => session.PlayerData.DailyLogin;

    /// <summary>There are gifts of days that were reached and not collected.</summary>
    public bool HasRewards => Enumerable.Range(0, DaysOfWeek).Any(card => StateOf(card) == CardStateEnum.ToCollect);

    /// <summary>A small picture of the next day's gift. Null if nobody knows it yet: the gifts of another week are drawn when it begins.</summary>
    public string? NextSign => Login.RestartNextDay ? null : gifts.SignOf(Login.DailyLoginRewardsId, Login.Streak);

    public void OpenView() => UIManager.Run(async () =>
    {
        if (!await LoadWeek()) return;
        isCollecting = false;
        Open(GetData, view =>
        {
            (view.OnClickClaimButton, view.CloseButton) = (UIManager.Once(ClaimDailyReward), CloseView);
            view.OnToday = () => Sounds.PlayAudioClip(UISfxType.SND_FX_NEWITEM);
            view.Listen(Events, EventType.Player_UpdateData, Refresh);
            view.Run(GreetNextDay);
            Sounds.PlayAudioClip(UISfxType.SND_FX_TEXT_ENTER);
        });
    }, key: "daily login");

    /// <summary>What the server hasn't heard of today's visit, it hears now: at midnight the line may have been dead.</summary>
    Task<bool> LoadWeek() => Requests.Do(async () =>
    {
        await visit.Tell();
        week = await gifts.Load(Login.DailyLoginRewardsId);
    });

    /// <summary>Who looks at his gifts at midnight can collect the next one, which may begin another week.</summary>
    async Task GreetNextDay()
    {
        while (true)
        {
            var today = visit.Today;
            await Wait.Until(() => visit.Today != today && !isCollecting);
            await LoadWeek();
            Refresh();
        }
    }

    // ---- what it shows

    CardStateEnum StateOf(int card) => Login.RewardsCollected.Contains(card + 1) ? CardStateEnum.Collected : card >= Login.Streak ? CardStateEnum.Skipped : CardStateEnum.ToCollect;

    DailyLoginViewData GetData() => new([.. week.Select(Card)], Login.Streak, Login.BreaksUsed, numbers.GlobalConfigsDto.DailyLoginSystem.MaxBreaks)
    {
        StreakMsg = new("DL_STREAK_MSG", gifts.NameOf(Login.Streak)), IsCollecting = isCollecting,
    };

    DailyCardData Card(DayGift gift, int card) => new(card, StateOf(card), gift.Main)
    {
        IsToday = card == Login.Streak - 1, IsNext = card == Login.Streak && !Login.RestartNextDay && !HasRewards,
        Extras = [.. gift.Rewards.Skip(1).Where(part => part.DailyLoginRewardType != DailyLoginRewardType.Lure)
            .Select(part => (gifts.IconOf(part.DailyLoginRewardType), part.Amount))],
    };

    // ---- collecting

    /// <summary>Everything that is due, at once.</summary>
    async Task ClaimDailyReward()
    {
        Sounds.PlayAudioClip(UISfxType.SND_BTN_CLAIM);
        isCollecting = true;
        Refresh();
        List<int> before = [.. Login.RewardsCollected];
        var answer = await Requests.Ask(players.CollectDailyLoginRewards, LoaderType.None);
        isCollecting = false;
        Refresh();
        if (answer == null) return;
        foreach (int day in Login.RewardsCollected.Except(before)) Tell(day, answer);
        await Wait.Seconds(LookAtTicks);
        CloseView();
        if (answer.HasCollectedRewards) UIManager.Run(() => collected.Show(answer));
    }

    void Tell(int day, CollectDailyLoginRewardsResponse answer)
    {
        var gift = week[day - 1];
        Events.Dispatch(EventType.OnDailyLoginRewardClaimed, day - 1, gift.Rewards, gift.ItemId, $"{gift.ItemRarity}");
        if (gift.Box is not { } box) return;
        Events.Dispatch(EventType.OnLootBoxReceived, gift.ItemId, KestroAnalytics.ItemSource.DailyLogin, $"{day}", "Instant", box.Name);
        if (answer.GearboxIds.IndexOf(gift.ItemId) is >= 0 and var place)
            Events.Dispatch(EventType.OnLootBoxOpen, new LootBoxOpenEventData(gift.ItemId, answer.GearboxReward[place]) { BoxType = "Instant", BoxCategory = box.Name });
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
