/*
 * Lays a debug view and the orbit rings over the water while the lure phase runs. Console commands
 * flip the wishes, which are handed in from outside, and the phase's events say whether the lure
 * swims; when both hold, the view opens. From then on a tick places the rings anew and refreshes
 * the numbers. The rings are objects in the water, not parts of the view, so they are shown and
 * hidden separately.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;

namespace Kestro.Developer;

/// <summary>What a developer wants to see in the water, from cast to cast.</summary>
public sealed class WaterWishes
{
    public bool Lure { get; set; }
    public bool Orbits { get; set; }
    public bool Grid { get; set; }
}

/// <summary>While the lure swims: what it can do, whom its next wave reaches, and the rings around it. Made with each match.</summary>
public sealed class LureDebugViewController(
    ScreenServices services, LurePhaseController lurePhase, PhaseControllerData match, GesturePlayerInput playerInput, UnderwaterScenario water,
    DebugConsole console, WaterWishes wishes)
    : ScreenController<LureDebugView, LureDebugViewData>(services, ViewType.View, ViewPresetType.Overlay), IMatchDisplay, ITickable, IBegins, IDisposable
{
    /// <summary>
    /// A viewer's place here is its orbit's number. The list grows when more orbits turn up and
    /// never shrinks: viewers left over are only hidden.
    /// </summary>
    readonly List<OrbitViewer> rings = [];
    bool isSwimming;

    void IBegins.Begin()
    {
        console.Register(this);
        lurePhase.OnEnable += () =>
        {
            isSwimming = true;
            if (wishes.Lure) OpenView();
        };
        lurePhase.OnDispatch += () =>
        {
            isSwimming = false;
            CloseView();
        };
    }

    [Command("in the water: what the lure can do, and whom it reaches; again: nothing any more")]
    public void ShowLure()
    {
        wishes.Lure = !wishes.Lure;
        // While the lure isn't swimming the wish is only kept, and OnEnable opens the view later.
        if (!wishes.Lure) CloseView();
        else if (isSwimming) OpenView();
    }

    [Command("the rings on which the fish swim, together with what the lure can do; again: without them")]
    public void ShowOrbits()
    {
        wishes.Orbits = !wishes.Orbits;
        // Rings are placed only along with the view, so wishing for them brings the view, too.
        // Taking the wish back leaves the view open, and the next tick hides the rings.
        if (wishes.Orbits && !wishes.Lure) ShowLure();
    }

    public void OpenView()
    {
        ShowRings();
        Open(Measure, view => view.SetDependencies(match.CameraRef));
    }

    public override void CloseView()
    {
        base.CloseView();
        foreach (var ring in rings) ring.Dispatch();
    }

    public void Tick()
    {
        if (!isSwimming || View == null) return;
        ShowRings();
        Refresh();
    }

    LureDebugViewData Measure()
    {
        var (lure, waves, at) = (match.LureStats, match.GameRemoteData.LurePhaseConfigsDto.WaveSystem, lurePhase.LureRoot.WorldPosition);
        var rod = new Vector2(playerInput.GetRodAxisX, playerInput.GetRodAxisY);
        // The cooldown is WaveFrequency times the distance of Charge from 1: a frequency of 4 and
        // a charge of 0.25 give |1 - 4| = 3, a charge of 1 gives 0. A family without a power gets
        // an empty entry, so the list still has one for each family.
        return new()
        {
            WaveFrequency = lure.WaveFrequency, RadialRange = lure.Range.Radial, DirectedAngle = waves.DirectedWaveAngle,
            DirectedRange = AttentionUtility.GetDirectedRange(lure.Range.Radial, waves.DirectedRangeWavePercentage),
            ActiveWaveCooldown = MathF.Abs(lurePhase.AttentionController.Charge * lure.WaveFrequency - lure.WaveFrequency),
            Attractiveness = [.. match.CurrentLure.AllFishFamilies.Select(family =>
                lure.PowerByFishFamily.TryGetValue(LureStats.GetNormalizedFishName(family), out var power) ? new AttractivenessData(family, power.Radial, power.Directed)
                    : new("", 0, 0))],
            TransformsAngleDistance = [.. match.AllFishes.Where(fish => fish.Active).Select(fish => new TransformAngleDistance(
                fish, Vector3.Distance(fish.WorldPosition, at), VectorMathUtility.GetItemAngleFromCameraView(fish.WorldPosition, at, rod, OnScreen)))],
        };
    }

    /// <summary>As the stick has it: up is up.</summary>
    Vector2 OnScreen(Vector3 place)
    {
        var at = match.CameraRef.ToStage(place).At;
        // The stage counts y downwards, the stick upwards: (30, 40) becomes (30, -40).
        return new(at.X, -at.Y);
    }

    void ShowRings()
    {
        int count = 0;
        // Without the wish this ends at 0, and every viewer is hidden below. With five viewers and
        // three orbits, numbers 3 and 4 are hidden.
        for (; wishes.Orbits && match.OrbitController.TryGetOrbitInformation(count, out var orbit); count++)
        {
            if (rings.Count == count) rings.Add(water.Add(new OrbitViewer()));
            rings[count].WorldPosition = lurePhase.LureRoot.WorldPosition + orbit.OrbitOffset;
            rings[count].SetupOrbit(orbit.Radius, orbit.Width, orbit.Height, orbit.CuriousFishRange);
            rings[count].Init();
        }
        foreach (var ring in rings.Skip(count)) ring.Dispatch();
    }

    public void Dispose()
    {
        console.Unregister(this);
        base.CloseView();
    }
}
