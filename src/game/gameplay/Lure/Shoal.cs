using System.Numerics;

namespace Kestro.Runtime.Gameplay;

/// <summary>All fish of a match, and what they go by while they circle the lure.</summary>
public sealed class Shoal(GameSetupData setup, OrbitController orbits, Random random)
{
    public GameSetupData Setup => setup;
    public OrbitController Orbits => orbits;
    public Random Random => random;
    public FishBehaviour[] Fish { get; set; } = [];
    public Vector3 LurePosition { get; set; }
}
