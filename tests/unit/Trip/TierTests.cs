/*
 * Checks how a score maps to reward tiers, first in FishingSlotsUtility and then in
 * TierProgressionBar, which moves towards a new score and calls OnTierChange on arrival. The bar
 * is shown on a bare Stage inside Holder, and Pass moves its time on in small steps.
 */
using Kestro.Runtime.Trip;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Trip;

public sealed class TierTests
{
    /// <summary>
    /// Tiers count from 1 and a limit belongs to its tier: 249 gives 1, 250 gives 2. Below the
    /// first limit the answer is still tier 1, but not reached.
    /// </summary>
    [Theory]
    [InlineData(0, 1, false)]
    [InlineData(100, 1, true)]
    [InlineData(249, 1, true)]
    [InlineData(250, 2, true)]
    [InlineData(10_000, 3, true)]
    public void A_score_belongs_to_the_highest_tier_that_it_reaches(int score, int tier, bool isReached) =>
        Assert.Equal((tier, isReached), FishingSlotsUtility.GetTierIndexAndAvailability(score, [100, 250, 500]));

    [Fact]
    public void A_place_without_tiers_pays_nothing() => Assert.Equal((1, false), FishingSlotsUtility.GetTierIndexAndAvailability(900, []));

    [Fact]
    public void The_bar_tells_the_highest_tier_once_when_it_gets_there_and_none_that_was_reached_before()
    {
        var stage = new Stage();
        stage.Resize(540, 960);
        var told = new List<int>();
        var bar = new TierProgressionBar([100, 250, 500]) { OnTierChange = told.Add };
        stage.Show(new Holder(bar));
        // 120 already lies above the first limit, so that tier must not be told.
        bar.Initialize(120);
        Pass(0.1f);
        bar.SetNewScore(120); // the screen doesn't wait for the first move
        Pass(2);
        Assert.Empty(told);
        bar.SetNewScore(500);
        Pass(0.1f);
        Assert.Empty(told);
        Pass(3.1f);
        // The bar tells an index from 0, so 2 is the third tier. The second one, passed on the way
        // from 120 to 500, is left out.
        Assert.Equal([2], told);
        bar.SetNewScore(500);
        Pass(3.1f);
        bar.SetNewScore(0); // a score that was remembered too long
        Pass(3.1f);
        Assert.Equal([2], told);
        bar.SetNewScore(500);
        bar.OnTierChange = null; // the player was quicker
        Pass(3.1f);
        Assert.Equal([2], told);

        void Pass(float seconds)
        {
            for (float time = 0; time < seconds; time += 0.02f) stage.Step(0.02f);
        }
    }

    sealed class Holder(Element content) : View
    {
        protected override Element Build() => content;
    }
}
