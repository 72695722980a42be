using Kestro.Backend;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Boxes;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Shop;
using Kestro.Runtime.Trip;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Home;

/// <summary>
/// Greets the player in the main menu: tells the server that he is here today, then shows one popup after the other. The menu is free when those that
/// concern him most are done, or have failed: none of them can keep him from fishing.
/// </summary>
public sealed class LaunchSequence(
    GameLoop game, SessionData session, IPlayerService playerService, IPushNotificationsSystem reminders, ZKServerTime time,
    UniversalLoaderViewController loader, IEventSystem events, IEnumerable<ILaunchPopup> popups, IBackendHost host, FishingTripManager trip,
    GearBoxManager boxes, FtueGeneralModule tutorial, Winnings winnings) : IBegins
{
    const int LoginTries = 3;
    const double PauseBetweenTries = 0.5, Patience = 5;

    readonly IReadOnlyList<ILaunchPopup> popups = [.. popups.OrderBy(popup => popup.Turn)];

    bool isGameFullLoadComplete;
    /// <summary>The day on which the server last heard that the player is here.</summary>
    DateTime toldOn;

    void IBegins.Begin() => events.AddListener(EventType.GameFullLoadComplete, _ => isGameFullLoadComplete = true);

    public async Task CheckLaunchPopups(MainMenuViewController menu)
    {
        await Wait.Until(() => isGameFullLoadComplete && tutorial.FtueFinished); // lessons greet in their own way
        if (toldOn != time.LocalTime.Date) await loader.Behind(() => Try("The daily login", CheckDailyLogin));
        await Wait.Until(() => !trip.HasUnseenEnd && !boxes.HaveNewGearBox); // a trip's end comes first, and its box has to land
        foreach (var popup in popups.Where(popup => popup.Turn < LaunchPopup.Name)) await Show(popup, menu);
        if (session.PlayerData.UnlockedFeatures.Contains(nameof(UnlockableFeatureType.LiveEvent)))
            events.Dispatch(EventType.TutorialChangeName); // who takes part in events shall have a name
        foreach (var popup in popups.Where(popup => popup.Turn >= LaunchPopup.Name)) await Show(popup, menu);
    }

    /// <summary>When a popup has led the player elsewhere, the others wait for him in the menu.</summary>
    async Task Show(ILaunchPopup popup, MainMenuViewController menu)
    {
        await Wait.Until(() => winnings.HaveLanded); // or coins would fly over it, to a purse that it covers
        if (menu.IsViewOpen()) await Try($"{popup.Turn}", () => popup.Show(menu));
    }

    async Task Try(string what, Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.LogError($"{what} is passed over", failure);
        }
    }

    async Task CheckDailyLogin()
    {
        double end = game.Clock.RealSeconds + Patience;
        int streak = session.PlayerData.DailyLogin.Streak;
        for (int i = 0; i < LoginTries && game.Clock.RealSeconds < end; i++)
        {
            var request = playerService.DailyLogin();
            await Wait.Until(() => request.IsCompleted || game.Clock.RealSeconds >= end);
            if (!request.IsCompleted) return;
            var today = (await request)?.PlayerDataDto.DailyLogin;
            if (today is not { Streak: > 0 })
            {
                await Wait.RealSeconds(PauseBetweenTries);
                continue;
            }
            reminders.RegisterNotification(NotificationType.DailyLogin, today.LastLoginAtDate.AddDays(1) - time.ServerTimeNow, id: 1);
            if (streak != today.Streak) await playerService.DispatchUpdateEvent(null);
            toldOn = time.LocalTime.Date;
            return;
        }
    }
}
