using Kestro.Runtime.Gameplay;

namespace Kestro.Runtime.Screens;

/// <summary>Decides what the pads of rod and reel tell the player.</summary>
public sealed class PadCoach
{
    const string MoveToAim = "RP_MOVE_TO_AIM", HoldReel = "RP_HOLD_REEL", ReleaseReel = "RP_RELEASE_REEL";

    TensionState tension;

    public InputControllerViewData Advice { get; private set; }

    bool IsTooTight => tension >= TensionState.High;

    public void Begin(bool hasRodPad) => (tension, Advice) = (TensionState.Low, new(MoveToAim, WarningType.Warning, HoldReel, WarningType.Warning, IsReeling: false, hasRodPad));

    public void MoveRod(float x, float y) => Advice = Advice with { RodLabel = "", RodWarningType = x == 0 && y == 0 ? WarningType.Normal : WarningType.Pressing };

    public void LeaveRod(bool isIdle) => Advice = Advice with { RodLabel = isIdle ? MoveToAim : "", RodWarningType = isIdle ? WarningType.Warning : WarningType.Normal };

    /// <summary>While the line is too tight, only a calmer line takes the warning away.</summary>
    public void Reel(bool isReeling)
    {
        Advice = Advice with { IsReeling = isReeling };
        if (!IsTooTight) ShowReel();
    }

    public void Tighten(TensionState state)
    {
        tension = state;
        if (IsTooTight) Advice = Advice with { ReelLabel = ReleaseReel, ReelWarningType = WarningType.Caution };
        else ShowReel();
    }

    /// <summary>Who reels already needs no telling, and a line that is about to break comes first.</summary>
    public void RunAway(DistanceState state)
    {
        if (state >= DistanceState.Bad && !Advice.IsReeling && !IsTooTight) Advice = Advice with { ReelLabel = HoldReel, ReelWarningType = WarningType.Warning };
    }

    void ShowReel() => Advice = Advice with { ReelLabel = "", ReelWarningType = Advice.IsReeling ? WarningType.Pressing : WarningType.Normal };
}
