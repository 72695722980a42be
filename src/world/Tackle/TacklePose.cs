using System.Numerics;
using Kestro.Engine;

namespace Kestro.World;

/// <summary>How a thing is held up to a camera, so that it looks its best.</summary>
/// <param name="From">the direction of the camera, as seen from the thing</param>
/// <param name="Turn">of the thing, in degrees around X, Y and Z</param>
public sealed record TacklePose(Vector3 From, Vector3 Turn)
{
    public static readonly TacklePose
        Reel = new(new(0.8f, 0.35f, 0.8f), default), Line = new(new(0.5f, 0.45f, 1), default), Lure = new(new(1, 0.25f, 0.35f), new(0, 0, 12)),
        Helper = new(new(0.42f, 0.3f, 1), default);

    public Quaternion Rotation => Quaternion.CreateFromYawPitchRoll(Turn.Y * MathF.PI / 180, Turn.X * MathF.PI / 180, Turn.Z * MathF.PI / 180);

    /// <summary>The model with its middle where its parent is.</summary>
    public Prop Hold(Model model, params Material[] materials) =>
        new(model, materials) { Rotation = Rotation, Position = -Vector3.Transform(model.Center, Rotation) };
}
