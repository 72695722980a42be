/*
 * Draws one painted picture of rays twice, as squares that face the camera and turn against each
 * other, so the pattern keeps changing. Painted makes that picture in code, and the constructor
 * fetches it through Game.Art. Strength decides whether anything is drawn and how opaque it is;
 * ShineTo moves it over time.
 */
using System.Numerics;
using Kestro.Engine;
using Raylib_cs;
using SkiaSharp;

namespace Kestro.Runtime.Gameplay;

/// <summary>A burst of light that stands behind something and slowly turns.</summary>
public sealed class Sunburst : SceneObject
{
    readonly Texture picture;

    public Sunburst()
    {
        Order = DrawOrder.Glow;
        picture = Game.Art.Made<Painted>().Rays;
    }

    public float Strength { get; set; }
    public float Size { get; set; } = 2.4f;
    /// <summary>Nothing stands in its way: light that fills the whole water.</summary>
    public bool Floods { get; set; }
    public SKColor Color { get; set; } = new(255, 244, 205);

    public void ShineTo(float strength, float seconds)
    {
        // Read once, so the glide starts from the light as it is now.
        float from = Strength;
        Tween(seconds, t => Strength = float.Lerp(from, strength, t), real: true, key: "shine");
    }

    protected override void Draw(Lens lens)
    {
        if (Strength < 0.01f) return;
        // Sends off what is already queued, or it would be drawn with the depth setting changed
        // below.
        Rlgl.DrawRenderBatchActive();
        if (Floods) Rlgl.DisableDepthTest();
        var (up, right) = (lens.Pose.Up, Vector3.Cross(lens.Pose.Forward, lens.Pose.Up));
        Rlgl.SetTexture(picture.OnCard.Id);
        Rlgl.Begin(DrawMode.Quads);
        float time = (float)Game.Clock.RealSeconds;
        for (int layer = 0; layer < 2; layer++)
        {
            // Radians from the real clock: a full turn takes about 39 seconds one way and 57 the
            // other.
            var (sin, cos) = MathF.SinCos(time * (layer == 0 ? 0.16f : -0.11f));
            // Size is half a side: 2.4 gives a square 4.8 wide.
            var (x, y) = ((right * cos + up * sin) * Size, (up * cos - right * sin) * Size);
            Rlgl.Color4ub(Color.Red, Color.Green, Color.Blue, (byte)(Math.Clamp(Strength, 0, 1) * (layer == 0 ? 200 : 90)));
            Corner(y - x, 0, 0);
            Corner(-x - y, 0, 1);
            Corner(x - y, 1, 1);
            Corner(x + y, 1, 0);
        }
        Rlgl.End();
        Rlgl.SetTexture(0);
        // The rays must be drawn before the depth test comes back, or Floods would have no effect.
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthTest();
    }

    void Corner(Vector3 way, float u, float v)
    {
        var at = WorldPosition + way;
        // Must come before the vertex, which takes the coordinates set last.
        Rlgl.TexCoord2f(u, v);
        Rlgl.Vertex3f(at.X, at.Y, at.Z);
    }

    sealed class Painted
    {
        public Texture Rays { get; } = new(Paint());

        static SKImage Paint()
        {
            const float half = 256;
            using var surface = SKSurface.Create(new SKImageInfo(512, 512, SKColorType.Rgba8888, SKAlphaType.Premul));
            var canvas = surface.Canvas;
            canvas.Clear();
            using var ray = new SKPaint { IsAntialias = true, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3) };
            ray.Shader = Fading(half, strength: 170, middle: 0.5f);
            // The fixed seed paints the same rays at each start.
            var random = new Random(5);
            for (int i = 0; i < 15; i++)
            {
                canvas.Save();
                // 15 steps of 24 degrees fill the circle; the shift of -5 to 4 makes the gaps
                // uneven.
                canvas.RotateDegrees(i * 24 + random.Next(-5, 5), half, half);
                float wide = 10 + random.NextSingle() * 22;
                // A triangle from the centre to the top edge, 2 * wide across. Invariant, because
                // a decimal comma would break the path.
                using var wedge = SKPath.ParseSvgPathData(FormattableString.Invariant($"M256 256 l{-wide} -256 h{wide * 2} Z"))!;
                canvas.DrawPath(wedge, ray);
                canvas.Restore();
            }
            using var glow = new SKPaint();
            glow.Shader = Fading(half * 0.5f, strength: 190, middle: 0.35f);
            canvas.DrawRect(0, 0, 512, 512, glow);
            return surface.Snapshot();

            // Clear from reach outwards, so the square's edges don't show as it turns.
            static SKShader Fading(float reach, byte strength, float middle) => SKShader.CreateRadialGradient(new(half, half), reach,
                [SKColors.White.WithAlpha(strength), SKColors.White.WithAlpha(60), SKColors.White.WithAlpha(0)], [0, middle, 1], SKShaderTileMode.Clamp);
        }
    }
}
