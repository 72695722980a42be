using System.Numerics;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>All fish of a match, and what they go by while they circle the lure.</summary>
public sealed class Shoal(GameSetupData setup, OrbitController orbits, Random random)
{
    public GameSetupData Setup => setup;
    public OrbitController Orbits => orbits;
    public Random Random => random;
    public FishBehaviour[] Fish { get; set; } = [];
    public Vector3 LurePosition { get; set; }

    /// <summary>Puts a fish somewhere in its zone.</summary>
    public void Place(FishBehaviour fish, ZoneInfoDto zone)
    {
        if (!orbits.TryGetOrbitInformation(zone.OrbitIndex, out var orbit)) throw new KeyNotFoundException($"No Orbit found for index {zone.OrbitIndex}");
        var centre = LurePosition + orbit.OrbitOffset;
        fish.WorldPosition = random.GetPositionInsideRing(centre, default, new(zone.MinRangeAngle, zone.MaxRangeAngle), centre, orbit.Radius, orbit.Width, orbit.Height);
        (fish.OrbitIndex, fish.OrbitDirection) = (zone.OrbitIndex, IsOfTutorial(zone.Id) || random.Next(2) == 1 ? 1 : -1);
    }

    /// <summary>A zone of the catalogue, or one of the two in which the tutorial's fish wait.</summary>
    public static ZoneInfoDto GetZoneInfo(ZoneInfoDto[] zones, string id) => Array.Find(zones, zone => zone.Id == id) ?? id switch
    {
        "ZoneTutorial1" => new() { Id = id, MinRangeAngle = 5, MaxRangeAngle = 10, OrbitIndex = 2 },
        "ZoneTutorial2" => new() { Id = id, MinRangeAngle = 80, MaxRangeAngle = 90, OrbitIndex = 1 },
        _ => throw new KeyNotFoundException("Not found a Zone for zoneID: " + id),
    };

    static bool IsOfTutorial(string zone) => zone is "ZoneTutorial1" or "ZoneTutorial2";
}
