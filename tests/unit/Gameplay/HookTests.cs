using Kestro.Core;
using Kestro.Runtime.Gameplay;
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
        var bar = new TimingBar(TestWater.Hook);
        bar.Update(seconds);
        Assert.Equal(grade, bar.GetGrade());
    }

    [Fact]
    public void A_long_frame_hits_an_end_once_and_the_cursor_turns()
    {
        var bar = new TimingBar(TestWater.Hook);
        Assert.True(bar.Update(5));
        Assert.Equal(1, bar.IndicatorPosition);
        Assert.False(bar.Update(0.25f));
        Assert.Equal(0.75f, bar.IndicatorPosition);
    }

    [Fact]
    public void Nobody_uses_a_boost_that_he_hasn_t_got()
    {
        var boosts = new BoostController();
        boosts.AddBoost(BoostType.Shield, 1);
        boosts.ConsumeBoost(BoostType.Shield);
        Assert.Equal("Shield", Assert.Throws<ConsumeEmptyBoostException>(() => boosts.ConsumeBoost(BoostType.Shield)).BoostType);
    }
}
