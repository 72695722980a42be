using Kestro.Engine;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>A wave on its way: a shell of light that grows until it has reached all that it can reach.</summary>
sealed class WaveShell : Prop
{
    public const float Speed = 3.8f;

    static readonly SKColor Soft = new(190, 245, 255), Warm = new(255, 224, 130);

    public WaveShell(AttentionWave wave, float degrees) : this(wave, degrees, GameLoop.Current.Art.Made<Shell>()) { }

    WaveShell(AttentionWave wave, float degrees, Shell shell) : base(shell.Model, new Material(shell.Shader) { TwoSided = true })
    {
        (Order, Position, Scale) = (DrawOrder.Glow, wave.From, new(0.01f));
        var look = Materials[0];
        (look["tint"], look["aim"], look["aimCosine"]) = (wave.IsDirected ? Warm : Soft, wave.Direction, MathF.Cos(degrees / 2 * MathF.PI / 180));
        Tween(wave.Range / Speed, t =>
        {
            Scale = new(0.2f + wave.Range * t);
            look["strength"] = 1.2f * MathF.Pow(1 - t, 0.7f) * Math.Clamp(t * 12, 0, 1);
            if (t >= 1) End();
        }, Ease.Linear, real: true); // or it would hang before the bite in slow motion
    }

    sealed class Shell
    {
        public Model Model { get; } = new(MeshData.Ball(1, SKColors.White, SKColors.White, parts: 40));
        public ShaderCode Shader { get; } = new(Read("wave.vs"), Read("wave.fs"));

        static string Read(string name)
        {
            using var reader = new StreamReader(typeof(Shell).Assembly.GetManifestResourceStream(name)!);
            return reader.ReadToEnd();
        }
    }
}
