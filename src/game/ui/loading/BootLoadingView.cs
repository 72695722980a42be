using Kestro.Engine;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Ui;

/// <param name="Picture">fills the screen</param>
/// <param name="Fish">leaps over the game's name</param>
public sealed record BootLoadingViewData(SKImage Picture, SKImage? Fish, string VersionNumber)
{
    /// <summary>The same for a window that is wider than the stage.</summary>
    public Func<SKImage>? WidePicture { get; init; }
    /// <summary>0 to 1.</summary>
    public float Progress { get; init; }
    /// <summary>What is being done, in the game's words.</summary>
    public string Description { get; init; } = "";
}

/// <summary>The first thing a player sees: how far the start has come.</summary>
public sealed class BootLoadingView : UIPrefabView<BootLoadingViewData>, IHidesWorld
{
    public override bool FillsWindow => true;
    public override bool HoldsBackKey => true;
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build() => new Panel
    {
        Blocks = true,
        Children =
        [
            new Image { Fit = Fit.Cover, Cached = true }.Bind(image => image.Source = Stage!.SideWidth > 0 && Data.WidePicture?.Invoke() is { } wide ? wide : Data.Picture),
            new Panel { Align = Align.BottomBar, Height = 360, Skin = new Skin { Fill = (Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(200)) } },
            new MakesRoom
            {
                Children =
                [
                    new Logo(Data.Fish) { Align = Align.Top, Margin = new(0, 70, 0, 0) },
                    new Column
                    {
                        Align = Align.Bottom, Width = Stage.Width, Padding = new(48, 0, 48, 26), Gap = 10, AlignItems = new(Place.Fill, Place.End),
                        Children =
                        [
                            new Label(new Term("BL_LOADING"), Theme.OnBar.Sized(18)) { Wrap = true, Align = Align.Top, MaxWidth = 400 },
                            new Meter(34) { Id = "progress", Margin = new(0, 8, 0, 0) }
                                .Bind(meter => (meter.Value, meter.Text) = (Data.Progress, $"{(int)(Data.Progress * 100)}%")),
                            new Label(Theme.OnPicture.Sized(19)) { Id = "description", Align = Align.Top }.Bind(label => label.Text = Data.Description),
                            new Label($"Version: {Data.VersionNumber}", Theme.Tiny)
                            {
                                Id = "version", Align = Align.Top, Color = Theme.Mist.WithAlpha(180), Margin = new(0, 14, 0, 0),
                            },
                        ],
                    },
                ],
            },
        ],
    };
}

/// <summary>The words over the title picture. They go while the player is asked something, so that nothing peeks out from behind the question.</summary>
sealed class MakesRoom : SafeArea
{
    /// <summary>Between two questions they have hardly begun to come back.</summary>
    const float SecondsToGo = Theme.Time.Fast, SecondsToComeBack = Theme.Time.Slow;

    public MakesRoom() => EveryFrame("make room", seconds =>
    {
        bool isAsked = Stage!.Views.Any(view => view.Modal);
        Alpha = Math.Clamp(Alpha + (isAsked ? -seconds / SecondsToGo : seconds / SecondsToComeBack), 0, 1);
        return true;
    });
}

/// <summary>The game's name, with a fish that leaps over it.</summary>
public sealed class Logo : Panel
{
    static readonly TextStyle Letters = Theme.Display with { Size = 116, Outline = Theme.Deep };

    public Logo(SKImage? fish)
    {
        (Width, Height, Touchable) = (460, 290, false);
        Children =
        [
            new Image(fish) { Width = 230, Height = 130, Align = Align.Top, Margin = new(90, 18, 0, 0), Rotation = -24 },
            new Label("Kestro", Letters) { Align = Align.Bottom, Margin = new(0, 0, 0, 34) },
            new Panel
            {
                Width = 250, Height = 46, Align = Align.Bottom, Rotation = -2, Skin = Theme.Plate with { Radius = 16, Lip = 4 },
                Child = new Label(new Term("BOOT_SIGN"), Theme.Title.Sized(23)) { Align = Align.Center, Margin = new(0, 0, 0, 4) },
            },
        ];
    }
}
