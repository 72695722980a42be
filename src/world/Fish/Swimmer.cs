using System.Numerics;

namespace Kestro.World;

/// <summary>How a fish moves: strength of the body's bend, tail beats a second, open jaw, and how far it lies on its side.</summary>
public readonly record struct SwimMood(float Bend, float Beats, float Jaw, float Roll)
{
    public static readonly SwimMood Idle = new(.30f, .45f, .05f, 0);
    public static readonly SwimMood Patrol = new(.55f, 1.0f, .0f, 0);
    public static readonly SwimMood Excited = new(.80f, 2.2f, .25f, 0);
    public static readonly SwimMood Fighting = new(1.25f, 4.0f, .8f, .25f);
    public static readonly SwimMood Exhausted = new(.20f, .55f, 1.0f, 1.1f);

    public static SwimMood Lerp(SwimMood a, SwimMood b, float t) => new(
        float.Lerp(a.Bend, b.Bend, t), float.Lerp(a.Beats, b.Beats, t), float.Lerp(a.Jaw, b.Jaw, t), float.Lerp(a.Roll, b.Roll, t));
}

/// <summary>One fish under water, as the renderer sees it.</summary>
public struct Swimmer
{
    public Vector3 Position, Direction;
    public float Length;
    public SwimMood Mood;
    /// <summary>0: no rim colour, 1: all of it.</summary>
    public float Glow;
    /// <summary>-1 to 1: how far the whole body is bent towards its left or right, as in a turn.</summary>
    public float Turn;
    /// <summary>The tail's phase in radians. It adds up, so that a change of speed never makes the fish jump.</summary>
    public float Beat;

    public void Advance(float seconds, SwimMood wanted)
    {
        Mood = SwimMood.Lerp(Mood, wanted, 1 - MathF.Exp(-4 * seconds));
        Beat = (Beat + seconds * Mood.Beats * MathF.Tau / MathF.Sqrt(Math.Max(Length, .1f))) % (MathF.Tau * 100);
    }

    /// <summary>The instance matrix; its unused last row carries beat, bend, glow, and jaw with turn to the shader.</summary>
    public readonly Matrix4x4 ToInstance()
    {
        var x = Vector3.Normalize(Direction);
        var z = Vector3.Normalize(Vector3.Cross(x, Vector3.UnitY));
        var y = Vector3.Cross(z, x);
        (float sin, float cos) = MathF.SinCos(Mood.Roll);
        (y, z) = (y * cos + z * sin, z * cos - y * sin);
        (x, y, z) = (x * Length, y * Length, z * Length);
        return Matrix4x4.Transpose(new Matrix4x4(
            x.X, x.Y, x.Z, Beat, y.X, y.Y, y.Z, Mood.Bend, z.X, z.Y, z.Z, Glow, Position.X, Position.Y, Position.Z, JawAndTurn));
    }

    /// <summary>Two values in one number: hundredths of the jaw before the point, the turn behind it.</summary>
    readonly float JawAndTurn => MathF.Floor(Math.Clamp(Mood.Jaw, 0, 1) * 100) + 0.5f + Math.Clamp(Turn, -1, 1) * 0.49f;
}
