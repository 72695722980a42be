using Kestro.Backend;
using Kestro.Core;
using Kestro.Runtime.Tutorial;

namespace Kestro.Runtime.Quests;

/// <summary>Holds back what would only confuse a newcomer.</summary>
public sealed class FirstLessons(FtueGeneralModule tutorial, IEventSystem events, IBackendHost host)
{
    /// <summary>Does it now, or as soon as the lessons are over.</summary>
    public Task Then(Func<Task> work)
    {
        if (tutorial.FtueFinished) return work();
        events.AddListener(EventType.TutorialSectionFinished, Begin);
        return Task.CompletedTask;

        void Begin(EventData news)
        {
            if (news.ParseData<TutorialEventData>().SectionName != TutorialScript.Finish) return;
            events.RemoveListener(EventType.TutorialSectionFinished, Begin);
            host.Run(work);
        }
    }
}
