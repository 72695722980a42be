using Kestro.Core;
using Kestro.Runtime.Services;
using Kestro.Ui;

namespace Kestro.Runtime.Travel;

public sealed record MenuSpotInfoData(TimeOfDay TimeOfDay, WeatherCondition WeatherCondition, SpotInfoCardData Spot);

/// <summary>The sky over the running trip, and who bites under it. A press on a fish says what it thinks of the lure.</summary>
public sealed class MenuSpotInfo : Row
{
    public MenuSpotInfo(MenuSpotInfoData data)
    {
        (Id, Gap, AlignItems) = ("spotInfo", 4, Align.Center);
        Children =
        [
            Sky(SkyIcons.Of(data.TimeOfDay), LocalizationTexts.GetTimeOfDayKey(data.TimeOfDay)),
            Sky(SkyIcons.Of(data.WeatherCondition), LocalizationTexts.GetWeatherKey(data.WeatherCondition)),
            new Spacer(6),
            .. from fish in data.Spot.FishCards
               orderby fish.EncounterPercentage descending
               select new SpotFishBrief(fish, data.Spot.SumEncounter, onDark: true),
        ];
    }

    static Column Sky(string icon, Term name) => new()
    {
        Width = 48, AlignItems = Align.Top, Children = [new Image(icon, 30), new Label(name, Theme.Tiny.OnDark)],
    };
}

/// <summary>A fish in the least room: its picture, and how often it is there; in green if it likes the lure.</summary>
public sealed class SpotFishBrief : Button
{
    /// <param name="onDark">light letters, for dark surroundings</param>
    public SpotFishBrief(SpotFishCardData fish, float sum, bool onDark = false)
    {
        bool bites = fish.LurePower > 0;
        Grow = 1;
        OnTap = () => Tooltip.Show(this, fish.FishName, fish.Explain(sum));
        Child = new Column
        {
            AlignItems = Align.Top,
            Children =
            [
                new Image(fish.Picture) { Width = 56, Height = 32 },
                new Label($"{fish.PercentOf(sum)}<size=75%>%</size>", Theme.Strong.Sized(17) with { LineHeight = 1.1f })
                {
                    Color = bites ? onDark ? Theme.Leaf.Top : Theme.Green : onDark ? Theme.Mist : Theme.Ink,
                },
            ],
        };
    }
}

/// <summary>The pictures of hours and weathers.</summary>
public static class SkyIcons
{
    public static string Of(TimeOfDay time) => time switch
    {
        TimeOfDay.Dawn => "sunrise", TimeOfDay.Day => "sun", TimeOfDay.Dusk => "sunrise-over-mountains", _ => "crescent-moon",
    };

    public static string Of(WeatherCondition weather) => weather == WeatherCondition.Clear ? "sparkles" : "cloud";
}
