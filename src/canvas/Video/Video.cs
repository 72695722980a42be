using SkiaSharp;

namespace Kestro.Ui;

/// <summary>A part of a <see cref="Video"/>, painted by code.</summary>
/// <param name="Paint">gets the picture's size and how much of the scene has passed, 0 to 1</param>
public sealed record VideoScene(float Seconds, Action<SKCanvas, SKSize, float> Paint);

/// <summary>
/// A short film made of painted scenes, to be handled like any video player:
/// <code>
/// var film = new Video(new(3, PaintCast), new(2, PaintBite)) { Loops = true, OnFinished = () => close.Appear() };
/// film.Play();
/// </code>
/// </summary>
public sealed class Video(params VideoScene[] scenes) : Element
{
    public float Length { get; } = scenes.Sum(scene => scene.Seconds);
    /// <summary>Seconds from the beginning. Set it to jump.</summary>
    public float Time { get; set => Set(ref field, Math.Clamp(value, 0, Length), Change.Paint); }
    public bool IsPlaying { get; private set; }
    public bool Loops { get; set; }
    /// <summary>The film has run through; with <see cref="Loops"/> each time.</summary>
    public Action? OnFinished { get; set; }

    /// <summary>Goes on from where it is, or from the beginning if it was over.</summary>
    public void Play()
    {
        if (Time >= Length) Time = 0;
        IsPlaying = true;
        EveryFrame("play", Run);
    }

    public void Pause()
    {
        IsPlaying = false;
        StopMotion("play");
    }

    bool Run(float seconds)
    {
        float next = Time + seconds;
        IsPlaying = next < Length || Loops && Length > 0;
        Time = next < Length || !Loops ? next : next % Length;
        if (next >= Length) OnFinished?.Invoke();
        return IsPlaying;
    }

    protected override SKSize MeasureContent(SKSize room) => float.IsInfinity(room.Width) ? new(320, 180) : new(room.Width, room.Width * 9 / 16);

    protected override void Paint(SKCanvas canvas)
    {
        float start = 0;
        foreach (var scene in scenes)
        {
            if (Time < start + scene.Seconds || scene == scenes[^1])
            {
                canvas.ClipRect(Bounds);
                scene.Paint(canvas, Size, Math.Clamp((Time - start) / scene.Seconds, 0, 1));
                return;
            }
            start += scene.Seconds;
        }
    }
}
