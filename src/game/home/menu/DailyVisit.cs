using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Home;

/// <summary>Tells the server once a day that the player is here: his daily gifts count on it.</summary>
public sealed class DailyVisit(
    GameLoop game, SessionData session, IPlayerService players, IPushNotificationsSystem reminders, ZKServerTime time, UniversalLoaderViewController loader)
{
    const int LoginTries = 3;
    const double PauseBetweenTries = 0.5, Patience = 5;

    /// <summary>The day on which the server last heard that the player is here.</summary>
    DateTime toldOn;

    /// <summary>The player's own day: a new one begins at his midnight.</summary>
    public DateTime Today => time.LocalTime.Date;

    public async Task Tell()
    {
        if (toldOn != Today) await loader.Behind(CheckDailyLogin);
    }

    async Task CheckDailyLogin()
    {
        double end = game.Clock.RealSeconds + Patience;
        int streak = session.PlayerData.DailyLogin.Streak;
        for (int i = 0; i < LoginTries && game.Clock.RealSeconds < end; i++)
        {
            var request = players.DailyLogin();
            await Wait.Until(() => request.IsCompleted || game.Clock.RealSeconds >= end);
            if (!request.IsCompleted) return;
            var today = (await request)?.PlayerDataDto.DailyLogin;
            if (today is not { Streak: > 0 })
            {
                await Wait.RealSeconds(PauseBetweenTries);
                continue;
            }
            reminders.RegisterNotification(NotificationType.DailyLogin, today.LastLoginAtDate.AddDays(1) - time.ServerTimeNow, id: 1);
            if (streak != today.Streak) await players.DispatchUpdateEvent(null);
            toldOn = Today;
            return;
        }
    }
}
