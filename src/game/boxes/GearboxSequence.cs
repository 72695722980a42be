using Kestro.Engine;
using Kestro.Runtime.Ui;

namespace Kestro.Runtime.Boxes;

/// <summary>A gear box as a live picture for the interface: it shakes, springs open, and opens a little again for everything that follows.</summary>
public sealed class GearboxSequence : Showpiece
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
        box = Add(new Figure(states, "Idle") { Materials = [OwnLight()] });
        box.Wear("box", Game.Art.Model(Box + artId));
        FieldOfView = 22;
        Frame(new(0, 0.36f, 0), 0.62f, new(0.28f, 0.34f, 1));
    }

    public void Shake() => box.Animator.Play("Shake");
    public void Open() => box.Animator.Play("Open");
    public void OpenAgain() => box.Animator.Play("Open", from: box.Animator.State == "Open" ? 0 : 0.55f);
}
