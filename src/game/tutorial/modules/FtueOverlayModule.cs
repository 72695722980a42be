using Kestro.Core;
using Kestro.Runtime.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Tutorial;

/// <summary>The dark layer, what is lit in it, and the arrow, which waits while somebody speaks large. The latest step that wants one has it.</summary>
public sealed class FtueOverlayModule(OverlayViewController overlay, DialogueViewController dialogue) : TutorialModule<TutorialOverlayModuleData>
{
    string shownFor = "";

    public override bool IsSeen => true;

    protected override void Do(TutorialOverlayModuleData step, string section)
    {
        if (step.HoleType == HoleType.None && step.OverlayArrowElement == UIElementIdentity.None) return;
        shownFor = section;
        overlay.ShowView(new()
        {
            HoleType = step.HoleType, HoleTargets = [.. step.OverlayHoleElements.Select(element => new OverlayTarget(() => PlaceOf(element)))],
            ArrowTarget = step.OverlayArrowElement == UIElementIdentity.None ? null : new(() => dialogue.IsLarge ? null : PlaceOf(step.OverlayArrowElement)), ArrowDirection = step.ArrowDirection,
        });
    }

    protected override void Left(string section)
    {
        if (section != shownFor) return;
        shownFor = "";
        overlay.HideView();
    }

    /// <summary>The place of whatever bears the number at the moment.</summary>
    SKRect? PlaceOf(UIElementIdentity element) => overlay.Find(element) is [var found, ..] ? found.StageBounds : null;
}
