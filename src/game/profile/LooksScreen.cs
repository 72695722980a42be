using Kestro.Ui;
using SkiaSharp;

namespace Kestro.Runtime.Profile;

/// <param name="Tab">"body", "head" or "outfit"</param>
/// <param name="Items">heads or outfits; those not owned are locked</param>
/// <param name="Selected">what the figure tries on</param>
public sealed record LooksData(string Tab, IReadOnlyList<ItemData> Items, ItemData? Selected)
{
    public IReadOnlyList<SKImage> Builds { get; init; } = [];
    public IReadOnlyList<SKColor> Skins { get; init; } = [];
    public int Build { get; init; }
    public int Skin { get; init; }
    /// <summary>The choice is what the player wears already.</summary>
    public bool IsWorn { get; init; }
}

/// <summary>Another look for the figure in the 3D scene behind. All can be tried on, what is owned can be kept.</summary>
public sealed class LooksScreen : View<LooksData>
{
    const float SheetHeight = 420;

    public Action? OnHome { get; set; }
    public Action<string>? OnTab { get; set; }
    public Action<float>? OnTurnFigure { get; set; }
    public Action<ItemData>? OnTry { get; set; }
    public Action<int>? OnBuild { get; set; }
    public Action<int>? OnSkin { get; set; }
    public Action? OnWear { get; set; }
    public Action? OnStore { get; set; }

    protected override Element Build() => new SafeArea
    {
        Children =
        [
            new DragArea { Id = "figure", OnMove = by => OnTurnFigure?.Invoke(by.X) },
            new RoundButton("arrow-left-bold", OnBack, 56) { Id = "back", Align = Align.TopLeft, Margin = 14 },
            new RoundButton("house-fill", OnHome, 56) { Id = "home", Align = Align.TopRight, Margin = 14 },
            new Chip("arrows-clockwise-bold", "Drag to turn")
            {
                IconTint = Theme.Mist, Align = Align.Bottom, Margin = new(0, 0, 0, SheetHeight + 24),
            },
            new Column
            {
                Align = Align.BottomBar, Height = SheetHeight, Margin = new(12, 0, 12, 12), Padding = 14, Gap = Theme.Space.M, Skin = Theme.Sheet,
                Blocks = true,
                Children =
                [
                    new TabStrip(new("body", "Body", "smiley-fill"), new("head", "Head", "baseball-cap-fill"),
                        new("outfit", "Outfit", "t-shirt-fill"))
                    {
                        OnSelect = OnTab,
                    }
                        .Bind(tabs => tabs.Selected = Data.Tab),
                    new Panel { Grow = 1 }.Switch(() => Data.Tab == "body", isBody => isBody ? Body() : Items()),
                    Wear(),
                ],
            },
        ],
    };

    ListView<ItemData, ItemCard> Items() => new ListView<ItemData, ItemCard>
    {
        Id = "items", Columns = 4, RowHeight = 138, Gap = 10, Padding = new(4, 8), Prepare = card => card.OnTap = OnTry,
    }.Bind(list => list.Items = Data.Items);

    Column Body() => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            new Row { Gap = Theme.Space.M, Height = 118, AlignItems = Align.Fill }
                .Each(() => Data.Builds.Index().Select(build => (build.Index, build.Item, Chosen: build.Index == Data.Build)),
                    build => new Button(() => OnBuild?.Invoke(build.Index))
                {
                    Id = $"build{build.Index}", Grow = 1, Skin = build.Chosen ? Theme.ChosenCard : Theme.CardButton,
                    Child = new Image(build.Item) { Margin = new(8, 6, 8, 8) },
                }),
            new Row { Gap = Theme.Space.L, AlignItems = Align.Center, Height = 84 }
                .Each(() => Data.Skins.Index().Select(skin => (skin.Index, skin.Item, Chosen: skin.Index == Data.Skin)),
                    skin => new Button(() => OnSkin?.Invoke(skin.Index))
                {
                    Id = $"skin{skin.Index}", Width = 76, Height = 76,
                    Skin = new Skin
                    {
                        Fill = skin.Item, Radius = 38, Border = skin.Chosen ? Theme.Green : Theme.White, BorderWidth = skin.Chosen ? 7 : 4,
                        Shadow = Theme.Card.Shadow,
                    },
                }),
        ],
    };

    ActionButton Wear() => new PrimaryButton("", () => (Data.Selected is { IsLocked: true } ? OnStore : OnWear)?.Invoke())
    {
        Id = "wear", Height = 72, TextSize = 30,
    }
        .Bind(button => (button.Text, button.Enabled, button.Look) =
            Data.IsWorn ? ("You wear this", false, Theme.GreenButton)
            : Data.Selected is { IsLocked: true } ? ("See it in the store", true, Theme.BlueButton) : ("Wear it", true, Theme.GreenButton));
}
