/*
 * Keeps the hints on the rod and reel pads in one record, Data, and hands each new version to the
 * view through the property's setter. OpenView starts a round with fresh hints; after that the
 * input handlers and the gameplay listeners each replace only the fields they are about. They
 * share lastTensionState: while the line is too tight, the reel's warning outranks what reeling or
 * distance would show. Tick works the other way and tells the input where the rod's pad lies, or
 * an empty area without a view.
 */
using Kestro.Backend.Services;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Screens;

/// <summary>Decides what the pads of rod and reel tell the player.</summary>
public sealed class InputControllerViewController : MatchViewController<InputControllerView>, ITickable
{
    const string MoveToAim = "RP_MOVE_TO_AIM", HoldReel = "RP_HOLD_REEL", ReleaseReel = "RP_RELEASE_REEL";

    readonly IPlayerInput playerInput;
    readonly RodReelInput hands;
    readonly LiveOpsStatsUtility statistics;
    TensionState lastTensionState;

    public InputControllerViewController(UIManager uiManager, IEventSystem events, IPlayerInput playerInput, RodReelInput hands, LiveOpsStatsUtility statistics) : base(uiManager, events)
    {
        (this.playerInput, this.hands, this.statistics) = (playerInput, hands, statistics);
        playerInput.OnUpdateRodAxes += OnUpdateAxes;
        playerInput.OnUpdateReelingStatus += OnUpdateReelingStatus;
        Listen(EventType.OnFinishApplyDistanceBonus, _ => OpenView());
        Listen(EventType.Gameplay_TryAgain, _ => OpenView());
        Listen(EventType.Gameplay_LineTensionStateChanged, news => OnTensionStateChanged(news.GetParam<TensionState>(0)));
        Listen(EventType.Gameplay_DistanceMeterStateChanged, news => OnDistanceMeterStateChanged(news.GetParam<DistanceState>(0)));
        Listen(EventType.Gameplay_OnRodIdleStateChange, news => OnRodIdleStateChange(news.GetParam<bool>(0)));
        foreach (var end in (EventType[])[EventType.Gameplay_OnBreakLine, EventType.Gameplay_OnFishEscape, EventType.Gameplay_EndGame]) Listen(end, _ => CloseView());
    }

    /// <summary>What the pads show.</summary>
    public InputControllerViewData Data { get; private set { field = value; View?.UpdateData(value); } }

    /// <summary>
    /// Relies on the order of TensionState: High and whatever is declared above it count as too
    /// tight.
    /// </summary>
    bool IsTooTight => lastTensionState >= TensionState.High;

    void OpenView()
    {
        // Must come before the reeling handler is called below, which reads it through IsTooTight.
        // A High left over from the last round would keep the first hint on the reel.
        lastTensionState = TensionState.Low;
        Data = new(MoveToAim, WarningType.Warning, HoldReel, WarningType.Warning, IsReeling: false, statistics.GetStat(StatsKeys.ExpertModeActive, false));
        // The player may be holding the reel as the view opens. Running the handler by hand then
        // swaps the hold hint for an empty label and Pressing.
        if (playerInput.IsReeling) OnUpdateReelingStatus(true);
        Open(ViewPresetType.Default, view => view.UpdateData(Data));
    }

    /// <summary>The hands need to know where the rod's pad is.</summary>
    public void Tick() => hands.RodInputArea = View?.RodInputArea ?? default;

    void OnUpdateAxes(float x, float y)
    {
        // Any report of the axes clears the aiming hint, even (0, 0), which gives Normal; (0.3, 0)
        // gives Pressing.
        Data = Data with { RodLabel = "", RodWarningType = x == 0 && y == 0 ? WarningType.Normal : WarningType.Pressing };
        View?.MoveRodStick(x, -y);
    }

    /// <summary>
    /// On a tight line only IsReeling is noted, and the label and Caution stay.
    /// OnTensionStateChanged reads that note when the line calms down, to choose between Pressing
    /// and Normal.
    /// </summary>
    void OnUpdateReelingStatus(bool isReeling) => Data = IsTooTight
        ? Data with { IsReeling = isReeling }
        : Data with { IsReeling = isReeling, ReelLabel = "", ReelWarningType = isReeling ? WarningType.Pressing : WarningType.Normal };

    void OnTensionStateChanged(TensionState state)
    {
        // Stored first, because IsTooTight on the next line has to judge the new state.
        lastTensionState = state;
        Data = IsTooTight ? Data with { ReelLabel = ReleaseReel, ReelWarningType = WarningType.Caution }
            : Data with { ReelLabel = "", ReelWarningType = Data.IsReeling ? WarningType.Pressing : WarningType.Normal };
    }

    /// <summary>Who reels already needs no telling, and a line that is about to break comes first.</summary>
    void OnDistanceMeterStateChanged(DistanceState state)
    {
        // A better distance doesn't take the hint away; reeling or a change of tension does.
        if (state >= DistanceState.Bad && !Data.IsReeling && !IsTooTight) Data = Data with { ReelLabel = HoldReel, ReelWarningType = WarningType.Warning };
    }

    void OnRodIdleStateChange(bool isIdle) =>
        Data = Data with { RodLabel = isIdle ? MoveToAim : "", RodWarningType = isIdle ? WarningType.Warning : WarningType.Normal };

    public override void Dispose()
    {
        // Attached with += in the constructor, so they are detached here with the same methods;
        // otherwise playerInput would go on calling this controller.
        playerInput.OnUpdateRodAxes -= OnUpdateAxes;
        playerInput.OnUpdateReelingStatus -= OnUpdateReelingStatus;
        base.Dispose();
    }
}
