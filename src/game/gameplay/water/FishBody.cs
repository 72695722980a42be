using System.Numerics;
using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.World;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>One fish as it is seen: how it swims, and the light along its outline that tells what it wants.</summary>
sealed class FishBody : FishSwarm
{
    const float StartledSeconds = 0.7f;
    static readonly SKColor Curious = new(255, 216, 120), Greedy = new(255, 96, 64);

    float startledIn = float.PositiveInfinity, excitement;

    public FishBody(FishFamilyType family) : base(FishLooks.ModelOf(family), 1) => Glow(SKColors.White, 0);

    ref Swimmer Body => ref Fish[0];
    public float Length { get => Body.Length; set => (Body.Length, FarAway) = (value, LengthsUntilSimple * value); }

    /// <summary>The light of its rarity, if it has one.</summary>
    public FishRarityEffect? Rarity { get; set; }
    /// <summary>0 to 1: how much it cares for the lure.</summary>
    public float Interest { get; set; }

    /// <summary>Light along its outline.</summary>
    public void Glow(SKColor color, float strength, float thinness = 1.6f) =>
        (Body.Glow, Material["_rimColor"], Material["_Falloff"]) = (strength, color, thinness);

    /// <summary>A wave gets to it after some seconds, and it starts.</summary>
    public void Startle(float seconds) => startledIn = seconds;

    /// <summary>Nothing is left of the last match.</summary>
    public void Reset()
    {
        Rarity = null;
        Interest = 0;
        excitement = 0;
        startledIn = float.PositiveInfinity;
        Haze = 1;
        (Body.Mood, Body.Turn) = (SwimMood.Patrol, 0);
        Glow(SKColors.White, 0);
    }

    /// <summary>It bends into each turn.</summary>
    public void Swim(float seconds, Vector3 to, Vector3 direction, SwimMood mood)
    {
        direction = Vector3.Normalize(direction);
        float turns = seconds > 0 ? Vector3.Cross(direction, Body.Direction).Y / seconds : 0; // radians a second, to its right
        Body.Turn += (Math.Clamp(turns * 0.45f, -1, 1) - Body.Turn) * Math.Clamp(seconds * 6, 0, 1);
        (Body.Position, Body.Direction) = (to, direction);
        Body.Advance(seconds, mood);
    }

    /// <summary>Moves as its phase wants it.</summary>
    public void Follow(FishBehaviour fish, float seconds)
    {
        var mood = MoodOf(fish.FishAnimatorController);
        if (Feel(seconds)) mood = mood with { Beats = MathF.Max(mood.Beats, 3.2f), Bend = MathF.Max(mood.Bend, 0.8f) };
        Swim(seconds, fish.WorldPosition, fish.FishModel.Forward, mood);
    }

    /// <summary>It shines the more it cares, and starts when a wave gets to it.</summary>
    /// <returns>whether it is startled</returns>
    public bool Feel(float seconds)
    {
        startledIn -= seconds;
        bool isStartled = startledIn is <= 0 and > -StartledSeconds;
        ShowInterest(seconds, isStartled);
        return isStartled;
    }

    SwimMood MoodOf(FishAnimatorController animator)
    {
        float haste = animator.FishSpeed / MathF.Max(Length, 0.3f); // body lengths a second
        return animator.LastTrigger switch
        {
            FishAnimationHashes.Lured => SwimMood.Excited with { Beats = 4, Jaw = 0.3f },
            FishAnimationHashes.Catch => SwimMood.Excited with { Beats = 4, Jaw = 1 },
            _ => new(Bend: 0.32f + 0.16f * MathF.Min(haste, 3), Beats: 0.4f + 0.55f * MathF.Min(haste, 4), Jaw: 0.1f * Interest, Roll: 0),
        };
    }

    void ShowInterest(float seconds, bool isStartled)
    {
        float goal = isStartled ? 0.9f : Interest * 0.8f;
        excitement += (goal - excitement) * Math.Clamp(seconds * (goal > excitement ? 12 : 3), 0, 1);
        if (Interest >= 1) Glow(Greedy, 1, 2.2f);
        else if (Rarity != null && excitement < Rarity.Strength) Glow(Rarity.Color, Rarity.Strength, 2.6f);
        else Glow(Curious, excitement, 2.2f);
    }
}
