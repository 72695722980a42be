using Kestro.Core;
using Kestro.Runtime.Gameplay.Outings;
using Xunit;

namespace Kestro.Tests.Gameplay;

public class HookTests
{
    [Theory]
    [InlineData(0, HookPrecision.Great)]       // 0.25 is the great zone's lower end, which belongs to it
    [InlineData(0.1f, HookPrecision.Great)]
    [InlineData(0.125f, HookPrecision.Perfect)]
    [InlineData(0.374f, HookPrecision.Perfect)]
    [InlineData(0.375f, HookPrecision.Great)]  // an upper end doesn't
    [InlineData(0.5f, HookPrecision.Normal)]
    public void The_nearer_to_the_middle_the_better(float seconds, HookPrecision grade)
    {
        var bar = new TimingBar(TestWater.Rules().HookPhase);
        bar.Update(seconds);
        Assert.Equal(grade, bar.GetGrade());
    }

    [Fact]
    public void A_long_frame_hits_an_end_once_and_the_cursor_turns()
    {
        var bar = new TimingBar(TestWater.Rules().HookPhase);
        Assert.True(bar.Update(5));
        Assert.Equal(1, bar.IndicatorPosition);
        Assert.False(bar.Update(0.25f));
        Assert.Equal(0.75f, bar.IndicatorPosition);
    }

    [Fact]
    public void Shields_take_the_blows_before_the_lure_does()
    {
        var lure = new LureEndurance(2, shields: 1);
        Assert.True(lure.Hit());
        Assert.False(lure.Hit());
        Assert.Equal((1, 0), (lure.Current, lure.Shields));
        lure.Hit();
        Assert.True(lure.IsLost);
    }
}
