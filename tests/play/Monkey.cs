/*
 * Drives the game with random input for a given time, or until the player notes a mistake. Play
 * draws a whim each round, Touch, Type or Resize acts it out, and Wait lets the game run on in
 * between. They all draw from one seeded generator, so a draw added or moved changes everything
 * that follows it for the same seed.
 */
using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Play;

/// <summary>Presses anything anywhere, with many fingers and keys, and pulls at the window, as a small child does.</summary>
sealed class Monkey(Player player, int seed)
{
    /// <summary>
    /// Escape stands twice, so it comes in 2 of 11 draws.
    /// </summary>
    static readonly Key[] Keys = [Key.Escape, Key.Escape, Key.Space, Key.Enter, Key.Tab, Key.Backspace, Key.A, Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>
    /// The first is also the size that Play leaves behind.
    /// </summary>
    static readonly (int Width, int Height)[] Shapes = [(540, 960), (540, 1260), (1080, 1920), (1600, 900), (1000, 750), (320, 400)];

    readonly Random random = new(seed);

    public void Play(double seconds)
    {
        double end = player.Game.Clock.RealSeconds + seconds;
        while (player.Game.Clock.RealSeconds < end && player.Mistake == null)
        {
            // Of 100 whims, 1 resizes, 24 press a key, 15 use two to four fingers and 60 use one.
            int whim = random.Next(100);
            if (whim == 0) Resize();
            else if (whim < 25) Type();
            else if (whim < 40) Touch(fingers: random.Next(2, 5));
            else Touch(fingers: 1);
            Wait();
        }
        player.Game.Platform.Resize(Shapes[0].Width, Shapes[0].Height);
    }

    /// <summary>Sometimes twice at the same place, as fast as a hand can.</summary>
    void Touch(int fingers)
    {
        var input = player.Game.Input;
        SKPoint[] at = [.. Enumerable.Range(0, fingers).Select(_ => new SKPoint(random.NextSingle() * Stage.Width, random.NextSingle() * player.Game.Stage.Height))];
        for (int times = random.Next(5) == 0 ? 2 : 1; times > 0; times--)
        {
            for (int finger = 0; finger < fingers; finger++) input.Press(finger, at[finger]);
            // Only the last round waits, so the first of two taps is over at once.
            if (times == 1) Wait();
            if (random.Next(5) == 0) input.Move(0, new(at[0].X + random.Next(-200, 200), at[0].Y + random.Next(-200, 200)));
            if (times == 1) Wait();
            // Lets go where the finger came down, even after a move.
            for (int finger = 0; finger < fingers; finger++) input.Release(finger, at[finger]);
        }
    }

    void Type()
    {
        var key = Keys[random.Next(Keys.Length)];
        player.Game.Input.KeyDown(key);
        Wait();
        player.Game.Input.KeyUp(key);
    }

    void Resize()
    {
        var (width, height) = Shapes[random.Next(Shapes.Length)];
        player.Game.Platform.Resize(width, height);
    }

    /// <summary>Mostly a frame or two, sometimes long.</summary>
    void Wait() => player.Until(random.Next(12) == 0 ? random.NextDouble() * 3 : random.Next(3) / 60.0, () => false);
}
