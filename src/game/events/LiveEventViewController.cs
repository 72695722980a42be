using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Travel;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

/// <summary>The live event: what is on and where, the race for its prizes, and the way to its spot.</summary>
public sealed class LiveEventViewController(
    UIManager uiManager, Artwork art, SessionData session, LiveEventController liveEvents, BoardRows rows, PrizePopupController prizes, RewardTiles rewards,
    StoreRewardViewController received, ImageDownloaderUtility images, Requests requests, UniversalLoaderViewController loader, GenericPopupViewController popups,
    TooltipViewController tooltips, FishingTripManager trip, FishingSlotsReceiveRewardsViewController tripEnd, IGameWorldService world,
    WorldMapViewController map, FishingSpotSelectorViewController spots, ZKServerTime time, ILocalizationService texts, HomeWay way,
    NavigationRecorder navigation, IEventSystem events, PlayerMiniProfileViewController profiles, IShop? shop = null)
    : ScreenController<LiveEventView, LiveEventViewData>(uiManager), IHomeState
{
    EventResponseItem? shown;
    LiveEventPanel panel;
    SKImage? poster;
    Dictionary<string, SKImage?> fishPictures = [];
    List<Milestone> milestones = [];
    IReadOnlyList<RankData> ranks = [];

    static EventResponseItem? Running(SessionData session) => session.EventResponseDTO?.RunningEvent;

    // ---- coming and going

    /// <summary>Who is at the event's spot already comes to the race at once.</summary>
    public void OpenView() => UIManager.Run(async () =>
    {
        panel = trip.IsOnTrip && IsAtEvent ? LiveEventPanel.Leaderboard : LiveEventPanel.Event;
        if (await requests.Do(Load, LoaderType.Animation)) way.Enter(this);
    }, key: "event");

    bool IsAtEvent => Running(session) is { } running && trip.GetEventResponseItem == running;

    public void EnterState()
    {
        if (IsViewOpen()) return;
        navigation.Record(nameof(LiveEventViewController));
        Open(GetData, view =>
        {
            (view.OnBackButton, view.OnHomeButton) = (Back, way.GoHome);
            (view.OnEnterButton, view.OnPlayButton) = (UIManager.Once(OnLeaderboardEventEnter), UIManager.Once(OnPlayButtonClicked));
            view.OnRankRewardsEnter = UIManager.Once(() => prizes.OpenView(shown?.RankRewardList ?? []));
            (view.OnLeaderboardInfo, view.OnMilestoneInfo, view.On2XFishInfo) =
                (() => Explain("trophy", "LE_INFO_BOARD"), () => Explain("gift", "LE_INFO_MILESTONES"), () => Explain("perch", "LE_INFO_DOUBLE"));
            (view.On2XFishEnd, view.OnMilestone) = (Refresh, OnMilestone);
            view.OnPlayer = rank => profiles.OpenView(rank.PlayerId, rank.Name);
            if (shop != null) view.OnGotoStore = GotoStore;
            view.Listen(events, EventType.Player_UpdateData, Refresh);
            view.Run(() => liveEvents.LeaderBoards.Follow(RenewBoard));
            view.Listen(events, EventType.LiveEvent_Refreshing, _ => view.Run(CoverRefresh));
            view.Listen(events, EventType.LiveEvent_Fetched, _ => UIManager.Run(ShowNews, key: "event news"));
        });
    }

    public void ExitState() => CloseView();

    /// <summary>Back leads to the panel that was open.</summary>
    void GotoStore()
    {
        ExitState();
        shop!.Open(StoreProductType.Currencies, onReturn: EnterState);
    }

    /// <summary>From the race back to what is on, and from there to where the player came from.</summary>
    void Back()
    {
        if (panel == LiveEventPanel.Leaderboard && shown != null) SwitchToLiveEventPanel();
        else way.Back();
    }

    public void SwitchToLiveEventPanel()
    {
        panel = LiveEventPanel.Event;
        Refresh();
    }

    /// <summary>While events are closed to the player.</summary>
    public void ShowEventLockGenericPopup() => popups.OpenView(new(GenericPopupType.Info, "LE_UNDERLEVEL_POPUP_TITLE", new("LE_UNDERLEVEL_POPUP_BODY", liveEvents.UnlockLevel))
    {
        PopupSprite = "trophy",
    }, autoClose: true);

    void Explain(string picture, string term) => popups.OpenView(new(GenericPopupType.Info, term + "_TITLE", term) { PopupSprite = picture }, autoClose: true);

    // ---- news from the server

    /// <summary>One event has ended and another one begins: nothing can be pressed until it's here.</summary>
    Task CoverRefresh()
    {
        bool isFetched = false;
        View!.Listen(events, EventType.LiveEvent_Fetched, _ => isFetched = true);
        return loader.Behind(() => Wait.Until(() => isFetched), LoaderType.Animation_2);
    }

    async Task ShowNews()
    {
        if (shown?.EventId != Running(session)?.EventId) panel = LiveEventPanel.Event;
        if (await requests.Do(Load)) Refresh();
    }

    async Task Load()
    {
        var running = Running(session);
        if (shown?.EventId != running?.EventId) ranks = [];
        shown = running;
        if (running == null) return;
        poster = await images.GetDownloadedImage(running.ImageName, "LiveEvent/{0}", ".jpg", ".png");
        var pictures = new Dictionary<string, SKImage?>();
        foreach (string name in running.EventFishDatas.SelectMany(fish => new[] { fish.SilhouetteSchedule.BannerImage, fish.FishSchedule.BannerImage }).Distinct())
            pictures[name] = await images.GetDownloadedImage(name, "LiveEvent/FishBanner/{0}", ".jpg", ".png");
        fishPictures = pictures;
        await LoadMilestones(running);
        if (panel == LiveEventPanel.Leaderboard) await LoadBoard(running);
    }

    async Task LoadMilestones(EventResponseItem running)
    {
        var all = new List<Milestone>();
        foreach (var (place, milestone) in running.MilestoneResponse.Milestones.Index())
        {
            var state = running.MilestoneResponse.RewardProgressList.Find(progress => progress.Index == milestone.Index)?.BasicRewardStats;
            var tile = (await rewards.GetRewards(milestone.BasicReward)).FirstOrDefault() ?? new("gift", 1);
            all.Add(new(milestone.Index, milestone.Score, tile, state switch
            {
                MilestoneRewardState.Claimed => MilestoneState.Collected, MilestoneRewardState.Unlock => MilestoneState.Ready, _ => MilestoneState.Locked,
            }));
        }
        milestones = all;
    }

    // ---- the race

    async Task OnLeaderboardEventEnter()
    {
        if (shown is not { } running || !await requests.Do(() => LoadBoard(running), LoaderType.Animation)) return;
        panel = LiveEventPanel.Leaderboard;
        Refresh();
    }

    /// <summary>The others go on fishing while the player looks.</summary>
    async Task RenewBoard()
    {
        if (panel != LiveEventPanel.Leaderboard || shown is not { } running) return;
        await LoadRanks(running);
        Refresh();
    }

    async Task LoadBoard(EventResponseItem running)
    {
        await LoadRanks(running);
        int reached = running.MilestoneResponse.RewardProgressList.Count(progress => progress.BasicRewardStats != MilestoneRewardState.Lock);
        events.Dispatch(EventType.LiveEvent_Event, running.EventId, reached, 1, 0);
    }

    async Task LoadRanks(EventResponseItem running)
    {
        if (await liveEvents.LeaderBoards.GetRankEntries(running.LeaderboardId, running.CurrentScore, session.PlayerData.Name, false) is { } board)
        {
            int change = board.Find(entry => entry.PlayerId == session.PlayerData.Id) is { } own ? session.CompareEventRank(running.LeaderboardId, own.Rank) : 0;
            ranks = await rows.GetRanks(board, running.RankRewardList, change);
        }
    }

    void OnMilestone(Milestone milestone, Element at)
    {
        if (milestone.State == MilestoneState.Ready) UIManager.Run(() => ClaimMilestoneRewards(milestone), key: "claim");
        else if (shown is { } running) tooltips.OpenView(new(at, new("LE_MILESTONE_AT", $"{milestone.Score:N0}"), new("LE_MILESTONE_NOW", $"{running.CurrentScore:N0}")));
    }

    /// <summary>The server pays each milestone once. What it has paid is shown as it has told it.</summary>
    async Task ClaimMilestoneRewards(Milestone milestone)
    {
        if (shown is not { } running) return;
        RewardDto? reward = null;
        if (!await requests.Do(async () => reward = await liveEvents.ClaimMilestoneReward(running.EventId, [milestone.Index]))) return;
        await LoadMilestones(running);
        Refresh();
        if (reward is not { } paid || !paid.HasAnyReward()) return;
        if (paid.SC > 0 || paid.HC > 0 || paid.Tickets > 0)
            events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData("FF_Milestone", $"{running.EventId}")
            {
                SoftEarned = paid.SC, HardEarned = paid.HC, TicketsEarned = paid.Tickets,
            });
        received.OpenView(paid);
    }

    // ---- the way to the event's spot

    /// <summary>
    /// To the spot, or if it is locked, to the map. Within the event's destination one moves on with the same trip; a trip elsewhere ends first, and the player
    /// sees what it has brought.
    /// </summary>
    async Task OnPlayButtonClicked()
    {
        if (shown is not { } running) return;
        if (trip.IsOnTrip && IsAtEvent)
        {
            way.GoHome();
            return;
        }
        var (destination, spot) = PlaceOf(running);
        if (trip.IsOnTrip && trip.CurrentSpotStatusDto.DestinationId != destination)
        {
            if (!await WantsToLeave(destination, spot) || !await tripEnd.FinishTrip(() => { })) return;
        }
        await Travel(destination, int.Parse(spot));
    }

    Task<bool> WantsToLeave(string destination, string spot)
    {
        return popups.Ask(new(GenericPopupType.ConfirmWarningWithIcon, "LE_TRAVEL_WARNING_TITLE", new("LE_TRAVEL_WARNING_BODY",
            texts.GetTranslation(LocalizationTexts.GetDestinationName(destination)), texts.GetTranslation(LocalizationTexts.GetSpotName(destination, spot))))
        {
            PopupSprite = "sailboat", MainButtonText = "LE_END_TRIP_POPUP_BUTTON",
        });
    }

    async Task Travel(string destination, int spot)
    {
        var powers = (session.PlayerData.GetEquippedGear(GearType.Lure) as Lure)?.Stats?.PowerByFishFamily ?? [];
        if (await requests.Ask(() => world.GetWorldMapDestinationsInformation(powers)) is not { } places) return;
        if (places.Find(place => place.DestinationID == destination) is { DestinationStatusType: not DestinationStatusType.Locked } found)
        {
            spots.SetupData(found, spot);
            way.Enter(spots);
            events.Dispatch(EventType.UI_WorldMapSideButton);
        }
        else if (await map.LoadAndConfigureData())
        {
            if (places.Exists(place => place.DestinationID == destination)) map.SetDestination(destination);
            way.Enter(map);
        }
    }

    static (string Destination, string Spot) PlaceOf(EventResponseItem item) =>
        item.SpotId.Split('.', '_') is [_, var destination, _, var spot] ? (destination, spot) : ("", "0");

    SKImage? PictureOf(EventResponseItem item) => PlaceOf(item) is (not "", _) and var (destination, spot) ? art.Spot(destination, int.Parse(spot)) : null;

    // ---- what it shows

    LiveEventViewData GetData()
    {
        if (shown is not { } running)
        {
            var next = session.EventResponseDTO?.UpcomingEvent;
            return new("MM_EVENT", LiveEventPanel.Event, next == null ? null : PictureOf(next)) { IsRunning = false, SecondsLeft = next == null ? 0 : SecondsUntil(next.StartDate), Money = rows.Money };
        }
        var (destination, spot) = PlaceOf(running);
        return new(running.Title, panel, poster)
        {
            Description = running.Description, SecondsLeft = SecondsUntil(running.EndDate), Place = LocalizationTexts.GetDestinationName(destination),
            Spot = LocalizationTexts.GetSpotName(destination, spot), SpotPicture = PictureOf(running),
            Score = (int)Math.Min(running.CurrentScore, int.MaxValue), Double = GetDouble(running), Milestones = milestones, Ranks = ranks, Money = rows.Money,
        };
    }

    DoubleFish? GetDouble(EventResponseItem running)
    {
        long now = time.ServerTimeNow.Ticks;
        foreach (var fish in running.EventFishDatas)
        {
            bool hasStarted = fish.FishSchedule.IsRunning(now);
            if (!hasStarted && !fish.SilhouetteSchedule.IsRunning(now)) continue;
            var window = hasStarted ? fish.FishSchedule : fish.SilhouetteSchedule;
            return new(session.FindFishFamily(fish.FishFamily).DisplayName, fishPictures.GetValueOrDefault(window.BannerImage), hasStarted, SecondsUntil(window.EndDate));
        }
        return null;
    }

    double SecondsUntil(DateTime moment) => Math.Max(0, (moment - time.ServerTimeNow).TotalSeconds);
}
