/*
 * Moves and measures things in a scene, one frame at a time. Patrol, Turntable and Benchmark keep
 * their own state and advance when their Step is called with the seconds since the last frame;
 * their properties are then read for drawing. They don't depend on one another. DynamicGridSize is
 * a separate, stateless sum for laying out cells.
 */
using System.Numerics;
using Kestro.Engine;

namespace Kestro.Gallery.Samples;

/// <summary>Goes from mark to mark and round again, and looks ahead to the next one.</summary>
sealed class Patrol(IReadOnlyList<Vector3> waypoints)
{
    const float Near = 0.01f, Speed = 2, MaxSpeed = 0.3f, RotationSpeed = 5, RotationDistance = 2, RotationThreshold = 1, Degrees = 180 / MathF.PI;

    Vector3 velocity;

    public int Current { get; private set; }
    public float TimeSinceWaypoint { get; private set; }
    public Vector3 Position { get; set; } = waypoints[0];
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    public void Step(float seconds)
    {
        var target = waypoints[Current];
        TimeSinceWaypoint += seconds;
        // Position starts on waypoint 0, so the first Step already counts as an arrival and just
        // moves Current on. The list must not be empty.
        if (Vector3.Distance(Position, target) <= Near)
        {
            (Position, TimeSinceWaypoint, Current) = (target, 0, (Current + 1) % waypoints.Count);
            return;
        }
        // The move comes first, so the angles below are measured from the new position. The turn
        // is at most 2 * 5 = 10 degrees a second.
        MoveTo(target, Vector3.Distance(Position, target) / Speed, seconds);
        var next = waypoints[(Current + 1) % waypoints.Count];
        float budget = Math.Min(AngleTo(next), RotationDistance);
        TurnTo(Vector3.Distance(target, next) < RotationThreshold ? next : target, budget * RotationSpeed * seconds);
    }

    /// <summary>Like a spring that never swings over.</summary>
    void MoveTo(Vector3 target, float smoothTime, float seconds)
    {
        // fade approximates e to the power of -x without calling Exp: x = 1 gives about 0.368. The
        // floor keeps the division finite when smoothTime is zero.
        float stiffness = 2 / Math.Max(smoothTime, 1e-4f), x = stiffness * seconds, fade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var way = Position - target;
        float longest = MaxSpeed * smoothTime;
        // Limits the pull to what MaxSpeed covers in smoothTime. From Step, 4 units away gives
        // smoothTime 2 and a pull of 0.6.
        if (way.Length() > longest) way *= longest / way.Length();
        var goal = Position - way;
        var step = (velocity + stiffness * way) * seconds;
        velocity = (velocity - stiffness * step) * fade;
        var reached = goal + (way + step) * fade;
        // A positive dot product means the step went past the target, so it lands there and stops.
        // Position must still hold the old place here.
        if (Vector3.Dot(target - Position, reached - target) > 0) (reached, velocity) = (target, default);
        Position = reached;
    }

    Quaternion Towards(Vector3 point) => point == Position ? Rotation : Facing.Towards(Vector3.Normalize(point - Position));

    /// <summary>
    /// Abs is needed because a quaternion and its negative are the same rotation; Min keeps a
    /// rounding error above 1 from making Acos return NaN.
    /// </summary>
    float AngleTo(Vector3 point) => 2 * MathF.Acos(Math.Min(1, MathF.Abs(Quaternion.Dot(Rotation, Towards(point))))) * Degrees;

    void TurnTo(Vector3 point, float most)
    {
        float angle = AngleTo(point);
        if (angle > 0) Rotation = Quaternion.Slerp(Rotation, Towards(point), Math.Min(1, most / angle));
    }
}

/// <summary>Turns about itself and rises and sinks a little.</summary>
/// <param name="speed">degrees a second</param>
sealed class Turntable(Vector3 position, float speed, float translateSpeed, float heightDisplace)
{
    readonly float height = position.Y;
    float time, angle;

    public Vector3 Position { get; private set; } = position;
    public Quaternion Rotation => Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle * MathF.PI / 180);

    public void Step(float seconds)
    {
        (time, angle) = (time + seconds, angle + speed * seconds);
        Position = Position with { Y = height + heightDisplace * MathF.Sin(time * translateSpeed) };
    }
}

/// <summary>A moment at which the frame rate is written down.</summary>
/// <param name="Time">seconds since the scene was there</param>
sealed record BenchmarkBreakPoint(string Label, float Time)
{
    public float? Fps { get; set; }
}

/// <summary>The frame rate, smoothed, and what it was at the break points.</summary>
sealed class Benchmark(params IReadOnlyList<BenchmarkBreakPoint> breakpoints)
{
    const float Convergence = 0.1f;

    float time;

    public float Fps { get; private set; } = 30;
    public string FpsLabel => $"fps: {MathF.Round(Fps)}";
    public string BreakpointsText => string.Concat(breakpoints.Where(point => point.Fps != null).Select(point => $"{point.Label}:{MathF.Round(point.Fps!.Value)}\n"));

    public void Step(float seconds)
    {
        time += seconds;
        // The first second shows the raw rate. After that the value moves a tenth of the way: from
        // 60, a frame at 30 gives 57. seconds must be above zero.
        Fps = time < 1 ? 1 / seconds : Fps + (1 / seconds - Fps) * Convergence;
        foreach (var point in breakpoints) if (point.Time < time) point.Fps ??= Fps;
    }
}

static class DynamicGridSize
{
    /// <summary>How many cells stand side by side in a length.</summary>
    public static int CountIn(float length, float cell, float spacing) => (int)MathF.Floor(length / (cell + spacing));
}
