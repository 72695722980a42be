using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Economy;

/// <summary>A gear box as a live picture for the interface: it shakes, springs open, and opens a little again for everything that follows.</summary>
public sealed class GearboxSequence : CameraPicture
{
    const string Box = "angler/models/chests/";

    readonly Figure box;

    /// <param name="artId">which of the boxes</param>
    public GearboxSequence(int artId) : base(480, 480)
    {
        var states = new AnimationStates(Box + artId)
        {
            ["Idle"] = new() { Loops = true },
            ["Shake"] = new() { Blend = 0.05f, Speed = 1.6f, Loops = true },
            ["Open"] = new() { Blend = 0.04f, Speed = 1.3f, Then = "Opened" },
            ["Opened"] = new() { Loops = true },
        };
        // Its own light, whatever the hour and the weather outside.
        var paint = new Material
        {
            ["faceLightWay"] = Vector3.Normalize(new(0.35f, 0.8f, 0.75f)), ["sunColour"] = new Vector3(0.95f, 0.85f, 0.7f),
            ["skyLight"] = new Vector3(0.66f, 0.74f, 0.88f), ["groundLight"] = new Vector3(0.5f, 0.5f, 0.55f), ["hazeDensity"] = 0f, ["lamp"] = Vector4.Zero,
        };
        box = Add(new Figure(states, "Idle") { Materials = [paint] });
        box.Wear("box", Game.Art.Model(Box + artId));
        FieldOfView = 22;
        Frame(new(0, 0.36f, 0), 0.62f, new(0.28f, 0.34f, 1));
    }

    public void Shake() => box.Animator.Play("Shake");
    public void Open() => box.Animator.Play("Open");
    public void OpenAgain() => box.Animator.Play("Open", from: box.Animator.State == "Open" ? 0 : 0.55f);
}
