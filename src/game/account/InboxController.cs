using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Account;

/// <summary>
/// Keeps the player's messages as the server has told them last. What is done with one is the server's business: each answer brings the whole list anew.
/// </summary>
public sealed class InboxController(
    GameLoop game, IPlayerService players, IEventSystem events, ILocalizationService texts, FtueGeneralModule tutorial, ZKServerTime time, SessionData session)
{
    const double ShortestBreak = 120, RefreshTime = 300;

    double nextRefreshTime;
    int asked, answered;

    /// <summary>The latest first.</summary>
    public List<InboxMessage> InboxMessages { get; private set; } = [];

    /// <summary>There is another list.</summary>
    public event Action? OnChange;

    /// <summary>Who still has lessons gets no letters.</summary>
    public async Task InitializeManagerAsync()
    {
        if (tutorial.FtueFinished)
        {
            game.App.Run(RefreshForever); // also if there is no answer yet
            await Load();
        }
        else events.AddListener(EventType.TutorialSectionFinished, LoadAfterLastLesson);
    }

    void LoadAfterLastLesson(EventData news)
    {
        if (news.ParseData<TutorialEventData>().SectionName != TutorialScript.Finish) return;
        events.RemoveListener(EventType.TutorialSectionFinished, LoadAfterLastLesson);
        RefreshBehind();
        game.App.Run(RefreshForever);
    }

    async Task RefreshForever()
    {
        while (true)
        {
            await Wait.RealSeconds(RefreshTime);
            RefreshBehind();
        }
    }

    /// <summary>Nobody waits for it: without an answer the list stays as it is until the next time.</summary>
    void RefreshBehind() => game.App.Run(async () =>
    {
        try
        {
            await GetAllInboxMessage(force: true, quietly: true);
        }
        catch (Exception failure) when (failure.IsFailedRequest())
        {
            game.Log.Info($"The inbox has no news: {failure.Message}");
        }
    }, key: "inbox");

    /// <summary>Asks the server for the messages, but not again within two minutes unless it must be. Null without an answer.</summary>
    /// <param name="quietly">without a dialog</param>
    public async Task<List<InboxMessage>?> GetAllInboxMessage(bool force, bool quietly = false)
    {
        if (!force && game.Clock.Seconds <= nextRefreshTime) return null;
        var list = await Load(quietly);
        if (list != null) nextRefreshTime = game.Clock.Seconds + ShortestBreak; // who got no answer may ask again at once
        return list;
    }

    Task<List<InboxMessage>?> Load(bool quietly = false) => Ask(() => players.GetInboxMessages(quietly), list => list);

    // Each of these answers null, and asks nobody, if there is nothing to be done.

    public Task<InboxMessagesUpdateResponse?> SetInboxMessageAsRead(string id) =>
        Change("inbox_read", id, message => !message.IsRead, message => players.UpdateInboxMessageState([message], null));

    public Task<InboxMessagesUpdateResponse?> SetInboxMessageAsClaim(string id) =>
        Change("inbox_reward_claim", id, message => !message.IsClaimed, message => players.UpdateInboxMessageState(null, [message]));

    public Task<InboxMessagesUpdateResponse?> SetInboxMessageAsDelete(string id) =>
        Change("inbox_deleted", id, _ => true, message => players.DeleteInboxMessages([message]));

    public async Task<InboxMessagesUpdateResponse?> SetAllInboxMessageAsClaim()
    {
        var gifts = InboxMessages.FindAll(HasGift);
        if (gifts.Count == 0) return null;
        var answer = await Ask(() => players.UpdateInboxMessageState(null, gifts), answer => answer.MessageList);
        events.Dispatch(EventType.Inbox_Event, "inbox_claim_all");
        return answer;
    }

    /// <summary>How many messages wait to be read or have something inside. One whose time is over waits for nobody.</summary>
    public int GetNotificationCount() => InboxMessages.Count(message => (!message.IsRead || HasGift(message)) && !IsOver(message));

    /// <summary>It came with something that is worth anything to the player, whether or not he has taken it.</summary>
    public bool IsRewarded(InboxMessage message) => message.IsRewarded && session.PlayerData.WorthOf(message.Rewards).HasAnyReward();

    public bool HasGift(InboxMessage message) => message.HasGift && IsRewarded(message);

    public bool IsOver(InboxMessage message) => message.IsExpired || message.ExpiryDate <= time.ServerTimeNow;

    async Task<InboxMessagesUpdateResponse?> Change(
        string what, string id, Predicate<InboxMessage> isToBeDone, Func<InboxMessage, Task<InboxMessagesUpdateResponse?>> request)
    {
        if (InboxMessages.Find(message => message.Id == id) is not { } found || !isToBeDone(found)) return null;
        var answer = await Ask(() => request(found), answer => answer.MessageList);
        events.Dispatch(EventType.Inbox_Event, what, found);
        return answer;
    }

    /// <summary>Answers can overtake each other: what was asked earlier never takes the place of a newer list.</summary>
    async Task<T?> Ask<T>(Func<Task<T?>> request, Func<T, List<InboxMessage>> listOf) where T : class
    {
        int question = ++asked;
        var answer = await request();
        if (answer == null || question < answered) return answer;
        answered = question;
        SetInboxMessages(listOf(answer));
        return answer;
    }

    void SetInboxMessages(List<InboxMessage> messages)
    {
        foreach (var message in messages) message.MessageParams = message.MessageParams.ConvertAll(texts.GetTranslation);
        InboxMessages = [.. messages.OrderByDescending(message => message.SentTime)];
        OnChange?.Invoke();
    }
}
