/*
 * Turns the fields of a starting step into events about the fish, the rod and the line; it keeps
 * nothing of its own, and leaving a step sends nothing.
 */
using Kestro.Core;
using Kestro.Runtime.Gameplay;

namespace Kestro.Runtime.Tutorial;

/// <summary>The hooked fish is as heavy and as quick as the lesson needs it.</summary>
public sealed class FtueFishControllerModule(IEventSystem events) : TutorialModule<TutorialFishControlModuleData>
{
    protected override void Do(TutorialFishControlModuleData step, string section)
    {
        if (step.ForceHighLineTension) events.Dispatch(EventType.Ftue_ForceTensionHigh);
        if (step.FishDir != FishDirection.None) events.Dispatch(EventType.Gameplay_ForceMoveFish, step.FishDir == FishDirection.Right);
        // A position of zero counts as none given. Any other is a share of half the playable area,
        // so 0.5 becomes a quarter of PlayableArea.
        if (step.RodPosition != default)
            events.Dispatch(EventType.GameplaySetRodIndicatorPosition, new Vector2EventData { Vector2Data = step.RodPosition * VirtualPlayableGrid.PlayableArea / 2 });
        if (step.LowerTheFishWeight) events.Dispatch(EventType.Ftue_ChangeFishWeight, step.FishWeight);
        if (step.ChangeFishSpeed) events.Dispatch(EventType.Ftue_ChangeFishSpeed, step.FishSpeed);
    }
}
