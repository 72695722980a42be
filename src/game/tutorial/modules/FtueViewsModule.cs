using Kestro.Core;
using Kestro.Runtime.Profile;
using Kestro.Runtime.Trip;

namespace Kestro.Runtime.Tutorial;

/// <summary>The results of a catch, and the way that leads on from them.</summary>
public sealed class FtueViewsModule(ResultsViewController results, SpecialRewardViewController reward, ChangeNamePopViewController name) : TutorialModule<TutorialViewsModuleData>
{
    protected override void Do(TutorialViewsModuleData step, string section)
    {
        if (step.CloseResultsView) results.CloseAndResetData(openMainMenu: true);
        if (step.CloseResultsIgnoringMainMenu) results.CloseAndResetData(openMainMenu: false);
        if (step.ForceEndTripOnHomeButtonAtResults) results.ChangeForceEndTripOnHomeButton(forceEnd: true, ignoreFishSlot: false);
        if (step.ShowFTUEFinishedReward) reward.OpenView();
        if (step.OpenChangeNamePop) name.OpenView();
    }
}
