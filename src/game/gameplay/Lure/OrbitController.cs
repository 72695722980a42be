using System.Numerics;
using Kestro.Backend.Adapters;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>A ring around the lure on which fish swim.</summary>
/// <param name="CuriousFishRange">degrees on which a curious fish stays; 90 is away from the angler</param>
public readonly record struct OrbitData(float Radius, float Width, float Height, float FishSpeed, Vector2 CuriousFishRange, Vector3 OrbitOffset);

/// <summary>The rings of the configuration, as it is at the moment.</summary>
public sealed class OrbitController(IGameRemoteData gameRemoteData)
{
    OrbitSystemConfigDto System => gameRemoteData.OrbitSystem;

    public int OrbitCount => System.OrbitRadius.Length;

    public bool TryGetOrbitInformation(int index, out OrbitData orbit)
    {
        var config = System;
        orbit = index >= OrbitCount ? default : new(config.OrbitRadius[index], config.OrbitWidth[index], config.OrbitHeight[index], config.FishOrbitSpeed[index],
            GenericUtility.ArrayToVector2(config.OrbitCuriousFishRange[index].Value), GenericUtility.ArrayToVector3(config.OrbitOffset[index].Value));
        return index < OrbitCount;
    }
}
