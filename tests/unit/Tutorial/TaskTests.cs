/*
 * Gives practice and catch tasks to the quest module and watches two things: the list of
 * objectives on screen and the Quest_Completed events collected in told. The constructor starts
 * the game and then listens, so each test begins with its listener in place. Give starts a task
 * and lets ten frames pass before anything is checked.
 */
using Kestro.Core;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;
using Kestro.Tests.App;
using Xunit;

namespace Kestro.Tests.Tutorial;

public sealed class TaskTests : AppTest
{
    readonly List<string> told = [];

    public TaskTests()
    {
        Begin();
        Events.AddListener(EventType.Quest_Completed, news => told.Add(news.GetParam(0, "")));
    }

    IEventSystem Events => Get<IEventSystem>();
    FTUEobjectivePopupView? List => Get<UIManager>().Find<FTUEobjectivePopupView>();

    void Give(TutorialQuestModuleData task)
    {
        Get<FtueQuestModule_V2>().StartStep("lesson", task);
        Step(frames: 10);
    }

    [Fact]
    public void What_is_practised_gets_its_ticks_and_then_the_list_goes()
    {
        Give(new() { QuestId = "water", QuestType = QuestType.LurePhaseQuest });
        Events.Dispatch(EventType.Gameplay_OnDirectionalAttention);
        Assert.Equal([true, false], List!.Data.Objectives.Select(part => part.IsCompleted));
        // By the fourth camera move the second objective is done, and told must hold the task
        // once, not once per move.
        for (int i = 0; i < 4; i++)
        {
            Events.Dispatch(EventType.Gameplay_LureCameraMove);
            Step();
        }
        Assert.Equal(["water"], told);
        Step(frames: 30);
        Assert.Null(List);
    }

    [Theory]
    [InlineData(QuestType.LurePhaseQuest, EventType.Gameplay_OnHookFish), InlineData(QuestType.ReelPhaseQuest, EventType.Gameplay_EndGame)]
    public void Who_goes_on_without_practising_is_left_in_peace(QuestType type, EventType goesOn)
    {
        Give(new() { QuestId = "water", QuestType = type });
        Assert.NotNull(List);
        Events.Dispatch(goesOn);
        // Comes after the player has moved on, so it must neither bring the list back nor complete
        // the task.
        Events.Dispatch(EventType.Gameplay_OnRadialAttention);
        Step(frames: 10);
        Assert.Null(List);
        Assert.Empty(told);
    }

    /// <summary>The power went out between the last fish and the thanks for it: whoever waits for the task hears of its end all the same.</summary>
    [Fact]
    public void A_task_that_was_finished_before_tells_of_it_again()
    {
        // The stored count already equals Value, so the task has to report its end within the ten
        // frames of Give, with no fish caught.
        Finish(() => Get<IStateSync>().SetQuestState("soup", "2"));
        Give(new() { QuestId = "soup", QuestType = QuestType.CatchFishCount, Value = 2 });
        Assert.Equal(["soup"], told);
    }
}
