using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>A fish of the spot as every phase sees it. Each phase wraps the fish of the scene in one of its own.</summary>
public interface IFish
{
    string FishID { get; }
    FishData FishData { get; }
    /// <summary>Where it is.</summary>
    SceneObject FishTransform { get; }
    /// <summary>Where it looks.</summary>
    SceneObject FishModel { get; }
    SceneObject FishUpperHead { get; }
    SceneObject FishMouth { get; }
    void PerformUpdate();
    void Dispatch();
}

/// <summary>A fish that keeps to an orbit around the lure.</summary>
public interface IOrbitable
{
    int OrbitIndex { get; set; }
    /// <summary>-1 or 1.</summary>
    int OrbitDirection { get; set; }
}

/// <summary>A fish that a phase moves.</summary>
public interface IMover
{
    Vector3 Destination { get; set; }
    void UpdateMovement();
    void UpdateDirection();
}
