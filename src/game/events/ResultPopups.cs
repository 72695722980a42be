using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Account;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

public sealed record EventEndPopupData(Term Title, IReadOnlyList<RankData> Best, RankData Own)
{
    public Action? OnClose { get; init; }
    public Action? OnClaim { get; init; }
}

/// <summary>How an event has ended: the best three, and how far the player has come.</summary>
public sealed class EventEndPopupView : UIPrefabView<EventEndPopupData>
{
    public EventEndPopupView() => (Modal, Transition) = (true, Transition.Pop);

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
                        .. Data.Own.Rewards.Select(reward => new RewardTile(reward with { Name = "" }) { Side = 66 }),
                    ],
                },
            ],
        },
        Buttons = [new PrimaryButton("LE_TO_INBOX", () => Data.OnClaim?.Invoke()) { Id = "claim", Icon = "envelope", Height = 74, TextSize = 27 }],
    };
}

public sealed record LESeasonEndPopupData(Term Title, SKImage? Picture)
{
    public Action? OnClose { get; init; }
    public Action? OnClaim { get; init; }
}

/// <summary>A season is over, and its prizes lie in the inbox.</summary>
public sealed class LESeasonEndPopupView : UIPrefabView<LESeasonEndPopupData>
{
    public LESeasonEndPopupView() => (Modal, Transition) = (true, Transition.Pop);

    public override void OnBackKey() => Data.OnClose?.Invoke();

    protected override Element Build() => new PopupFrame(Data.Title, () => Data.OnClose?.Invoke())
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Top,
            Children =
            [
                new Image(Data.Picture) { Width = 444, Height = 333, Fit = Fit.Cover, Radius = Theme.Radius.Card },
                new Label(new Term("SLB_END_POPUP"), Theme.Body.Sized(21)) { Wrap = true, MaxWidth = 400 },
            ],
        },
        Buttons = [new PrimaryButton("LE_TO_INBOX", () => Data.OnClaim?.Invoke()) { Id = "claim", Icon = "envelope", Height = 74, TextSize = 27 }],
    };
}

/// <summary>Shows how events have ended that the player was in, and tells the server which of them he has seen.</summary>
public sealed class EventEndPopupViewController(
    UIManager uiManager, SessionData session, LeaderBoardController leaderBoards, BoardRows rows, IGameWorldService world, FtueGeneralModule tutorial,
    ISoundController sounds, ILocalizationService texts, InboxViewController inbox)
    : ScreenController<EventEndPopupView, EventEndPopupData>(uiManager, ViewType.PopUp), ILaunchPopup
{
    public LaunchPopup Turn => LaunchPopup.EventResults;

    public Task Show(MainMenuViewController menu) => tutorial.FtueFinished ? CheckExpiredEvent(menu) : Task.CompletedTask;

    /// <summary>Whoever goes for his prize sees the other results the next time.</summary>
    public async Task CheckExpiredEvent(MainMenuViewController menu)
    {
        var seen = new List<EventResponseItem>();
        Action? leave = null;
        foreach (var ended in session.EventResponseDTO?.EventListExpired.Where(ended => ended.EventState == LiveEventState.Expired).ToList() ?? [])
        {
            var board = await ReadBoard(ended);
            seen.Add(ended);
            if (board.FirstOrDefault(rank => rank.IsPlayer) is not { } own) continue;
            await Open(() => new(new("SLB_END_POPUP_TITLE", texts.GetTranslation(ended.Title)), [.. board.Take(3)], own)
            {
                OnClose = Close,
                OnClaim = () =>
                {
                    leave = () => inbox.OpenView(fromSection: InboxViewController.EventEnd, fromSectionId: $"{ended.EventId}");
                    Close();
                },
            }).HasClosed();
            if (leave != null) break;
        }
        if (seen.Count > 0 && await world.SetEventPostExpiryState([.. seen.Select(ended => ended.EventId)]))
            foreach (var ended in seen) ended.EventState = LiveEventState.ExpiryAcknowledged;
        if (leave == null) return;
        leave();
        await Wait.Until(() => !menu.IsViewOpen()); // nothing else greets him on the way
    }

    /// <summary>A board that can't be read is passed over.</summary>
    async Task<IReadOnlyList<RankData>> ReadBoard(EventResponseItem ended)
    {
        try
        {
            var board = await leaderBoards.GetRankEntries(ended.LeaderboardId, ended.CurrentScore, session.PlayerData.Name, bForceRefresh: true);
            return await rows.GetRanks(board ?? [], ended.RankRewardList, change: 0);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            UIManager.Game.Log.Warn($"The result of event {ended.EventId} can't be shown: {failure.Message}");
            return [];
        }
    }

    void Close()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK);
        CloseView();
    }
}

/// <summary>Tells of seasons that have ended, each once.</summary>
public sealed class LESeasonEndPopupViewController(
    UIManager uiManager, SessionData session, ImageDownloaderUtility images, IGameWorldService world, FtueGeneralModule tutorial, ISoundController sounds,
    ILocalizationService texts, InboxViewController inbox)
    : ScreenController<LESeasonEndPopupView, LESeasonEndPopupData>(uiManager, ViewType.PopUp), ILaunchPopup
{
    public LaunchPopup Turn => LaunchPopup.SeasonResults;

    public Task Show(MainMenuViewController menu) => tutorial.FtueFinished ? CheckExpiredSeason(menu) : Task.CompletedTask;

    /// <summary>Whoever goes for his prize sees the other results the next time.</summary>
    public async Task CheckExpiredSeason(MainMenuViewController menu)
    {
        var seen = new List<LESeasonResponseItem>();
        Action? leave = null;
        foreach (var ended in session.LESeasonResponseDTO?.SeasonListExpired.Where(ended => ended.SeasonState == LiveEventState.Expired).ToList() ?? [])
        {
            var picture = await images.GetDownloadedImage(ended.ImageName, "LESeason/EndBanner/{0}", ".jpg", ".png");
            seen.Add(ended);
            await Open(() => new(new("SLB_END_POPUP_TITLE", texts.GetTranslation(ended.Title)), picture)
            {
                OnClose = Close,
                OnClaim = () =>
                {
                    leave = () => inbox.OpenView(fromSection: InboxViewController.SeasonEnd, fromSectionId: $"{ended.SeasonId}");
                    Close();
                },
            }).HasClosed();
            if (leave != null) break;
        }
        if (seen.Count > 0 && await world.SetLESeasonPostExipryState([.. seen.Select(ended => ended.SeasonId)]))
            foreach (var ended in seen) ended.SeasonState = LiveEventState.ExpiryAcknowledged;
        if (leave == null) return;
        leave();
        await Wait.Until(() => !menu.IsViewOpen()); // nothing else greets him on the way
    }

    void Close()
    {
        sounds.PlayAudioClip(UISfxType.SND_BTN_CLICK);
        CloseView();
    }
}
