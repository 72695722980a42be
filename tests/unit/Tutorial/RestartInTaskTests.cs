/*
 * Stores a half-done soup task, takes its lesson off the server's list of sections and starts
 * again, to see which step the lesson resumes at.
 */
using Kestro.Backend.Protocol;
using Kestro.Runtime.Tutorial;
using Kestro.Server.Player;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Tutorial;

public sealed class RestartInTaskTests : AppTest
{
    const string Lesson = "Contextual_SoupReward";

    ITutorialManager Lessons => Get<ITutorialManager>();

    /// <summary>The power went out when the last fish of a task was landed, and before anybody had said thanks.</summary>
    [Theory]
    [InlineData("", "Fish"), InlineData("1", "Fish"), InlineData("2", "Kitchen")]
    public void A_task_goes_on_with_the_fish_that_were_caught(string caught, string step)
    {
        Begin();
        Finish(() => Get<IStateSync>().SetQuestState("Task_Soup", caught));
        Finish(() => Server.Perform(Get<LiveOpsContext>().PlayerId,
            call => call.Player.Get<TutorialProgress>().Sections.RemoveAll(section => section.Section == Lesson)));
        Begin();
        Step(frames: 5);
        // GetActiveSections gives the index of the running step, which picks the step's name: a
        // caught value of "2" resumes at Kitchen, an empty one or "1" at Fish.
        Assert.Equal(step, Lessons.GetSectionData(Lesson)!.Steps[Lessons.GetActiveSections()[Lesson]].Name);
    }
}
