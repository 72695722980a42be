using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Home;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Events;

/// <param name="TimeText">stands before the time that is left</param>
/// <param name="SecondsLeft">0 if there is nothing to wait for</param>
public sealed record AnnouncementData(Term Title, Term Description, Term TimeText, double SecondsLeft, SKImage? Picture)
{
    public Action? OnClose { get; init; }
    /// <summary>The player goes where it leads: to what has begun, or to his prize.</summary>
    public Action? OnGo { get; init; }
}

/// <summary>A poster that says what has begun, or ended.</summary>
public abstract class AnnouncementView : PopupView<AnnouncementData>
{
    public override void OnBackKey() => Data.OnClose?.Invoke();

    protected virtual PrimaryButton WayOn(Action go) => new("LE_CHECK_IT_OUT", go) { Id = "checkItOut" };

    protected override Element Build() => new PopupFrame(Data.Title, OnBackKey)
    {
        Content = new Column
        {
            Gap = Theme.Space.L, AlignItems = Align.Top,
            Children =
            [
                new Panel
                {
                    Width = 444, Height = 296, Skin = new Skin { Fill = Theme.Wave, Radius = Theme.Radius.Card, Shadow = Theme.Card.Shadow },
                    Children =
                    [
                        new Image(Data.Picture).Covering(),
                        new Row
                        {
                            Align = Align.Bottom, Margin = 12, Height = 42, Padding = new(16, 0, 8, 0), Gap = Theme.Space.S, Skin = Theme.Glass with { Radius = 21 },
                            Children = [new Label(Data.TimeText, Theme.Strong.OnDark), new CountdownChip { SecondsLeft = Data.SecondsLeft }], Visible = Data.SecondsLeft > 0,
                        },
                    ],
                },
                new Label(Data.Description, Theme.Body.Sized(21)) { Wrap = true, MaxWidth = 400 },
            ],
        },
        Buttons = [WayOn(() => Data.OnGo?.Invoke())],
    };
}

public sealed class EventStartPopupView : AnnouncementView;

public sealed class LESeasonStartPopupView : AnnouncementView;

/// <summary>Knows which events and seasons the player has heard of on this device.</summary>
public sealed class CompetitionNews(Store device, ZKServerTime time, ImageDownloaderUtility images, FtueGeneralModule tutorial)
{
    /// <summary>Who has no name yet stands on no board.</summary>
    public bool HasListener => tutorial.FtueFinished && tutorial.ChangeNameSectionComplete;

    /// <summary>What there is to say of it, once. Null if it doesn't run.</summary>
    /// <param name="key">under which the device remembers it</param>
    /// <param name="folder">where its picture lies</param>
    public async Task<AnnouncementData?> Take(string key, Competition what, string folder, Term timeText)
    {
        if (!what.IsRunning(time.ServerTimeNow.Ticks) || device.Has(key)) return null;
        var picture = await images.GetDownloadedImage(what.ImageName, folder, ".jpg", ".png");
        device.Set(key, 1);
        return new(what.Title, what.Description, timeText, (what.EndDate - time.ServerTimeNow).TotalSeconds, picture);
    }
}

/// <summary>Greets the player with what has begun, as soon as it is open to him.</summary>
public abstract class AnnouncementController<TView>(
    ScreenServices services, CompetitionNews news, CompetitionController competitions, string key, string folder, Term timeText)
    : ScreenController<TView, AnnouncementData>(services, ViewType.PopUp) where TView : AnnouncementView
{
    /// <summary>Ends when the player has seen all. True: he wanted to see more, and is on his way there.</summary>
    protected async Task<bool> Announce(IEnumerable<(long Id, Competition What)> running, Action checkItOut)
    {
        if (!news.HasListener || !competitions.IsUnlocked) return false;
        foreach (var (id, what) in running)
        {
            if (await news.Take(key + id, what, folder, timeText) is not { } data) continue;
            bool isWanted = false;
            await Open(() => data with
            {
                OnClose = CloseView,
                OnGo = () =>
                {
                    isWanted = true;
                    CloseView();
                },
            }).HasClosed();
            if (!isWanted) continue;
            checkItOut();
            return true;
        }
        return false;
    }
}

public sealed class EventStartPopupViewController(
    ScreenServices services, CompetitionNews news, SessionData session, LiveEventController events, Lazy<LiveEventViewController> screen)
    : AnnouncementController<EventStartPopupView>(services, news, events, "LE_", "LiveEvent/{0}", "LE_ACTIVE_FOR"), ILaunchPopup
{
    public LaunchPopup Turn => LaunchPopup.EventStart;

    public async Task Show(MainMenuViewController menu)
    {
        if (await ShowEventStartPopup()) await Wait.Until(() => !menu.IsViewOpen());
    }

    /// <summary>True if the player has left for the event.</summary>
    public Task<bool> ShowEventStartPopup() => Announce(session.EventResponseDTO?.EventList.Select(item => (item.EventId, (Competition)item)) ?? [], screen.Value.OpenView);
}

public sealed class LESeasonStartPopupViewController(
    ScreenServices services, CompetitionNews news, SessionData session, LESeasonController seasons, Lazy<LESeasonLeaderboardViewController> screen)
    : AnnouncementController<LESeasonStartPopupView>(services, news, seasons, "SLB_", "LESeason/SeasonBanner/{0}", "LE_ENDS_IN"), ILaunchPopup
{
    public LaunchPopup Turn => LaunchPopup.SeasonStart;

    public async Task Show(MainMenuViewController menu)
    {
        if (await ShowPopup(screen.Value.OpenView)) await Wait.Until(() => !menu.IsViewOpen()); // nothing else greets him on the way
    }

    /// <summary>True if the player has left for the boards.</summary>
    public Task<bool> ShowPopup(Action goToSeasonLeaderboard) =>
        Announce(session.LESeasonResponseDTO?.SeasonList.Select(item => (item.SeasonId, (Competition)item)) ?? [], goToSeasonLeaderboard);
}
