namespace Kestro.Engine;

/// <summary>
/// While it lasts, nothing moves and nothing is heard. It ends when the player looks at the game and presses something: that press is for nothing else.
/// The time of day goes on, and so does what has been asked of the server.
/// </summary>
public sealed class Standstill
{
    /// <summary>The press that brings the window to the front isn't an answer yet.</summary>
    const double SecondsToLook = 0.3;

    readonly GameLoop game;
    Action? pressed;
    double looked;

    internal Standstill(GameLoop game) => this.game = game;

    public bool IsOn => pressed != null;

    /// <param name="pressed">the player has ended it</param>
    public void Begin(Action pressed)
    {
        (this.pressed, looked) = (pressed, 0);
        game.Input.GiveTo(Press);
        game.Sound.IsPaused = true;
    }

    public void End()
    {
        if (!IsOn) return;
        pressed = null;
        game.Input.GiveTo(null);
        game.Sound.IsPaused = false;
    }

    internal void Step(double realSeconds) => looked = game.HasFocus ? looked + realSeconds : 0;

    void Press()
    {
        if (looked < SecondsToLook) return;
        var tell = pressed;
        End();
        tell?.Invoke();
    }
}
