using System.Numerics;
using Kestro.Engine;

namespace Kestro.World;

/// <summary>One fish in daylight: in the angler's hands, or on a card.</summary>
public sealed class FishInHand : Swarm
{
    /// <param name="species">the model's name: "06-YellowPerch"</param>
    public FishInHand(string species) : base($"fish/models/{species}", most: 1, new(GameLoop.Current.Art.Made(() => new AirShader()).Code))
    {
        (Count, Order, Material.TwoSided) = (1, DrawOrder.Clear, true);
        Bend(0);
        Glow(default, 3);
    }

    /// <summary>How far its belly hangs under its middle, where hands would hold it, in its own lengths.</summary>
    public float Belly => -0.62f * Model.Smallest.Y; // the rest are fins

    /// <param name="curl">-1 to 1: the whole body, towards its side</param>
    /// <param name="jaw">0 shut, 1 open</param>
    /// <param name="flap">how hard it struggles, 0 to 1</param>
    public void Bend(float curl, float jaw = 0, float flap = 0) => (Material["curl"], Material["jaw"], Material["flap"]) = (curl, jaw, flap);

    /// <summary>Light along its outline; alpha is the strength.</summary>
    public void Glow(Vector4 colour, float thinness) => (Material["_rimColor"], Material["_Falloff"]) = (colour, thinness);

    protected override void LateUpdate(float seconds)
    {
        const float beatsASecond = 9;
        Material["beat"] = (float)Game.Clock.Seconds * beatsASecond;
        this[0] = World;
    }

    sealed class AirShader
    {
        public ShaderCode Code { get; } = new(Paints.Source("fish_air.vs"), Paints.Source("fish_air.fs"));
    }
}
