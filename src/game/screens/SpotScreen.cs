/*
 * Lets the player choose a fishing spot, a time of day and the weather, and shows whether the trip
 * costs a ticket. Build creates the controls, and their Bind lambdas read the current Data, so new
 * data restyles them in place. A tap changes nothing here: it only calls a callback with the
 * choice, and the highlight moves once Data carries the new selection. The spot cards are the
 * exception to binding, as they take their state when they are made.
 */
using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Screens;

public enum DayTime { Dawn, Day, Dusk, Night }

public enum Weather { Clear, Cloudy }

/// <summary>
/// LurePower above 0 means the current lure works on this fish; at 0 or below the card shows "none"
/// in red.
/// </summary>
public sealed record SpotFish(string Name, SKImage Picture, int Percent, int LurePower);

/// <summary>
/// A LockText of null means the spot is open. Otherwise the text takes the place of the name on the
/// card, and the card is disabled.
/// </summary>
public sealed record Spot(string Name, SKImage Picture, IReadOnlyList<SpotFish> Fish, string? LockText = null);

/// <summary>
/// Selected has to be a valid index into Spots: Picture uses it unchecked, so an empty list would
/// throw.
/// </summary>
public sealed record SpotData(string Destination, IReadOnlyList<Spot> Spots, int Selected, int Tickets)
{
    public DayTime Time { get; init; }
    public Weather Weather { get; init; }
    /// <summary>What the place has right now: going there like this is free.</summary>
    public DayTime FreeTime { get; init; }
    public Weather FreeWeather { get; init; }
    public SKImage? Lure { get; init; }
    public Rarity LureRarity { get; init; }
    public int LureCount { get; init; }

    /// <summary>
    /// One difference is enough. If Dawn and Clear are free, then Night with Clear is paid, and so
    /// is Dawn with Cloudy.
    /// </summary>
    public bool IsPaid => Time != FreeTime || Weather != FreeWeather;
}

/// <summary>Pick a spot, a time of day and the weather, then travel.</summary>
public sealed class SpotScreen : View<SpotData>
{
    /// <summary>
    /// Conditions makes a button for every DayTime and TimeChoice looks its icon up here, so a new
    /// enum value without an entry throws while the screen is built. The same holds for
    /// WeatherIcons.
    /// </summary>
    static readonly Dictionary<DayTime, string> TimeIcons = new()
    {
        [DayTime.Dawn] = "sunrise", [DayTime.Day] = "sun", [DayTime.Dusk] = "sunrise-over-mountains", [DayTime.Night] = "crescent-moon",
    };

    static readonly Dictionary<Weather, string> WeatherIcons = new() { [Weather.Clear] = "sparkles", [Weather.Cloudy] = "cloud" };

    /// <summary>
    /// OnHome, OnGear and OnTravel are passed to their buttons by value in Build and must be set
    /// before it. OnSpot, OnTime and OnWeather are read at each tap.
    /// </summary>
    public Action? OnHome { get; set; }
    public Action<int>? OnSpot { get; set; }
    public Action<DayTime>? OnTime { get; set; }
    public Action<Weather>? OnWeather { get; set; }
    public Action? OnGear { get; set; }
    public Action? OnTravel { get; set; }

    protected override Element Build() => new ScreenFrame("", OnBack, OnHome)
    {
        Content = [Picture(), Spots(), Conditions(), Footer()],
    }.Bind(frame => (frame.Title, frame.Money) = (Data.Destination, [("admission-tickets", Data.Tickets)]));

    Panel Picture() => new()
    {
        Grow = 1,
        Children =
        [
            new Image { Fit = Fit.Cover, Radius = 18 }.Bind(image => image.Source = Data.Spots[Data.Selected].Picture),
            new Label(Theme.Display.Sized(32)) { Align = Align.BottomLeft, Margin = new(16, 0, 0, 8) }
                .Bind(label => label.Text = Data.Spots[Data.Selected].Name),
        ],
    };

    /// <summary>
    /// SpotCard binds nothing, so the chosen state travels inside the item: a new selection changes
    /// the tuple of both the old card and the new one.
    /// </summary>
    Column Spots() => new Column { Gap = Theme.Space.M }
        .Each(() => Data.Spots.Select((spot, i) => (spot, i, Chosen: i == Data.Selected)), item => SpotCard(item.spot, item.i, item.Chosen));

