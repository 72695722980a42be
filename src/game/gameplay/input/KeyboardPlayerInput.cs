using System.Numerics;
using Kestro.Engine;

namespace Kestro.Runtime.Gameplay;

/// <summary>
/// The keyboard as a pair of hands. Space reels, the arrows move the rod, A and D look to the sides. Enter holds the reel until it is pressed again, for hands
/// that can't or won't. Whatever the fingers do is done with keys, too: both inputs ask here.
/// </summary>
public sealed class KeyboardPlayerInput : Owner
{
    readonly Input input;
    bool isHeld;

    public KeyboardPlayerInput(GameLoop game)
    {
        input = game.Input;
        EachFrame(_ => Step());
    }

    public bool IsReeling => isHeld || input.IsDown(Key.Space);
    /// <summary>Right and up, -1 to 1 each.</summary>
    public Vector2 Rod => new(Axis(Key.Left, Key.Right), Axis(Key.Down, Key.Up));
    public Vector2 Camera => new(Axis(Key.A, Key.D), Axis(Key.S, Key.W));

    /// <summary>Something new begins: an Enter that was meant for what was before holds nothing.</summary>
    public void Release() => isHeld = false;

    void Step()
    {
        if (input.WasPressed(Key.Enter) && !input.HasPressedButton) isHeld = !isHeld;
        if (input.WasPressed(Key.Space)) isHeld = false;
    }

    float Axis(Key less, Key more) => (input.IsDown(more) ? 1 : 0) - (input.IsDown(less) ? 1 : 0);
}
