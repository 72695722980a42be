using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Ui;

/// <summary>A thing alone in the light, as a live picture for the interface.</summary>
public abstract class Showpiece(int width, int height) : CameraPicture(width, height)
{
    /// <summary>The same, whatever the hour and the weather outside.</summary>
    protected static Material OwnLight() => new()
    {
        ["faceLightWay"] = Vector3.Normalize(new(0.35f, 0.8f, 0.75f)), ["sunColour"] = new Vector3(0.95f, 0.85f, 0.7f),
        ["skyLight"] = new Vector3(0.66f, 0.74f, 0.88f), ["groundLight"] = new Vector3(0.5f, 0.5f, 0.55f), ["hazeDensity"] = 0f, ["lamp"] = Vector4.Zero,
    };
}
