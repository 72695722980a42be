using System.Numerics;
using Kestro.Engine;

namespace Kestro.World;

/// <summary>Fish of one species under water, drawn with a single call, in the colours of the water around them.</summary>
public class FishSwarm : Swarm
{
    /// <summary>From this many of its own lengths on, a fish is drawn with the simple mesh.</summary>
    protected const float LengthsUntilSimple = 7;

    readonly Swimmer[] fish;

    /// <param name="species">the model's name: "06-YellowPerch"</param>
    public FishSwarm(string species, int count, float length = 1) : base($"fish/models/{species}", count, new(Shader))
    {
        fish = new Swimmer[count];
        Count = count;
        FarAway = LengthsUntilSimple * length;
        Order = DrawOrder.Clear;
        Material.TwoSided = true;
        Haze = 1;
        foreach (ref var one in Fish) (one.Length, one.Direction, one.Beat) = (length, Vector3.UnitX, Game.Random.NextSingle() * 6);
    }

    static ShaderCode Shader => GameLoop.Current.Art.Made(() => new WaterShader()).Code;

    public Span<Swimmer> Fish => fish;
    /// <summary>1 is the water's own; more hides them sooner.</summary>
    public float Haze { set => Material["haze"] = value; }

    protected override void Load() => Material["texture1"] = new Texture(Game.Art.Made<PaintedTextures>().Caustics);

    protected override void LateUpdate(float seconds)
    {
        for (int i = 0; i < fish.Length; i++) this[i] = Matrix4x4.Transpose(fish[i].ToInstance());
    }

    sealed class WaterShader
    {
        public ShaderCode Code { get; } = new(Paints.Source("fish_water.vs"), Paints.Source("fish_water.fs"));
    }
}
