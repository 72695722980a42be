/*
 * Tests the phase in which the lure draws fish, from the first wave to the bite, and the hanging
 * line. Phase builds a small shoal with a fixed seed and settings, and Reel or direct calls of
 * Update move it on in frames of a sixtieth. A second of steady reeling sends a wave, radial
 * without an aim and directed with one; waves raise the attention of the fish they reach, and a
 * fish with enough of it goes for the lure and ends up in Hooked. Most tests need no Game, only
 * the line's does.
 */
using System.Numerics;
using Kestro.Backend.Adapters;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.Gameplay;

public class LureTests : GameTest
{
    /// <summary>
    /// The aims are X and Z of the world, so this points to where the fish begin.
    /// </summary>
    static readonly Vector2 Away = new(0, 1);

    static FloatData Values(params float[] values) => new() { Value = values };

    /// <summary>Every fish begins straight away from the angler, on the ring of its number.</summary>
    LurePhase Phase(float power = 60, float range = 3, int weight = 1000, int seed = 1, params int[] orbits)
    {
        var remote = new GameRemoteData(null!, null!)
        {
            LurePhaseConfigsDto = new()
            {
                OrbitSystem = new()
                {
                    OrbitRadius = [0.5f, 1, 2], OrbitWidth = [0.2f, 0.2f, 0.2f], OrbitHeight = [0, 0, 0], FishOrbitSpeed = [1, 1, 1],
                    OrbitCuriousFishRange = [Values(50, 130), Values(50, 130), Values(50, 130)], OrbitOffset = [Values(0, 0, 0), Values(0, 0, 0), Values(0, 0, 0)],
                },
                WaveSystem = new() { DirectedWaveAngle = 60, DirectedRangeWavePercentage = 0.5f },
                AttentionSystem = new() { TimerStartDecreasing = 2, AttentionDecreaseRate = 1, AttentionDecreaseAmount = 10 },
            },
        };
        var family = new FishFamily(new() { FishFamilyType = FishFamilyType.YellowPerch, Name = "Yellow Perch" });
        // With no random spread a wave adds exactly the power, which lets tests compare attention
        // with 60.
        var setup = new GameSetupData { LurePhaseConfig = new() { AttentionRandomRange = 0, LureMaxSpeed = 0 } };
        var shoal = new Shoal(setup, new(remote), new Random(seed));
        shoal.Fish = [.. orbits.Select(orbit => new FishBehaviour(FishFamilyType.YellowPerch)
        {
            FishData = new(family, FishRarityType.Common, weight), OrbitIndex = orbit, Position = new(0, 0, remote.LurePhaseConfigsDto.OrbitSystem.OrbitRadius[orbit]),
        })];
        // The key is the family in lower case without a space, and a dictionary of strings tells
        // upper case from lower.
        var powers = new Dictionary<string, LurePower> { ["yellowperch"] = new() { Radial = power, Directed = power } };
        return new(shoal, new() { WaveFrequency = 1, Range = new() { Radial = range }, PowerByFishFamily = powers }, remote);
    }

    static void Reel(LurePhase phase, float seconds, Vector2 aim = default)
    {
        for (int frame = 0; frame < seconds * 60; frame++) phase.Update(1 / 60f, isReeling: true, aim);
    }

    [Fact]
    public void A_wave_needs_a_second_of_reeling_without_a_pause()
    {
        var phase = Phase(orbits: 1);
        Reel(phase, 0.9f);
        phase.Update(1 / 60f, isReeling: false, default);
        // Together these are 1.8 seconds, but the single frame of rest between them starts the
        // second anew. The 0.2 that follow make it 1.1 without a pause, enough for one wave.
        Reel(phase, 0.9f);
        Assert.Equal(0, phase.Attention.RadialWaveCount);
        Reel(phase, 0.2f);
        Assert.Equal((1, 60f), (phase.Attention.RadialWaveCount, phase.Fish[0].Attention));
    }

