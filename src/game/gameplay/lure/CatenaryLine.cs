using System.Numerics;
using Kestro.Engine;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>The fishing line under water. Loose it hangs like a chain; tight it is straight, changes its colour, hums and sheds drops.</summary>
public sealed class CatenaryLine : LineStrip, ILineConnectors
{
    const int MostPoints = 1000;
    /// <summary>How far it hangs: higher is flatter.</summary>
    const float LineCatenary = 23;
    const float LineSegmentLength = 0.1f, TensionBounceThreshold = 0.75f;

    /// <summary>The line's colour from each tension on.</summary>
    static readonly (float Threshold, SKColor Color)[] ColorBlend =
        [(0, new(255, 255, 255, 120)), (0.55f, new(255, 255, 255, 150)), (0.65f, new(255, 226, 120, 230)), (0.9f, new(255, 84, 70, 255))];

    readonly Particles highTensionParticle;
    SceneObject? endA, endB;
    Vector3 pointA, pointB;

    public CatenaryLine() : base(MostPoints)
    {
        Order = DrawOrder.Clear;
        highTensionParticle = Add(new Particles(60)
        {
            IsPlaying = false, Rate = 45, Life = (0.2f, 0.5f), Size = (0.006f, 0.018f), Speed = default, SpeedSpread = new(0.5f), Pull = new(0, -0.8f, 0),
            From = new(235, 250, 255, 220), To = new(235, 250, 255, 0),
        });
    }

    /// <summary>While false the line stays as it is, for whoever wants to move it by hand.</summary>
    public bool IsEnabled { get; set; } = true;
    /// <summary>0, loose, to 1, about to break.</summary>
    public float LineTension { get; set; }
    /// <summary>For small pictures: so many times as thick.</summary>
    public float Thickness { get; init; } = 1;

    public void ConnectToPointA(SceneObject target) => endA = target;
    public void ConnectToPointB(SceneObject target) => endB = target;
    public void DisconnectFromPointA() => endA = null;
    public void DisconnectFromPointB() => endB = null;

    protected override void LateUpdate(float seconds)
    {
        if (!IsEnabled) return;
        if (endA is { HasEnded: false }) pointA = endA.WorldPosition;
        if (endB is { HasEnded: false }) pointB = endB.WorldPosition;
        RegeneratePoints();
        Hum();
        ShowTension();
    }

    void RegeneratePoints()
    {
        Count = PointsFor(Vector3.Distance(pointA, pointB));
        float straightened = MathF.Pow(1 - Math.Clamp(LineTension, 0, 1), 3);
        for (int i = 0; i < Count; i++) this[i] = PointOf(pointA, pointB, Count < 2 ? 1 : i / (Count - 1f), LineCatenary, straightened);
    }

    /// <summary>One every tenth of a unit. A line that is longer than the points reach gets longer pieces.</summary>
    public static int PointsFor(float length) => Math.Clamp((int)(length / LineSegmentLength + 1.001f), 1, MostPoints);

    /// <summary>A place on a chain that hangs between two points.</summary>
    /// <param name="t">0 at the first one, 1 at the second one</param>
    /// <param name="slack">0 to 1: a share of the sag</param>
    public static Vector3 PointOf(Vector3 a, Vector3 b, float t, float catenary, float slack = 1)
    {
        float length = Vector3.Distance(a, b);
        float sag = catenary * (MathF.Cosh(length / (2 * catenary)) - MathF.Cosh((t - 0.5f) * length / catenary));
        return Vector3.Lerp(a, b, t) - new Vector3(0, sag * slack, 0);
    }

    void Hum()
    {
        float strength = 0.012f * MathF.Max(0, LineTension - 0.55f);
        if (strength == 0 || Count < 3) return;
        float time = (float)Game.Clock.Seconds;
        var side = Swimming.Unit(Vector3.Cross(pointB - pointA, Vector3.UnitY));
        for (int i = 1; i < Count - 1; i++)
        {
            float t = i / (Count - 1f);
            this[i] += side * (strength * MathF.Sin(time * 90) * MathF.Sin(t * MathF.PI * 5));
        }
    }

    void ShowTension()
    {
        int next = 0;
        while (next < ColorBlend.Length && ColorBlend[next].Threshold <= LineTension) next++;
        var color = next == ColorBlend.Length ? ColorBlend[^1].Color : next == 0 ? ColorBlend[0].Color
            : Mix(ColorBlend[next - 1].Color, ColorBlend[next].Color,
                (LineTension - ColorBlend[next - 1].Threshold) / (ColorBlend[next].Threshold - ColorBlend[next - 1].Threshold));
        (From, To, Width) = (color, color, Thickness * (0.003f + 0.004f * LineTension));
        highTensionParticle.IsPlaying = LineTension >= TensionBounceThreshold;
        if (highTensionParticle.IsPlaying) highTensionParticle.WorldPosition = Vector3.Lerp(pointB, pointA, Game.Random.NextSingle() * 0.3f);
    }

    /// <summary>Torn: it curls up as it flies back.</summary>
    /// <param name="t">0 to 1</param>
    public void Recoil(float t)
    {
        (IsEnabled, highTensionParticle.IsPlaying) = (false, false);
        var end = Vector3.Lerp(pointB, pointA, t);
        float winds = MathF.Min(22, Count * 0.55f); // a short line has too few points for more
        for (int i = 0; i < Count; i++)
        {
            float along = i / (Count - 1f), curl = 0.11f * along * MathF.Sin(t * MathF.PI);
            this[i] = Vector3.Lerp(pointA, end, along) + new Vector3(MathF.Sin(along * winds + t * 18), MathF.Cos(along * winds + t * 18), 0) * curl;
        }
    }
}
