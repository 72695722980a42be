/*
 * Opens LureView when the lure phase is enabled, closes it on dispatch or at the end of the game,
 * and supplies its data. The fish to be marked are picked whenever the phase configures its fish,
 * and an open view is then given the new list. Positions, attention and charge are handed over as
 * functions, so the view can follow them without further updates.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>Marks the fish that the lure can attract, for as long as the lure is steered.</summary>
public sealed class LureViewController(ScreenServices services, LurePhaseController lurePhase, MatchCards cards, FtueGeneralModule tutorial)
    : MatchViewController<LureView>(services), IBegins
{
    /// <summary>
    /// Empty until the first OnConfigureFishes; a view opened before that has no marks.
    /// </summary>
    LurePhaseFish[] affected = [];
    bool isRunning;

    void IBegins.Begin()
    {
        lurePhase.OnConfigureFishes += fishes =>
        {
            affected = Array.FindAll(fishes, fish => lurePhase.AttentionController.IsFishAffected(fish.FishData.DisplayName));
            // Fish may be configured before the phase is enabled. They are then only remembered,
            // and ShowView picks them up later.
            if (isRunning) ShowView();
        };
        lurePhase.OnEnable += ShowView;
        lurePhase.OnDispatch += HideView;
        Listen(EventType.UI_FinishBubblesExit, _ => View?.CallAlertAttention());
        Listen(EventType.Gameplay_OnMaxAttentionReached, _ => Sounds.PlayAudioClip(GameplaySfxType.SND_FX_ALERT));
        Listen(EventType.Gameplay_LureFinishCameraAnimation, _ =>
        {
            // Waits for the camera animation to end, and speaks up only if the lure attracts none
            // of the fish.
            if (affected.Length == 0) Events.Dispatch(EventType.Ftue_EntrUndWtrWthtAtrbleFish);
        });
        Listen(EventType.Gameplay_EndGame, _ => CloseView());
    }

    /// <summary>
    /// The list is fixed when this is read, but its functions are evaluated at each call. An
    /// attention of 30 out of 60 gives 0.5, and the charge reads 0 as soon as a fish is lured.
    /// </summary>
    LureViewData Data => new(Game.Cameras, [.. affected.Select(fish =>
        new AlertTarget(() => fish.FishUpperHead.WorldPosition, () => InterestOf(fish)))],
        () => lurePhase.LureRoot.WorldPosition, () => lurePhase.AttentionController.HasFishLured ? 0 : lurePhase.AttentionController.Charge)
        {
            SaysWhy = cards.IsNewcomer, Abilities = tutorial.RaceSectionComplete && cards.IsNewcomer ? (lurePhase.Phase.Lure.Range.Radial, lurePhase.Phase.Lure.WaveFrequency)
                : null,
        };

    /// <summary>When one can't resist any more, all eyes are on it.</summary>
    float InterestOf(LurePhaseFish fish) =>
        fish.FishData.IsHooked || lurePhase.AttentionController.HasFishLured && fish.Attention < fish.MaxAttention ? 0 : fish.Attention / fish.MaxAttention;

    void ShowView()
    {
        isRunning = true;
        Open(ViewPresetType.Default, view => view.UpdateData(Data));
    }

    void HideView()
    {
        isRunning = false;
        CloseView();
    }
}
