/*
 * Feeds the live event screen and answers its buttons. Load copies the running event from the
 * session into shown and fetches prizes, pictures, milestones and, for the race, the ranks into
 * fields; GetData then builds the view's record from these fields without waiting for anything.
 * Actions follow the same pattern: they change the fields first and call Refresh afterwards. While
 * shown is null, GetData describes the announced event or, without one, an empty screen.
 */
using Kestro.Core;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

/// <summary>The live event: what is on and where, the race for its prizes, and the way to its spot.</summary>
public sealed class LiveEventViewController(
    CompetitionServices services, LiveEventController liveEvents, EventJourney journey, RewardTiles rewards, StoreRewardViewController received)
    : CompetitionScreenController<LiveEventView, LiveEventViewData>(services, liveEvents, "trophy", "LE")
{
    /// <summary>
    /// The running event as of the last Load, null if there was none. It can lag behind Running,
    /// and Load uses that difference to notice that the event has changed.
    /// </summary>
    EventResponseItem? shown;
    LiveEventPanel panel;
    SKImage? poster;
    /// <summary>
    /// By the name of the banner image, as the schedules of the fish give it.
    /// </summary>
    Dictionary<string, SKImage?> fishPictures = [];
    List<Milestone> milestones = [];
    IReadOnlyList<RankData> ranks = [];
    IReadOnlyList<Prize> prizes = [];

    EventResponseItem? Running => Session.EventResponseDTO?.RunningEvent;

    /// <summary>While none runs: the one that is announced.</summary>
    EventResponseItem? Next => Session.EventResponseDTO?.UpcomingEvent;

    /// <summary>
    /// Load sets shown before it asks for the prizes, so this already speaks for the event that is
    /// being loaded.
    /// </summary>
    protected override IReadOnlyList<RankRewardDto> Prizes => (shown ?? Next)?.RankRewardList ?? [];

    // ---- coming and going

    protected override string PopupName => "Event";

    /// <summary>Who is at the event's spot already comes to the race at once.</summary>
    public override void OpenView()
    {
        (shown, ranks, panel) = (null, [], journey.IsAt(Running) ? LiveEventPanel.Leaderboard : LiveEventPanel.Event);
        // Comes after the fields are reset, so that the screen doesn't open with the event, ranks
        // or panel of the last visit.
        base.OpenView();
    }

    protected override void Prepare(LiveEventView view)
    {
        base.Prepare(view);
        (view.OnEnterButton, view.OnPlayButton) = (UIManager.Once(OnLeaderboardEventEnter), UIManager.Once(OnPlayButtonClicked));
        (view.OnLeaderboardInfo, view.OnMilestoneInfo, view.On2XFishInfo) =
            (() => Explain("LE_INFO_BOARD"), () => Explain("LE_INFO_MILESTONES", "gift"), () => Explain("LE_INFO_DOUBLE", "perch"));
        (view.On2XFishEnd, view.OnMilestone) = (Refresh, OnMilestone);
    }

    /// <summary>From the race back to what is on, and from there to where the player came from.</summary>
    protected override void Back()
    {
        // OpenView can choose the race before an event is loaded. As long as shown is null there
        // is no first panel to go back to, so Back leaves the screen.
        if (panel == LiveEventPanel.Leaderboard && shown != null) SwitchToLiveEventPanel();
        else base.Back();
    }

    public void SwitchToLiveEventPanel()
    {
        panel = LiveEventPanel.Event;
        Refresh();
    }

    // ---- news from the server

    protected override void ShowNews() => Refresh();

    /// <summary>
    /// Running is read once, because the session may hold another event after one of the awaits.
    /// What follows works on that one event throughout.
    /// </summary>
    protected override async Task Load()
    {
        var running = Running;
        // Another event, or none, starts again on the first panel with an empty board. The test
        // for null spares the first load after OpenView, which would otherwise lose the race panel
        // chosen there.
        if (shown != null && shown.EventId != running?.EventId) (panel, ranks) = (LiveEventPanel.Event, []);
        shown = running;
        if ((running ?? Next) is not { } told) return;
        prizes = await GetPrizes();
        // Not awaited yet, so that the banner can load while the pictures of the fish are fetched.
        var banner = Images.GetDownloadedImage(told.ImageName, "LiveEvent/{0}", ".jpg", ".png");
        if (running == null)
        {
            poster = await banner;
            return;
        }
        // Silhouette and fish, or two fish, may share an image. Distinct is needed for more than
        // saving downloads: ToDictionary throws on a repeated key.
        string[] names = [.. running.EventFishDatas.SelectMany(fish => new[] { fish.SilhouetteSchedule.BannerImage, fish.FishSchedule.BannerImage }).Distinct()];
        // WhenAll returns the results in the order of its tasks, so Zip pairs each name with its
        // own picture.
        var pictures = await Task.WhenAll(names.Select(name => Images.GetDownloadedImage(name, "LiveEvent/FishBanner/{0}", ".jpg", ".png")));
        (poster, fishPictures) = (await banner, names.Zip(pictures).ToDictionary());
        await LoadMilestones(running);
        // On the first panel the board isn't needed; OnLeaderboardEventEnter loads it on the way
        // to the race.
        if (panel == LiveEventPanel.Leaderboard) await LoadBoard(running);
    }

    /// <summary>
    /// Fills a list of its own and swaps it in at the end, so that a GetData during the awaits
    /// still finds the former list whole.
    /// </summary>
    async Task LoadMilestones(EventResponseItem running)
    {
        var all = new List<Milestone>();
        foreach (var (place, milestone) in running.MilestoneResponse.Milestones.Index())
        {
            // Matched by Index, not by position. A milestone without progress gives null and so
            // falls to Locked in the switch below.
            var state = running.MilestoneResponse.RewardProgressList.Find(progress => progress.Index == milestone.Index)?.BasicRewardStats;
            // A milestone has room for one tile: the first reward stands for it, or a gift if
            // there is none.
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
        // The board is loaded before the panel changes. If that fails, the player stays on the
        // first panel.
        if (shown is not { } running || !await Requests.Do(() => LoadBoard(running), LoaderType.Animation)) return;
        panel = LiveEventPanel.Leaderboard;
        Refresh();
    }

    protected override async Task RenewBoard()
    {
        if (panel != LiveEventPanel.Leaderboard || shown is not { } running) return;
        // LoadRanks and not LoadBoard, so that a renewal doesn't report another visit to the
        // board.
        await LoadRanks(running);
        Refresh();
    }

    async Task LoadBoard(EventResponseItem running)
    {
        await LoadRanks(running);
        // Counts whatever isn't locked, collected or not: Claimed, Unlock and Lock give 2.
        int reached = running.MilestoneResponse.RewardProgressList.Count(progress => progress.BasicRewardStats != MilestoneRewardState.Lock);
        Events.Dispatch(EventType.LiveEvent_Event, running.EventId, reached, 1, 0);
    }

    async Task LoadRanks(EventResponseItem running)
    {
        // Without an answer the ranks stay as they were.
        if (await liveEvents.LeaderBoards.GetRankEntries(running.LeaderboardId, running.CurrentScore, Session.PlayerData.Name, false) is { } board)
            ranks = await GetRanks(board, rank => Session.CompareEventRank(running.LeaderboardId, rank));
    }

    void OnMilestone(Milestone milestone, Element at)
    {
        // Only a ready milestone is claimed. For the others, a press on the score shows the goal
        // beside the player's own score.
        if (milestone.State == MilestoneState.Ready) UIManager.Run(() => ClaimMilestoneRewards(milestone), key: "claim");
        else if (shown is { } running) Tooltip.Show(at, new("LE_MILESTONE_AT", $"{milestone.Score:N0}"), new("LE_MILESTONE_NOW", $"{running.CurrentScore:N0}"));
    }

    /// <summary>The server pays each milestone once. What it has paid is shown as it has told it.</summary>
    async Task ClaimMilestoneRewards(Milestone milestone)
    {
        if (shown is not { } running) return;
        RewardDto? reward = null;
        if (!await Requests.Do(async () => reward = await liveEvents.ClaimMilestoneReward(running.EventId, [milestone.Index]))) return;
        // The tiles are renewed before the received reward opens, and also when the answer holds
        // no reward.
        await LoadMilestones(running);
        Refresh();
        if (reward is not { } paid || !paid.HasAnyReward()) return;
        if (paid.SC > 0 || paid.HC > 0 || paid.Tickets > 0)
            Events.Dispatch(EventType.OnFinishTransaction, new TransactionEventData(KestroAnalytics.ItemSource.FF_Milestone, $"{running.EventId}")
            {
                SoftEarned = paid.SC, HardEarned = paid.HC, TicketsEarned = paid.Tickets,
            });
        received.OpenView(paid);
    }

    Task OnPlayButtonClicked() => shown is { } running ? journey.Begin(running) : Task.CompletedTask;

    /// <summary>
    /// Null if the event names no destination. Otherwise the spot has to be a whole number, since
    /// int.Parse throws on other text.
    /// </summary>
    SKImage? PictureOf(EventResponseItem item) => EventJourney.PlaceOf(item) is (not "", _) and var (destination, spot) ? Art.Spot(destination, int.Parse(spot)) : null;

    // ---- what it shows

    protected override LiveEventViewData GetData()
    {
        if (shown is not { } running)
        {
            if (Next is not { } next) return new("MM_EVENT", LiveEventPanel.Event, null) { IsRunning = false, Money = Money };
            // Until the banner is there, the picture of the spot takes its place.
            return new(next.Title, LiveEventPanel.Event, poster ?? PictureOf(next))
            {
                IsRunning = false, Description = next.Description, SecondsLeft = SecondsUntil(next.StartDate), Prizes = prizes, Money = Money,
            };
        }
        var (destination, spot) = EventJourney.PlaceOf(running);
        return new(running.Title, panel, poster)
        {
            Description = running.Description, SecondsLeft = SecondsUntil(running.EndDate), Place = LocalizationTexts.GetDestinationName(destination),
            Spot = LocalizationTexts.GetSpotName(destination, spot), SpotPicture = PictureOf(running),
            Score = (int)Math.Min(running.CurrentScore, int.MaxValue), Double = GetDouble(running), Milestones = milestones, Prizes = prizes, Ranks = ranks, Money = Money,
        };
    }

    /// <summary>
    /// The first fish in the list with an open window wins, and its own window goes before its
    /// silhouette's. The seconds run to the end of the chosen window, so for a silhouette its end
    /// is shown as the start of the fish. The clock is read once, so that both windows are judged
    /// at the same moment.
    /// </summary>
    DoubleFish? GetDouble(EventResponseItem running)
    {
        long now = Now.Ticks;
        foreach (var fish in running.EventFishDatas)
        {
            bool hasStarted = fish.FishSchedule.IsRunning(now);
            if (!hasStarted && !fish.SilhouetteSchedule.IsRunning(now)) continue;
            var window = hasStarted ? fish.FishSchedule : fish.SilhouetteSchedule;
            return new(Session.FindFishFamily(fish.FishFamily).DisplayName, fishPictures.GetValueOrDefault(window.BannerImage), hasStarted, SecondsUntil(window.EndDate));
        }
        return null;
    }
}
