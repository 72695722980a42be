using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Events;

/// <summary>
/// Keeps what the session knows of live events or of seasons up to date: it asks the server at the start, when the player's level opens them, and whenever
/// one of them begins or ends.
/// </summary>
public abstract class CompetitionController(
    IEventSystem events, SessionData session, IProgressionSystem progression, FtueGeneralModule tutorial, ZKServerTime time,
    IPushNotificationsSystem reminders, LeaderBoardController leaderBoards, UnlockableFeatureType feature, EventType refreshing, EventType fetched) : Owner
{
    /// <summary>The level that opens them if the table of levels has none.</summary>
    const int UsualLevel = 4;
    /// <summary>The server may still be a moment behind, or out of reach.</summary>
    const double SecondsBetweenTries = 5;

    DateTime nextChange;
    /// <summary>The player's level when the server was last asked: it chooses by it.</summary>
    int levelAsked;
    bool isFollowing;

    /// <summary>The player's level from which they are open.</summary>
    public int UnlockLevel { get; private set; } = UsualLevel;
    public bool IsUnlocked => Session.HasFinishedLogin && Session.PlayerData.UnlockedFeatures.Contains($"{feature}");

    public LeaderBoardController LeaderBoards { get; } = leaderBoards;
    /// <summary>Told when one begins or ends, before the server is asked what is on now.</summary>
    public EventType Refreshing { get; } = refreshing;
    /// <summary>Told when the server has answered, or couldn't.</summary>
    public EventType Fetched { get; } = fetched;

    protected SessionData Session { get; } = session;
    protected ZKServerTime Time { get; } = time;
    protected IPushNotificationsSystem Reminders { get; } = reminders;

    /// <summary>Asks the server, and stores and announces its answer. Tells when something of it begins or ends; null if the server has refused.</summary>
    protected abstract Task<IEnumerable<DateTime>?> Load();

    public async Task InitializeManagerAsync()
    {
        UnlockLevel = await progression.GetFeatureUnlockLevel(feature) is var level and > 0 ? level : UsualLevel;
        if (tutorial.FtueFinished) await Fetch();
        else events.AddListener(EventType.TutorialSectionSavedOnServer, TutorialSectionSavedOnServerEvent);
    }

    void TutorialSectionSavedOnServerEvent(EventData data)
    {
        if (data.GetParam<List<string>>(0)?.Contains(TutorialScript.Finish) != true) return;
        Run(async () =>
        {
            await Fetch();
            events.RemoveListener(EventType.TutorialSectionSavedOnServer, TutorialSectionSavedOnServerEvent);
        }, key: "lessons");
    }

    protected async Task Fetch()
    {
        try
        {
            int level = Session.PlayerData.Level;
            if (await Load() is { } moments) (nextChange, levelAsked) = (moments.DefaultIfEmpty(DateTime.MaxValue).Min(), level);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            Game.Log.Warn($"What is on now can't be read yet: {failure.Message}");
        }
        finally
        {
            events.Dispatch(Fetched); // whoever waits for it mustn't wait for ever
        }
        if (isFollowing) return;
        isFollowing = true;
        Run(Follow);
    }

    /// <summary>
    /// One has begun or ended, or a new level has opened them, and the server hasn't said yet what is on now. Who gains several levels at once may jump over the
    /// one that opens them.
    /// </summary>
    public bool IsDue => Time.ServerTimeNow >= nextChange || (levelAsked < UnlockLevel && Session.PlayerData.Level >= UnlockLevel);

    /// <summary>Goes by the server's clock, which runs on while the computer sleeps. What is overdue is asked for again soon.</summary>
    async Task Follow()
    {
        while (true)
        {
            await Wait.Until(() => IsDue);
            events.Dispatch(Refreshing);
            do
            {
                await Fetch();
                await Wait.RealSeconds(SecondsBetweenTries);
            }
            while (IsDue);
        }
    }

    /// <summary>Only of what is open to the player. The level that opens it reads the list again.</summary>
    protected void Remind(NotificationType type, DateTime due, long id, bool alsoIfPast = false)
    {
        if (IsUnlocked && (alsoIfPast || due > Time.ServerTimeNow)) Reminders.RegisterNotification(type, due - Time.ServerTimeNow, unchecked((int)id));
    }
}
