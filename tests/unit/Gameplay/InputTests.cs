/*
 * Checks how fingers and keys become reeling, rod and camera axes. GesturePlayerInput reads the
 * fingers and is given the KeyboardPlayerInput, so keys come out through the same properties and
 * events. A press or a move is put into Game.Input first, and the result is read after a step. The
 * half of the stage where a finger goes down, split at 270, decides what it does.
 */
using System.Numerics;
using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Gameplay;
using Kestro.Tests.Engine;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Gameplay;

/// <summary>What hands mean, on a stage that is 540 wide.</summary>
public class InputTests : GameTest
{
    const int Thumb = 1, Other = 2;
    static readonly SKPoint Right = new(400, 600), Left = new(100, 600);

    readonly KeyboardPlayerInput keys;
    readonly GesturePlayerInput gestures;

    public InputTests()
    {
        keys = new(Game);
        gestures = new(Game, keys);
    }

    void Press(int finger, SKPoint at) => Game.Input.Press(finger, at);
    /// <summary>
    /// Stage Y grows downwards, so a pull upwards is subtracted.
    /// </summary>
    void Pull(int finger, SKPoint from, float right, float up) => Game.Input.Move(finger, new(from.X + right, from.Y - up));

    /// <summary>
    /// A pull of 20 is still inside the dead zone. A long one keeps its direction with a length of
    /// 1: (-90, -120) is 150 long, which gives -0.6 and -0.8.
    /// </summary>
    [Theory]
    [InlineData(20, 0, 0, 0)]
    [InlineData(120, 0, 1, 0)]
    [InlineData(0, 120, 0, 1)]
    [InlineData(-90, -120, -0.6f, -0.8f)]
    public void The_right_hand_reels_and_aims_by_pulling_out_of_a_dead_zone(float right, float up, float x, float y)
    {
        Press(Thumb, Right);
        Pull(Thumb, Right, right, up);
        Step();
        Assert.True(gestures.IsReeling);
        Assert.Equal(new Vector2(x, y), new(gestures.GetRodAxisX, gestures.GetRodAxisY), (a, b) => Vector2.Distance(a, b) < 0.001f);
    }

    [Fact]
    public void The_first_finger_on_the_right_counts()
    {
        Press(Thumb, Right);
        Press(Other, Right);
        Step();
        Game.Input.Release(Other, Right);
        Step();
        Assert.True(gestures.IsReeling);
        Press(Other, Right);
        Step();
        // The other finger is still down but came second, so it doesn't take the reel over.
        Game.Input.Release(Thumb, Right);
        Step();
        Assert.False(gestures.IsReeling);
    }

    [Fact]
    public void The_left_hand_reels_while_it_rests_and_looks_aside_when_it_pulls_wherever_it_goes()
    {
        Press(Thumb, Left);
        Step(3);
        Assert.True(gestures.IsReeling);
        // This ends at X 450, in the right half, but the finger began on the left and goes on
        // turning the camera.
        Pull(Thumb, Left, 350, 0);
        Step();
        Assert.Equal((false, 1f, 0f), (gestures.IsReeling, gestures.GetCameraAxisX, gestures.GetRodAxisX));
    }

    [Fact]
    public void Keys_are_told_as_fingers_are()
    {
        var told = new List<string>();
        gestures.OnUpdateReelingStatus += reels => told.Add(reels ? "reels" : "rests");
        gestures.OnUpdateRodAxes += (x, y) => told.Add($"{x} {y}");
        Game.Input.KeyDown(Key.Space);
        Game.Input.KeyDown(Key.Up);
        Step(3);
        Game.Input.KeyUp(Key.Up);
        Game.Input.KeyUp(Key.Space);
        Step(2);
        // Only changes are told, once each. The reel comes before the axes within a frame,
        // although the Up key was let go first.
        Assert.Equal(["reels", "0 1", "rests", "0 0"], told);
    }

    [Fact]
    public void A_locked_reel_lets_go_once_and_turns_again_when_it_is_still_held()
    {
        var told = new List<bool>();
        gestures.OnUpdateReelingStatus += told.Add;
        Press(Thumb, Right);
        Step();
        gestures.LockReel(true);
        Step(3);
        Assert.Equal([true, false], told);
        // The finger hasn't moved or been lifted since the lock, so the reel turns again without a
        // new press.
        gestures.LockReel(false);
        Step();
        Assert.True(gestures.IsReeling);
    }

    [Fact]
    public void In_a_fight_one_hand_does_for_both_and_a_pad_takes_the_rod_over()
    {
        var input = new TouchPlayerInput();
        var data = new FishingData(new EventSystem(), Game.Clock) { FishingState = FishingState.Reel };
        using var hands = new RodReelInput(input, keys, data) { RodInputArea = SKRect.Create(20, 700, 160, 160) };
        Press(Thumb, Right);
        Pull(Thumb, Right, -200, 0);
        Step();
        Assert.Equal((true, -1f), (input.IsReeling, input.GetRodAxisX));
        // This is the middle of the rod's area, which reaches 80 to each side. Here each axis is
        // cut off by itself: 300 / 80 becomes 1 and 40 / 80 is 0.5. The thumb goes on reeling but
        // no longer steers.
        Press(Other, new(100, 780));
        Pull(Other, new(100, 780), 300, 40);
        Step();
        Assert.Equal((true, 1f, 0.5f), (input.IsReeling, input.GetRodAxisX, input.GetRodAxisY));
    }
}
