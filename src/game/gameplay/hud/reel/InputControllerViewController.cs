/*
 * Connects the player's input and the fight's events to the pads. Input and events change the
 * advice held by the coach, and Tick hands that advice to the view in every frame, so handlers
 * needn't update the view themselves. The view opens after the distance bonus or on another try,
 * and closes when the fight ends or the phase is dispatched.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Gameplay;

/// <summary>The pads of rod and reel, for as long as the player fights.</summary>
public sealed class InputControllerViewController(
    ScreenServices services, IPlayerInput playerInput, RodReelInput hands, LiveOpsStatsUtility statistics, ReelPhaseController reelPhase)
    : MatchViewController<InputControllerView>(services), ITickable, IBegins
{
    readonly PadCoach coach = new();

    void IBegins.Begin()
    {
        reelPhase.OnDispatch += CloseView;
        playerInput.OnUpdateRodAxes += OnUpdateAxes;
        // Bound to this one coach, which lives as long as the controller; Dispose can take the
        // handler off again because it names the same object and method.
        playerInput.OnUpdateReelingStatus += coach.Reel;
        Listen(EventType.OnFinishApplyDistanceBonus, _ => OpenView());
        Listen(EventType.Gameplay_TryAgain, _ => OpenView());
        Listen(EventType.Gameplay_LineTensionStateChanged, news => coach.Tighten(news.GetParam<TensionState>(0)));
        Listen(EventType.Gameplay_DistanceMeterStateChanged, news => coach.RunAway(news.GetParam<DistanceState>(0)));
        Listen(EventType.Gameplay_OnRodIdleStateChange, news => coach.LeaveRod(news.GetParam<bool>(0)));
        Listen(EventType.Gameplay_OnBreakLine, _ => End());
        Listen(EventType.Gameplay_OnFishEscape, _ => End());
        Listen(EventType.Gameplay_OnCatchFish, _ => End());
    }

    void OpenView()
    {
        // Begin has to come first, as it replaces the whole advice and sets IsReeling to false. A
        // reel that is already held is then reported again, which clears its call to hold.
        coach.Begin(statistics.GetStat(StatsKeys.ExpertModeActive, false));
        if (playerInput.IsReeling) coach.Reel(true);
        Open(ViewPresetType.Default, view => view.UpdateData(coach.Advice));
    }

    /// <summary>While the pads leave, they say nothing more: the fight's last word comes up in their place.</summary>
    void End()
    {
        View?.UpdateData(coach.Advice with { RodLabel = "", ReelLabel = "" });
        CloseView();
    }

    /// <summary>The hands need to know where the rod's pad is.</summary>
    public void Tick()
    {
        // Set before the check for null, so that without a view the area is emptied and no old one
        // stays behind.
        hands.RodInputArea = View?.RodInputArea ?? default;
        if (View == null) return;
        // Asked in every frame, but the coach ignores it while the player reels, the line is too
        // tight or the call is already shown.
        if (reelPhase.DistanceMeter.EscapesSoon) coach.RunAway(DistanceState.Bad);
        View.UpdateData(coach.Advice);
        // ReelingSpeed is negative while the fish comes in, and the pad wants that positive: -2
        // gives a haste of 2, and the reel turns at 150 + 26 * 2 = 202 degrees a second.
        View.Haste = -reelPhase.GreenArea.ReelingSpeed;
    }

    void OnUpdateAxes(float x, float y)
    {
        coach.MoveRod(x, y);
        // The stick counts y downwards, the input upwards. The coach only asks whether both are
        // zero, so it takes y unturned.
        View?.MoveRodStick(x, -y);
    }

    public override void Dispose()
    {
        playerInput.OnUpdateRodAxes -= OnUpdateAxes;
        playerInput.OnUpdateReelingStatus -= coach.Reel;
        base.Dispose();
    }
}
