/*
 * Checks when reminders are handed to the desktop and how LinuxScheduler passes them on. Desk
 * plays the desktop and collects what it is sent. Registering alone sends nothing: losing the
 * focus schedules what is registered, and gaining it clears the desktop again.
 * ContestReminderTests puts the same Desk into a whole game, to see what that registers without
 * being told.
 */
using Autofac;
using Kestro.Core;
using Kestro.Runtime.Account;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Server.Player;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.App;

public sealed class ReminderTests : GameTest
{
    /// <summary>A desktop that shows reminders.</summary>
    internal sealed class Desk : INotificationScheduler
    {
        public Dictionary<string, (string Title, string Text, DateTime Due)> Scheduled { get; } = [];

        public string? Opened { get; set; }

        public Task<bool> RequestPermission() => Task.FromResult(true);
        /// <summary>
        /// Add throws on an id that is already there, so a reminder sent twice without a CancelAll
        /// between shows up as a failure.
        /// </summary>
        public void Send(string id, string title, string text, DateTime due) => Scheduled.Add(id, (title, text, due));
        public void CancelAll() => Scheduled.Clear();
    }

    readonly Desk desk = new();

    /// <summary>
    /// Initialize runs as a job of the game, so the game is stepped until it is through. Each call
    /// makes a new system on the same Game and desk.
    /// </summary>
    PushNotificationsSystem Start()
    {
        var reminders = new PushNotificationsSystem(Game, new LocalizationService(Game, new ContentServer()), desk);
        Game.App.Run(reminders.Initialize);
        StepUntil(() => reminders.Initialized);
        return reminders;
    }

    [Fact]
    public void Who_looks_away_is_reminded_once_of_each_thing_and_who_is_back_of_nothing()
    {
        var reminders = Start();
        reminders.RegisterNotification(NotificationType.DestinationCooldown, TimeSpan.FromHours(1), 1000, "1000"); // the same number as the box's
        reminders.RegisterNotification(NotificationType.TimedBox, TimeSpan.FromHours(9), 0);
        reminders.RegisterNotification(NotificationType.TimedBox, TimeSpan.FromHours(2), 0);
        reminders.RegisterNotification(NotificationType.DailyLogin, TimeSpan.FromHours(-1), 1);
        reminders.RegisterNotification(NotificationType.QuestStreakReset, TimeSpan.FromDays(1), 1);
        reminders.CancelRegisteredNotifications(NotificationType.QuestStreakReset);
        Assert.Empty(desk.Scheduled);

        Game.SetFocus(false);
        // Of five registrations two are left: the second TimedBox replaces the first, the one due
        // an hour ago is dropped, and the streak was cancelled. GameReturn comes without being
        // registered here. The type is part of the id, so the equal numbers 1000 don't collide.
        Assert.Equal(["DestinationCooldown-1000", "GameReturn-4001", "TimedBox-1000"], desk.Scheduled.Keys.Order());
        Assert.DoesNotContain("DESTINATION", desk.Scheduled["DestinationCooldown-1000"].Text);
        // Due in less than three hours proves that the box kept the registration of two hours, not
        // that of nine.
        Assert.True(desk.Scheduled["TimedBox-1000"].Due < Game.Platform.LocalTime.AddHours(3));
        Game.SetFocus(true);
        Assert.Empty(desk.Scheduled);

        // Set before Start, since the new system has to know the reminder that opened it as soon
        // as it is initialized.
        desk.Opened = "TimedBox-1000";
        reminders = Start(); // another game on the same device
        Assert.Equal((true, NotificationType.TimedBox), (reminders.WasOpenedByNotification, reminders.NotificationOpened));
        Game.SetFocus(false);
        // Nothing was registered again after the second Start, yet the three reminders are back.
        Assert.Equal(3, desk.Scheduled.Count);
    }

    [Fact]
    public void Words_reach_the_desktop_as_they_are()
    {
        string[] command = [.. LinuxScheduler.Command("/icon.png", "TimedBox-1", "--help; rm", @"$HOME `x` ""y"" C:\new <b> & co", new(2026, 5, 1, 8, 0, 0))];
        // The "--" ends the options, so a title that begins with dashes stays a title. In the text
        // the dollar sign and the backslash are doubled, and < and & become entities, while >,
        // quotes and backticks stay as they are.
        Assert.Equal(["--", "--help; rm", @"$$HOME `x` ""y"" C:\\new &lt;b> &amp; co"], command[^3..]);
    }

    /// <summary>Its name alone would do, if another one didn't lie in the folder from which the game was started.</summary>
    [Fact]
    public void The_systems_own_programs_are_asked()
    {
        if (OperatingSystem.IsWindows()) return;
        foreach (string program in (string[])["systemd-run", "systemctl", "notify-send"])
        {
            string file = Path.Combine(Folder, program);
            // Each script writes its arguments to a file named after itself with ".asked" added,
            // which shows afterwards who was called and with what.
            File.WriteAllText(file, "#!/bin/sh\necho \"$@\" >\"$0.asked\"\n");
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        }
        // The search path has an empty entry, which traditionally means the current folder, then a
        // folder that doesn't exist, and the scripts' folder last.
        using (var scheduler = new LinuxScheduler("", $":/nowhere:{Folder}"))
        {
            bool? isGiven = null;
            Game.App.Run(async () => isGiven = await scheduler.RequestPermission());
            StepUntil(() => isGiven != null);
            Assert.True(isGiven);
            scheduler.CancelAll();
        }
        // The file exists only if the script ran; otherwise reading it throws and the test fails
        // as well.
        Assert.Contains("stop", File.ReadAllText(Path.Combine(Folder, "systemctl.asked")));
    }
}

/// <summary>What the game reminds of by itself, on a desktop that shows reminders.</summary>
public sealed class ContestReminderTests : AppTest
{
    readonly ReminderTests.Desk desk = new();

    protected override void Replace(ContainerBuilder builder) => builder.RegisterInstance<INotificationScheduler>(desk);

    SessionData Session => Get<SessionData>();

    List<string> LookAway()
    {
        // Gaining the focus first clears the desk, so that a second call doesn't meet ids that are
        // still there.
        Game.SetFocus(true);
        Game.SetFocus(false);
        // An id such as "TimedBox-1000" is cut at the dash to its type; types that have nothing to
        // do with contests, such as GameReturn, are left out.
        return [.. desk.Scheduled.Keys.Select(id => id.Split('-')[0]).Where(type => type.Contains("Event") || type.Contains("Season") || type.Contains("TwoX"))];
    }

    [Fact]
    public void Events_and_seasons_remind_whom_they_are_open_to_and_of_the_next_double_fish_first()
    {
        Begin();
        // An event is on the list, but this player gets no reminder of it until he has the 5000 XP
        // given below.
        Assert.Single(Session.EventResponseDTO!.EventList);
        Assert.Empty(LookAway());
        Finish(() => Server.Perform(Session.PlayerData.Id, call => Rewards.AddXp(call, 5000)));
        Begin();
        // Except takes out two types that may be there or not, and also drops repeated ones. That
        // there is just one TwoX reminder is therefore proved by Single below.
        Assert.Equal(["EventUpcoming", "LESeasonUpcoming", "TwoXFishing"], LookAway().Except(["EventOneReamingDays", "LESeasonOneWeekRemaining"]).Order());
        // one opens every ten hours
        Assert.InRange(desk.Scheduled.Single(reminder => reminder.Key.StartsWith("TwoX")).Value.Due - Game.Platform.LocalTime, TimeSpan.Zero, TimeSpan.FromHours(10));
    }
}
