using Kestro.Ui;
using SkiaSharp;
using Xunit;

namespace Kestro.Tests.Ui;

/// <summary>A window wider than the stage.</summary>
public sealed class WideWindowTests : IDisposable
{
    readonly Stage stage = new();
    readonly List<string> pressed = [];

    public WideWindowTests() => stage.Resize(1920, 1080);

    public void Dispose() => stage.Dispose();

    /// <summary>A map that is wider than the stage, with a pin far to the right of it.</summary>
    sealed class Map(Action onPin) : View
    {
        protected override Element Build() => new Panel
        {
            Skin = new() { Fill = Theme.Sky },
            Child = new Panel
            {
                Width = 1600, Align = Align.TopLeft,
                Child = new Button(onPin) { Width = 60, Height = 60, Align = Align.TopLeft, Margin = new(700, 400, 0, 0), Skin = new() { Fill = Theme.Red } },
            },
        };
    }

    sealed class Question : View
    {
        protected override Element Build() => new Panel { Width = 300, Height = 200, Align = Align.Center, Blocks = true };
    }

    static readonly SKPoint Pin = new(730, 430);

    void Press()
    {
        stage.Press(0, Pin);
        stage.Release(0, Pin);
    }

    [Fact]
    public void What_is_beside_the_stage_is_seen_and_can_be_pressed()
    {
        stage.Add(new Map(() => pressed.Add("pin")));
        using var window = SKSurface.Create(new SKImageInfo(1920, 1080));
        stage.Draw(window.Canvas);
        using var picture = SKBitmap.FromImage(window.Snapshot());
        Assert.Equal(Theme.Sky, picture.GetPixel(20, 500));
        Assert.Equal(Theme.Red, picture.GetPixel(960 + (int)((Pin.X - Stage.Width / 2) * stage.Scale), (int)(Pin.Y * stage.Scale)));
        Press();
        Assert.Equal(["pin"], pressed);
    }

    [Theory]
    [InlineData(1400, 840), InlineData(1366, 768), InlineData(1921, 1081)]
    public void A_shade_has_no_seams(int width, int height)
    {
        stage.Resize(width, height);
        stage.Add(new Question { Modal = true });
        stage.Step(1);
        using var window = SKSurface.Create(new SKImageInfo(width, height));
        window.Canvas.Clear(SKColors.White);
        stage.Draw(window.Canvas);
        using var picture = SKBitmap.FromImage(window.Snapshot());
        Assert.Single(Enumerable.Range(0, width).Select(x => picture.GetPixel(x, height - 20)).Distinct());
        Assert.Single(Enumerable.Range(0, height).Select(y => picture.GetPixel(20, y)).Distinct());
    }

    [Fact]
    public void A_popup_covers_what_is_beside_the_stage()
    {
        stage.Add(new Map(() => pressed.Add("pin")));
        stage.Add(new Question { Modal = true });
        Press();
        Assert.Empty(pressed);
    }
}
