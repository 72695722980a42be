/*
 * Checks the reward track of an event: which milestone is the current one, and how far the bar
 * before each is filled.
 */
using Kestro.Runtime.Events;
using Xunit;

namespace Kestro.Tests.Screens;

public class MilestoneTrackTests
{
    /// <summary>
    /// A score of 1500 lies halfway from 1000 to 2000, so the second bar is at 0.5. The current
    /// index stops at the last milestone, 2, however high the score.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0f, 0f, 0f)]
    [InlineData(1000, 1, 1f, 0f, 0f)]
    [InlineData(1500, 1, 1f, 0.5f, 0f)]
    [InlineData(2000, 2, 1f, 1f, 0f)]
    [InlineData(9000, 2, 1f, 1f, 1f)]
    public void The_way_leads_from_one_threshold_to_the_next(long score, int current, params float[] progress)
    {
        List<Milestone> milestones = [.. new[] { 1000, 2000, 3000 }.Select((goal, i) => new Milestone(i, goal, new("coin", 1), MilestoneState.Locked))];
        Assert.Equal(current, MilestoneTrack.GetCurrent(milestones, score));
        Assert.Equal(progress, milestones.Select((milestone, i) => MilestoneTrack.GetProgress(score, i * 1000, milestone.Score)));
    }

    /// <summary>
    /// With no distance between the thresholds there is nothing to divide by, so progress jumps
    /// from 0 to 1 when the score reaches them.
    /// </summary>
    [Fact]
    public void Two_equal_thresholds_are_one_step() => Assert.Equal((0f, 1f), (MilestoneTrack.GetProgress(999, 1000, 1000), MilestoneTrack.GetProgress(1000, 1000, 1000)));
}
