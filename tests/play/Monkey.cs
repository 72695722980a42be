using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Play;

/// <summary>Presses anything anywhere, as a small child does.</summary>
sealed class Monkey(Player player, int seed)
{
    static readonly Key[] Keys = [Key.Escape, Key.Escape, Key.Space, Key.Enter, Key.Left, Key.Right, Key.Up, Key.Down];

    readonly Random random = new(seed);

    public void Play(double seconds)
    {
        double end = player.Game.Clock.RealSeconds + seconds;
        while (player.Game.Clock.RealSeconds < end)
        {
            var input = player.Game.Input;
            if (random.Next(4) > 0)
            {
                var at = new SKPoint(random.NextSingle() * Stage.Width, random.NextSingle() * player.Game.Stage.Height);
                int fingers = random.Next(10) == 0 ? 2 : 1;
                for (int finger = 0; finger < fingers; finger++) input.Press(finger, at);
                Wait();
                if (random.Next(5) == 0) input.Move(0, new(at.X + random.Next(-200, 200), at.Y + random.Next(-200, 200)));
                Wait();
                for (int finger = 0; finger < fingers; finger++) input.Release(finger, at);
            }
            else
            {
                var key = Keys[random.Next(Keys.Length)];
                input.KeyDown(key);
                Wait();
                input.KeyUp(key);
            }
            Wait();
        }
    }

    /// <summary>Mostly a frame or two, sometimes long.</summary>
    void Wait() => player.Until(random.Next(12) == 0 ? random.NextDouble() * 3 : random.Next(3) / 60.0, () => false);
}
