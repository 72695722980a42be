/*
 * Lays out the fight's meters and passes each frame's data on to them. Updated first shows or
 * hides the whole content by CanShowUi, and only while it is shown does UpdateVfx feed the parts.
 * Until OnFinishApplyDistanceBonus is called, only the distance and the metres are brought up to
 * date; after it the rod mark, the green area, the tension bar and the alerts join in. The fish
 * and the mark come in stage coordinates and are turned into local ones here.
 */
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>The fight as it is in this frame.</summary>
public readonly record struct ReelPhaseViewData
{
    /// <summary>False once the line is broken or the fish is gone.</summary>
    public bool CanShowUi { get; init; }
    /// <summary>0 landed, 1 gone.</summary>
    public float FishDistance { get; init; }
    public DistanceState FishDistanceState { get; init; }
    public bool EscapesSoon { get; init; }
    public int Metres { get; init; }
    public RodIndicatorState RodState { get; init; }
    public bool IsRodIdle { get; init; }
    public bool IsReeling { get; init; }
    /// <summary>The speed of the hooked fish.</summary>
    public float ReelingSpeed { get; init; }
    public int ComboCount { get; init; }
    /// <summary>0 slack, 1 it breaks.</summary>
    public float Tension { get; init; }
    public TensionState TensionState { get; init; }
    /// <summary>On the stage: the fish, and the mark that the rod steers.</summary>
    public SKPoint GreenArea { get; init; }
    public SKPoint RodIndicator { get; init; }
}

/// <summary>The fight's meters. They only show; every frame brings them new numbers.</summary>
public sealed class ReelPhaseView : UIPrefabView<ReelPhaseViewData>
{
    const float SpinOfSpeed = 75;

    /// <summary>
    /// The parts exist before Build, so abilities, fish and bonus can be set on them at any time.
    /// All but the distance meter start hidden and wait for the end of the distance bonus.
    /// </summary>
    readonly RodIndicatorVFX rodIndicatorVFX = new() { Id = "rod", Identity = (int)UIElementIdentity.RodIndicator, Visible = false };
    readonly GreenAreaVFX greenAreaVFX = new() { Id = "greenArea", Identity = (int)UIElementIdentity.GreenArea, Visible = false };
    readonly DistanceMeterVFX distanceMeterVFX = new() { Id = "distance", Identity = (int)UIElementIdentity.DistanceMeter };
    readonly TensionBarVFX tensionBarVFX = new("UW_TENSION")
    {
        Id = "tension", Identity = (int)UIElementIdentity.TensionBar, Width = 472, Align = Align.Bottom, Visible = false,
    };
    readonly AlertGroupVFX alertGroupVFX = new() { Identity = (int)UIElementIdentity.AlertGroup, Visible = false };
    AbilityTag? grip;
    Panel content = null!;
    /// <summary>
    /// showUi starts true because the content is visible when built; a first frame with CanShowUi
    /// true therefore starts no motion.
    /// </summary>
    bool hasDistanceBonusFinished, showUi = true;

    /// <summary>One sees what the gear does, while it does it.</summary>
    public void ShowAbilities(GearAbilities gear)
    {
        tensionBarVFX.ShowAbilities(gear);
        distanceMeterVFX.ShowAbilities(gear);
    }

    /// <summary>The same for what keeps the rod steady.</summary>
    public void ShowGrip(GearAbilities gear)
    {
        grip = new(GearAttribute.Grip, gear.Grip) { Align = Align.TopLeft };
        // Before the build, the tag gets in through the Children of Build; afterwards it has to be
        // added by hand.
        if (IsBuilt) content.Add(grip);
    }

    public SKImage? Fish { set => distanceMeterVFX.Fish = value; }

    public override bool FillsWindow => true;
    public override bool LeavesArrows => true;

    protected override Element Build() => content = new Panel
    {
        Identity = (int)UIElementIdentity.ReelPhaseView,
        Children =
        [
            alertGroupVFX, greenAreaVFX, rodIndicatorVFX, grip,
            new SafeArea
            {
                Children =
                [
                    new Magnifier
                    {
                        Child = new Panel { Child = new TapArea(ShowDistanceMeterTooltip) { Sound = "click", Align = Align.TopLeft, Margin = 14, Child = distanceMeterVFX } },
                    },
                    Magnifier.OverWorld(tensionBarVFX.Bind(bar =>
                    {
                        // Keeps the bar clear of the pads: 22 from the edge in a wide window,
                        // otherwise 22 + 168 + 14 = 204, above them.
                        bar.Margin = new(0, 0, 0, InputControllerView.TensionHeight(Stage!.IsWide));
                        bar.PlaceAbilities(Stage.IsWide);
                    })),
                ],
            },
        ],
    };