    /// <summary>
    /// The index is 0-based in the id and in the callback but shown from 1, so the card "spot0" is
    /// labelled 1.
    /// </summary>
    Button SpotCard(Spot spot, int index, bool chosen) => new(() => OnSpot?.Invoke(index))
    {
        Id = $"spot{index}", Height = 136, Enabled = spot.LockText == null, Padding = new(14, 8, 14, 10),
        Skin = chosen ? Theme.ChosenCard : Theme.CardButton,
        Child = new Column
        {
            Gap = 4,
            Children =
            [
                new Row
                {
                    Gap = Theme.Space.S, Height = 30,
                    Children =
                    [
                        new Label($"{index + 1}", Theme.Heading with { Color = Theme.Sky }),
                        new Label(spot.LockText ?? spot.Name, Theme.Heading.Sized(21)) { Grow = 1 },
                        spot.LockText != null ? new Image("lock-key-fill", 24) { Tint = Theme.InkSoft } : null,
                        chosen ? new Image("check-bold", 24) { Tint = Theme.Green } : null,
                    ],
                },
                new Row { Gap = 6, Children = [.. spot.Fish.Select(Fish)] },
            ],
        },
    };

    static Column Fish(SpotFish fish)
    {
        bool bites = fish.LurePower > 0;
        var color = bites ? Theme.Green : Theme.Red;
        return new Column
        {
            Grow = 1, AlignItems = Align.Top,
            Children =
            [
                new Image(fish.Picture) { Width = 74, Height = 44 },
                new Label($"{fish.Percent}<size=75%>%</size>", Theme.Strong with { LineHeight = 1.1f }),
                new Row
                {
                    Gap = 3,
                    Children =
                    [
                        new Image("tackle-fishing-lure", 15) { Tint = color },
                        new Label(bites ? $"{fish.LurePower}" : "none", Theme.Tiny) { Color = color },
                    ],
                },
            ],
        };
    }

    /// <summary>
    /// GetValues returns the values in numeric order, so the order in which the enums are declared
    /// is the order of the buttons.
    /// </summary>
    Row Conditions() => new()
    {
        Gap = 6, Height = 96,
        Children = [.. Enum.GetValues<DayTime>().Select(TimeChoice), new Spacer(6), .. Enum.GetValues<Weather>().Select(WeatherChoice)],
    };

    Button TimeChoice(DayTime time) =>
        Choice($"{time}", TimeIcons[time], () => OnTime?.Invoke(time), () => Data.Time == time, () => Data.FreeTime == time);

    Button WeatherChoice(Weather weather) =>
        Choice($"{weather}", WeatherIcons[weather], () => OnWeather?.Invoke(weather), () => Data.Weather == weather,
            () => Data.FreeWeather == weather);

    /// <summary>
    /// Both conditions are functions because the bindings ask them again after the button is made.
    /// They are independent: a choice can be highlighted, carry the "Now" badge, both or neither.
    /// </summary>
    static Button Choice(string name, string icon, Action onTap, Func<bool> isChosen, Func<bool> isNow) => new Button(onTap)
    {
        Id = name.ToLowerInvariant(), Grow = 1, Height = 92,
        Children =
        [
            new Image(icon, 40) { Align = Align.Top, Margin = new(0, 13, 0, 0) },
            new Label(name, Theme.Strong.Sized(15)) { Align = Align.Bottom, Margin = new(0, 0, 0, 11) }
                .Bind(label => label.Color = isChosen() ? Theme.White : Theme.Ink),
            new Badge("Now") { Color = Theme.Leaf, Align = Align.Top, Margin = new(0, -15, 0, 0) }.Bind(badge => badge.Visible = isNow()),
        ],
    }.Bind(button => button.Skin = (isChosen() ? Theme.BlueButton : Theme.WhiteButton) with { Radius = 16, Lip = 5 });

    Row Footer() => new()
    {
        Gap = Theme.Space.M, Height = 78,
        Children =
        [
            new Button(OnGear)
            {
                Id = "gear", Width = 92, Height = 78,
                Children =
                [
                    new Image { Margin = new(8, 6, 8, 14) }.Bind(image => image.Source = Data.Lure),
                    new AmountLabel().Bind(label => label.Amount = Data.LureCount),
                ],
            }.Bind(button => button.Skin = Theme.Of(Data.LureRarity).Frame),
            new PrimaryButton("Travel", OnTravel) { Id = "travel", Grow = 1, Height = 78, TextSize = 32 }.Bind(button =>
            {
                // The price is the same single ticket whether the time, the weather or both differ
                // from the free ones.
                button.Text = Data.IsPaid ? "Travel  <size=85%><sprite name=admission-tickets> 1</size>" : "Travel for free";
                button.Look = Data.IsPaid ? Theme.GoldButton : Theme.GreenButton;
            }),
        ],
    };
}
