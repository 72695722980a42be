using Kestro.Core;
using Kestro.Engine;
using Kestro.Runtime.Services;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Travel;

/// <param name="Destination">where the journey goes</param>
public sealed record ChangeDestinationLoadViewData(SKImage Picture, Term Destination, Term Spot);

/// <summary>The journey to another place: its picture, slowly coming nearer, while the place itself is made ready.</summary>
public sealed class ChangeDestinationLoadView : UIPrefabView<ChangeDestinationLoadViewData>, IHidesWorld
{
    const float JourneySeconds = 9, WaveSeconds = 1.6f;

    static readonly Skin Shade = new() { Fill = (Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(225)) };

    public override bool FillsWindow => true;
    public override bool HoldsBackKey => true;
    public override void OnBackKey() => ToastMessage.ShowToastMessage("UI_BACK_KEY_INACTIVE");

    protected override Element Build()
    {
        var picture = new Image(Data.Picture) { Fit = Fit.Cover };
        picture.Animate("near", JourneySeconds, t => picture.Scale = 1 + 0.16f * t, Theme.Ease.Linear);
        var boat = new Image("sailboat", 92) { Align = Align.Center };
        boat.Animate("waves", WaveSeconds, t => (boat.Rotation, boat.Offset) = (-7 + 14 * t, new(0, 8 * MathF.Sin(t * MathF.PI))), Theme.Ease.InOut)
            .Repeat(backAndForth: true);
        return new Panel
        {
            Blocks = true,
            Children =
            [
                picture,
                new Panel { Align = Align.BottomBar, Height = 460, Margin = new(0, 0, 0, -2), Skin = Shade },
                new SafeArea
                {
                    Child = new Column
                    {
                        Align = Align.BottomBar, Padding = new(30, 0, 30, 70), Gap = Theme.Space.S, AlignItems = Align.Center,
                        Children =
                        [
                            boat,
                            new Label(Data.Destination, Theme.OnPicture.Sized(26)) { Align = Align.Center, Margin = new(0, 14, 0, 0) },
                            new Label(Data.Spot, Theme.Display.Sized(46)) { Id = "spot", Align = Align.Center },
                        ],
                    },
                },
            ],
        };
    }
}

/// <summary>Covers the screen during a journey.</summary>
public sealed class ChangeDestinationLoadViewController(ScreenServices services)
    : ScreenController<ChangeDestinationLoadView, ChangeDestinationLoadViewData>(services, ViewType.PopUp)
{
    /// <summary>Long enough to read where it goes.</summary>
    const double ShortestJourney = 1.2;

    /// <summary>Does the work behind the picture of a spot, and uncovers the screen however the work ends.</summary>
    /// <param name="time">the hour at which the player will arrive, as he has chosen it or as the place has it</param>
    /// <param name="weather">likewise</param>
    /// <param name="arrive">after work that was done: opens what the player sees there. The picture goes when it stands.</param>
    public async Task Behind(string destinationId, int spot, TimeOfDay time, WeatherCondition weather, Func<Task> work, Action arrive)
    {
        await Open(() => new(Art.Spot(destinationId, spot, time, weather), LocalizationTexts.GetDestinationName(destinationId),
            LocalizationTexts.GetSpotName(destinationId, $"{spot}"))).HasLoaded();
        try
        {
            double start = GameLoop.Current.Clock.RealSeconds;
            await work();
            await Wait.Until(() => GameLoop.Current.Clock.RealSeconds >= start + ShortestJourney);
            arrive();
            await UIManager.Settled();
        }
        finally
        {
            CloseView();
        }
    }
}
