using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Shop;

public enum OfferState { Active, Bought, Expired }

public sealed record OfferData(string Id, string Title, Price Price, IReadOnlyList<Reward> Rewards)
{
    public OfferState State { get; init; }
    /// <summary>On the seal, such as "−40%" or "+25%".</summary>
    public string Seal { get; init; } = "";
    /// <summary>A scene as wide as a screen, with its things in the lower half and sky above.</summary>
    public SKImage? Poster { get; init; }
    /// <summary>The things alone.</summary>
    public SKImage? Picture { get; init; }
    /// <summary>In seconds; 0 if it has no end.</summary>
    public Func<double> EndsIn { get; init; } = () => 0;
    public int Bought { get; init; }
    public int Limit { get; init; } = 1;

    // What can be done with it.
    public Action? OnBuy { get; init; }
    /// <summary>A press on one of the rewards, by its place.</summary>
    public Action<Reward>? OnReward { get; init; }
    /// <summary>Its time has run out while somebody was looking.</summary>
    public Action? OnEnd { get; init; }
}

/// <summary>Bundles for a limited time. The first is the star, the others follow in a list.</summary>
public sealed class OfferShop : View<IReadOnlyList<OfferData>>
{
    const float Gap = 22;

    /// <summary>Beside its poster a wide window has the room to say what is in it.</summary>
    bool IsAlone => Data.Count == 1;
    OfferData WidePoster => IsAlone ? Data[0] with { Rewards = [] } : Data[0];

    OfferData? Star => Data.FirstOrDefault() is { State: OfferState.Active } first ? first : null;

    protected override Element Build() => new Panel
    {
        Children =
        [
            new Panel().Switch(() => (HasWideRoom, HasStar: Star != null), at => !at.HasWideRoom ? List(new Column { Gap = Gap }, hasStar: at.HasStar)
                : !at.HasStar ? List(new Grid { Gap = Gap, Columns = 2 }, hasStar: false)
                : new Spread(new Panel { Padding = new(4, 14) }.Switch(() => WidePoster, offer => new OfferPoster { Data = offer, FillsRoom = true }),
                    List(new Column { Gap = Gap }, hasStar: false, skip: 1))),
            new EmptyState("gift", "OFFERS_NONE", "OFFERS_NONE_DESC") { Host = "keeper-friendly" }.Bind(empty => empty.Visible = Data.Count == 0),
        ],
    };

    ScrollView List(Container offers, bool hasStar, int skip = 0) => new()
    {
        Id = "offers", Padding = new(4, 14, 4, 14),
        Content = new Column
        {
            Gap = Gap,
            Children =
            [
                offers.Each(() => Data.Skip(skip).Index(), offer => hasStar && offer.Index == 0 ? new OfferPoster { Data = offer.Item } : new OfferCard { Data = offer.Item }),
                skip == 0 ? null : Inside(),
                Outlook(),
            ],
        },
    };

    Column Inside() => new Column
    {
        Gap = Theme.Space.M,
        Children =
        [
            new SectionHeader("OFFERS_INSIDE"),
            new Flow { Gap = 18, Centered = true }.Each(() => IsAlone ? Data[0].Rewards : [], reward => new RewardButton(reward, 136, Data[0].OnReward, isNamed: true)),
        ],
    }.Bind(column => column.Visible = IsAlone);

    /// <summary>Where there are few, more will come.</summary>
    Row Outlook() => new Row
    {
        Skin = Theme.Well with { Radius = 22 }, Padding = 18, Gap = 16, AlignItems = Align.Center,
        Children =
        [
            new IconPlate("gift", 64, Theme.Card with { Radius = 32 }),
            new Label((Term)"OFFERS_NONE_DESC", Theme.Strong.Sized(18)) { Grow = 1, Wrap = true, Color = Theme.InkSoft },
        ],
    }.Bind(row => row.Visible = Data.Count is 1 or 2);
}

/// <summary>An offer as large as a poster: what is in it stands under the picture, beside the price.</summary>
public sealed class OfferPoster : View<OfferData>
{
    const float Radius = 26;
    static readonly Fill Dusk = (Theme.Night.WithAlpha(150), Theme.Night.WithAlpha(0));
    static readonly Skin Gilt = Theme.Feature with { Radius = Radius, Border = Theme.Gold.Top, BorderWidth = 4 };

    /// <summary>Stands alone over the screen, with more room for what is in it.</summary>
    public bool IsPopup { get; init; }
    /// <summary>The picture is as high as there is room.</summary>
    public bool FillsRoom { get; init; }
    /// <summary>The best piece stands before the picture.</summary>
    public OfferStar? Star { get; init; }

