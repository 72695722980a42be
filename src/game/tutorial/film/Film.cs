using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.World;

namespace Kestro.Runtime.Tutorial;

/// <summary>
/// A short scene of our own water, played live for the interface, again and again. It shows what happens, and what the player's hand does meanwhile. A film
/// says with each moment of its time where everything is.
/// </summary>
abstract class Film : CameraPicture
{
    const int Place = 2, Spot = 0, Lure = 1;
    const float Lens = 50;

    readonly float length;
    float time;

    /// <param name="length">seconds of one round</param>
    /// <param name="isWide">for a wide window: it sees more of the water on both sides</param>
    protected Film(float length, bool isWide) : base(isWide ? 1000 : 540, isWide ? 600 : 700)
    {
        (this.length, InnerLight, FieldOfView) = (length, new(), Lens);
        var depths = Add(new Depths(Atlas.Destinations[Place], Spot) { Look = LookTable.At(Kestro.World.TimeOfDay.Day, Weather.Clear) });
        Middle = depths.Eye with { Y = -Math.Clamp(depths.Depth / 2, 2.2f, 4), Z = depths.Eye.Z + 3.4f };
        (depths.Floor.Subject, depths.Floor.Clearing) = (Middle, 2.2f);
        Effects = Add(new LurePhaseEffects());
        Bait = Add(new LureObject(Lure));
        Rod = Add(new SceneObject("Rod"));
        Line = Add(new CatenaryLine { Thickness = 2.4f });
        Line.ConnectToPointA(Rod);
        Line.ConnectToPointB(Bait.LineTarget);
        Look(new(0, 0.3f, -2.5f), new(0, -0.05f, 0));
    }

    /// <summary>All films, by their names.</summary>
    public static Film Make(string name, bool isWide) => name.Split('.')[0] switch
    {
        "LurePhase" => new LurePhaseFilm(isWide),
        "ReelPhase" => new ReelPhaseFilm(isWide),
        _ => throw new ArgumentException($"There is no film '{name}'", nameof(name)),
    };

    /// <summary>The finger is down: the player reels.</summary>
    public bool Holds { get; protected set; }
    /// <summary>What the hand does, as a term; empty where it doesn't matter.</summary>
    public virtual string Word => Holds ? "FILM_HOLD" : "";
    /// <summary>Of the line: 0, loose, to 1, about to break.</summary>
    public float Tension { get => Line.LineTension; protected set => Line.LineTension = value; }
    /// <summary>0 to 1: it comes out of the dark, and goes back before it begins again.</summary>
    public float Brightness => Math.Clamp(Math.Min(time, length - time) / 0.45f, 0, 1);

    /// <summary>Where everything happens.</summary>
    protected Vector3 Middle { get; }
    protected LureObject Bait { get; }
    /// <summary>Its tip, above the picture.</summary>
    protected SceneObject Rod { get; }
    protected CatenaryLine Line { get; }
    protected LurePhaseEffects Effects { get; }

    /// <summary>From a place beside the middle to another one.</summary>
    protected void Look(Vector3 from, Vector3 at) => (Eye, Target) = (Middle + from, Middle + at);

    /// <summary>Everything is as it was in the beginning.</summary>
    protected virtual void Rewind() { }

    /// <param name="t">seconds since the beginning</param>
    /// <param name="before">the same for the frame before: a moment between the two is now</param>
    protected abstract void Show(float t, float before, float seconds);

    protected override void Start() => Rewind();

    protected override void Update(float seconds)
    {
        float before = time;
        time += seconds;
        if (time >= length)
        {
            (time, before) = (0, 0);
            Rewind();
        }
        Show(time, before, seconds);
    }

    /// <summary>The place on a way at a moment; it starts and stops softly at each of its points.</summary>
    protected Vector3 Along(float t, params ReadOnlySpan<(float At, Vector3 Place)> way)
    {
        int next = 0;
        while (next < way.Length && way[next].At <= t) next++;
        if (next == 0) return Middle + way[0].Place;
        if (next == way.Length) return Middle + way[^1].Place;
        var (from, to) = (way[next - 1], way[next]);
        return Middle + Vector3.Lerp(from.Place, to.Place, Ease.InOutSine((t - from.At) / (to.At - from.At)));
    }

    /// <summary>Between two frames.</summary>
    protected static bool IsNow(float moment, float t, float before) => moment > before && moment <= t;
}

/// <summary>Who holds, calls; who calls again, is heard; and at last the fish goes for the lure.</summary>
sealed class LurePhaseFilm : Film
{
    const float Reach = 2.1f, Bite = 6.5f;

    static readonly float[] Calls = [1.7f, 3.4f, 5];

    readonly FishBody bold = new(FishFamilyType.SpottedBass) { Length = 0.95f }, shy = new(FishFamilyType.YellowPerch) { Length = 0.7f };

    public LurePhaseFilm(bool isWide) : base(8.6f, isWide)
    {
        Add(bold);
        Add(shy);
    }

    protected override void Rewind()
    {
        bold.Reset();
        shy.Reset();
    }

