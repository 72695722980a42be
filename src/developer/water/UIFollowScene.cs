using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Developer;

/// <summary>Keeps what is in it over something in the world. It never leaves the screen: at the edge it stops.</summary>
public sealed class UIFollowScene : Panel
{
    public UIFollowScene() => (Align, Touchable) = (Align.TopLeft, false);

    /// <param name="canvas">what this lies in</param>
    public void Configure(SceneObject followed, Cameras camera, Element canvas) => EveryFrame("follow", _ =>
    {
        var seen = camera.ToStage(followed.WorldPosition);
        (Alpha, Offset) = (seen.Distance < 0 ? 0 : 1, PlaceOf(canvas.ToLocal(seen.At), Size, canvas.Size));
        return !followed.HasEnded;
    });

    /// <summary>The upper left corner of an element with its middle at a place, or as near as the screen allows.</summary>
    public static SKPoint PlaceOf(SKPoint middle, SKSize element, SKSize screen)
    {
        float halfWidth = MathF.Ceiling(element.Width / 2), halfHeight = MathF.Ceiling(element.Height / 2);
        return new(Within(middle.X, halfWidth, screen.Width) - halfWidth, Within(middle.Y, halfHeight, screen.Height) - halfHeight);
    }

    static float Within(float at, float half, float length) => Math.Clamp(at, half, Math.Max(half, length - half));
}
