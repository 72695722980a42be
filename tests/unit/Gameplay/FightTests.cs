/*
 * Plays fights with a fish without a screen and compares the state and the events that come out.
 * TestWater makes the fish and the fight and carries the events between them; Play runs a stretch
 * of seconds with the reel turning or resting, and Step runs one frame with world time and real
 * time given apart. A fight ends when the fish is reeled in, when it gets to a distance of 100 or
 * when the tension reaches 1. Listen has to come before the actions whose events a test compares.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.LiveOpsContents;
using Kestro.Runtime.Gameplay;
using Xunit;

namespace Kestro.Tests.Gameplay;

public class FightTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so events, listeners and the mood of
    /// a fish family don't pass from one test to the next.
    /// </summary>
    readonly TestWater water = new();

    [Theory]
    [InlineData(1000, 0.5f)] // a tenth of what the gear holds, for five seconds
    [InlineData(2000, 1)]
    public void The_line_tightens_by_the_fish_s_weight_against_the_gear_and_breaks_at_the_end(int weight, float tension)
    {
        // The fish starts at 99 so that it can't be landed before the line has had its five
        // seconds. The extra 0.05 seconds carry the heavy fish surely over the end and stay within
        // the tolerance for the light one: 0.505 against 0.5.
        var fight = water.Fight(water.Fish(weight), distance: 99);
        fight.Play(5.05f, isReeling: true);
        Assert.Equal(tension, fight.LineTension.PercentageTension, 0.02f);
        Assert.Equal(tension == 1 ? EndGameStatus.LineBreaks : EndGameStatus.None, fight.Status);
        Assert.Equal(tension == 1 ? TensionState.Dangerous : TensionState.Optimal, fight.LineTension.State);
    }

    [Fact]
    public void Resting_relaxes_the_line_while_the_fish_swims_off()
    {
        var fight = water.Fight();
        fight.Play(2, isReeling: true);
        float distance = fight.DistanceMeter.FishDistance;
        fight.Play(1.1f, isReeling: false);
        Assert.Equal(0, fight.LineTension.PercentageTension);
        Assert.True(fight.DistanceMeter.FishDistance > distance);
        // The average looks back on the fight, so it stays above zero although the line is slack
        // by now.
        Assert.Equal(0.2f, fight.LineTension.AverageTension, 0.01f);
    }

    [Fact]
    public void A_fish_is_landed_at_the_angler_and_gone_at_the_other_end()
    {
        var heard = water.Listen(EventType.Gameplay_OnCatchFish, EventType.Gameplay_OnFishEscape);
        var landed = water.Fight(distance: 30); // 20 - 5 units a second come in
        // At 15 units a second the 30 units are in after two seconds; the rest is margin.
        landed.Play(2.3f, isReeling: true);
        Assert.Equal(EndGameStatus.Win, landed.Status);

        var gone = water.Fight(distance: 50);
        // A resting reel gives away 5 units a second: after 9.5 seconds the fish is at 97.5, and
        // one more would make 102.5, which is held at 100.
        gone.Play(9.5f, isReeling: false);
        Assert.Equal(EndGameStatus.None, gone.Status);
        gone.Play(1, isReeling: false);
        Assert.Equal((EndGameStatus.FishEscapes, 100), (gone.Status, gone.DistanceMeter.FishDistance));
        gone.DistanceMeter.SetRemainDistancePercentage(gone.Status);
        Assert.Equal(100, gone.DistanceMeter.DistanceLeftToCatch);
        // Each fight raises its event once and with no payload, also when it is played on for a
        // moment after its end.
        Assert.Equal([(EventType.Gameplay_OnCatchFish, null), (EventType.Gameplay_OnFishEscape, null)], heard);
    }

    [Fact]
    public void In_infinity_mode_nothing_is_lost()
    {
        var fight = water.Fight(water.Fish(weight: 5000));
        fight.InfinityMode = true;
        fight.Play(1, isReeling: true);
        fight.Play(3, isReeling: false);
        // In 23 seconds of rest the fish gets to the far end, where the fight would otherwise be
        // lost; the distance still stops at 100.
        fight.Play(20, isReeling: false);
        Assert.Equal((EndGameStatus.None, 100), (fight.Status, fight.DistanceMeter.FishDistance));
    }

    [Fact]
    public void The_hook_s_bonus_draws_the_fish_nearer_on_real_time_and_counts_again_after_a_lost_fight()
    {
        var heard = water.Listen(EventType.OnFinishApplyDistanceBonus);
        var fight = water.Fight();
        fight.HasBegun = false;
        water.Events.Dispatch(EventType.OnReceiveDistanceBonus, (int)HookPrecision.Great);
        // The first argument is world time, here 0, and the second real time: 43 frames, about
        // 0.72 seconds, are enough for the whole bonus, and its end is reported once.
        for (int frame = 0; frame < 43; frame++) fight.Step(0, 1 / 60f, isReeling: false); // the world stands still
        Assert.Equal(30, fight.DistanceMeter.FishDistance, 0.01f);
        Assert.Single(heard);

        fight.HasBegun = true;
        // From 30 the fish needs 14 of these 20 seconds to reach 100 and escape. The new try
        // stands at 30 again without a second dispatch, so the fight itself has to remember the
        // bonus.
        fight.Play(20, isReeling: false);
        fight.TryAgain();
        Assert.Equal((EndGameStatus.None, 30), (fight.Status, fight.DistanceMeter.FishDistance));
    }

    [Fact]
    public void A_fish_that_got_away_is_within_reach_in_the_next_try_and_waits_for_the_first_pull()
    {
        var fight = water.Fight();
        fight.Play(60, isReeling: false);
        Assert.Equal(EndGameStatus.FishEscapes, fight.Status);
        fight.TryAgain();
        float start = fight.DistanceMeter.FishDistance;
        // After TryAgain two seconds without reeling change nothing, whereas in a first try the
        // fish swims off while the reel rests.
        fight.Play(2, isReeling: false);
        Assert.Equal((EndGameStatus.None, start), (fight.Status, fight.DistanceMeter.FishDistance));
        Assert.InRange(fight.DistanceMeter.GetNormalizedFishDistance(), 0, 0.71f);
    }

    [Fact]
    public void A_great_bonus_lands_the_fish_before_the_fight()
    {
        var fight = water.Fight();
        fight.HasBegun = false;
        // This is the Perfect grade; Great only draws the fish to 30. The reel rests and the fight
        // hasn't begun, so the win comes from the bonus alone.
        water.Events.Dispatch(EventType.OnReceiveDistanceBonus, (int)HookPrecision.Perfect);
        fight.Play(1, isReeling: false);
        Assert.Equal(EndGameStatus.Win, fight.Status);
    }

    [Fact]
    public void Reeling_without_a_pause_builds_a_combo()
    {
        var heard = water.Listen(EventType.Gameplay_OnComboIncrease, EventType.Gameplay_OnComboStateChanged);
        var fight = water.Fight();
        // The combo grows by one at a time and has reached 3 within 2.5 seconds. A single short
        // frame without reeling then sets the count to 0.
        fight.Play(2.5f, isReeling: true);
        Assert.Equal((3, 3), (fight.GreenArea.GreenAreaCombo.ComboCount, fight.GreenArea.GreenAreaCombo.MaxCombo));
        fight.Play(0.01f, isReeling: false);
        Assert.Equal(0, fight.GreenArea.GreenAreaCombo.ComboCount);
        // A count is reported before the state that it leads to: Great follows 2 and Perfect
        // follows 3. The counts are cast to byte because boxed numbers of different types aren't
        // equal, even when their values are.
        Assert.Equal(
        [
            (EventType.Gameplay_OnComboIncrease, (byte)1), (EventType.Gameplay_OnComboIncrease, (byte)2),
            (EventType.Gameplay_OnComboStateChanged, RodIndicatorState.Great), (EventType.Gameplay_OnComboIncrease, (byte)3),
            (EventType.Gameplay_OnComboStateChanged, RodIndicatorState.Perfect), (EventType.Gameplay_OnComboStateChanged, RodIndicatorState.Default),
        ], heard);
    }

    [Fact]
    public void Experts_lose_the_fish_s_pace_when_the_rod_is_off_it()
    {
        var fight = water.Fight(isExpert: true);
        // Listening starts after the fight is made, so only what the following frames raise is
        // counted. The rod stays outside for the rest of the 1.5 seconds, yet leaving is reported
        // once.
        var heard = water.Listen(EventType.Gameplay_OnExitGreenArea);
        for (int frame = 0; frame < 90; frame++) fight.Step(1 / 60f, 1 / 60f, isReeling: true, new Vector2(1, 0));
        Assert.Single(heard);
        Assert.Equal((RodIndicatorState.Bad, 0.5f), (fight.GreenArea.RodState, fight.GreenArea.Result.ReelSpeedGain));
    }

    [Fact]
    public void An_angry_fish_calms_down_when_it_is_tired_and_its_family_stays_calm_for_a_while()
    {
        var fish = water.Fish(weight: 10);
        var fight = water.Fight(fish, distance: 99);
        // So light a fish hardly loads the line, and from 99 it isn't landed early, so its mood
        // has time to rise and fall.
        fight.Play(2.1f, isReeling: true);
        Assert.Equal(MoodStages.Angry, fish.CurrentMoodStage);
        fight.Play(1.5f, isReeling: false);
        Assert.Equal(MoodStages.Calm, fish.CurrentMoodStage);

        var next = water.Fish(weight: 10);
        // Three seconds of reeling are more than the 2.1 that made the first fish angry. That the
        // mood stays at 0 shows that the calm belongs to the family in this water and not to one
        // fish.
        water.Fight(next, distance: 99).Play(3, isReeling: true);
        Assert.Equal(0, next.Mood);
    }

    [Fact]
    public void A_legendary_fish_begins_with_more_stamina() => Assert.Equal(200, water.Fish(rarity: FishRarityType.Legendary).Stamina);

    [Fact]
    public void An_action_never_leads_off_the_screen_and_is_tried_again_where_it_has_room()
    {
        // The second move undoes the first, so the leap ends in the row where it began, but on its
        // way it needs four rows of room.
        var leap = new FishActionsContent
        {
            ContentId = "FishActions.Leap", Id = "Leap", SpeedMultiplier = 3, GridPositionSequence = [new() { y = 4 }, new() { y = -4 }],
        };
        var lively = new TestWater(acts: 100, leap);
        var fight = lively.Fight(lively.Fish(weight: 0));
        var half = VirtualPlayableGrid.PlayableArea / 2;
        for (int frame = 0; frame < 60 * 60; frame++)
        {
            // Reeling only beyond 50 keeps the fish near the middle for a whole minute, and a
            // weight of 0 puts no load on the line, so the fight doesn't end.
            fight.Step(1 / 60f, 1 / 60f, isReeling: fight.DistanceMeter.FishDistance > 50);
            Assert.InRange(fight.Grid.Place.X, -half.X, half.X);
            Assert.InRange(fight.Grid.Place.Y, -half.Y, half.Y);
        }
        Assert.Equal(EndGameStatus.None, fight.Status);
        Assert.InRange(fight.Grid.Played, 4, 30); // only the lowest row has room for it
    }

    [Fact]
    public void A_fish_gathers_itself_long_enough_before_it_acts_that_a_hand_can_answer()
    {
        var run = new FishActionsContent
        {
            ContentId = "FishActions.Run", Id = "Run", SpeedMultiplier = 3, ActionCooldown = 2, GridPositionSequence = [new() { x = 1 }, new() { x = -1 }],
        };
        var lively = new TestWater(acts: 100, run);
        var fight = lively.Fight(lively.Fish(weight: 0));
        // The reel rests for a minute, so without this mode the fish would escape long before
        // enough actions were seen.
        fight.InfinityMode = true;
        var warnings = new List<float>();
        float warned = 0;
        for (int frame = 0, played = 0; frame < 60 * 60; frame++)
        {
            fight.Step(1 / 60f, 1 / 60f, isReeling: false);
            // This comes before the line that updates the warning time: when the action starts,
            // the gathering is over and the time would already be back at 0.
            if (fight.Grid.Played > played)
            {
                warnings.Add(warned);
                played = fight.Grid.Played;
            }
            warned = fight.Grid.GathersItself ? warned + 1 / 60f : 0;
        }
        Assert.InRange(warnings.Count, 5, 30);
        // The middle one of the sorted times counts, so a single odd warning doesn't decide; of
        // ten it is the sixth shortest.
        Assert.InRange(warnings.Order().ElementAt(warnings.Count / 2), 0.4f, 1.1f);
    }

    [Fact]
    public void A_steady_fight_leaves_nothing_for_the_garbage_collector()
    {
        var fight = water.Fight(water.Fish(weight: 0), isExpert: true);
        fight.InfinityMode = true;
        // Whatever the fight allocates once is spent in these three seconds. The 30 or so frames
        // after them must do without any, Play itself included.
        fight.Play(3, isReeling: false);
        long before = GC.GetAllocatedBytesForCurrentThread();
        fight.Play(0.5f, isReeling: false);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