    [Theory]
    [InlineData("it doesn't like the lure")]
    [InlineData("it is too far off")]
    [InlineData("nobody sees it")]
    [InlineData("the wave goes the other way")]
    public void A_wave_leaves_a_fish_cold_when(string reason)
    {
        var phase = reason switch
        {
            "it doesn't like the lure" => Phase(power: 0, orbits: 1),
            "it is too far off" => Phase(range: 0.5f, orbits: 1),
            _ => Phase(orbits: 1),
        };
        // This reason and the next use an ordinary phase, so what keeps the fish cold is set here
        // or in the aim below.
        if (reason == "nobody sees it") phase.Attention.IsInsideScreen = _ => false;
        Reel(phase, 1.1f, reason == "the wave goes the other way" ? -Away : Away);
        // The wave was sent and counted, so the 0 comes from the fish being left out and not from
        // a missing wave.
        Assert.Equal((1, 0f), (phase.Attention.DirectionalWaveCount, phase.Fish[0].Attention));
    }

    [Fact]
    public void An_aimed_wave_reaches_further()
    {
        var phase = Phase(range: 1.7f, orbits: 2);
        // A radial wave stops at 1.7, short of the ring at 2, while an aimed one gets to 1.7 * 1.5
        // = 2.55. The loop after it aims anew in each frame because the fish swims on.
        Reel(phase, 1.1f);
        Assert.Equal(0, phase.Fish[0].Attention);
        while (phase.Attention.DirectionalWaveCount == 0) phase.Update(1 / 60f, isReeling: true, Towards(phase.Fish[0]));
        Assert.True(phase.Fish[0].Attention > 0);

        Vector2 Towards(LurePhaseFish fish) => new(fish.Position.X - phase.LurePosition.X, fish.Position.Z - phase.LurePosition.Z);
    }

    [Fact]
    public void One_fish_bites_and_when_it_is_let_go_another_one_can()
    {
        var phase = Phase(orbits: [1, 1]);
        Reel(phase, 4);
        var first = phase.Hooked;
        Assert.NotNull(first);
        Assert.Single(phase.Fish, fish => fish.FishData.IsHooked);

        // The phase is put away, the fish is set free and the phase starts again, in this order,
        // as it would be after a fight with the first fish.
        phase.Dispatch();
        first.FishData.IsHooked = false;
        phase.Enable();
        // Below zero it has to be won back first, which lets the other fish get ahead of it.
        Assert.True(first.Attention < 0, "it has had enough for a while");
        Reel(phase, 4);
        Assert.NotNull(phase.Hooked);
        Assert.NotSame(first, phase.Hooked);
    }

    /// <summary>From the moment when it opens its mouth time is slow: a fish that missed the lure then would keep the player waiting for ever.</summary>
    [Fact]
    public void Whoever_goes_for_the_lure_bites_at_once_however_long_it_is_and_whoever_swims_between()
    {
        const float frame = 1 / 60f;
        for (int seed = 0; seed < 300; seed++)
        {
            // The weight, and with it the length, grows with the seed from 300 to 30200, and fish
            // on two rings get in each other's way.
            var phase = Phase(power: 100, weight: 300 + 100 * seed, seed: seed, orbits: [1, 2, 1, 2, 1, 2]);
            while (!phase.Attention.HasFishLured) phase.Update(frame, isReeling: true, default);
            float seconds = 0, speed = 1;
            // Seconds are counted as the player feels them, with full frames, while the phase gets
            // slowed ones once a mouth is open. The limit of 10 turns a fish that misses into a
            // failed test instead of an endless loop.
            for (; phase.Hooked == null && seconds < 10; seconds += frame)
            {
                phase.Update(frame * speed, isReeling: true, default);
                if (Array.Exists(phase.Fish, fish => fish.ShouldOpenMouth)) speed = phase.Shoal.Setup.LurePhaseConfig.LurePhaseBulletTimeCfg.TimeScale;
            }
            Assert.True(seconds <= 2, $"fish {seed} took {seconds} s");
        }
    }

    [Fact]
    public void A_fish_forgets_a_lure_that_is_silent()
    {
        var phase = Phase(orbits: 1);
        Reel(phase, 1.1f);
        // Four seconds of silence cost 2 * 10 of the 60, as the first two are free, which leaves
        // about 40.
        for (int frame = 0; frame < 60 * 4; frame++) phase.Update(1 / 60f, isReeling: false, default);
        Assert.InRange(phase.Fish[0].Attention, 30, 50); // after two seconds it loses 10 in each
        // Twenty more seconds would lead far below zero if attention didn't stop there, and the
        // next wave would then end below 60.
        for (int frame = 0; frame < 60 * 20; frame++) phase.Update(1 / 60f, isReeling: false, default);
        Reel(phase, 1.1f);
        Assert.Equal(60, phase.Fish[0].Attention); // it bears no grudge
    }

