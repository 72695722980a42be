/*
 * Opens the task list with a function that makes its rows from the quest's current progress, so
 * each Refresh has fresh numbers to show; FtueQuestModule_V2 opens it before the quest starts,
 * refreshes it when a part reports progress, and calls Finish on completion.
 */
using Kestro.Engine;
using Kestro.Runtime.Quests;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>Lists what is being practised, beside the match.</summary>
public sealed class FTUEobjectivePopupViewController(ScreenServices services)
    : ScreenController<FTUEobjectivePopupView, FTUEobjectivePopupViewData>(services, ViewType.AutoManaged, ViewPresetType.Overlay)
{
    const double SecondsOfJoy = 1.4;

    public void OpenView(IQuest quest)
    {
        CloseView();
        Open(() => new(quest.Title, [.. quest.Objectives.Select(part => new ObjectiveItemData(part.DescriptionBuilder(), part.Progress, part.Target))])
        {
            IsInFight = quest.Objectives[0] is ReelingObjectiveFTUE,
        });
    }

    public void RefreshQuestViewData() => Refresh();

    /// <summary>All is done: the player sees it before the list goes.</summary>
    public void Finish()
    {
        RefreshQuestViewData();
        // The view is held in done, so after the wait this list is closed and not whatever View
        // has become meanwhile.
        if (View is { } done) UIManager.Run(async () =>
        {
            await Wait.RealSeconds(SecondsOfJoy);
            UIManager.CloseView(done);
        });
    }
}
