using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Travel;

/// <summary>A spot with its fish. The chosen one shows its picture and all that is to know; the others show just enough to compare.</summary>
public sealed class SpotInfoCard : Button
{
    static readonly Skin PictureShade = new() { Fill = (Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(140)), Radius = 14 };

    readonly SpotInfoCardData data;

    public SpotInfoCard(SpotInfoCardData data, bool isSelected, Action<int> onSelected) : base(() => onSelected(data.SpotIndex))
    {
        this.data = data;
        (Id, Padding, Interactable) = ($"spot{data.SpotIndex}", new(10, 9, 10, 12), !data.IsLocked);
        Identity = data.SpotIndex < 2 ? (int)UIElementIdentity.SpotViewFirstSpot + data.SpotIndex : 0;
        Skin = data.IsLocked ? Theme.Well : isSelected ? Theme.ChosenCard : Theme.CardButton;
        bool hasPicture = isSelected && data.Picture != null;
        if (hasPicture) Grow = 1;
        Child = new Column
        {
            Gap = 6,
            Children = [hasPicture ? Picture() : Head(isSelected), data.IsLocked ? null : data.FishCards.Count == 0 ? Warning() : isSelected ? Table() : Line()],
        };
    }

    Panel Picture() => new()
    {
        Grow = 1, MinHeight = 60,
        Children =
        [
            new Image(data.Picture) { Fit = Fit.Cover, Radius = 14 },
            new Panel { Skin = Light() },
            new Panel { Skin = PictureShade, Align = Align.BottomBar, Height = 70 },
            new Label(data.SpotName, Theme.Display.Sized(30)) { Align = Align.BottomLeft, Margin = new(14, 0, 60, 6) },
            data.HasLiveEvent ? new Image("trophy", 34) { Align = Align.BottomRight, Margin = 10 } : null,
        ],
    };

    /// <summary>The pictures were painted by day: this is what other hours and clouds make of them.</summary>
    Skin Light()
    {
        var (top, bottom) = data.TimeOfDay switch
        {
            TimeOfDay.Dawn => (Theme.Amber.WithAlpha(70), Theme.Coral.WithAlpha(50)),
            TimeOfDay.Dusk => (Theme.Coral.WithAlpha(110), Theme.Deep.WithAlpha(120)),
            TimeOfDay.Dark => (Theme.Night.WithAlpha(190), Theme.Deep.WithAlpha(120)),
            _ => (Theme.White.WithAlpha(0), Theme.White.WithAlpha(0)),
        };
        if (data.WeatherCondition == WeatherCondition.Cloudy && data.TimeOfDay != TimeOfDay.Dark) top = Theme.InkSoft.WithAlpha(150);
        return new() { Fill = (top, bottom), Radius = 14 };
    }

    Row Head(bool isSelected) => new()
    {
        Gap = Theme.Space.S, Height = 28, Margin = new(4, 0),
        Children =
        [
            data.IsLocked ? new Image("lock-key-fill", 22) { Tint = Theme.InkSoft }
                : new Label($"{data.SpotIndex + 1}", Theme.Heading with { Color = Theme.Sky }),
            new Label(data.IsLocked ? "FSS_LOCKED" : data.SpotName, Theme.Heading.Sized(21)) { Grow = 1, Color = data.IsLocked ? Theme.InkSoft : Theme.Ink },
            data.LockedText is { } reason ? new Label(reason, Theme.Strong.Sized(15)) { Color = Theme.InkSoft } : null,
            data.HasLiveEvent ? new Image("trophy", 26) : null,
            isSelected ? new Image("check-bold", 24) { Tint = Theme.Green } : null,
        ],
    };

    int FishIdentity(int index) => (int)((index, data.SpotIndex) switch
    {
        (0, 0) => UIElementIdentity.SpotViewFirstSpotFirstItem, (0, 1) => UIElementIdentity.SpotViewSecondSpotFirstItem, _ => UIElementIdentity.None,
    });

    static Label Warning() => new(Theme.Small) { Term = "UI_SELECT_TIME_DAY" };

    Row Line() => new() { Gap = 6, Children = [.. ByFrequency.Select((fish, index) => new SpotFishBrief(fish, data.SumEncounter) { Touchable = false, Identity = FishIdentity(index) })] };

    Column Table() => new()
    {
        Gap = 5,
        Children =
        [
            new Grid
            {
                Columns = data.FishCards.Count is 4 or > 6 ? 4 : 3, Gap = 6, Children = [.. ByFrequency.Select((fish, index) => new SpotFishInfoCard(fish, data.SumEncounter) { Identity = FishIdentity(index) })],
            },
            Legend(),
        ],
    };

    /// <summary>What the two numbers of a fish mean.</summary>
    static Row Legend() => new()
    {
        Align = Align.Top, Height = 20, Gap = 5, AlignItems = Align.Center,
        Children =
        [
            new Label("%", Theme.Strong.Sized(14)), new Label(new Term("FSS_LEGEND_CHANCE"), Theme.Tiny),
            new Spacer(12),
            new Image("tackle-fishing-lure", 15) { Tint = Theme.Green }, new Label(new Term("FSS_LEGEND_LURE"), Theme.Tiny),
        ],
    };

    /// <summary>The most frequent first.</summary>
    IEnumerable<SpotFishCardData> ByFrequency => data.FishCards.OrderByDescending(fish => fish.EncounterPercentage);
}

/// <summary>A fish of a spot: how often it bites, and what it thinks of the lure. A press explains that.</summary>
public sealed class SpotFishInfoCard : Button
{
    static readonly Skin Water = Theme.Well with { Radius = Theme.Radius.Small };

    public SpotFishInfoCard(SpotFishCardData fish, float sum)
    {
        bool bites = fish.LurePower > 0;
        var color = bites ? Theme.Green : Theme.Red;
        (Id, Skin, Padding) = ($"fish{(int)fish.FishFamilyType}", Water, new(4, 2, 4, 4));
        OnTap = () => Tooltip.Show(this, "TT_LURE_POWER_TITLE", bites ? "TT_LURE_POWER_AVAILABLE" : "TT_LURE_POWER_UNAVAILABLE");
        Child = new Column
        {
            AlignItems = Align.Top,
            Children =
            [
                new Image(fish.Picture) { Width = 96, Height = 48 },
                new Label(fish.FishName, Theme.Tiny) { Color = Theme.Ink },
                new Row
                {
                    Gap = 4, AlignItems = Align.Center,
                    Children =
                    [
                        new Label($"{fish.PercentOf(sum)}<size=75%>%</size>", Theme.Strong.Sized(17) with { LineHeight = 1.1f }),
                        new Image("tackle-fishing-lure", 15) { Tint = color },
                        new Label(bites ? $"{fish.LurePower}" : "X", Theme.Strong.Sized(15)) { Color = color },
                    ],
                },
            ],
        };
    }
}