    [Fact]
    public void A_fish_swims_along_with_those_that_it_sees()
    {
        // Both calls build the same phase from the same seed, so the difference in the turn comes
        // only from where the companion is heading.
        Assert.True(Turned(Vector3.UnitX) > Turned(-Vector3.UnitX) + 0.02f);

        float Turned(Vector3 company)
        {
            // The other fish is put 1.5 ahead, where this one sees it. The direction is chosen
            // first, and then the movement turns the fish towards it.
            var phase = Phase(orbits: [1, 1]);
            var (fish, other) = (phase.Fish[0], phase.Fish[1].Fish);
            (other.WorldPosition, other.FishModel.WorldRotation) = (fish.Position + fish.Forward * 1.5f, Facing.Towards(company));
            fish.UpdateDirection(0.1f);
            fish.UpdateMovement(0.1f);
            return fish.Forward.X;
        }
    }

    [Fact]
    public void A_loose_line_hangs_like_a_chain_and_one_that_is_too_long_still_reaches_its_end()
    {
        Vector3 rod = new(0, 1, 0), lure = new(1, 1, 0);
        Assert.Equal(11, CatenaryLine.PointsFor(1));
        Assert.Equal(rod, CatenaryLine.PointOf(rod, lure, 0, catenary: 10));
        // In the middle the line sags by nearly span² / (8 * catenary) = 1 / 80 = 0.0125. Without
        // slack, in the next check, it is straight.
        Assert.Equal(1 - 0.0125f, CatenaryLine.PointOf(rod, lure, 0.5f, catenary: 10).Y, 0.0001f);
        Assert.Equal(1, CatenaryLine.PointOf(rod, lure, 0.5f, catenary: 10, slack: 0).Y);

        var line = Game.Scenes.Lasting.Add(new CatenaryLine());
        var (near, far) = (Game.Scenes.Lasting.Add(new SceneObject()), Game.Scenes.Lasting.Add(new SceneObject { Position = new(500, 0, 0) }));
        line.ConnectToPointA(near);
        line.ConnectToPointB(far);
        Step();
        // However many points a span of 500 gets, the last one has to lie on the far end.
        Assert.Equal(500, line[line.Count - 1].X, 0.01f);
    }

    /// <summary>
    /// Wherever it was and wherever it looked, also straight down: the player sees it come and doesn't wait. Time slows down when it opens its mouth, so then
    /// it must not miss.
    /// </summary>
    [Fact]
    public void Who_cannot_resist_comes_at_once_stays_in_the_picture_and_bites()
    {
        const float picture = 0.6f; // above and below the lure
        // The fixed seed makes the 200 starts the same in each run, so a failure can be repeated.
        var random = new Random(5);
        for (int turn = 0; turn < 200; turn++)
        {
            var phase = Phase(orbits: 1);
            var fish = phase.Fish[0];
            Vector3 Any() => Vector3.Normalize(new(random.Between(-1, 1), random.Between(-1, 1), random.Between(-1, 1)));
            fish.Fish.WorldPosition = phase.LurePosition + Any() * random.Between(0.1f, 2.5f);
            fish.FishModel.WorldRotation = Facing.Towards(Any());
            float Away() => MathF.Abs(fish.Position.Y - phase.LurePosition.Y);
            // The fish may start above or below the picture, so the limit is its own first height
            // over or under the lure plus 0.6.
            float farthest = Away() + picture;
            // Full attention at once lures the fish without any wave, which is why the reel can
            // rest below.
            fish.IncreaseAttention(fish.MaxAttention);
            int frames = 0, opened = 0;
            for (; phase.Hooked == null && frames < 600; frames++)
            {
                phase.Update(1 / 60f, isReeling: false, default);
                Assert.InRange(Away(), 0, farthest);
                // Once the mouth has opened each frame counts, even if the fish should shut it
                // again. Bites must come within 10 of them, and within 75 frames, 1.25 seconds,
                // from the start.
                if (opened > 0 || fish.ShouldOpenMouth) opened++;
            }
            Assert.InRange(frames, 0, 75);
            Assert.InRange(opened, 0, 10);
        }
    }
}