    protected override Element Build() => new Panel
    {
        Skin = Gilt,
        Children =
        [
            new Column
            {
                Margin = 4,
                Children =
                [
                    new Panel
                    {
                        Grow = FillsRoom ? 1 : 0, Height = FillsRoom ? float.NaN : Star != null ? 400 : IsPopup ? 340 : 296, Clip = true, Skin = new Skin
                        {
                            Fill = Theme.Wave, Radius = Radius - 4,
                        },
                        Children =
                        [
                            Star != null ? Star : new Image(Data.Poster ?? Data.Picture) { Fit = Data.Poster == null ? Fit.Contain : Fit.Cover },
                            new Panel { Align = Align.TopBar, Height = 150, Skin = new Skin { Fill = Dusk }, Touchable = false },
                        ],
                    },
                    IsPopup ? Large() : Small(),
                ],
            },
            new Column
            {
                Align = Align.TopLeft, Margin = new(22, 18, 0, 0), Gap = 6, AlignItems = Align.TopLeft,
                Children =
                [
                    new Label(Data.Title, Theme.Display.Sized(IsPopup ? 38 : 34)) { Id = "title", Wrap = true, MaxWidth = 340 },
                    new OfferTime { Data = Data },
                ],
            },
            new Burst(Data.Seal, IsPopup ? 108 : 96) { Align = Align.TopRight, Margin = new(0, IsPopup ? 44 : -10, IsPopup ? -16 : -6, 0), Visible = Data.Seal != "" },
        ],
    };

    Row Small() => new()
    {
        Padding = new(14, 12), Gap = 10,
        Children = Data.Rewards.Count == 0 ? [new OfferButton(() => Data, 66) { Grow = 1 }]
            : [new Row { Grow = 1, Gap = 6, Children = [.. Rewards(Data, Data.Rewards.Count > 4 ? 50 : 64)] }, new OfferButton(() => Data, 66) { Width = 164 }],
    };

    Column Large() => new()
    {
        Padding = new(16, 18, 16, 18), Gap = 18,
        Children =
        [
            Data.Rewards.Count == 0 ? null : new Row { Align = Align.Top, Gap = 12, Children = [.. Rewards(Data, Data.Rewards.Count > 4 ? 78 : 92)] },
            new OfferButton(() => Data, 84),
        ],
    };

    internal static IEnumerable<Element> Rewards(OfferData offer, float side) => offer.Rewards.Select(reward => new RewardButton(reward, side, offer.OnReward));
}

/// <summary>One of the smaller offers.</summary>
public sealed class OfferCard : View<OfferData>
{
    protected override Element Build() => new Panel
    {
        Height = 176, Skin = Theme.Card, Alpha = Data.State == OfferState.Active ? 1 : 0.75f,
        Children =
        [
            new Row
            {
                Padding = 12, Gap = 14,
                Children =
                [
                    new Panel { Width = 144, Height = 152, Skin = Theme.Feature with { Radius = 18 }, Child = new Image(Data.Picture) { Margin = 4 } },
                    new Column
                    {
                        Grow = 1, Gap = 8, AlignItems = Align.TopBar,
                        Children =
                        [
                            new Label(Data.Title, Theme.Heading.Sized(22)),
                            new Row { Gap = 7, Children = [.. OfferPoster.Rewards(Data, 46)] },
                            new Row { Gap = 7, AlignItems = Align.Center, Children = [new OfferTime { Data = Data, Grow = 1 }, new OfferButton(() => Data, 54) { Width = 148 }] },
                        ],
                    },
                ],
            },
            new Burst(Data.Seal, 70) { Align = Align.TopRight, Margin = new(0, -10, -6, 0), Visible = Data.Seal != "" && Data.State == OfferState.Active },
        ],
    };
}

/// <summary>How long an offer lasts, and how often it was bought if that can be done again.</summary>
sealed class OfferTime : View<OfferData>
{
    protected override Element Build() => new Column
    {
        Gap = 6, AlignItems = Align.TopLeft,
        Children =
        [
            Data.State == OfferState.Active && Data.EndsIn() is > 0 and var seconds ? new CountdownChip { Id = "time", SecondsLeft = seconds, OnEnd = Data.OnEnd } : null,
            Data.Limit is not (-1 or 1) ? new Chip { Id = "limit", Height = 26, TextSize = 15, Term = new("STR_PURCHASE_LIMIT", Data.Bought, Data.Limit) } : null,
        ],
    };
}

/// <summary>The price, or why there is none.</summary>
sealed class OfferButton : ActionButton
{
    public OfferButton(Func<OfferData> data, float height) : base("", data().OnBuy, Theme.GoldButton)
    {
        var offer = data();
        Id = $"buy-{offer.Id}";
        Height = height;
        TextSize = height * 0.42f;
        Enabled = offer.State == OfferState.Active;
        if (offer.State == OfferState.Active) this.Bind(button => button.Cost = data().Price);
        else (Icon, Term) = offer.State == OfferState.Bought ? ("check-bold", "OFFERS_BOUGHT") : (null, "OFFERS_OVER");
    }
}
