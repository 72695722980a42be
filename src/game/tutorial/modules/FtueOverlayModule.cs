/*
 * Builds the overlay for a step that asks for a hole, a highlight, an arrow or the fish, and takes
 * it away when that step is left. There is one overlay for all sections: a later step replaces
 * what is shown and becomes its owner through shownFor. Hole and arrow places are handed over as
 * functions, so they can follow elements that move or appear later.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.Runtime.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Tutorial;

/// <summary>The dark layer, what is lit in it, and the arrow, which waits while somebody speaks large. The latest step that wants one has it.</summary>
public sealed class FtueOverlayModule(OverlayViewController overlay, DialogueViewController dialogue, FtueGeneralSteps lessons) : TutorialModule<TutorialOverlayModuleData>
{
    static readonly SKSize Fish = new(230, 170);

    /// <summary>
    /// The section that owns the overlay; empty while none does.
    /// </summary>
    string shownFor = "";

    public override bool IsSeen => true;

    protected override void Do(TutorialOverlayModuleData step, string section)
    {
        bool isWanted = step.OverlayHoleElements.Count > 0 || step.OverlayHighlightElements.Count > 0 || step.OverlayArrowElement != UIElementIdentity.None
            || step.HoleType == HoleType.Empty || step.FindFish;
        // A step that asks for nothing here leaves the overlay, and its owner, as they are.
        if (!isWanted) return;
        shownFor = section;
        // The fish is chosen once, now, but its position is read whenever the target is asked.
        // Ashore, or with no fish attracted, there is simply no such hole.
        OverlayTarget[] fish = step.FindFish && lessons.Match?.FindAttractedFish() is { } found ? [OverlayTarget.InWorld(() => found.Fish.WorldPosition, Fish)] : [];
        // Unlike holes and arrow, highlights are looked up only once, here. Distinct keeps an
        // element found under two identities from being listed twice.
        overlay.ShowView(new()
        {
            HoleType = step.HoleType, HoleTargets = [.. fish, .. step.OverlayHoleElements.Select(element => new OverlayTarget(() => PlaceOf(element)))],
            HoleOffsetPos = Point(step.OverlayHoleOffsetPos), HoleOffsetSize = new(Point(step.OverlayHoleExtraSize)),
            HighlightTargets = [.. step.OverlayHighlightElements.SelectMany(overlay.Find).Distinct()],
            ArrowTarget = step.OverlayArrowElement == UIElementIdentity.None ? null : new(() => dialogue.IsLarge ? null : PlaceOf(step.OverlayArrowElement)),
            Pointed = step.OverlayArrowElement == UIElementIdentity.None ? null : () => dialogue.IsLarge ? [] : overlay.Find(step.OverlayArrowElement),
            ArrowDirection = step.ArrowDirection, ArrowOffsetPos = Point(step.ArrowOffsetPos), ArrowAngle = step.ArrowAngle, ArrowColor = Colors.Of(step.OverlayArrowColor),
        });
    }

    protected override void Left(string section)
    {
        // A section whose overlay was replaced by a later one must not hide that one.
        if (section != shownFor) return;
        shownFor = "";
        overlay.HideView();
    }

    /// <summary>The place of whatever bears the number at the moment.</summary>
    SKRect? PlaceOf(UIElementIdentity element) => overlay.Find(element) is [var found, ..] ? found.StageBounds : null;

    static SKPoint Point(Vector2 place) => new(place.X, place.Y);
}
