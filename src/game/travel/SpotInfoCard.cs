using Kestro.Core;
using Kestro.Ui;

namespace Kestro.Runtime.Travel;

/// <summary>
/// A spot with its fish. The chosen one shows its picture and all that is to know; the others show just enough to compare, unless there is room for all of them to
/// lie open side by side.
/// </summary>
public sealed class SpotInfoCard : Button
{
    static readonly Skin PictureShade = new() { Fill = (Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(140)), Radius = 14 };

    const int Main = 3;

    readonly SpotInfoCardData data;
    readonly int beside;

    /// <param name="beside">so many lie open side by side; 0 if one lies below the other</param>
    public SpotInfoCard(SpotInfoCardData data, bool isSelected, Action<int> onSelected, int beside = 0) : base(() => onSelected(data.SpotIndex))
    {
        (this.data, this.beside) = (data, beside);
        (Id, Padding, Interactable) = ($"spot{data.SpotIndex}", new(10, 9, 10, 12), !data.IsLocked);
        Identity = data.SpotIndex < 2 ? (int)UIElementIdentity.SpotViewFirstSpot + data.SpotIndex : 0;
        Skin = data.IsLocked ? Theme.Well : isSelected ? Theme.ChosenCard : Theme.CardButton;
        bool isOpen = isSelected || beside > 0, hasPicture = isOpen && data.Picture != null;
        if (hasPicture || beside > 0) Grow = 1;
        Element? fish = data.IsLocked ? null : data.FishCards.Count == 0 ? Warning() : isOpen ? Table() : Line();
        Child = data.IsLocked && beside > 0 ? Closed() : isOpen || data.IsLocked || data.Picture == null
            ? new Column { Gap = 6, Children = [hasPicture ? Picture() : Head(isSelected), fish] }
            : new Row { Gap = 6, Children = [Thumbnail(), new Column { Grow = 1, Gap = 2, Align = Align.Center, Children = [Head(isSelected), fish] }] };
    }

    Column Closed() => new()
    {
        Align = Align.Center, AlignItems = Align.Center, Gap = Theme.Space.S,
        Children =
        [
            new Image("lock-key-fill", 64) { Tint = Theme.InkSoft }, new Label((Term)"FSS_LOCKED", Theme.Heading) { Color = Theme.InkSoft, Align = Align.Center },
            new Label(data.LockedText ?? "", Theme.Strong) { Color = Theme.InkSoft, Align = Align.Center },
        ],
    };

    /// <summary>A glimpse of a place that isn't chosen.</summary>
    Panel Thumbnail() => new()
    {
        Width = 112, MinHeight = 84, Margin = new(-2, -1, 0, -4), Children = [new Image(data.Picture) { Fit = Fit.Cover, Radius = 13 }, new Panel { Skin = Light() }],
    };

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

    Row Line() => new()
    {
        Gap = 2, Children = [.. ByFrequency.Select((fish, index) => new SpotFishBrief(fish, data.SumEncounter) { Touchable = false, Identity = FishIdentity(index) })],
    };

    /// <summary>The three that are met most are seen first; the others stand small below them.</summary>
    Column Table()
    {
        bool isTight = beside > 2; // a third of the window
        int others = data.FishCards.Count - Main;
        SpotFishInfoCard[] cards = [.. ByFrequency.Select((fish, i) => new SpotFishInfoCard(fish, data.SumEncounter, isMain: i < Main, isNarrow: others > (isTight ? 2 : 3))
        {
            Identity = FishIdentity(i), Grow = 1,
        })];
        return new()
        {
            Gap = 4,
            Children =
            [
                new Grid { Columns = Main, Gap = 6, Children = [.. cards.Take(Main)] },
                others <= 0 ? null : isTight && others != 3 ? new Grid { Columns = 2, Children = [.. cards.Skip(Main)] } : new Row { Children = [.. cards.Skip(Main)] },
                beside > 0 ? null : Legend(),
            ],
        };
    }

    /// <summary>What the two numbers of a fish mean.</summary>
    public static Row Legend() => new()
    {
        Align = Align.Top, Height = 20, Gap = 5, AlignItems = Align.Center,
        Children =
        [
            new Label("%", Theme.Strong.Sized(16)), new Label(new Term("FSS_LEGEND_CHANCE"), Theme.Small),
            new Spacer(12),
            new Image("tackle-fishing-lure", 16) { Tint = Theme.Green }, new Label(new Term("FSS_LEGEND_LURE"), Theme.Small),
        ],
    };

    /// <summary>The most frequent first.</summary>
    IEnumerable<SpotFishCardData> ByFrequency => data.FishCards.OrderByDescending(fish => fish.EncounterPercentage);
}

/// <summary>A fish of a spot: how often it is there, and what it thinks of the lure. A press explains both. What the lure leaves cold is pale.</summary>
public sealed class SpotFishInfoCard : Button
{
    const float Pale = 0.5f;

    static readonly Skin Water = Theme.Well with { Radius = Theme.Radius.Small };

    /// <param name="isMain">one of those that the place is known for</param>
    /// <param name="isNarrow">the others have little room: the colour alone says what the number is</param>
    public SpotFishInfoCard(SpotFishCardData fish, float sum, bool isMain, bool isNarrow)
    {
        bool bites = fish.LurePower > 0;
        (Id, Skin, Padding) = ($"fish{(int)fish.FishFamilyType}", isMain ? Water : null, isMain ? new(4, 3, 4, 5) : new(2, 0));
        OnTap = () => Tooltip.Show(this, "TT_LURE_POWER_TITLE", fish.Explain(sum));
        // there is air around a painted fish
        var picture = new Image(fish.Picture) { Width = isMain ? 132 : isNarrow ? 48 : 62, Height = isMain ? 72 : 36, Margin = new(0, isMain ? -8 : -2), Alpha = bites ? 1 : Pale };
        var name = new Label(fish.FishName, isMain ? Theme.Strong.Sized(16) : Theme.Small with { Color = Theme.Ink });
        var often = new Label($"{fish.PercentOf(sum)}<size=75%>%</size>", Theme.Strong.Sized(isMain ? 22 : 18) with { LineHeight = 1.1f });
        var likes = new Row
        {
            Gap = 3, AlignItems = Align.Center,
            Children =
            [
                new Image("tackle-fishing-lure", 16) { Tint = bites ? Theme.Green : Theme.InkSoft, Visible = isMain || !isNarrow },
                new Label(bites ? $"{fish.LurePower}" : "X", Theme.Strong.Sized(isMain ? 18 : 16) with { LineHeight = 1.1f }) { Color = bites ? Theme.Green : Theme.InkSoft },
            ],
        };
        Child = new Column
        {
            AlignItems = Align.Top,
            Children = isMain ? [picture, name, new Row { Gap = Theme.Space.S, Children = [often, likes] }] : [new Row { Gap = 5, Children = [picture, often, likes] }, name],
        };
    }
}
