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
    /// <summary>False, and a ring of nothing, if there is no such orbit.</summary>
    public bool TryGetOrbitInformation(int index, out OrbitData orbit)
    {
        var system = gameRemoteData.OrbitSystem;
        orbit = default;
        if (index >= system.OrbitRadius.Length) return false;
        orbit = new(system.OrbitRadius[index], system.OrbitWidth[index], system.OrbitHeight[index], system.FishOrbitSpeed[index],
            GenericUtility.ArrayToVector2(system.OrbitCuriousFishRange[index].Value), GenericUtility.ArrayToVector3(system.OrbitOffset[index].Value));
        return true;
    }

    /// <summary>Which way a fish has to go that has left its stretch of the ring: -1 or 1. 0 if it hasn't.</summary>
    public static int GetNextDirectionMod(Vector2 angleRange, Vector3 currentPosition, Vector3 center)
    {
        float angle = Swimming.AngleAround(center, currentPosition);
        if (MathUtility.IsBInsideRange(angle, angleRange.X, angleRange.Y)) return 0;
        return angle > ((angleRange.X + angleRange.Y) / 2 + 180) % 360 ? 1 : -1;
    }
}
