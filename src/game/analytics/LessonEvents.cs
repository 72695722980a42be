/*
 * Tells each recorded lesson step as an event, and adds a player event when a section is first
 * reached; the set of reached sections lasts as long as this object.
 */
using Kestro.Core;

namespace Kestro.Runtime.Analytics;

/// <summary>How newcomers get through the lessons.</summary>
public sealed class LessonEvents : IEventCatalogue
{
    readonly HashSet<int> reached = [];

    public IReadOnlyDictionary<EventType, Count> Events => new Dictionary<EventType, Count>
    {
        [EventType.FtueRecordPlayerSteps] = news => Step(news.ParseData<FtuePlayerStepData>()),
    };

    IEnumerable<AnalyticsEventData> Step(FtuePlayerStepData step)
    {
        // Section "2" gives step 2 once, however many steps it has; an id that is no number gives
        // none.
        if (int.TryParse(step.SectionId, out int section) && reached.Add(section)) yield return new("tutorialStep") { Channel = Channel.Player, ["step"] = section };
        yield return new(step.SectionName == TutorialScript.LureBuy ? "contextualTutorial" : "Ftueplayerstep")
        {
            ["section_name"] = step.SectionName, ["section_id"] = step.SectionId, ["step_id"] = step.StepId, ["step_name"] = step.StepName,
            ["time_in_seconds"] = step.TimeInSeconds,
        };
    }
}
