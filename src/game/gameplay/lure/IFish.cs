using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>A fish of the spot as every phase sees it. Each phase wraps the fish of the scene in one of its own.</summary>
public interface IFish
{
    /// <summary>Its name in the trip.</summary>
    string FishID { get; }
    FishData FishData { get; }
    /// <summary>Where it is.</summary>
    SceneObject FishTransform { get; }
    /// <summary>Where it looks.</summary>
    SceneObject FishModel { get; }
    /// <summary>Where marks hang over it.</summary>
    SceneObject FishUpperHead { get; }
    SceneObject FishMouth { get; }
    FishAnimatorController FishAnimatorController { get; }
}

/// <summary>A fish that a phase moves: first all turn, then all swim.</summary>
public interface IMover
{
    void UpdateDirection(float seconds);
    void UpdateMovement(float seconds);
}

/// <summary>A fish in one phase. The phases come and go around the same <see cref="FishBehaviour"/>.</summary>
public abstract class PhaseFish(FishBehaviour fish) : IFish
{
    public FishBehaviour Fish => fish;
    public string FishID => fish.FishID;
    public FishData FishData => fish.FishData;
    public SceneObject FishTransform => fish.FishTransform;
    public SceneObject FishModel => fish.FishModel;
    public SceneObject FishUpperHead => fish.FishUpperHead;
    public SceneObject FishMouth => fish.FishMouth;
    public FishAnimatorController FishAnimatorController => fish.FishAnimatorController;

    public Vector3 Position { get => fish.WorldPosition; protected set => fish.WorldPosition = value; }
    /// <summary>Of length 1.</summary>
    public Vector3 Forward { get => fish.FishModel.Forward; protected set => fish.FishModel.WorldRotation = Facing.Towards(value); }
    public Vector3 Mouth => fish.FishMouth.WorldPosition;
}
