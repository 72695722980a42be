using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Tutorial;

/// <summary>
/// Small tasks. Those about fish outlive their step and every restart, until the next one takes their place. Those that practise something in the water are
/// listed on the screen, and end with the match at the latest.
/// </summary>
public sealed class FtueQuestModule_V2(
    IEventSystem events, IStateSync progress, FTUEobjectivePopupViewController popup, ILocalizationService texts, ZKServerTime time, ObjectiveFactory objectives,
    GameLoop game)
    : TutorialModule<TutorialQuestModuleData>, IBegins
{
    /// <summary>A task about fish that isn't finished yet.</summary>
    IQuestObjective? objective;
    /// <summary>What is being practised in this match.</summary>
    IQuest? practice;

    void IBegins.Begin()
    {
        events.AddListener(EventType.Gameplay_OnHookFish, _ =>
        {
            if (practice?.Objectives[0] is EmitWaveObjectiveFTUE) EndPractice();
        });
        events.AddListener(EventType.Gameplay_EndGame, _ => EndPractice());
    }

    protected override void Do(TutorialQuestModuleData step, string section)
    {
        if (step.QuestId == "") return;
        EndPractice();
        if (step.QuestType is QuestType.LurePhaseQuest or QuestType.ReelPhaseQuest) Practise(step);
        else Give(step);
    }

    void Practise(TutorialQuestModuleData step)
    {
        float Frame() => game.Clock.Delta;
        IQuestObjective[] parts = step.QuestType == QuestType.LurePhaseQuest
            ? [new EmitWaveObjectiveFTUE(events, texts), new MoveCameraObjectiveFTUE(events, texts, Frame)]
            : [new ReelingObjectiveFTUE(events, texts, Frame), new ReleaseTensionFTUE(events, texts)];
        var quest = practice = new Quest(step.QuestId, texts.GetTranslation(step.Description), parts, [], time);
        quest.OnChangeState += (_, state) =>
        {
            if (state != QuestState.Completed) return;
            practice = null;
            events.Dispatch(EventType.Quest_Completed, step.QuestId);
            popup.Finish();
        };
        foreach (var part in parts)
        {
            part.OnUpdate += popup.RefreshQuestViewData;
            part.OnCompleted += popup.RefreshQuestViewData;
        }
        popup.OpenView(quest);
        quest.Start();
        events.Dispatch(EventType.Quest_Started, step.QuestId);
    }

    void EndPractice()
    {
        practice?.RemoveAllListener();
        practice = null;
        popup.CloseView();
    }

    /// <summary>Goes on from what has been stored. A task that was finished just before the power went out tells of its end now.</summary>
    void Give(TutorialQuestModuleData step)
    {
        objective?.ClearEvent();
        var task = objective = Make(step);
        task.ForceSetState(progress.GetQuestState(step.QuestId));
        task.OnUpdate += () =>
        {
            Save(step.QuestId, task);
            events.Dispatch(EventType.Quest_ProgressChanged, step.QuestId, task.Progress);
        };
        task.OnCompleted += () =>
        {
            Save(step.QuestId, task);
            events.Dispatch(EventType.Quest_Completed, step.QuestId);
        };
        events.Dispatch(EventType.Quest_Started, step.QuestId);
        if (!task.IsCompleted) task.Start();
        else game.App.Run(async () =>
        {
            await Wait.Frame(); // the step that waits for it is only just beginning
            if (objective == task) events.Dispatch(EventType.Quest_Completed, step.QuestId);
        });
    }

    IQuestObjective Make(TutorialQuestModuleData step) => step.QuestType switch
    {
        QuestType.CatchFishCount => new CatchFishQuestObjectiveFTUE(events, step.Value, step.FishFamilies, ftueObjective: true),
        QuestType.CatchFishSize => new CatchFishSizeQuestObjectiveFTUE(events, step.Value, 1, step.FishFamilies),
        QuestType.PlayOnSpecificSpot => new PlayOnDifferentSpotQuestObjective(events, objectives.SpotOf, step.Spot),
        QuestType.AllFishOnDestination => new CatchEachFamilyQuestObjective(events, step.FishFamilies, ftueObjective: true, step.Destination),
        _ => new OrderedFishListObjective(events, step.FishFamilies, ftueObjective: true),
    };

    /// <summary>Nobody waits for it: what couldn't be stored is stored with the next fish.</summary>
    void Save(string id, IQuestObjective task) => game.App.Run(() => progress.SetQuestState(id, task.GetState()));
}
