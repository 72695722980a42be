/*
 * Moves a swarm by flocking: a goal wanders behind the lure, and each fish blends its neighbours,
 * the goal and the goal's drift into its own velocity. Frighten only notes where a wave starts;
 * Swim lets the front grow and scares the fish it passes. Settle must come before the first Swim,
 * or the drift would be measured from the origin. Fish, ways and frights share one index.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.World;

namespace Kestro.Runtime.Gameplay;

/// <summary>A cloud of little fish behind the lure that nobody can catch. It moves as one, parts where a wave runs through it, and closes again.</summary>
sealed class SmallFry : FishSwarm
{
    const float Near = 0.9f, Close = 0.28f, Flight = 2.4f, FrightSeconds = 0.4f, Earshot = 5.5f;

    readonly Vector3[] ways;
    readonly float[] frights;
    Vector3 home, waveFrom;
    /// <summary>
    /// At infinity no distance lies within the front, so nobody is frightened before the first
    /// wave.
    /// </summary>
    float waveAge = float.PositiveInfinity;

    public SmallFry(int count = 46) : base("19-WhiteBass", count, 0.24f)
    {
        (ways, frights) = (new Vector3[count], new float[count]);
        Material["_rimColor"] = default(Vector4);
        foreach (ref var fish in Fish) (fish.Length, fish.Mood) = (0.19f + 0.1f * Game.Random.NextSingle(), SwimMood.Patrol);
    }

    /// <summary>Gathers them around a place.</summary>
    public void Settle(Vector3 lure)
    {
        home = Home(lure);
        for (int i = 0; i < ways.Length; i++)
        {
            Fish[i].Position = Game.Random.RandomPositionInsideSphere(home, 1);
            ways[i] = Vector3.UnitX * 0.3f;
        }
    }

    /// <summary>
    /// Only one front is kept: a new wave replaces one that is still spreading.
    /// </summary>
    public void Frighten(Vector3 from) => (waveFrom, waveAge) = (from, 0);

    /// <summary>A slow round behind the lure, never quite the same.</summary>
    Vector3 Home(Vector3 lure)
    {
        float time = (float)Game.Clock.Seconds * 0.23f;
        // Stays within 1.4 to either side, 0 to 1.2 above and 3.2 to 5.2 beyond the lure.
        return lure + new Vector3(MathF.Sin(time) * 1.4f, 0.6f + MathF.Sin(time * 1.7f) * 0.6f, 4.2f + MathF.Cos(time * 1.3f));
    }

    public void Swim(Vector3 lure, float seconds)
    {
        float before = waveAge * WaveShell.Speed;
        waveAge += seconds;
        var goal = Home(lure);
        var drift = (goal - home) / MathF.Max(seconds, 0.001f);
        home = goal;
        for (int i = 0; i < ways.Length; i++)
        {
            ref var fish = ref Fish[i];
            float distance = Vector3.Distance(fish.Position, waveFrom);
            // Catches fish the front passes in this step: if it grows from 2 to 2.3, one at 2.1
            // starts, while one at 2.3 waits for the next step.
            if (distance >= before && distance < waveAge * WaveShell.Speed && distance < Earshot) frights[i] = FrightSeconds;
            frights[i] -= seconds;
            bool flees = frights[i] > 0;
            var wanted = Company(i) + (home - fish.Position) * 0.9f + drift * 0.6f;
            if (flees) wanted = Swimming.Unit(fish.Position - waveFrom) * Flight + wanted * 0.3f;
            wanted.Y *= 0.6f;
            // In 0.02 seconds a fleeing fish takes on 18% of the change, a calm one 3.6%. The
            // clamp prevents overshooting after a long frame.
            ways[i] += (wanted - ways[i]) * Math.Clamp(seconds * (flees ? 9 : 1.8f), 0, 1);
            // The lower bound keeps each fish moving and the division by speed below valid.
            float speed = Math.Clamp(ways[i].Length(), 0.3f, flees ? Flight : 1.6f);
            ways[i] = Swimming.Unit(ways[i]) * speed;
            fish.Position += ways[i] * seconds;
            fish.Direction = ways[i] / speed;
            fish.Advance(seconds, new SwimMood(0.7f, 0.5f + speed * 0.9f, 0, 0));
        }
    }

    /// <summary>With the neighbours, towards their middle, but not into them.</summary>
    Vector3 Company(int self)
    {
        Vector3 along = default, middle = default, away = default;
        int seen = 0;
        var fish = Fish;
        var place = fish[self].Position;
        for (int i = 0; i < ways.Length; i++)
        {
            var gap = fish[i].Position - place;
            float distance = gap.LengthSquared();
            if (i == self || distance > Near * Near) continue;
            (along, middle, seen) = (along + ways[i], middle + gap, seen + 1);
            // Distance is squared here, so the push grows as fish close in: a gap of 0.2 gives 5,
            // one of 0.1 gives 10.
            if (distance < Close * Close) away -= gap / MathF.Max(distance, 0.001f);
        }
        return seen == 0 ? ways[self] * 0.7f : along / seen * 0.7f + middle / seen * 0.5f + away * 0.06f;
    }
}
