using Kestro.Backend;
using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Player;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Quests;

/// <summary>What every journal of quests needs.</summary>
public sealed record QuestSurroundings(
    GameLoop Game, IEventSystem Events, IPlayerService Players, FtueGeneralModule Tutorial, ILocalizationService Texts, QuestProgressionLoadSave Store,
    IGameRemoteData Numbers, IProgressionSystem Progression, ZKServerTime Time, IErrorUtility Errors, ObjectiveFactory Objectives,
    QuestNotificationPopViewController Toasts, IBackendHost Host)
{
    /// <summary>Nobody waits for it: what the backend doesn't answer is logged.</summary>
    public void Run(Func<Task> work) => Host.Run(work);

    /// <summary>Now, or as soon as the first lessons are over.</summary>
    public Task AfterLessons(Func<Task> load)
    {
        if (Tutorial.FtueFinished) return load();
        Events.AddListener(EventType.TutorialSectionFinished, Begin);
        return Task.CompletedTask;

        void Begin(EventData news)
        {
            if (news.ParseData<TutorialEventData>().SectionName != TutorialScript.Finish) return;
            Events.RemoveListener(EventType.TutorialSectionFinished, Begin);
            Run(load);
        }
    }

    /// <summary>One that makes no sense is passed over, and the others stay.</summary>
    public static IEnumerable<Quest> MakeAll<TRecord>(IEnumerable<TRecord> records, Func<TRecord, string> idOf, Func<TRecord, Quest> make)
    {
        foreach (var record in records)
        {
            Quest? made = null;
            try
            {
                made = make(record);
            }
            catch (Exception failure) when (failure is FormatException or ArgumentException or KeyNotFoundException)
            {
                Util.DebugLogError($"Error in Initializing Quest>>{idOf(record)}>>{failure.Message}");
            }
            if (made != null) yield return made;
        }
    }
}
