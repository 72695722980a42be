using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <summary>A wave from the lure. Without a direction it goes to all sides.</summary>
public readonly record struct AttentionWave(Vector3 From, Vector2 Direction, float Range)
{
    public bool IsDirected => Direction != default;
}
