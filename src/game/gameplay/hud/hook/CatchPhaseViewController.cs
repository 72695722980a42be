using Kestro.Backend.Adapters;
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// The bar of the bite and its two answers: hook the fish, or let it go. The cursor waits until the line above it can have been read, and until the hand that
/// steered the lure has let go: it can't press before.
/// </summary>
public sealed class CatchPhaseViewController(
    ScreenServices services, CatchPhaseController catchPhase, IGameRemoteData remoteData, MatchCards cards, IHapticFeedbackController haptics,
    LiveOpsStatsUtility statistics) : MatchViewController<CatchPhaseView>(services), IBegins
{
    /// <summary>For one short line. A beginner's is longer.</summary>
    const float ReadingTime = 0.7f, BeginnersReadingTime = 1.6f;

    readonly HookPhaseConfigsDto config = remoteData.HookPhaseConfigsDto;

    void IBegins.Begin()
    {
        catchPhase.OnEnable += ShowView;
        catchPhase.OnMoveIndicator += () => View?.UpdateSlider(catchPhase.IndicatorPosition);
        catchPhase.OnLoseAllEndurance += ShowLureLost;
        Listen(EventType.Gameplay_OnHitShield, _ => View?.ShieldHit(IsRight));
        Listen(EventType.Gameplay_OnLureLoseEndurance, OnLureEnduranceChange);
        Listen(EventType.Gameplay_Restart, _ => CloseView());
        Listen(EventType.Gameplay_EndGame, _ => CloseView());
    }

    bool IsHandFree => !Game.Input.IsDown(Key.Space) && Game.Input.Fingers.All(finger => finger.IsGone);

    bool IsRight => catchPhase.IndicatorPosition >= 0.5f;

    CatchPhaseViewData Bite => new()
    {
        ShowPrecisionBar = true, GreatArea = WidthOf(HookPrecision.Great), PerfectArea = WidthOf(HookPrecision.Perfect),
        SliderInitialPosition = catchPhase.IndicatorPosition,
        ShowRedButton = catchPhase.CurrentLureEndurance > 1, RedButtonShowIcon = true, RedButtonOnClick = ReleaseFish, RedButtonText = "CP_RELEASE",
        GreenButtonOnClick = HooKFish, GreenButtonText = "CP_HOOK", Text = Text,
    };

    CatchPhaseViewData LureLost => new()
    {
        ShowTips = true, ShowRedButton = true, RedButtonOnClick = catchPhase.SurrenderGame, RedButtonText = "CP_HOME",
        GreenButtonOnClick = catchPhase.RestartGame, GreenButtonText = "CP_LETS_GO",
    };

    /// <summary>What is on the lure, so that letting go is a real choice; for a beginner, how it is done.</summary>
    string Text => cards.IsBeginner ? Texts.GetTranslation("UW_HOOK_HINT") : cards.Describe(cards.Hooked);

    float WidthOf(HookPrecision precision) => config.GetPrecisionBarConfig(precision)?.LevelThicknessBonus ?? 0;

    void ShowView() => Open(ViewPresetType.Default, view =>
    {
        view.UpdateData(Bite);
        Game.App.Run(async () =>
        {
            await Wait.RealSeconds(Math.Max(view.ShowPlayable.Seconds, cards.IsBeginner ? BeginnersReadingTime : ReadingTime));
            await Wait.Until(() => IsHandFree || View != view);
            if (View == view) catchPhase.StartIndicator();
        });
    });

    /// <summary>Letting go may have cost the lure's last part: then its screen is closed already.</summary>
    void ShowLureLost()
    {
        if (View != null) View.UpdateData(LureLost);
        else Open(ViewPresetType.Default, view => view.UpdateData(LureLost));
    }

    void OnLureEnduranceChange(EventData news)
    {
        View?.HitLureEndurance(IsRight);
        if (news.GetParam<int>(0) == 1) View?.HideRedButton();
    }

    void HooKFish()
    {
        Events.Dispatch(EventType.UI_ButtonHooke);
        Events.Dispatch(EventType.GameplayMode, statistics.GetStat(StatsKeys.ExpertModeActive, false) ? 1 : 0);
        int grade = catchPhase.GetGrade();
        var (sound, haptic) = (HookPrecision)grade switch
        {
            HookPrecision.Perfect => (GameplaySfxType.SND_BTN_CATCHPERFECT, HapticType.WARNING),
            HookPrecision.Great => (GameplaySfxType.SND_BTN_CATCHGREAT, HapticType.HEAVY),
            _ => (GameplaySfxType.SND_BTN_CATCHGOOD, HapticType.HEAVY),
        };
        Sounds.PlayAudioClip(sound);
        haptics.TriggerTaptic(haptic);
        CloseView();
        catchPhase.HookFish();
        Events.Dispatch(EventType.OnStartPrecisionFeedback, grade);
    }

    void ReleaseFish()
    {
        CloseView();
        catchPhase.ReleaseFish();
    }
}
