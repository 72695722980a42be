using System.Numerics;
using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay.Outings;

/// <summary>
/// Mouse, finger and keyboard as one pair of hands. Hold anywhere, or Space: reel. Pull while holding, or the arrows: the stick.
/// Enter holds the reel until it is pressed again, for hands that can't or won't.
/// </summary>
sealed class Hands(Input input)
{
    const float FullPull = 110;

    SKPoint pulled;
    bool holds, pressed, locked;

    /// <summary>While false, hands do nothing: the story plays.</summary>
    public bool AreFree { get; set; }
    public bool Reel => AreFree && (holds || locked || input.IsDown(Key.Space));
    /// <summary>Came down in this frame.</summary>
    public bool Press { get; private set; }
    /// <summary>Right and down, at most 1 long.</summary>
    public Vector2 Stick { get; private set; }

    public void Down() => (holds, pressed, pulled, locked) = (true, true, default, false);
    public void Up() => (holds, pulled) = (false, default);
    public void Pull(SKPoint by) => pulled += new SKSize(by.X, by.Y);

    public void Step()
    {
        Press = AreFree && (pressed || input.WasPressed(Key.Space));
        pressed = false;
        if (input.WasPressed(Key.Enter)) locked = !locked;
        if (input.WasPressed(Key.Space)) locked = false;
        var keys = new Vector2(Axis(Key.Left, Key.A, Key.Right, Key.D), Axis(Key.Up, Key.W, Key.Down, Key.S));
        var stick = keys != default ? keys : new Vector2(pulled.X, pulled.Y) / FullPull;
        if (keys == default && stick.Length() < 0.25f) stick = default;
        Stick = stick.Length() > 1 ? Vector2.Normalize(stick) : stick;
    }

    float Axis(Key less, Key less2, Key more, Key more2) =>
        (input.IsDown(more) || input.IsDown(more2) ? 1 : 0) - (input.IsDown(less) || input.IsDown(less2) ? 1 : 0);
}
