using System.Numerics;

namespace Kestro.Core;

/// <summary>Distances and directions as seen from above. Angles are in degrees; things in the same place have an angle of 0 to everything.</summary>
public static class VectorMathUtility
{
    const float Degrees = 180 / MathF.PI;

    /// <summary>From -180 to 180: 90 is along Z.</summary>
    public static float GetAngleBetweenPoints(Vector3 center, Vector3 referencePoint) =>
        MathF.Atan2(referencePoint.Z - center.Z, referencePoint.X - center.X) * Degrees;

    /// <summary>Both ends belong to the range.</summary>
    public static bool IsInRange(Vector3 position, Vector3 reference, float minRange, float maxRange) =>
        MathUtility.IsBInsideRange(Vector3.Distance(position, reference), minRange, maxRange);

    /// <summary>How far the way from the reference to the position turns away from a direction, to either side.</summary>
    public static float GetItemAngleFromTopView(Vector3 position, Vector3 reference, Vector2 directionVector) =>
        Angle(new(position.X - reference.X, position.Z - reference.Z), directionVector);

    /// <param name="angle">of the whole sector</param>
    public static bool IsInAngleRangeFromTopView(Vector3 position, Vector3 reference, float minRange, float maxRange, Vector2 direction, float angle) =>
        IsInRange(position, reference, minRange, maxRange) && GetItemAngleFromTopView(position, reference, direction) <= angle / 2;

    /// <summary>The same on the screen.</summary>
    /// <param name="toScreen">where the camera sees a place</param>
    public static float GetItemAngleFromCameraView(Vector3 position, Vector3 reference, Vector2 directionVector, Func<Vector3, Vector2> toScreen) =>
        Angle(toScreen(position) - toScreen(reference), directionVector);

    public static bool IsInAngleRangeFromCameraView(
        Vector3 position, Vector3 reference, float minRange, float maxRange, Vector2 direction, float angle, Func<Vector3, Vector2> toScreen) =>
        IsInRange(position, reference, minRange, maxRange) && GetItemAngleFromCameraView(position, reference, direction, toScreen) <= angle / 2;

    public static float Angle(Vector2 a, Vector2 b)
    {
        float lengths = a.Length() * b.Length();
        return lengths < 1e-10f ? 0 : MathF.Acos(Math.Clamp(Vector2.Dot(a, b) / lengths, -1, 1)) * Degrees;
    }
}
