/*
 * Tells the player, popup by popup, how events and seasons have ended, and marks as seen what was
 * told. The shared controller walks through the expired items: a subclass reads each into popup
 * data, the popup opens, and the loop waits until it has closed. Closing leads to the next result,
 * while claiming ends the loop and opens the inbox at that item's prize. Before that, the items
 * seen go to the server, and only what it accepts changes its state in the session, which keeps it
 * out of the next round.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Home;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Events;

/// <summary>
/// Own is kept apart from Best because the player may stand below the best three. A callback left
/// null makes its button do nothing.
/// </summary>
public sealed record EventEndPopupData(Term Title, IReadOnlyList<RankData> Best, RankData Own)
{
    public Action? OnClose { get; init; }
    public Action? OnClaim { get; init; }
    public Action<Reward>? OnReward { get; init; }
}

/// <summary>How an event has ended: the best three, and how far the player has come.</summary>
public sealed class EventEndPopupView : PopupView<EventEndPopupData>
{
    /// <summary>
    /// The back key counts as closing, not as claiming, so the next result follows.
    /// </summary>
    public override void OnBackKey() => Data.OnClose?.Invoke();

    protected override Element Build() => new PopupFrame(Data.Title, () => Data.OnClose?.Invoke())
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.TopBar,
            Children =
            [
                new Podium { Data = Data.Best, Height = 250 },
                new Row
                {
                    Height = 96, Padding = new(16, 0), Gap = Theme.Space.M, Skin = Theme.GoldCard,
                    Children =
                    [
                        new PlayerFace(62, Data.Own.Face) { Ring = Theme.Green },
                        new Label(new Term("LE_END_POPUP_SUBTITLE", Data.Own.Rank, $"{Data.Own.Score:N0}"), Theme.Heading.Sized(21)) { Id = "own", Grow = 1, Wrap = true },
                        .. Data.Own.Rewards.Select(reward => new RewardButton(reward, 66, Data.OnReward)),
                    ],
                },
            ],
        },
        Buttons = [ToPrize(() => Data.OnClaim?.Invoke())],
    };

    /// <summary>It lies in the inbox.</summary>
    internal static PrimaryButton ToPrize(Action go) => new("LE_TO_INBOX", go) { Id = "claim", Icon = "envelope" };
}

/// <summary>A season is over, and its prizes lie in the inbox.</summary>
public sealed class LESeasonEndPopupView : AnnouncementView
{
    protected override PrimaryButton WayOn(Action go) => EventEndPopupView.ToPrize(go);
}

/// <summary>Shows how competitions have ended, and tells the server which of them the player has seen.</summary>
/// <param name="section">of the inbox, where their prizes lie</param>
public abstract class ResultController<TView, TData, TItem>(ScreenServices services, FtueGeneralModule tutorial, InboxViewController inbox, string section)
    : ScreenController<TView, TData>(services, ViewType.PopUp) where TView : UIPrefabView<TData>, new() where TData : class where TItem : Competition
{
    /// <summary>Null: there is nothing to be said about it.</summary>
    protected abstract Task<TData?> Read(TItem ended, Action claim);
    /// <summary>
    /// Names the item to the inbox, and in both subclasses to the server when it is acknowledged.
    /// </summary>
    protected abstract long IdOf(TItem ended);
    /// <summary>Tells the server, and remembers what it has accepted.</summary>
    protected abstract Task Acknowledge(List<TItem> seen);

    /// <summary>Whoever goes for his prize sees the other results the next time.</summary>
    protected async Task ShowResults(MainMenuViewController menu, IEnumerable<TItem> all)
    {
        // Before the tutorial is done nothing is read or acknowledged, so the results stay expired
        // and a later call still finds them.
        if (!tutorial.FtueFinished) return;
        var seen = new List<TItem>();
        TItem? wanted = null;
        try
        {
            // The callers pass a lazy query over the session's list. The copy settles the
            // selection before the loop starts to wait for answers and popups, during which that
            // list could change.
            foreach (var ended in all.ToList())
            {
                var result = await Read(ended, () =>
                {
                    // Set before the view closes, so that the loop finds it as soon as the wait
                    // for closing is over.
                    wanted = ended;
                    CloseView();
                });
                // Added after the read, so an item whose read throws is not acknowledged. Added
                // before the null check, so an item with nothing to tell is acknowledged too and
                // isn't read again each time.
                seen.Add(ended);
                if (result == null) continue;
                await Open(() => result).HasClosed();
                // With A, B and C expired and a claim on B, A and B are acknowledged, and C stays
                // expired for the next call.
                if (wanted != null) break;
            }
        }
        finally
        {
            // Reached after a break and after an exception as well. The exception goes on to the
            // caller only once the items already seen have been reported.
            if (seen.Count > 0) await Acknowledge(seen); // what can't be read now is told the next time
        }
        if (wanted == null) return;
        inbox.OpenView(fromSection: section, fromSectionId: $"{IdOf(wanted)}");
        // The task stays unfinished while the menu is still open, which holds back a caller that
        // awaits it.
        await Wait.Until(() => !menu.IsViewOpen()); // nothing else greets him on the way
    }
}

/// <summary>Events that the player was in.</summary>
public sealed class EventEndPopupViewController(
    ScreenServices services, SessionData session, LeaderBoardController leaderBoards, BoardRows rows, IGameWorldService world, FtueGeneralModule tutorial,
    GearInfoPopUpViewController facts, InboxViewController inbox)
    : ResultController<EventEndPopupView, EventEndPopupData, EventResponseItem>(services, tutorial, inbox, InboxViewController.EventEnd), ILaunchPopup
{
    public LaunchPopup Turn => LaunchPopup.EventResults;

    public Task Show(MainMenuViewController menu) => CheckExpiredEvent(menu);

    /// <summary>
    /// Items once acknowledged no longer pass the filter. Without a response in the session the
    /// list is empty and nothing opens.
    /// </summary>
    public Task CheckExpiredEvent(MainMenuViewController menu) =>
        ShowResults(menu, session.EventResponseDTO?.EventListExpired.Where(ended => ended.EventState == LiveEventState.Expired) ?? []);

    protected override long IdOf(EventResponseItem ended) => ended.EventId;

    protected override async Task<EventEndPopupData?> Read(EventResponseItem ended, Action claim)
    {
        var entries = await leaderBoards.GetRankEntries(ended.LeaderboardId, ended.CurrentScore, session.PlayerData.Name, bForceRefresh: true);
        var board = await rows.GetRanks(entries ?? [], ended.RankRewardList, change: 0);
        // A board without the player gives null: no popup opens, but the event still counts as
        // seen. Best may hold fewer than three.
        return board.FirstOrDefault(rank => rank.IsPlayer) is not { } own ? null
            : new(new("SLB_END_POPUP_TITLE", Texts.GetTranslation(ended.Title)), [.. board.Take(3)], own) { OnClose = CloseView, OnClaim = claim, OnReward = facts.OpenView };
    }

    protected override async Task Acknowledge(List<EventResponseItem> seen)
    {
        // The server comes first. If it declines, the local state stays Expired and the same
        // results are shown again at the next check.
        if (!await world.SetEventPostExpiryState([.. seen.Select(IdOf)])) return;
        foreach (var ended in seen) ended.EventState = LiveEventState.ExpiryAcknowledged;
    }
}

/// <summary>Seasons, each told of once.</summary>
public sealed class LESeasonEndPopupViewController(
    ScreenServices services, SessionData session, ImageDownloaderUtility images, IGameWorldService world, FtueGeneralModule tutorial, InboxViewController inbox)
    : ResultController<LESeasonEndPopupView, AnnouncementData, LESeasonResponseItem>(services, tutorial, inbox, InboxViewController.SeasonEnd), ILaunchPopup
{
    public LaunchPopup Turn => LaunchPopup.SeasonResults;

    public Task Show(MainMenuViewController menu) => CheckExpiredSeason(menu);

    public Task CheckExpiredSeason(MainMenuViewController menu) =>
        ShowResults(menu, session.LESeasonResponseDTO?.SeasonListExpired.Where(ended => ended.SeasonState == LiveEventState.Expired) ?? []);

    protected override long IdOf(LESeasonResponseItem ended) => ended.SeasonId;

    /// <summary>
    /// Never null, so each expired season that is read gets its popup, whether or not the player
    /// took part.
    /// </summary>
    protected override async Task<AnnouncementData?> Read(LESeasonResponseItem ended, Action claim)
    {
        var picture = await images.GetDownloadedImage(ended.ImageName, "LESeason/EndBanner/{0}", ".jpg", ".png");
        // While another season is running, the text names it; otherwise a general one is used.
        var text = session.LESeasonResponseDTO?.RunningSeason is { } next ? new Term("SLB_END_POPUP_NEXT", Texts.GetTranslation(next.Title)) : "SLB_END_POPUP";
        return new(new("SLB_END_POPUP_TITLE", Texts.GetTranslation(ended.Title)), text, "", 0, picture) { OnClose = CloseView, OnGo = claim };
    }

    protected override async Task Acknowledge(List<LESeasonResponseItem> seen)
    {
        // As with events, the session changes only after the server has accepted, so a refused
        // season is told again.
        if (!await world.SetLESeasonPostExipryState([.. seen.Select(IdOf)])) return;
        foreach (var ended in seen) ended.SeasonState = LiveEventState.ExpiryAcknowledged;
    }
}
