/*
 * Checks what surrounds the hooking of a fish: the timing bar and its grades, the stock of boosts
 * and the slow motion. The bar and the boosts are driven directly, while the slow motion works on
 * Game.Clock and needs steps.
 */
using Kestro.Core;
using Kestro.Runtime.Gameplay;
using Kestro.Tests.Engine;
using Xunit;

namespace Kestro.Tests.Gameplay;

public class HookTests : GameTest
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
        // The cursor starts at 0.25 and moves by 1 a second, so 0.125 seconds lead to 0.375, where
        // the perfect zone begins; it ends at 0.625 and the great zone at 0.75.
        var bar = new TimingBar(TestWater.Hook);
        bar.Update(seconds);
        Assert.Equal(grade, bar.GetGrade());
    }

    [Fact]
    public void A_long_frame_hits_an_end_once_and_the_cursor_turns()
    {
        var bar = new TimingBar(TestWater.Hook);
        // The way beyond the end is dropped and not reflected: five seconds stop at 1, which
        // returns true.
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

    [Fact]
    public void Slow_motion_comes_and_goes_without_a_jump_and_never_outlives_its_match()
    {
        var time = new LerpBulletTime(Game);
        time.SetTimeScale(0.1f, seconds: 0.2f);
        Step(3);
        Assert.Equal(0.1f, Game.Clock.Scale, 0.001f);
        time.ResetTimeScale(seconds: 1);
        Step(5);
        Assert.InRange(Game.Clock.Scale, 0.11f, 0.9f);
        time.SetTimeScale(0.1f, seconds: 0); // on the way back it can't be slowed: it would stay slow for ever
        // With the five before, eleven frames make 1.1 real seconds. In game time, slowed as it
        // is, they would be too short for the way back.
        Step(6);
        Assert.Equal(1, Game.Clock.Scale);

        time.SetTimeScale(0.1f, seconds: 0);
        time.Dispose();
        Assert.Equal(1, Game.Clock.Scale);
    }
}
