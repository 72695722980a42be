using System.Numerics;
using Kestro.Core;
using Kestro.LiveOpsContents;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>Steering the lure among the fish of a shoal, until one of them bites. The angler stands where Z is smaller.</summary>
public sealed class LurePhase
{
    readonly float depth;

    public LurePhase(FishingRules rules, IEnumerable<FishData> fish, Lure lure, Random random, Vector3 lurePosition)
    {
        Lure = lure.Stats ?? throw new ArgumentException("The lure has no statistics.", nameof(lure));
        (Rules, Random, LurePosition, depth) = (rules, random, lurePosition, lurePosition.Y);
        Orbits = new(rules.LurePhase.OrbitSystem);
        Attention = new(this);
        var zones = rules.Catalogue.Get<ZoneSystemContent>(ContentIdFinder.ZoneSystem()).ZoneInfos;
        foreach (var one in fish) Fish.Add(new(one, GetZoneInfo(zones, one.Spawned.ZoneId), this));
    }

    public FishingRules Rules { get; }
    public LureStats Lure { get; }
    public Random Random { get; }
    public OrbitController Orbits { get; }
    public AttentionController Attention { get; }
    public List<LurePhaseFish> Fish { get; } = [];
    public Vector3 LurePosition { get; private set; }
    public float LureSpeed { get; private set; }
    /// <summary>The fish that has the lure in its mouth.</summary>
    public LurePhaseFish? Hooked { get; private set; }

    /// <summary>A zone of the catalogue, or one of the two in which the tutorial's fish wait.</summary>
    static ZoneInfoDto GetZoneInfo(ZoneInfoDto[] zones, string id) => Array.Find(zones, zone => zone.Id == id) ?? id switch
    {
        "ZoneTutorial1" => new() { Id = id, MinRangeAngle = 5, MaxRangeAngle = 10, OrbitIndex = 2 },
        "ZoneTutorial2" => new() { Id = id, MinRangeAngle = 80, MaxRangeAngle = 90, OrbitIndex = 1 },
        _ => throw new KeyNotFoundException("Not found a Zone for zoneID: " + id),
    };

    /// <param name="rodAxis">right and away from the angler, as seen from above; or nothing</param>
    public void Update(float seconds, bool isReeling, Vector2 rodAxis)
    {
        if (Hooked != null) return;
        foreach (var fish in Fish) fish.UpdateDirection(seconds);
        foreach (var fish in Fish) fish.UpdateMovement(seconds);
        if (!Attention.HasFishLured) MoveLure(seconds, isReeling);
        Attention.Update(seconds, isReeling, rodAxis);
    }

    /// <summary>Reeled in it hurries home and rises; left alone it glides on a little and sinks: the picture is never still.</summary>
    void MoveLure(float seconds, bool isReeling)
    {
        const float rises = 0.25f, sinks = 0.4f;
        var setup = Rules.Setup.LurePhaseConfig;
        LureSpeed = isReeling ? MathF.Min(LureSpeed + setup.LureAcceleration * seconds, setup.LureMaxSpeed)
            : MathF.Max(LureSpeed - setup.LureDeceleration * seconds, 0);
        float height = depth + (isReeling ? rises : -sinks);
        LurePosition = new(LurePosition.X, float.Lerp(LurePosition.Y, height, 1 - MathF.Exp(-1.1f * seconds)), LurePosition.Z - LureSpeed * seconds);
    }

    internal void OnFishReachLure(LurePhaseFish fish)
    {
        if (Hooked != null) return;
        Hooked = fish;
        fish.Data.IsHooked = true;
        Attention.Reset();
    }

    /// <summary>The fish was let go, or has torn itself free: the others are still there, a little less curious.</summary>
    public void Release()
    {
        foreach (var fish in Fish) fish.Dispatch();
        if (Hooked != null) Hooked.Data.IsHooked = false;
        Hooked = null;
        Attention.Reset();
    }
}
