using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Ui;

public enum LoaderType
{
    None,
    /// <summary>A float that bobs on the waves, on a dark ground.</summary>
    Animation,
    /// <summary>Only takes the presses; the float shows itself when it takes long.</summary>
    Transparent,
    /// <summary>A full picture, on which the same float shows itself when it takes long: the world behind is changing.</summary>
    Animation_2,
}

public sealed record UniversalLoaderViewData(LoaderType LoaderType);

/// <summary>Stands over the screen while an answer is awaited.</summary>
public sealed class UniversalLoaderView : UIPrefabView<UniversalLoaderViewData>
{
    /// <summary>Most answers come sooner: a loader that only flashes up disturbs.</summary>
    const float PatienceSeconds = 0.5f;

    public override bool HoldsBackKey => true;
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build() => new Panel
    {
        Blocks = true,
        Skin = Data.LoaderType switch
        {
            LoaderType.Animation => Theme.Shade,
            LoaderType.Animation_2 => new Skin { Fill = (Theme.Sky, Theme.Deep) },
            _ => null,
        },
        Child = Data.LoaderType switch
        {
            LoaderType.None => null,
            LoaderType.Transparent => Late(new Panel { Skin = Theme.Shade, Child = new BobbingFloat { Align = Align.Center } }),
            LoaderType.Animation_2 => Late(new Panel { Child = new BobbingFloat { Align = Align.Center } }),
            _ => new BobbingFloat { Align = Align.Center },
        },
    };

    static Panel Late(Panel sign)
    {
        sign.Alpha = 0;
        sign.Animate("patience", PatienceSeconds, _ => { }).Then(() => sign.FadeTo(1));
        return sign;
    }
}

/// <summary>A fishing float on calm water, with rings around it: somebody is waiting for a bite.</summary>
public sealed class BobbingFloat : Element
{
    const float RingSeconds = 2.4f, FloatHeight = 156;
    const int Rings = 3;

    float time;

    public BobbingFloat()
    {
        (Width, Height, Touchable) = (260, 240, false);
        EveryFrame("bob", seconds =>
        {
            time += seconds;
            Invalidate(Change.Paint);
            return true;
        });
    }

    protected override SKSize MeasureContent(SKSize room) => new(Width, Height);

    protected override void Paint(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Translate(Size.Width / 2, Size.Height * 0.68f);
        PaintRings(canvas, paint);
        float dip = 7 * MathF.Sin(time * 2.6f) + 3 * MathF.Sin(time * 4.1f);
        canvas.Save();
        canvas.ClipRect(new(-80, -200, 80, 9)); // the rest is under water
        canvas.Translate(0, dip);
        canvas.RotateDegrees(6 * MathF.Sin(time * 1.7f));
        PaintFloat(canvas);
        canvas.Restore();
    }

    void PaintRings(SKCanvas canvas, SKPaint paint)
    {
        paint.Style = SKPaintStyle.Stroke;
        for (int i = 0; i < Rings; i++)
        {
            float age = (time / RingSeconds + i / (float)Rings) % 1;
            paint.StrokeWidth = 5 * (1 - age) + 1;
            paint.Color = Theme.Mist.WithAlpha((byte)(220 * (1 - age)));
            canvas.DrawOval(0, 8, 30 + 95 * age, 9 + 28 * age, paint);
        }
        paint.Style = SKPaintStyle.Fill;
    }

    void PaintFloat(SKCanvas canvas)
    {
        const float belowWater = 34;
        var picture = Assets.Icon("float", (int)MathF.Ceiling(FloatHeight * (Stage?.Scale ?? 1)));
        canvas.DrawImage(picture, SKRect.Create(-FloatHeight / 2, belowWater - FloatHeight, FloatHeight, FloatHeight), new SKSamplingOptions(SKFilterMode.Linear));
    }
}
