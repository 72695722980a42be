using System.Numerics;
using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// The whole screen as a pair of hands, for the lure. The right one reels while it is down, and aims by pulling away from where it came down; the left one looks
/// to the sides in the same way. A left one that rests reels as well: who has only a mouse may press where he likes.
/// </summary>
public sealed class GesturePlayerInput : TouchPlayerInput
{
    const int None = -1;
    const float DeadZone = 0.05f; // of the screen's diagonal
    const double Rests = 0.15;

    readonly GameLoop game;
    readonly KeyboardPlayerInput keys;
    int left = None, right = None;
    bool leftHasMoved;

    public GesturePlayerInput(GameLoop game, KeyboardPlayerInput keys)
    {
        (this.game, this.keys) = (game, keys);
        game.App.EachFrame(_ => Step());
    }

    void Step()
    {
        bool reels = keys.IsReeling;
        Vector2 rod = keys.Rod, camera = keys.Camera;
        foreach (var finger in game.Input.Fingers)
        {
            if (finger.IsNew && !finger.IsOnInterface) Take(finger);
            if (finger.Id == right)
            {
                reels |= !finger.IsGone;
                if (rod == default && !finger.IsGone) rod = Pull(finger);
                if (finger.IsGone) right = None;
            }
            else if (finger.Id == left)
            {
                var pull = Pull(finger);
                leftHasMoved |= pull != default;
                if (camera == default && !finger.IsGone) camera = pull;
                reels |= !leftHasMoved && !finger.IsGone && game.Clock.RealSeconds - finger.Since > Rests;
                if (finger.IsGone) left = None;
            }
        }
        SetReeling(reels);
        SetRodAxis(rod.X, rod.Y);
        SetCameraAxis(camera.X, camera.Y);
    }

    /// <summary>The first finger on each side counts.</summary>
    void Take(Finger finger)
    {
        if (finger.Start.X >= Stage.Width / 2)
        {
            if (right == None) right = finger.Id;
        }
        else if (left == None) (left, leftHasMoved) = (finger.Id, false);
    }

    /// <summary>A direction, or nothing while the finger is near its start.</summary>
    Vector2 Pull(Finger finger) => Direction(finger.Start, finger.Position, DeadZone * new Vector2(Stage.Width, game.Stage.Height).Length());

    internal static Vector2 Direction(SKPoint from, SKPoint to, float deadZone)
    {
        var way = new Vector2(to.X - from.X, from.Y - to.Y);
        return way.Length() <= deadZone ? default : Vector2.Normalize(way);
    }
}
