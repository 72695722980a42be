/*
 * Gathers the state of the fight into one ReelPhaseViewData and hands it to the meters in each
 * Tick. The view opens when the reel phase is enabled and closes when it is dispatched. A broken
 * line, an escape or a catch only sets canShowUi to false, which makes the view hide its content
 * but stay open, so that another try can bring it back.
 */
using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Tutorial;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>Brings the fight's numbers to its meters, in every frame.</summary>
public sealed class ReelPhaseViewController(
    ScreenServices services, ReelPhaseController reelPhase, MatchCards cards, GameSetupData setup, IGameRemoteData remoteData, IPlayerInput input,
    GameplayEffectsViewController effects, FtueGeneralModule tutorial) : MatchViewController<ReelPhaseView>(services), ITickable, IBegins
{
    /// <summary>
    /// The count of Grid.Played last seen by Tick; a difference means that the grid has moved on.
    /// </summary>
    int played;
    bool canShowUi;

    void IBegins.Begin()
    {
        reelPhase.OnEnable += OpenView;
        reelPhase.OnDispatch += CloseView;
        Listen(EventType.Gameplay_OnBreakLine, _ => canShowUi = false);
        Listen(EventType.Gameplay_OnFishEscape, _ => canShowUi = false);
        Listen(EventType.Gameplay_OnCatchFish, _ => canShowUi = false);
        Listen(EventType.Gameplay_TryAgain, _ => canShowUi = true);
        Listen(EventType.OnFinishApplyDistanceBonus, _ => View?.OnFinishApplyDistanceBonus(reelPhase.GreenArea.IsExpertModeActive));
        Listen(EventType.OnReceiveDistanceBonus, news =>
        {
            var grade = (HookPrecision)news.GetParam<int>(0);
            // A grade without a config counts as no bonus and no duration. The view is told all
            // the same, but a Normal hook makes no sound.
            float bonus = remoteData.HookPhaseConfigsDto.GetBonusConfig(grade)?.DistanceBonus ?? 0;
            View?.OnReceiveDistanceBonus(grade, bonus, setup.HookPhaseConfig.GetPrecisionConfig(grade)?.AttributionDuration ?? 0);
            if (grade != HookPrecision.Normal)
                Sounds.PlayAudioClip(grade == HookPrecision.Perfect ? GameplaySfxType.SND_FX_PERFECT_DISTANCE : GameplaySfxType.SND_FX_GREAT_DISTANCE);
        });
    }

    void OpenView()
    {
        (canShowUi, played) = (true, 0);
        Open(ViewPresetType.Overlay, view =>
        {
            view.Fish = cards.HookedFish.Picture;
            // The gear's effects are shown only to a newcomer who has the race section of the
            // tutorial behind them; the grip below has its own condition, for new experts.
            if (tutorial.RaceSectionComplete && cards.IsNewcomer) view.ShowAbilities(cards.Gear);
            if (reelPhase.GreenArea.IsExpertModeActive && cards.IsNewExpert) view.ShowGrip(cards.Gear);
            // Filled at once, so the view needn't wait for the next Tick to have numbers.
            view.UpdateData(Data);
        });
    }

    public void Tick()
    {
        if (View == null) return;
        View.UpdateData(Data);
        if (reelPhase.Grid.Played == played) return;
        // Noted before the reeling check, so steps passed while reeling are not made up for later.
        // Several steps within one frame give a single effect.
        played = reelPhase.Grid.Played;
        if (!input.IsReeling) effects.PlayActionVFX();
    }

    ReelPhaseViewData Data
    {
        // Each read builds a new snapshot from the live meters. Both points go through OnStage, as
        // the view expects stage coordinates.
        get
        {
            var (area, distance, tension) = (reelPhase.GreenArea, reelPhase.DistanceMeter, reelPhase.LineTension);
            return new()
            {
                CanShowUi = canShowUi, FishDistance = distance.GetNormalizedFishDistance(), FishDistanceState = distance.State, EscapesSoon = distance.EscapesSoon,
                Metres = distance.Metres,
                RodState = area.RodState, IsRodIdle = area.IsRodIdle, IsReeling = area.IsReeling, ReelingSpeed = area.ReelingSpeed,
                ComboCount = area.GreenAreaCombo.ComboCount,
                Tension = tension.PercentageTension, TensionState = tension.State,
                GreenArea = reelPhase.OnStage(area.Place), RodIndicator = reelPhase.OnStage(area.RodIndicator),
            };
        }
    }
}