    protected override void Show(float t, float before, float seconds)
    {
        Holds = t is > 1.1f and < Bite;
        Rod.Position = Middle + new Vector3(-1.4f, 3.4f, -1.6f);
        Bait.Scale = new(t < Bite ? 1.5f : 1);
        Bait.PlayReelAnimation(Holds);
        foreach (float call in Calls)
            if (IsNow(call, t, before))
            {
                Effects.EmitWave(new(Bait.Position, default, Reach), 360);
                Bait.PlayPullAnimation(0);
                foreach (var fish in new[] { bold, shy }) fish.Startle(Vector3.Distance(fish.Fish[0].Position, Bait.Position) / WaveShell.Speed);
            }
        bold.Interest = Ease.InOutSine(Math.Clamp((t - 2.2f) / 3.4f, 0, 1));
        shy.Interest = 0.45f * Math.Clamp((t - 2.4f) / 1.5f, 0, 1) * Math.Clamp((6 - t) / 1.5f, 0, 1);
        Swim(bold, t, seconds, BoldWay);
        Swim(shy, t, seconds, ShyWay);
        bool isBitten = t >= Bite;
        if (IsNow(Bite, t, before)) Effects.EmitWave(new(Bait.Position, default, 0.8f), 360);
        Bait.SetAnimatorActive(!isBitten);
        if (isBitten) Bait.Hang(Mouth(bold), Rod.Position);
        else (Bait.WorldPosition, Bait.WorldRotation) = (Middle + new Vector3(0, 0.04f * MathF.Sin(t * 1.6f), 0), Facing.Towards(-Vector3.UnitZ));
        Tension = isBitten ? 0.7f : 0.1f;
    }

    Vector3 BoldWay(float t) =>
        Along(t, (0, new(1.7f, 0.55f, 2.2f)), (2.1f, new(0.1f, 0.5f, 2.3f)), (3.7f, new(-0.85f, 0.25f, 1.4f)), (5.3f, new(-0.8f, 0.1f, 0.5f)), (Bite, new(-0.42f, 0, 0)),
        (7.4f, new(0.2f, -0.45f, 0.3f)), (8.6f, new(0.7f, -0.6f, 1.2f)));

    Vector3 ShyWay(float t) =>
        Along(t, (0, new(-1.7f, -0.45f, 1.8f)), (2.3f, new(-0.5f, -0.5f, 1.8f)), (4.2f, new(0.6f, -0.45f, 0.9f)), (5.6f, new(0.75f, -0.5f, 1)), (7.8f, new(2.6f, -0.3f, 2.2f)));

    static void Swim(FishBody fish, float t, float seconds, Func<float, Vector3> way)
    {
        var (at, next) = (way(t), way(t + 0.08f));
        float speed = Vector3.Distance(at, next) / 0.08f;
        var direction = speed > 0.08f ? Vector3.Normalize(next - at) : fish.Fish[0].Direction;
        direction = Vector3.Normalize(Vector3.Lerp(fish.Fish[0].Direction, direction, Math.Clamp(seconds * 5, 0.02f, 1)));
        fish.Swim(seconds, at, direction, new(Bend: 0.32f + 0.1f * speed, Beats: 0.5f + 0.9f * speed, Jaw: fish.Interest >= 0.95f ? 0.8f : 0, Roll: 0));
        fish.Feel(seconds);
    }

    static Vector3 Mouth(FishBody fish) => fish.Fish[0].Position + fish.Fish[0].Direction * (fish.Length * 0.47f);
}

/// <summary>Who holds, gets it nearer; a red line wants a rest; and who rests too long sees it go.</summary>
sealed class ReelPhaseFilm : Film
{
    /// <summary>From when on the player does what: how far the fish is and how tight the line is at the end of it.</summary>
    static readonly (float Until, bool Holds, float Distance, float Tension)[] Beats =
    [
        (0.6f, false, 4.6f, 0.2f), (3, true, 3, 0.98f), (4.6f, false, 3.6f, 0.3f), (7, true, 1.9f, 0.98f), (8.5f, false, 2.5f, 0.3f), (11, true, 0.9f, 0.6f),
    ];

    readonly FishBody fish = new(FishFamilyType.SpottedBass) { Length = 1.15f };

    public ReelPhaseFilm(bool isWide) : base(11.4f, isWide) => Add(fish);

    public override string Word => Holds ? "FILM_HOLD" : "FILM_REST";

    protected override void Rewind() => fish.Reset();

    protected override void Show(float t, float before, float seconds)
    {
        int beat = Array.FindIndex(Beats, beat => t < beat.Until);
        if (beat < 0) beat = Beats.Length - 1;
        var now = Beats[beat];
        var last = beat > 0 ? Beats[beat - 1] : now with { Until = 0 };
        float part = Math.Clamp((t - last.Until) / (now.Until - last.Until), 0, 1), distance = float.Lerp(last.Distance, now.Distance, part);
        (Holds, Tension) = (now.Holds, float.Lerp(last.Tension, now.Tension, now.Holds ? part : Ease.OutSine(part)));
        Rod.Position = Middle + new Vector3(-0.2f, 2.1f, -2.4f);
        float sway = MathF.Sin(t * 1.9f), strain = Holds ? 1 : 0.3f;
        var at = Middle + new Vector3(0.1f * (1 + distance) * sway - 0.1f, 0.2f - 0.12f * distance + 0.07f * MathF.Cos(t * 2.7f), distance - 1.7f);
        var wanted = Vector3.Normalize(Holds ? new(0.75f * MathF.Cos(t * 1.9f) - 0.2f, 0.35f, -0.7f) : new(0.9f, -0.15f, 0.45f));
        var direction = Vector3.Normalize(Vector3.Lerp(fish.Fish[0].Direction, wanted, Math.Clamp(seconds * 3.5f, 0.02f, 1)));
        fish.Swim(seconds, at, direction, new(Bend: 0.5f + 0.6f * strain, Beats: 1 + 2.6f * strain, Jaw: 0.7f, Roll: 0.15f * sway));
        Bait.SetAnimatorActive(false);
        Bait.Scale = new(0.6f);
        Bait.Hang(at + direction * (fish.Length * 0.47f), Rod.Position);
        if (now.Holds && IsNow(last.Until + 0.2f, t, before)) Effects.Bubble(at);
    }
}
