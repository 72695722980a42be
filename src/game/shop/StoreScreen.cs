using Kestro.Runtime.Home;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

public sealed record StoreData(string Tab, Purse Money)
{
    /// <summary>What is in the tab is on its way.</summary>
    public bool IsLoading { get; init; }
    /// <summary>It can't be had just now.</summary>
    public bool IsMissing { get; init; }
    /// <summary>New things in a tab since the last visit.</summary>
    public IReadOnlyDictionary<string, int> News { get; init; } = new Dictionary<string, int>();
}

/// <summary>The store: a tab for each kind of goods. What is in a tab is a view of its own.</summary>
public sealed class StoreScreen : HomeScreenView<StoreData>
{
    static readonly Tab[] All =
    [
        new("offers", "SV_OFFERS", "gift-fill"), new("lures", "STR_LURES_TAB_TITLE", "tackle-fishing-lure"), new("gear", "SV_GEAR", "tackle-fishing-pole"),
        new("boxes", "SV_BOXES", "treasure-chest-fill"), new("boosts", "STR_CONSUMABLE_TAB_TITLE", "lightning-fill"), new("money", "SV_MONEY", "coins-fill"),
        new("looks", "SV_LOOKS", "t-shirt-fill"),
    ];

    public override bool FillsWindow => true;

    public Action<string>? OnTab { get; set; }
    /// <summary>Makes the view for a tab's id.</summary>
    public Func<string, View> MakeTab { get; set; } = _ => throw new InvalidOperationException("Nobody fills the store.");
    /// <summary>Those that there are.</summary>
    public IReadOnlyCollection<string> Tabs { get; set; } = [.. All.Select(tab => tab.Id)];

    protected override Element Build() => new ScreenFrame("MM_STORE", OnBack, () => OnHomeButton?.Invoke())
    {
        Content =
        [
            new TabStrip([.. All.Where(tab => Tabs.Contains(tab.Id))]) { OnSelect = id => OnTab?.Invoke(id) }.Bind(tabs =>
            {
                tabs.Selected = Data.Tab;
                foreach (var (tab, count) in Data.News) tabs.SetBadge(tab, $"{count}");
            }),
            new Panel { Grow = 1 }.Switch(() => (Data.Tab, Data.IsLoading, Data.IsMissing), shown =>
                shown.IsMissing
                    ? new EmptyState("stall", "SV_MISSING", "SV_MISSING_TEXT",
                        new SecondaryButton("UI_TRY_AGAIN", () => OnTab?.Invoke(shown.Tab)) { Id = "tryAgain" }) { Host = "keeper-worried" }
                : shown.IsLoading ? new Panel() : MakeTab(shown.Tab)), // the request has a loader of its own
        ],
    }.Bind(frame => frame.Money = Data.Money);
}
