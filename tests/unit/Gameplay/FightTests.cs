using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay.Outings;
using EndGameStatus = Kestro.Runtime.Gameplay.EndGameStatus;
using MoodStages = Kestro.Runtime.Gameplay.MoodStages;
using Xunit;

namespace Kestro.Tests.Gameplay;

public class FightTests
{
    [Theory]
    [InlineData(1000, 0.5f)] // a tenth of what the gear holds, for five seconds
    [InlineData(2000, 1)]
    public void The_line_tightens_by_the_fish_s_weight_against_the_gear_and_breaks_at_the_end(int weight, float tension)
    {
        var rules = TestWater.Rules();
        var fight = TestWater.Fight(rules, TestWater.Fish(rules, weight: weight), distance: 99);
        fight.Play(5.05f, isReeling: true);
        Assert.Equal(tension, fight.LineTension.PercentageTension, 0.02f);
        Assert.Equal(tension == 1 ? EndGameStatus.LineBreaks : EndGameStatus.None, fight.Status);
    }

    [Fact]
    public void Resting_relaxes_the_line_while_the_fish_swims_off()
    {
        var fight = TestWater.Fight(TestWater.Rules());
        fight.Play(2, isReeling: true);
        float distance = fight.DistanceMeter.FishDistance;
        fight.Play(1.1f, isReeling: false);
        Assert.Equal(0, fight.LineTension.PercentageTension);
        Assert.True(fight.DistanceMeter.FishDistance > distance);
    }

    [Fact]
    public void A_fish_is_landed_at_the_angler_and_gone_at_the_other_end()
    {
        var landed = TestWater.Fight(TestWater.Rules(), distance: 30); // 20 - 5 units a second come in
        landed.Play(2.3f, isReeling: true);
        Assert.Equal(EndGameStatus.Win, landed.Status);

        var gone = TestWater.Fight(TestWater.Rules(), distance: 50);
        gone.Play(9.5f, isReeling: false);
        Assert.Equal(EndGameStatus.None, gone.Status);
        gone.Play(1, isReeling: false);
        Assert.Equal(EndGameStatus.FishEscapes, gone.Status);
        Assert.Equal(100, gone.DistanceMeter.FishDistance);
    }

    [Fact]
    public void A_good_hook_brings_the_fish_nearer_but_never_behind_the_angler()
    {
        var meter = TestWater.Fight(TestWater.Rules(), distance: 50).DistanceMeter;
        meter.Shorten(0.2f);
        Assert.Equal(30, meter.FishDistance);
        meter.Shorten(0.9f);
        Assert.Equal(0, meter.FishDistance);
    }

    [Fact]
    public void An_angry_fish_calms_down_when_it_is_tired_and_its_family_stays_calm_for_a_while()
    {
        var rules = TestWater.Rules();
        var families = new FishFamilies(rules.Catalogue);
        var fish = TestWater.Fish(rules, families, weight: 10);
        var fight = TestWater.Fight(rules, fish, distance: 99);
        fight.Play(2.1f, isReeling: true);
        Assert.Equal(MoodStages.Angry, fish.CurrentMoodStage);
        fight.Play(1.5f, isReeling: false);
        Assert.Equal(MoodStages.Calm, fish.CurrentMoodStage);

        var next = TestWater.Fish(rules, families, weight: 10);
        TestWater.Fight(rules, next, distance: 99).Play(3, isReeling: true);
        Assert.Equal(0, next.Mood);
    }

    [Fact]
    public void A_legendary_fish_begins_with_more_stamina()
    {
        var rules = TestWater.Rules();
        Assert.Equal(200, TestWater.Fish(rules, rarity: FishRarityType.Legendary).Stamina);
    }

    [Fact]
    public void An_action_never_leads_off_the_screen_and_is_tried_again_where_it_has_room()
    {
        var leap = new FishActionsContent
        {
            ContentId = "FishActions.Leap", Id = "Leap", SpeedMultiplier = 3, GridPositionSequence = [new() { y = 4 }, new() { y = -4 }],
        };
        var rules = TestWater.Rules(acts: 100, leap);
        var fight = TestWater.Fight(rules, TestWater.Fish(rules, weight: 0));
        var half = FishActionController.PlayableArea / 2;
        for (int frame = 0; frame < 60 * 60; frame++)
        {
            fight.Update(1 / 60f, isReeling: fight.DistanceMeter.FishDistance > 50);
            Assert.InRange(fight.Grid.Place.X, -half.X, half.X);
            Assert.InRange(fight.Grid.Place.Y, -half.Y, half.Y);
        }
        Assert.Equal(EndGameStatus.None, fight.Status);
        Assert.InRange(fight.Grid.Played, 4, 30); // only the lowest row has room for it
    }
}
