using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Shop;

/// <summary>Money for money, or for nothing once a day.</summary>
public sealed record PackData(string Id, Reward Gives, Price Price)
{
    public SKImage? Picture { get; init; }
    /// <summary>How much more it is than in the smallest pack, in percent.</summary>
    public int Bonus { get; init; }
    /// <summary>A gift that was taken comes back in so many seconds. 0: it can be had now.</summary>
    public double BackIn { get; init; }

    /// <summary>While it is gone: the videos that bring another one, as in " (2/3)". Empty if there are none.</summary>
    public string Videos { get; init; } = "";

    public bool IsGift => Price.Amount == 0;
}

/// <param name="Sections">each with its name; those without packs are left out</param>
public sealed record PackShopData(IReadOnlyList<(Term Name, IReadOnlyList<PackData> Packs)> Sections)
{
    /// <summary>A lesson points at a pack, which has to stay where it is.</summary>
    public bool LockScroll { get; init; }
}

/// <summary>Packs of coins, platinum and tickets, and the day's gifts above them.</summary>
public sealed class PackShop : View<PackShopData>
{
    public Action<PackData>? OnBuy { get; set; }
    /// <summary>A gift can be taken again.</summary>
    public Action? OnGiftBack { get; set; }

    const float WidthBesideAnother = 536;

    protected override Element Build() => new Panel().Switch(() => HasWideRoom, isWide => new ScrollView
    {
        Id = "packs", Padding = new(4, 4, 4, 10),
        Content = (isWide ? (Container)new Flow { Gap = Theme.Space.XL } : new Column { Gap = Theme.Space.M })
            .Each(() => Data.Sections.Select(section => section.Name), name => new Column
        {
            Gap = Theme.Space.S, Align = Align.Top, Width = isWide ? WidthBesideAnother : float.NaN, Children = [new SectionHeader(name), Packs(name)],
        }),
    }.Bind(list => list.IsHeld = Data.LockScroll));

    Grid Packs(Term name)
    {
        IReadOnlyList<PackData> Shown() => Data.Sections.FirstOrDefault(section => section.Name == name).Packs ?? [];
        return new Grid { Gap = 14, Columns = Shown().Count == 3 ? 3 : 2 }
            .Each(Shown, pack => new PackCard { Data = pack, OnBuy = OnBuy, OnGiftBack = OnGiftBack });
    }
}

/// <summary>One pack, with what it gives on it and its price below.</summary>
public sealed class PackCard : View<PackData>
{
    static readonly Skin Gift = Theme.Feature with { Radius = 22 }, Sold = Theme.Card with { Radius = 22 };

    public Action<PackData>? OnBuy { get; set; }
    public Action? OnGiftBack { get; set; }

    Image picture = null!;

    bool IsGone => Data is { BackIn: > 0, Videos: "" };

    protected override Element Build() => new Panel
    {
        Height = 214, Skin = Data.IsGift ? Gift : Sold,
        Children =
        [
            new Panel
            {
                Clip = true, Skin = new Skin { Radius = 22 },
                Children =
                [
                    Data.IsGift && !IsGone ? new Rays(() => picture) { Reach = 170 } : null,
                    picture = new Image(Data.Picture) { Align = Align.Top, Width = 118, Height = 100, Margin = new(0, 12, 0, 0), Alpha = IsGone ? 0.55f : 1 },
                ],
            },
            new IconAmount(Data.Gives.Icon, $"{Data.Gives.Amount:N0}", Data.IsGift ? Theme.OnPicture.Sized(25) : Theme.Heading.Sized(24))
            {
                Align = Align.Top, Margin = new(0, 112, 0, 0),
            },
            Foot(),
            Data is { BackIn: > 0, Videos: not "" } ? Back(new(-4, -8, 0, 0), Align.TopLeft) : null,
            Data.Bonus > 0 ? new Burst($"+{Data.Bonus}%", 62) { Align = Align.TopRight, Margin = new(0, -8, -6, 0) } : null,
        ],
    };

    Element Foot()
    {
        var place = new Edges(10, 0, 10, 12);
        if (IsGone) return new Panel { Align = Align.BottomBar, Margin = place, Height = 54, Child = Back(default, Align.Center, "UI_ADS_REFRESH_IN") };
        ActionButton button = Data.Videos != "" ? new SecondaryButton(new("SV_WATCH", Data.Videos), () => OnBuy?.Invoke(Data)) { Icon = "monitor-play-fill" }
            : Data.IsGift ? new PrimaryButton("STR_COLLECT", () => OnBuy?.Invoke(Data))
            : new PriceButton(Data.Price, () => OnBuy?.Invoke(Data));
        if (Data.IsGift) button.Identity = (int)(Data.Gives.Icon == "coin" ? UIElementIdentity.StoreFreeCoins : UIElementIdentity.StoreFreeTicket);
        button.Id = Data.Id;
        button.Align = Align.BottomBar;
        button.Margin = place;
        button.Height = 54;
        button.TextSize = 22;
        return button;
    }

    /// <summary>When the gift costs nothing again.</summary>
    CountdownChip Back(Edges margin, Align align, string? sentence = null) =>
        new() { Id = $"back-{Data.Id}", Align = align, Margin = margin, Sentence = sentence, SecondsLeft = Data.BackIn, OnEnd = OnGiftBack };
}
