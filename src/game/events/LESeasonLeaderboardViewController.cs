using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Analytics;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

/// <summary>The boards of the season, one for each spot of the world.</summary>
public sealed class LESeasonLeaderboardViewController(
    UIManager uiManager, SessionData session, IEventSystem events, IGameWorldService world, FtueGeneralModule tutorial, UniversalLoaderViewController loader,
    LESeasonController seasons, FishingTripManager trip, BoardRows rows, PrizePopupController prizes, ImageDownloaderUtility images, Requests requests,
    IErrorUtility errors, GenericPopupViewController popups, ILocalizationService texts, ZKServerTime time, HomeWay way,
    NavigationRecorder navigation, Store device, PlayerMiniProfileViewController profiles, IShop? shop = null)
    : ScreenController<LESeasonLeaderboardView, LESeasonLeaderboardViewData>(uiManager), IHomeState
{
    const string HasExplained = "SeasonOPened";
    const int LessonPlace = 1000, RealPlace = 2, LessonSpots = 2;

    /// <summary>Where the device keeps the place of the last trip.</summary>
    static readonly string LastDestination = KeyOf("DESTINATION"), LastSpot = KeyOf("SPOT");

    /// <summary>The order in which players come to the places. What isn't in it comes first.</summary>
    static readonly List<int> Order = [2, 0, 3, 4, 1];

    List<DestinationTitledata> spots = [];
    (int Destination, int Spot) current;
    SKImage? banner;
    IReadOnlyList<RankData> ranks = [];
    bool isLoading;

    LESeasonResponseItem? Running => session.LESeasonResponseDTO?.RunningSeason;

    static string KeyOf(string what) => $"SLB_{what}_ID";

    // ---- coming and going

    public void OpenView() => UIManager.Run(async () =>
    {
        if (await requests.Do(LoadData, LoaderType.Animation)) way.Enter(this);
    }, key: "season");

    public void EnterState()
    {
        if (IsViewOpen()) return;
        navigation.Record(nameof(LESeasonLeaderboardViewController));
        Open(GetData, view =>
        {
            (view.OnBackButton, view.OnHomeButton, view.OnInfo) = (way.Back, way.GoHome, Explain);
            view.OnPlayer = rank => profiles.OpenView(rank.PlayerId, rank.Name);
            if (shop != null) view.OnGotoStore = GotoStore;
            view.OnDestinationClick = tab => FetchSeasonLeaderboard(tab.Destination, tab.FishingSpot);
            view.OnRankRewardsEnter = UIManager.Once(() => prizes.OpenView(Running?.RankRewardList ?? []));
            view.Listen(events, EventType.LESeason_Refreshing, _ => view.Run(CoverRefresh));
            view.Listen(events, EventType.LESeason_Fetched, _ => UIManager.Run(ShowNews, key: "season news"));
            view.Run(() => seasons.LeaderBoards.Follow(RenewBoard));
            UIManager.Run(ShowBoard, key: "board");
            if (Running == null || device.Has(HasExplained)) return;
            device.Set(HasExplained, 1);
            Explain();
        });
    }

    public void ExitState() => CloseView();

    void GotoStore()
    {
        ExitState();
        shop!.Open(StoreProductType.Currencies, onReturn: EnterState);
    }

    /// <summary>While seasons are closed to the player.</summary>
    public void ShowLESeasonLockPopup() => popups.OpenView(new(GenericPopupType.Info, "SLB_UNDERLEVEL_POPUP_TITLE", new("SLB_UNDERLEVEL_POPUP_BODY", seasons.UnlockLevel))
    {
        PopupSprite = "crown",
    }, autoClose: true);

    void Explain() => popups.OpenView(new(GenericPopupType.Info, "SLB_INFO_TITLE", "SLB_INFO") { PopupSprite = "crown" }, autoClose: true);

    /// <summary>One season has ended and another one begins: nothing can be pressed until it's here.</summary>
    Task CoverRefresh()
    {
        bool isFetched = false;
        View!.Listen(events, EventType.LESeason_Fetched, _ => isFetched = true);
        return loader.Behind(() => Wait.Until(() => isFetched), LoaderType.Animation_2);
    }

    async Task ShowNews()
    {
        if (await requests.Do(LoadData)) UIManager.Run(ShowBoard, key: "board");
    }

    // ---- the boards

    /// <summary>The places with their spots, and the one whose board the player wants to see: where he is, or was last.</summary>
    async Task LoadData()
    {
        var powers = (session.PlayerData.GetEquippedGear(GearType.Lure) as Lure)?.Stats?.PowerByFishFamily ?? [];
        var places = (await world.GetWorldMapDestinationsInformation(powers)).Select(place => (Id: int.Parse(place.DestinationID), Spots: place.FishingSpots.Count))
            .Where(place => place.Id != (tutorial.FtueFinished ? LessonPlace : RealPlace)).OrderBy(place => Order.IndexOf(place.Id)).ThenBy(place => place.Id);
        spots =
        [
            .. from place in places
               from spot in Enumerable.Range(0, place.Id == LessonPlace ? Math.Min(place.Spots, LessonSpots) : place.Spots)
               select new DestinationTitledata($"{texts.GetTranslation(LocalizationTexts.GetDestinationName($"{place.Id}"))}-{spot + 1}", place.Id, spot),
        ];
        if (trip.IsOnTrip && int.TryParse(trip.CurrentSpotStatusDto.DestinationId, out int here))
        {
            if (here != LessonPlace)
            {
                current = (here, trip.CurrentSpotStatusDto.CurrentSpotIndex);
                device.Set(LastDestination, current.Destination);
                device.Set(LastSpot, current.Spot);
            }
        }
        else if (device.Has(LastDestination) && device.Has(LastSpot)) current = (device.Get(LastDestination, 0), device.Get(LastSpot, 0));
        if (!spots.Exists(tab => (tab.Destination, tab.FishingSpot) == current)) current = spots is [var first, ..] ? (first.Destination, first.FishingSpot) : default;
        if ((Running ?? session.LESeasonResponseDTO?.UpcomingSeason) is { } season)
            banner = await images.GetDownloadedImage(season.ImageName, "LESeason/SeasonBanner/{0}", ".jpg", ".png");
    }

    void FetchSeasonLeaderboard(int destinationId, int spotIndex)
    {
        if (current == (destinationId, spotIndex)) return;
        current = (destinationId, spotIndex);
        UIManager.Run(ShowBoard, key: "board");
    }

    /// <summary>Who presses another tab meanwhile sees that one's board, and only that one counts as seen.</summary>
    async Task ShowBoard()
    {
        if (Running == null) return;
        (ranks, isLoading) = ([], true);
        Refresh();
        try
        {
            ranks = await ReadBoard() ?? [];
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            await errors.ShowError(failure);
        }
        isLoading = false;
        Refresh();
    }

    async Task<IReadOnlyList<RankData>?> ReadBoard()
    {
        var (destination, spot) = current;
        if (Running is not { } season || await seasons.GetRankEntries(destination, spot, session.PlayerData.Name, false) is not { } board) return null;
        int change = board.Find(entry => entry.PlayerId == session.PlayerData.Id) is { } own
            ? session.CompareSeasonRank(season.SeasonId, LESeasonController.GetLeaderboardId(season, destination, spot), own.Rank) : 0;
        return await rows.GetRanks(board, season.RankRewardList, change);
    }

    /// <summary>The others go on fishing while the player looks.</summary>
    async Task RenewBoard()
    {
        var read = current;
        if (isLoading || await ReadBoard() is not { } news || isLoading || read != current) return;
        ranks = news;
        Refresh();
    }

    // ---- what it shows

    LESeasonLeaderboardViewData GetData()
    {
        if (Running is { } running)
            return new(running.Title, SeasonState.Running)
            {
                SecondsLeft = SecondsUntil(running.EndDate), Spots = spots, Spot = spots.FindIndex(tab => (tab.Destination, tab.FishingSpot) == current),
                Ranks = ranks, IsLoading = isLoading, Picture = banner, Money = rows.Money,
            };
        if (session.LESeasonResponseDTO?.UpcomingSeason is not { } upcoming) return new("MM_SEASON", SeasonState.None) { Money = rows.Money };
        return new(upcoming.Title, SeasonState.Upcoming)
        {
            SecondsLeft = SecondsUntil(upcoming.StartDate), Picture = banner, Money = rows.Money, Message = new("SLB_LEADERBOARD_UNLOCKS_AT", $"{upcoming.StartDate:dd-MM-yyyy HH:mm:ss}"),
        };
    }

    double SecondsUntil(DateTime moment) => Math.Max(0, (moment - time.ServerTimeNow).TotalSeconds);
}
