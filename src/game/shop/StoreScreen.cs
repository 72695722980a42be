using Kestro.Ui;

namespace Kestro.Runtime.Shop;

public sealed record StoreData(string Tab, Purse Money)
{
    /// <summary>New things in a tab since the last visit.</summary>
    public IReadOnlyDictionary<string, int> News { get; init; } = new Dictionary<string, int>();
}

/// <summary>The store: a tab for each kind of goods. What is in a tab is a view of its own.</summary>
public sealed class StoreScreen : View<StoreData>
{
    public Action? OnHome { get; set; }
    public Action<string>? OnTab { get; set; }
    /// <summary>Makes the view for a tab's id.</summary>
    public required Func<string, View> MakeTab { get; init; }

    protected override Element Build() => new ScreenFrame("Store", OnBack, OnHome)
    {
        Content =
        [
            new TabStrip(
                new("offers", "Offers", "gift-fill"), new("lures", "Lures", "tackle-fishing-lure"), new("gear", "Gear", "tackle-fishing-pole"),
                new("boxes", "Boxes", "treasure-chest-fill"), new("boosts", "Boosts", "lightning-fill"), new("money", "Coins", "coins-fill"),
                new("looks", "Looks", "t-shirt-fill")) { OnSelect = OnTab }
                .Bind(tabs =>
                {
                    tabs.Selected = Data.Tab;
                    foreach (var (tab, count) in Data.News) tabs.SetBadge(tab, $"{count}");
                }),
            new Panel { Grow = 1 }.Switch(() => Data.Tab, MakeTab),
        ],
    }.Bind(frame => frame.Money = Data.Money);
}
