/*
 * Places cameras and objects in a running game and checks where they are after a few frames:
 * blending between cameras, following a target, converting between world and stage, changing a
 * parent and beginning the game anew. Objects go into Scenes.Lasting, and Game.Cameras gives the
 * pose of the picture that comes out of all cameras. The camera tests step before they read a
 * pose, while the parent test reads world positions straight after the change.
 */
using Kestro.Engine;
using System.Numerics;
using Kestro.Ui;
using Xunit;

namespace Kestro.Tests.Engine;

public sealed class WorldTests : GameTest
{
    [Fact]
    public void The_picture_never_jumps_when_cameras_change_halfway()
    {
        var near = Camera(new(0, 0, 5), 1);
        Step(2);
        Assert.Equal(near.Pose, Game.Cameras.Pose); // the first camera is there at once
        var far = Camera(new(40, 0, 0), 2);
        float largest = 0;
        var last = Game.Cameras.Pose.Position;
        for (int i = 0; i < 400; i++)
        {
            // The blend takes 100 of these frames, so at 30 and at 50 the picture is still on its
            // way when far drops below near's priority of 1 and then rises above it again.
            if (i == 30) far.Priority = 0;
            if (i == 50) far.Priority = 2;
            far.Position += new Vector3(0, 0.01f, 0);
            Step(seconds: 0.01);
            largest = MathF.Max(largest, Vector3.Distance(last, Game.Cameras.Pose.Position));
            last = Game.Cameras.Pose.Position;
        }
        // An even speed would be 0.4 a frame and easing is faster in the middle, while a cut would
        // show as a step of up to 40.
        Assert.InRange(largest, 0.1f, 1.3f); // 40 units in a second, eased
        Assert.Equal(far.Pose, Game.Cameras.Pose);
        Assert.False(Game.Cameras.IsBlending);
    }

    [Fact]
    public void A_camera_that_follows_glides_around_what_stands_in_its_way_and_back()
    {
        var hook = Game.Scenes.Lasting.Add(new SceneObject());
        var camera = Camera(default, 1);
        (camera.Follow, camera.FollowOffset, camera.Lag) = (hook, new(0, 0, 5), 0);
        // The allowed place itself leaps up by 3 between one frame and the next, so the gliding
        // has to come from the camera.
        camera.StaysWithin = at => at.X is > 2 and < 4 ? at + new Vector3(0, 3, 0) : at; // over a wall
        float largest = 0, highest = 0;
        Step(2);
        var last = camera.WorldPosition;
        for (int i = 0; i < 600; i++)
        {
            // The hook leaves the wall at X 4 after 400 frames, and the other 200 give the camera
            // four seconds to come down.
            hook.Position += new Vector3(0.01f, 0, 0);
            Step(seconds: 0.02);
            (largest, highest) = (MathF.Max(largest, Vector3.Distance(last, camera.WorldPosition)), MathF.Max(highest, camera.WorldPosition.Y));
            last = camera.WorldPosition;
        }
        Assert.InRange(largest, 0.01f, 0.7f);
        Assert.Equal(3, highest, 0.1f);
        Assert.Equal(0, camera.WorldPosition.Y, 0.01f);
        Assert.Equal(hook.WorldPosition.X, camera.WorldPosition.X, 0.001f);
    }

    [Fact]
    public void A_place_in_the_world_and_on_the_stage_are_the_same()
    {
        Camera(new(1, 2, 9), 1).LookAt(new(0, 1, 0));
        Step();
        var point = new Vector3(0.7f, 1.4f, -2);
        var (at, distance) = Game.Cameras.ToStage(point);
        Assert.Equal(0, Vector3.Distance(point, Game.Cameras.ToWorld(at, distance)), 0.001f);
        // The camera stands at Z 9 and looks towards lower Z, so a point at Z 12 is behind it.
        Assert.True(Game.Cameras.ToStage(new(1, 2, 12)).Distance < 0);
        // 270 is half of the stage's width of 540. At Z -2 the line of sight passes X -0.22, so
        // the point at 0.7 lies to its right.
        Assert.True(at.X > 270, "what lies to the right in the world lies to the right on the stage");
    }

    [Fact]
    public void A_thing_that_changes_its_parent_can_stay_where_it_is()
    {
        var hand = Game.Scenes.Lasting.Add(new SceneObject { Position = new(3, 1, 0), Rotation = Facing.Turned(90), Scale = new(2) });
        var fish = Game.Scenes.Lasting.Add(new SceneObject { Position = new(1, 0, 4), Rotation = Facing.Turned(30) });
        var ahead = fish.Forward;
        hand.Add(fish, keepPlace: true);
        Assert.Equal(0, Vector3.Distance(new(1, 0, 4), fish.WorldPosition), 0.001f);
        Assert.Equal(0, Vector3.Distance(ahead, fish.Forward), 0.001f);
        // The hand moves by (-3, -1, 0) and takes the fish along by as much from (1, 0, 4); its
        // scale of 2 doesn't stretch that way.
        hand.Position = default;
        Assert.Equal(0, Vector3.Distance(new(-2, -1, 4), fish.WorldPosition), 0.001f);
    }

    VirtualCamera Camera(Vector3 position, int priority) => Game.Scenes.Lasting.Add(new VirtualCamera { Position = position, Priority = priority, BlendSeconds = 1 });

    [Fact]
    public void A_game_that_begins_anew_keeps_nothing_of_the_one_before()
    {
        var scene = new Plain();
        int oldTicks = 0, oldTurns = 0, begun = 0;
        var view = new Screen();
        Game.Stage.Show(view);
        // The count starts at 0 and only grows, so the condition stays false and the count tells
        // how often the wait was asked.
        Game.OwnerOf(view).Run(() => Wait.Until(() => oldTurns++ < 0));
        Game.App.Run(() => Game.Scenes.Open(scene));
        Game.App.EachFrame(_ => oldTicks++);
        Game.FocusChanged += _ => { };
        Game.Clock.Scale = 0.2f;
        Step(3);
        var before = Game.App;
        Game.Restart(() =>
        {
            begun++;
            return Task.CompletedTask;
        });
        // Turns are read right after Restart but ticks a frame later: the old wait may not be
        // asked again at all, while an old tick may still run in that one frame.
        int turns = oldTurns;
        Step();
        int ticks = oldTicks;
        Step(5);
        Assert.Equal((1, ticks, turns, 1f), (begun, oldTicks, oldTurns, Game.Clock.Scale));
        Assert.True(scene.HasEnded && before.HasEnded);
        Assert.Equal([Game.Scenes.Lasting], Game.Scenes.All);
        Assert.Empty(Game.Jobs);
    }

    sealed class Plain : Scene;

    sealed class Screen : View
    {
        protected override Element Build() => new Panel();
    }
}
