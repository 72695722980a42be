using System.Numerics;
using Kestro.Backend.Adapters;
using Kestro.Core;

namespace Kestro.Runtime.Gameplay;

/// <summary>The rules of steering the lure among the fish of a shoal, until one of them bites. The angler stands where Z is smaller.</summary>
public sealed class LurePhase
{
    readonly IGameRemoteData gameRemoteData;
    readonly float depth;

    public LurePhase(Shoal shoal, LureStats lure, IGameRemoteData gameRemoteData)
    {
        Shoal = shoal;
        Lure = lure;
        this.gameRemoteData = gameRemoteData;
        depth = shoal.LurePosition.Y;
        Fish = [.. shoal.Fish.Select(fish => new LurePhaseFish(
            fish, shoal, lure.GetPowerByFishFamily(fish.FishData.DisplayName), gameRemoteData) { OnReachLure = OnFishReachLure })];
        Attention = new(this);
    }

    public Shoal Shoal { get; }
    public LureStats Lure { get; }
    /// <summary>As it is at the moment: designers change it while the game runs.</summary>
    public LurePhaseConfigsDto Config => gameRemoteData.LurePhaseConfigsDto;
    public LurePhaseFish[] Fish { get; }
    public AttentionController Attention { get; }
    public Vector3 LurePosition => Shoal.LurePosition;
    public float LureSpeed { get; private set; }
    /// <summary>The fish that has taken the lure.</summary>
    public LurePhaseFish? Hooked { get; private set; }
    public Action<LurePhaseFish>? OnBite { get; set; }

    /// <summary>One step. When a fish has bitten nothing moves any more until the lure is free again.</summary>
    /// <param name="rodAxis">right and away from the angler, as seen from above; or nothing</param>
    /// <param name="stopsAttention">waves neither go out nor wear off</param>
    public void Update(float seconds, bool isReeling, Vector2 rodAxis, bool stopsAttention = false)
    {
        if (Hooked != null) return;
        foreach (var fish in Fish) fish.UpdateDirection(seconds);
        foreach (var fish in Fish) fish.UpdateMovement(seconds);
        if (Hooked != null)
        {
            OnBite?.Invoke(Hooked);
            return;
        }
        if (!stopsAttention) Attention.PerformUpdate(seconds, isReeling, rodAxis);
        if (!Attention.HasFishLured) MoveLure(seconds, isReeling);
    }

    /// <summary>Reeled in it hurries home and rises; left alone it glides on a little and sinks: the picture is never still.</summary>
    public void MoveLure(float seconds, bool isReeling)
    {
        const float rises = 0.25f, sinks = 0.4f;
        var setup = Shoal.Setup.LurePhaseConfig;
        LureSpeed = isReeling ? MathF.Min(LureSpeed + setup.LureAcceleration * seconds, setup.LureMaxSpeed)
            : MathF.Max(LureSpeed - setup.LureDeceleration * seconds, 0);
        float height = float.Lerp(LurePosition.Y, depth + (isReeling ? rises : -sinks), 1 - MathF.Exp(-1.1f * seconds));
        Shoal.LurePosition = new(LurePosition.X, height, LurePosition.Z - LureSpeed * seconds);
    }

    void OnFishReachLure(LurePhaseFish fish)
    {
        if (Hooked != null) return;
        Hooked = fish;
        fish.FishData.IsHooked = true;
    }

    /// <summary>The lure swims free, for the first time or again.</summary>
    public void Enable()
    {
        Hooked = null;
        Attention.Reset();
    }

    /// <summary>It is over for now. Each fish keeps some of its curiosity.</summary>
    public void Dispatch()
    {
        foreach (var fish in Fish) fish.Dispatch();
    }
}
