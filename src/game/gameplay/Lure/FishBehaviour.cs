/*
 * A pooled scene object that carries one fish's data and the nodes by which phases place and turn
 * it. The fish itself gives the position; mouth and upper head hang from the model, so they follow
 * when it turns.
 */
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>A fish of the scene, from its pool.</summary>
public sealed class FishBehaviour : PoolableItem, IFish, IOrbitable
{
    public FishBehaviour(FishFamilyType family)
    {
        FishModel = Add(new SceneObject("Model"));
        FishMouth = FishModel.Add(new SceneObject("Mouth"));
        FishUpperHead = FishModel.Add(new SceneObject("UpperHead"));
    }

    public string FishID { get; set; } = "";
    public FishData FishData { get; set; } = new();
    public int OrbitIndex { get; set; }
    public int OrbitDirection { get; set; } = 1;
    public SceneObject FishTransform => this;
    public SceneObject FishModel { get; }
    public SceneObject FishMouth { get; }
    public SceneObject FishUpperHead { get; }

    /// <summary>
    /// Resets the scale alone: id, data, orbit index and direction keep their last values until
    /// someone assigns them.
    /// </summary>
    public override void Init() => Scale = System.Numerics.Vector3.One;
    public void PerformUpdate() { }
    public void ApplyRarityEffect(FishRarityEffectCfg effects) { }
    public void AddDoubleScoreEffect() { }
}
