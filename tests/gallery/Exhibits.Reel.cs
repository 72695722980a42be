/*
 * Builds the moments of the reeling phase, and the pause view over it, from one base state.
 * Entries in Reeling copy Calm with the fields that differ, add the texts and warnings for the
 * input pads, and pass both to Reel, which stacks the views on the stage.
 */
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    /// <summary>
    /// The tension state is a field of its own beside the tension number, so an entry that changes
    /// one sets the other too: 0.06 goes with Low and 0.93 with Dangerous. The same holds for
    /// FishDistance and its state. Entries run only when invoked, and a repeated key would silently
    /// replace the earlier one.
    /// </summary>
    static readonly Dictionary<string, Action<Stage>> Reeling = new()
    {
        ["reel"] = stage => Reel(stage, Calm, new("", WarningType.Normal, "", WarningType.Pressing, IsReeling: true, HasRodPad: false)),
        ["reel-first"] = stage => Reel(stage, Calm with { Tension = 0.06f, TensionState = TensionState.Low, ComboCount = 0, RodState = default },
            new("", WarningType.Normal, "RP_HOLD_REEL", WarningType.Warning, IsReeling: false, HasRodPad: false)),
        ["reel-danger"] = stage => Reel(stage, Calm with { Tension = 0.93f, TensionState = TensionState.Dangerous, ComboCount = 7,
            RodState = RodIndicatorState.Perfect },
            new("", WarningType.Normal, "RP_RELEASE_REEL", WarningType.Caution, IsReeling: true, HasRodPad: false)),
        ["reel-escape"] = stage => Reel(stage, Calm with { FishDistance = 0.93f, Metres = 38, FishDistanceState = DistanceState.Critical, Tension = 0.1f,
            TensionState = TensionState.Low, ComboCount = 0, RodState = RodIndicatorState.Default },
            new("", WarningType.Normal, "RP_HOLD_REEL", WarningType.Warning, IsReeling: false, HasRodPad: false)),
        ["reel-expert"] = stage => Reel(stage, Calm with { IsRodIdle = true, RodState = RodIndicatorState.Bad, RodIndicator = new(120, 560), ComboCount = 0 },
            new("RP_MOVE_TO_AIM", WarningType.Warning, "", WarningType.Pressing, IsReeling: true, HasRodPad: true)),
        ["pause"] = stage =>
        {
            Reel(stage, Calm, new("", WarningType.Normal, "", WarningType.Normal, IsReeling: false, HasRodPad: false));
            // Shown after Reel has filled the stage, so the pause view lies over the reeling
            // screens.
            stage.Show(new GameplayPauseView { Data = new(Tarpon.Picture!, IsBack: true) });
        },
    };

    /// <summary>
    /// Built anew on each read, as the base that entries alter using with.
    /// </summary>
    static ReelPhaseViewData Calm => new()
    {
        CanShowUi = true, FishDistance = 0.42f, FishDistanceState = DistanceState.Neutral, Metres = 17, RodState = RodIndicatorState.Great, IsReeling = true,
        ReelingSpeed = -4,
        ComboCount = 4, Tension = 0.48f, TensionState = TensionState.Optimal, GreenArea = new(278, 406), RodIndicator = new(280, 400),
    };

    static void Reel(Stage stage, ReelPhaseViewData data, InputControllerViewData pads)
    {
        stage.Show(new Backdrop(Water), Transition.None);
        stage.Show(new InputControllerView { Data = pads });
        stage.Show(new ReelHUDView { Data = new(Tarpon) });
        var screen = new ReelPhaseView { Data = data, Fish = Tarpon.Picture };
        stage.Show(screen);
        // Called once the screen is on the stage, with the same rod pad flag that the input view
        // got, so the two agree; Refresh follows so that it runs after this change.
        screen.OnFinishApplyDistanceBonus(pads.HasRodPad);
        screen.Refresh();
    }
}
