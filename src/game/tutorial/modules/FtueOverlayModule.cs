using Kestro.Core;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Tutorial;

/// <summary>The dark layer, what is lit in it, and the arrow. The latest step that wants one has it.</summary>
public sealed class FtueOverlayModule(OverlayViewController overlay) : TutorialModule<TutorialOverlayModuleData>
{
    string shownFor = "";

    public override bool IsSeen => true;

    protected override void Do(TutorialOverlayModuleData step, string section)
    {
        if (step.HoleType == HoleType.None && step.OverlayArrowElement == UIElementIdentity.None) return;
        shownFor = section;
        overlay.ShowView(new()
        {
            HoleType = step.HoleType, HoleTargets = [.. step.OverlayHoleElements.Select(Follow)],
            ArrowTarget = step.OverlayArrowElement == UIElementIdentity.None ? null : Follow(step.OverlayArrowElement), ArrowDirection = step.ArrowDirection,
        });
    }

    protected override void Left(string section)
    {
        if (section != shownFor) return;
        shownFor = "";
        overlay.HideView();
    }

    /// <summary>The place of whatever bears the number at the moment.</summary>
    OverlayTarget Follow(UIElementIdentity element) => new(() => overlay.Find(element) is [var found, ..] ? found.StageBounds : null);
}
