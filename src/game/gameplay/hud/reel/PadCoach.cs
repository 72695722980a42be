namespace Kestro.Runtime.Gameplay;

/// <summary>Decides what the pads of rod and reel tell the player.</summary>
public sealed class PadCoach
{
    const string MoveToAim = "RP_MOVE_TO_AIM", HoldReel = "RP_HOLD_REEL", ReleaseReel = "RP_RELEASE_REEL";

    TensionState tension;

    public InputControllerViewData Advice { get; private set; }

    bool IsTooTight => tension >= TensionState.High;

    public void Begin(bool hasRodPad)
    {
        tension = TensionState.Low;
        Advice = new(MoveToAim, WarningType.Warning, HoldReel, WarningType.Warning, IsReeling: false, hasRodPad);
    }

    public void MoveRod(float x, float y) => AdviseRod("", x == 0 && y == 0 ? WarningType.Normal : WarningType.Pressing);

    public void LeaveRod(bool isIdle)
    {
        if (isIdle) AdviseRod(MoveToAim, WarningType.Warning);
        else AdviseRod("", WarningType.Normal);
    }

    /// <summary>While the line is too tight, only a calmer line takes the warning away.</summary>
    public void Reel(bool isReeling)
    {
        Advice = Advice with { IsReeling = isReeling };
        if (!IsTooTight) ShowReel();
    }

    public void Tighten(TensionState state)
    {
        tension = state;
        if (IsTooTight) AdviseReel(ReleaseReel, WarningType.Caution);
        else ShowReel();
    }

    /// <summary>Who reels already needs no telling, and a line that is about to break comes first.</summary>
    public void RunAway(DistanceState state)
    {
        if (state >= DistanceState.Bad && !Advice.IsReeling && !IsTooTight && Advice.ReelLabel != HoldReel) AdviseReel(HoldReel, WarningType.Warning);
    }

    void ShowReel() => AdviseReel("", Advice.IsReeling ? WarningType.Pressing : WarningType.Normal);

    void AdviseRod(string label, WarningType warning) => Advice = Advice with { RodLabel = label, RodWarningType = warning };
    void AdviseReel(string label, WarningType warning) => Advice = Advice with { ReelLabel = label, ReelWarningType = warning };
}
