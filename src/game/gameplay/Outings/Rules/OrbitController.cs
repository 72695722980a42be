using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>A ring around the lure on which fish swim.</summary>
/// <param name="CuriousFishRange">degrees on which a curious fish stays; 90 is away from the angler</param>
public readonly record struct OrbitData(float Radius, float Width, float Height, float FishSpeed, Vector2 CuriousFishRange, Vector3 OrbitOffset);

/// <summary>The rings of the configuration.</summary>
public sealed class OrbitController(OrbitSystemConfigDto config)
{
    readonly OrbitData[] orbits = [.. config.OrbitRadius.Select((radius, i) => new OrbitData(
        radius, config.OrbitWidth[i], config.OrbitHeight[i], config.FishOrbitSpeed[i],
        GenericUtility.ArrayToVector2(config.OrbitCuriousFishRange[i].Value), GenericUtility.ArrayToVector3(config.OrbitOffset[i].Value)))];

    public OrbitData this[int index] => index >= 0 && index < orbits.Length ? orbits[index]
        : throw new ArgumentOutOfRangeException(nameof(index), $"No Orbit found for index {index}");
}