    /// <summary>From here on the player fights; before that only the fish's way is seen.</summary>
    public void OnFinishApplyDistanceBonus(bool isExpertModeActive)
    {
        hasDistanceBonusFinished = true;
        rodIndicatorVFX.Visible = isExpertModeActive;
        greenAreaVFX.Scale = isExpertModeActive ? 1 : 1.4f; // without a mark to keep inside, it frames the fish
        greenAreaVFX.Visible = tensionBarVFX.Visible = alertGroupVFX.Visible = true;
        tensionBarVFX.PopIn();
    }

    /// <summary>What a good hook has saved.</summary>
    public void OnReceiveDistanceBonus(HookPrecision grade, float bonus, float seconds) => distanceMeterVFX.SetHookBonus(grade, bonus, seconds);

    protected override void Updated()
    {
        ShowUi(Data.CanShowUi);
        // Once hidden, the meters get no more numbers, so they vanish with the last values they
        // showed.
        if (showUi) UpdateVfx();
    }

    void ShowUi(bool isShown)
    {
        // Called in every frame; without this check the content would start to appear or vanish
        // anew each time.
        if (showUi == isShown) return;
        showUi = isShown;
        if (isShown) content.Appear();
        else content.Vanish();
    }

    void UpdateVfx()
    {
        distanceMeterVFX.Value = Data.FishDistance;
        distanceMeterVFX.Metres = Data.Metres;
        if (!hasDistanceBonusFinished) return;
        UpdateRodIndicatorVFX();
        greenAreaVFX.SetCombo(Data.ComboCount);
        greenAreaVFX.SetState(Data.RodState);
        bool isPerfect = Data.RodState == RodIndicatorState.Perfect;
        // Perfect outranks the state of the distance. Otherwise the state is cast by number, so
        // the members of DistanceState and DistanceMeterState must keep matching values.
        distanceMeterVFX.SetState(isPerfect ? DistanceMeterVFX.DistanceMeterState.Perfect : (DistanceMeterVFX.DistanceMeterState)Data.FishDistanceState);
        distanceMeterVFX.SetReeling(Data.IsReeling);
        tensionBarVFX.Value = Data.Tension;
        tensionBarVFX.SetState(Data.TensionState);
        // The first match wins: with a dangerous tension and a fish about to escape, only the
        // tension is announced.
        alertGroupVFX.SetState(Data switch
        {
            { TensionState: TensionState.Dangerous } => AlertState.Tension,
            { EscapesSoon: true } or { FishDistanceState: >= DistanceState.Bad } => AlertState.Distance,
            _ => AlertState.Disabled,
        });
        // Has to follow SetState, as it reads the alert just set: the speed gives way to any
        // alert.
        distanceMeterVFX.ShowsSpeed = Data.IsReeling && alertGroupVFX.State == AlertState.Disabled;
    }

    void UpdateRodIndicatorVFX()
    {
        var (area, rod) = (ToLocal(Data.GreenArea), ToLocal(Data.RodIndicator));
        // Offsets are for the upper left corner, so half the size is taken off to centre each part
        // on its point. The rod mark is 76 wide: at x 500 its offset is 462.
        greenAreaVFX.Offset = new(area.X - greenAreaVFX.Width / 2, area.Y - greenAreaVFX.Height / 2);
        rodIndicatorVFX.Offset = new(rod.X - rodIndicatorVFX.Width / 2, rod.Y - rodIndicatorVFX.Height / 2);
        // The way from the mark to the fish, from which the mark finds the direction of its
        // arrows.
        rodIndicatorVFX.Target = area - rod;
        rodIndicatorVFX.State = Data.RodState;
        rodIndicatorVFX.IsReeling = Data.IsReeling;
        // 75 degrees for each unit of speed, sign included: -2 turns the wheel at -150 degrees a
        // second, against the clock.
        rodIndicatorVFX.ReelingRotationSpeed = Data.ReelingSpeed * SpinOfSpeed;
        rodIndicatorVFX.Pointing = Data.IsRodIdle;
        if (grip == null) return;
        grip.Offset = new(rod.X - grip.Size.Width / 2, rod.Y + rodIndicatorVFX.Height / 2);
        // Grip counts as working while the rod is being used but the mark is neither Great nor
        // Perfect.
        grip.IsAtWork = Data is { IsRodIdle: false, RodState: RodIndicatorState.Bad or RodIndicatorState.Default };
    }

    void ShowDistanceMeterTooltip()
    {
        // A vanished meter may still be there to tap, but gets no tooltip.
        if (showUi) Tooltip.Show(distanceMeterVFX, "TT_DISTANCE_METER_TITLE", "TT_DISTANCE_METER");
    }

    public override bool IgnoreBackKey => true;
}
