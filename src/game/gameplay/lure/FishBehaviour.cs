using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;

namespace Kestro.Runtime.Gameplay;

/// <summary>A fish of the match through all its phases: what it is, where it is and how it moves.</summary>
public sealed class FishBehaviour : PoolableItem, IFish
{
    Particles? stars;

    public FishBehaviour(FishFamilyType family)
    {
        FishModel = Add(new SceneObject("Model"));
        FishMouth = FishModel.Add(new SceneObject("Mouth"));
        FishUpperHead = FishModel.Add(new SceneObject("UpperHead"));
        Body = Add(new FishBody(family));
    }

    public string FishID { get; set; } = "";
    public FishData FishData
    {
        get;
        set
        {
            (field, Length) = (value, 0.9f * MathF.Pow(value.Weight / 400f, 0.22f));
            (FishMouth.Position, FishUpperHead.Position) = (new(0, 0, Length * 0.47f), new(0, Length * 0.24f + 0.1f, Length * 0.25f));
            Body.Length = Length;
        }
    } = null!;

    /// <summary>In units of the water: ten times the weight makes a fish two thirds longer.</summary>
    public float Length { get; private set; }

    public SceneObject FishTransform => this;
    public SceneObject FishModel { get; }
    public SceneObject FishMouth { get; }
    public SceneObject FishUpperHead { get; }
    public FishAnimatorController FishAnimatorController { get; } = new();
    /// <summary>What can be seen of it.</summary>
    internal FishBody Body { get; }
    /// <summary>A stage moves its body, in place of the animator.</summary>
    internal bool IsStaged { get; set; }

    /// <summary>The ring around the lure on which it swims. It stays there from phase to phase.</summary>
    public int OrbitIndex { get; set; }
    /// <summary>-1 or 1: which way round.</summary>
    public int OrbitDirection { get; set; } = 1;

    public override void Init()
    {
        (Scale, FishModel.Rotation, IsStaged) = (Vector3.One, Quaternion.Identity, false);
        FishAnimatorController.Reset();
        Body.Reset();
    }

    public override void Dispatch()
    {
        (FishData.IsHooked, FishData.Speed) = (false, 0);
        stars?.End();
        stars = null;
        base.Dispatch();
    }

    /// <summary>Rare fish shine a little, each rarity in its colour.</summary>
    public void ApplyRarityEffect(FishRarityEffectCfg fishRarityEffectCfg) => Body.Rarity = fishRarityEffectCfg.GetFishRarityEffect(FishData.FishRarity);

    /// <summary>A live event wants fish like this one: it leaves a trail of stars.</summary>
    public void AddDoubleScoreEffect() => stars = Add(new Particles(30)
    {
        Rate = 6, Life = (0.8f, 1.5f), Size = (0.015f, 0.045f), Spread = new(0.25f), Speed = new(0, 0.12f, 0), SpeedSpread = new(0.08f),
        From = new(255, 226, 130), To = new(255, 190, 80, 0),
    });

    protected override void Update(float seconds)
    {
        if (!IsStaged) Body.Follow(this, seconds);
    }
}
