using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Events;

/// <summary>What the screens of events and of seasons need, in one piece.</summary>
public sealed record CompetitionServices(
    HomeScreenServices Home, SessionData Session, BoardRows Rows, PrizePopupController Prizes, PlayerMiniProfileViewController Profiles, UniversalLoaderViewController Loader,
    GenericPopupViewController Popups, GearInfoPopUpViewController Facts, ImageDownloaderUtility Images, ZKServerTime Time);

/// <summary>The view of a competition: a board of players, and what their ranks win.</summary>
public abstract class CompetitionView<TData> : HomeScreenView<TData> where TData : notnull
{
    public Action? OnRankRewardsEnter { get; set; }
    public Action<RankData>? OnPlayer { get; set; }
    public Action<Reward>? OnReward { get; set; }
}

/// <summary>
/// What the screens of events and of seasons do alike: they are read before they open, follow their board while the others go on fishing, and lead from a competition
/// that ends to the next one.
/// </summary>
/// <param name="picture">stands beside every explanation</param>
/// <param name="terms">with which their texts begin</param>
public abstract class CompetitionScreenController<TView, TData>(CompetitionServices services, CompetitionController competitions, string picture, string terms)
    : HomeScreenController<TView, TData>(services.Home) where TView : CompetitionView<TData> where TData : notnull
{
    protected SessionData Session => services.Session;
    protected ImageDownloaderUtility Images => services.Images;
    protected DateTime Now => services.Time.ServerTimeNow;

    /// <summary>What the view shows was read just before it opened.</summary>
    bool isRead;

    /// <summary>What the ranks of the running one win.</summary>
    protected abstract IReadOnlyList<RankRewardDto> Prizes { get; }

    /// <summary>Reads all that the screen shows first.</summary>
    protected abstract Task Load();

    /// <summary>Another competition may be running now, and it is loaded.</summary>
    protected abstract void ShowNews();

    /// <summary>Reads the open board again, if there is one.</summary>
    protected abstract Task RenewBoard();

    public virtual void OpenView() => UIManager.Run(async () =>
    {
        if (!await Requests.Do(Load, LoaderType.Animation)) return;
        isRead = true;
        Way.Enter(this);
    }, key: terms);

    protected override void Prepare(TView view)
    {
        view.OnPlayer = rank => services.Profiles.OpenView(rank.PlayerId, rank.Name);
        view.OnReward = services.Facts.OpenView;
        view.OnRankRewardsEnter = UIManager.Once(() => services.Prizes.OpenView(Prizes));
        view.Run(() => competitions.LeaderBoards.Follow(RenewBoard));
        view.Listen(Events, competitions.Refreshing, _ => view.Run(CoverRefresh));
        view.Listen(Events, competitions.Fetched, _ => { if (!competitions.IsDue) ReadNews(); });
        if (!isRead) ReadNews(LoaderType.Animation); // back from the store or the spots: another one may be on by now
        isRead = false;
    }

    void ReadNews(LoaderType cover = LoaderType.Transparent) => UIManager.Run(async () =>
    {
        if (await Requests.Do(Load, cover)) ShowNews();
    }, key: terms + " news");

    /// <summary>One has ended and another one begins: nothing can be pressed until it's here.</summary>
    Task CoverRefresh()
    {
        if (View is not { } view) return Task.CompletedTask; // it is closing
        bool isFetched = false;
        view.Listen(Events, competitions.Fetched, _ => isFetched = true);
        return services.Loader.Behind(() => Wait.Until(() => isFetched), LoaderType.Animation_2);
    }

    /// <summary>While they are closed to the player.</summary>
    public void ExplainLock() => Explain(picture, $"{terms}_UNDERLEVEL_POPUP_TITLE", new($"{terms}_UNDERLEVEL_POPUP_BODY", competitions.UnlockLevel));

    protected void Explain(string term, string? sign = null) => Explain(sign ?? picture, term + "_TITLE", term);

    void Explain(string sign, Term title, Term text) => services.Popups.OpenView(new(GenericPopupType.Info, title, text) { PopupSprite = sign }, autoClose: true);

    /// <param name="climbed">how many places the player has climbed to his rank since he last looked</param>
    protected Task<IReadOnlyList<RankData>> GetRanks(List<RankEntry> board, Func<long, int> climbed) =>
        services.Rows.GetRanks(board, Prizes, board.Find(entry => entry.PlayerId == Session.PlayerData.Id) is { } own ? climbed(own.Rank) : 0);

    protected Task<IReadOnlyList<Prize>> GetPrizes() => services.Rows.GetPrizes(Prizes);

    protected double SecondsUntil(DateTime moment) => Math.Max(0, (moment - Now).TotalSeconds);
}
