using System.Numerics;
using Kestro.Core;
using Kestro.Runtime.Gameplay.Outings;
using Xunit;

namespace Kestro.Tests.Gameplay;

public class LureTests
{
    static readonly Vector2 Away = new(0, 1);

    static LurePhase Phase(float power = 60, float range = 3, int weight = 1000, int seed = 1, params string[] zones)
    {
        var rules = TestWater.Rules();
        rules = rules with { Setup = rules.Setup with { LurePhaseConfig = new() { AttentionRandomRange = 0, LureMaxSpeed = 0 } } };
        var powers = new Dictionary<string, LurePower> { ["yellowperch"] = new() { Radial = power, Directed = power } };
        var lure = new Lure { Stats = new() { WaveFrequency = 1, Range = new() { Radial = range }, PowerByFishFamily = powers } };
        return new(rules, zones.Select(zone => TestWater.Fish(rules, zone: zone, weight: weight)), lure, new Random(seed), default);
    }

    static void Reel(LurePhase phase, float seconds, Vector2 aim = default)
    {
        for (int frame = 0; frame < seconds * 60; frame++) phase.Update(1 / 60f, isReeling: true, aim);
    }

    [Fact]
    public void A_wave_needs_a_second_of_reeling_without_a_pause()
    {
        var phase = Phase(zones: "Near");
        Reel(phase, 0.9f);
        phase.Update(1 / 60f, isReeling: false, default);
        Reel(phase, 0.9f);
        Assert.Equal(0, phase.Attention.WaveCount);
        Reel(phase, 0.2f);
        Assert.Equal((1, 60f), (phase.Attention.WaveCount, phase.Fish[0].Attention));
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
            "it doesn't like the lure" => Phase(power: 0, zones: "Near"),
            "it is too far off" => Phase(range: 0.5f, zones: "Near"),
            _ => Phase(zones: "Near"),
        };
        if (reason == "nobody sees it") phase.Attention.IsInsideScreen = _ => false;
        Reel(phase, 1.1f, reason == "the wave goes the other way" ? -Away : Away);
        Assert.Equal((1, 0f), (phase.Attention.WaveCount, phase.Fish[0].Attention));
    }

    [Fact]
    public void An_aimed_wave_reaches_further()
    {
        var phase = Phase(range: 1.7f, zones: "Far");
        Reel(phase, 1.1f);
        Assert.Equal(0, phase.Fish[0].Attention);
        while (phase.Attention.WaveCount < 2) phase.Update(1 / 60f, isReeling: true, Towards(phase.Fish[0]));
        Assert.True(phase.Fish[0].Attention > 0);

        Vector2 Towards(LurePhaseFish fish) => new(fish.Position.X - phase.LurePosition.X, fish.Position.Z - phase.LurePosition.Z);
    }

    [Fact]
    public void One_fish_bites_and_when_it_is_let_go_another_one_can()
    {
        var phase = Phase(zones: ["Near", "Near"]);
        Reel(phase, 4);
        var first = phase.Hooked;
        Assert.NotNull(first);
        Assert.Single(phase.Fish, fish => fish.Data.IsHooked);

        phase.Release();
        Assert.True(first.Attention < 0, "it has had enough for a while");
        Reel(phase, 4);
        Assert.NotNull(phase.Hooked);
        Assert.NotSame(first, phase.Hooked);
    }

    [Fact]
    public void Whoever_goes_for_the_lure_bites_however_long_it_is_and_wherever_it_comes_from()
    {
        for (int seed = 0; seed < 100; seed++)
        {
            var phase = Phase(power: 100, weight: 300 + 200 * seed, seed: seed, zones: ["Near", "Far", "Near"]);
            Reel(phase, 1.1f);
            Assert.True(phase.Attention.HasFishLured || phase.Hooked != null);
            Reel(phase, 4);
            Assert.NotNull(phase.Hooked);
        }
    }

    [Fact]
    public void A_fish_forgets_a_lure_that_is_silent()
    {
        var phase = Phase(zones: "Near");
        Reel(phase, 1.1f);
        for (int frame = 0; frame < 60 * 4; frame++) phase.Update(1 / 60f, isReeling: false, default);
        Assert.InRange(phase.Fish[0].Attention, 30, 50); // after two seconds it loses 10 in each
    }
}
