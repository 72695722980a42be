/*
 * Runs the season screen: it lists the spots as tabs, reads the board of the open one and turns
 * both into view data. Load builds the tabs and settles which is open, from the current trip, the
 * place stored on the device or the first tab. ShowBoard reads with a loader in sight, while
 * RenewBoard swaps in fresh ranks without one. Both read through ReadBoard, which takes its place
 * from the shared field current, so that field must be set before a read begins. GetData then
 * picks the running season, the upcoming one or neither.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

/// <summary>The boards of the season, one for each spot of the world.</summary>
public sealed class LESeasonLeaderboardViewController(
    CompetitionServices services, LESeasonController seasons, IGameWorldService world, FtueGeneralModule tutorial, FishingTripManager trip,
    IErrorUtility errors, Store device) : CompetitionScreenController<LESeasonLeaderboardView, LESeasonLeaderboardViewData>(services, seasons, "crown", "SLB")
{
    /// <summary>
    /// A key in the device's store. Use it as it is spelled: with another spelling, players who
    /// have seen the explanation would get it again.
    /// </summary>
    const string HasExplained = "SeasonOPened";
    /// <summary>
    /// Parsed once, when the class is first used, because the place ids in Load are compared as
    /// numbers.
    /// </summary>
    static readonly int Lessons = int.Parse(LessonPlace.Id), Mere = int.Parse(LessonPlace.Mere);

    /// <summary>Where the device keeps the place of the last trip.</summary>
    static readonly string LastDestination = KeyOf("DESTINATION"), LastSpot = KeyOf("SPOT");

    /// <summary>
    /// Empty until Load has filled it. The view gets this same list, and its Spot is a position in
    /// it.
    /// </summary>
    List<DestinationTitledata> spots = [];
    /// <summary>Without a trip so far it's the first of all.</summary>
    (int Destination, int Spot) current = (-1, 0);
    SKImage? banner;
    IReadOnlyList<Prize> prizes = [];
    IReadOnlyList<RankData> ranks = [];
    /// <summary>
    /// Besides driving the loader, isLoading keeps RenewBoard from writing while ShowBoard is at
    /// work.
    /// </summary>
    bool isLoading, isUnread;

    /// <summary>
    /// Read from the session each time, so a season that ends or begins while the screen is open is
    /// noticed at the next use.
    /// </summary>
    LESeasonResponseItem? Running => Session.LESeasonResponseDTO?.RunningSeason;

    LESeasonResponseItem? RunningOrNext => Running ?? Session.LESeasonResponseDTO?.UpcomingSeason;

    protected override IReadOnlyList<RankRewardDto> Prizes => RunningOrNext?.RankRewardList ?? [];

    static string KeyOf(string what) => $"SLB_{what}_ID";

    // ---- coming and going

    protected override string PopupName => "LESeason";

    protected override void Prepare(LESeasonLeaderboardView view)
    {
        base.Prepare(view);
        (view.OnInfo, view.OnDestinationClick) = (() => Explain("SLB_INFO"), tab => FetchSeasonLeaderboard(tab.Destination, tab.FishingSpot));
        view.OnTryAgain = ShowNews;
        ShowNews();
        // Nothing is marked as explained while no season runs, so an early visit doesn't use up
        // the one explanation.
        if (Running == null || device.Has(HasExplained)) return;
        device.Set(HasExplained, 1);
        Explain("SLB_INFO");
    }

    // ---- the boards

    /// <summary>The places with their spots, and the one whose board the player wants to see: where he is, or was last.</summary>
    protected override async Task Load()
    {
        var powers = (Session.PlayerData.GetEquippedGear(GearType.Lure) as Lure)?.Stats?.PowerByFishFamily ?? [];
        var order = FishingTripUtility.DestinationOrder.ToList(); // what isn't in it comes first
        // The sort is stable, so places missing from the order keep the server's sequence among
        // themselves. Of the two tutorial places one is dropped: Lessons once the tutorial is
        // finished, Mere before that.
        var places = (await world.GetWorldMapDestinationsInformation(powers)).OrderBy(place => order.IndexOf(place.DestinationID))
            .Select(place => (Id: int.Parse(place.DestinationID), Spots: place.FishingSpots.Count))
            .Where(place => place.Id != (tutorial.FtueFinished ? Lessons : Mere));
        // Spots count from 0 in the data but from 1 in the title, so FishingSpot 0 reads "-1"
        // after the name. The cap for Lessons matters only during the tutorial, since the place is
        // filtered out later.
        spots =
        [
            .. from place in places
               from spot in Enumerable.Range(0, place.Id == Lessons ? Math.Min(place.Spots, LessonPlace.MereSpots) : place.Spots)
               select new DestinationTitledata($"{Texts.GetTranslation(LocalizationTexts.GetDestinationName($"{place.Id}"))}-{spot + 1}", place.Id, spot)
               {
                   Name = LocalizationTexts.GetSpotName($"{place.Id}", $"{spot}"), Picture = Art.Spot($"{place.Id}", spot),
               },
        ];
        if (trip.IsOnTrip && int.TryParse(trip.CurrentSpotStatusDto.DestinationId, out int here))
        {
            // On a trip to the lessons, current stays as it is and nothing is stored. The stored
            // place isn't consulted either, because the else below belongs to the outer test.
            if (here != Lessons)
            {
                current = (here, trip.CurrentSpotStatusDto.CurrentSpotIndex);
                device.Set(LastDestination, current.Destination);
                device.Set(LastSpot, current.Spot);
            }
        }
        else if (device.Has(LastDestination) && device.Has(LastSpot)) current = (device.Get(LastDestination, 0), device.Get(LastSpot, 0));
        // A place without a tab, such as the initial (-1, 0) or a stored one that is no longer
        // listed, gives way to the first tab. If there are no tabs at all, it becomes (0, 0).
        if (!spots.Exists(tab => (tab.Destination, tab.FishingSpot) == current)) current = spots is [var first, ..] ? (first.Destination, first.FishingSpot) : default;
        if (RunningOrNext is { } season) banner = await Images.GetDownloadedImage(season.ImageName, "LESeason/SeasonBanner/{0}", ".jpg", ".png");
        prizes = await GetPrizes();
    }

    protected override void ShowNews() => UIManager.Run(ShowBoard, key: "board");

    void FetchSeasonLeaderboard(int destinationId, int spotIndex)
    {
        // Pressing the open tab doesn't read its board again; after a failure that is what
        // OnTryAgain is for.
        if (current == (destinationId, spotIndex)) return;
        current = (destinationId, spotIndex);
        ShowNews();
    }

    /// <summary>Who presses another tab meanwhile sees that one's board, and only that one counts as seen.</summary>
    async Task ShowBoard()
    {
        if (Running == null) return;
        (ranks, isLoading, isUnread) = ([], true, false);
        // Shows the loader before the wait; the ranks were cleared above, so the last tab's rows
        // don't stand under the new one.
        Refresh();
        try
        {
            ranks = await ReadBoard() ?? [];
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            // Reaches the view with the Refresh at the end, after ShowError has returned.
            isUnread = true;
            await errors.ShowError(failure);
        }
        isLoading = false;
        Refresh();
    }

    async Task<IReadOnlyList<RankData>?> ReadBoard()
    {
        // Copied before the first wait, so that the board and the id its ranks are compared under
        // belong to the same spot, even if the player changes tabs meanwhile.
        var (destination, spot) = current;
        if (Running is not { } season || await seasons.GetRankEntries(destination, spot, Session.PlayerData.Name, false) is not { } board) return null;
        return await GetRanks(board, rank => Session.CompareSeasonRank(season.SeasonId, LESeasonController.GetLeaderboardId(season, destination, spot), rank));
    }

    protected override async Task RenewBoard()
    {
        // Remembers whose board is being read, to recognise an answer that comes too late.
        var read = current;
        // isLoading is tested again after the wait, as ShowBoard may have begun by then. If (3, 0)
        // was being read and the player has moved to (3, 1), the answer is dropped and the rows
        // stay.
        if (isLoading || await ReadBoard() is not { } news || isLoading || read != current) return;
        (ranks, isUnread) = (news, false);
        Refresh();
    }

    // ---- what it shows

    protected override LESeasonLeaderboardViewData GetData()
    {
        if (Running is { } running)
            return new(running.Title, SeasonState.Running)
            {
                SecondsLeft = SecondsUntil(running.EndDate), Spots = spots, Spot = spots.FindIndex(tab => (tab.Destination, tab.FishingSpot) == current),
                Ranks = ranks, IsLoading = isLoading, IsUnread = isUnread, Picture = banner, Money = Money,
            };
        // Reached only if no season runs. Without an upcoming one the view gets just a title and
        // the purse, and shows its poster.
        if (Session.LESeasonResponseDTO?.UpcomingSeason is not { } upcoming) return new("MM_SEASON", SeasonState.None) { Money = Money };
        return new(upcoming.Title, SeasonState.Upcoming)
        {
            SecondsLeft = SecondsUntil(upcoming.StartDate), Picture = banner, Prizes = prizes, Money = Money,
            Message = new("SLB_LEADERBOARD_UNLOCKS_AT", $"{upcoming.StartDate:dd-MM-yyyy HH:mm:ss}"),
        };
    }
}
