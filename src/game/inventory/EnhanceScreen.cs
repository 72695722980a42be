/*
 * Draws the screen for melting gear down from one EnhanceData at a time. The new level, points,
 * price and stat gains arrive worked out, and the view only chooses how they look. Build stacks
 * four sections whose bindings read Data, and presses leave through the four actions without
 * changing anything here, so their effect shows once new Data comes in. Slot ties two sections
 * together: it marks the open place and decides whether the materials can be picked.
 */
using Kestro.Runtime.Profile;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>
/// Points and NewPoints are both measured against the one Goal. The meter divides by it, so it has
/// to be above 0.
/// </summary>
public sealed record EnhanceData(ItemData Item, int NewLevel, int Points, int NewPoints, int Goal)
{
    /// <summary>Four places; null is empty.</summary>
    public IReadOnlyList<ItemData?> Chosen { get; init; } = [null, null, null, null];
    public IReadOnlyList<ItemData> Materials { get; init; } = [];
    /// <summary>
    /// A Change of 0 shows the value alone. The plus before any other is fixed text, so Change is
    /// meant as a gain: 12 and 1.5 read "12 +1.5".
    /// </summary>
    public IReadOnlyList<Stat> Stats { get; init; } = [];
    /// <summary>The place that the next material goes to; −1 when none is open.</summary>
    public int Slot { get; init; }
    public int Cost { get; init; }
    public int Coins { get; init; }
    public int Gems { get; init; }
    public bool IsMaxLevel { get; init; }
}

/// <summary>Gear that isn't needed is melted down and makes another piece stronger. All that would change is shown before.</summary>
public sealed class EnhanceScreen : View<EnhanceData>
{
    /// <summary>
    /// Handed over by value while the tree is built, like OnEnhance, so both must be set before
    /// Build runs. OnSlot is looked up at each press instead.
    /// </summary>
    public Action? OnHome { get; set; }
    public Action<int>? OnSlot { get; set; }
    public Action<ItemData>? OnMaterial { get; set; }
    public Action? OnEnhance { get; set; }

    /// <summary>
    /// Data is read only inside Bind and Each, here and in the sections. A value read directly
    /// while building would stay as it was when new Data comes.
    /// </summary>
    protected override Element Build() => new ScreenFrame("Enhance", OnBack, OnHome)
    {
        Content = [Item(), Slots(), Materials(), Footer()],
    }.Bind(frame => frame.Money = [("coin", Data.Coins), ("gem-stone", Data.Gems)]);

    Column Item() => new()
    {
        Padding = 14, Gap = Theme.Space.M, Skin = Theme.Card,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.L,
                Children =
                [
                    new ItemCard { Width = 124, Height = 146 }.Bind(card => card.Update(Data.Item)),
                    new Column
                    {
                        Grow = 1, Gap = Theme.Space.S,
                        Children =
                        [
                            new Row
                            {
                                // IsMaxLevel wins over a level gain: the second badge goes and
                                // "Max level" stands there. Otherwise level 4 to 6 says "Level
                                // up!", and 4 to 4 leaves the text empty.
                                Gap = 10,
                                Children =
                                [
                                    Level(() => Data.Item.Level, Theme.DarkButton), new Image("caret-right-bold", 26) { Tint = Theme.InkSoft },
                                    Level(() => Data.NewLevel, Theme.GreenButton).Bind(badge => badge.Visible = !Data.IsMaxLevel),
                                    new Label(Theme.Heading) { Grow = 1, Color = Theme.Green }.Bind(label =>
                                        label.Text = Data.IsMaxLevel ? "Max level" : Data.NewLevel > Data.Item.Level ? "Level up!" : ""),
                                ],
                            },
                            new Meter(28) { Color = Theme.Leaf }.Bind(meter =>
                            {
                                meter.Set(Data.Points, Data.Goal);
                                // Without the cast this would be whole-number division: 30 of 120
                                // would give 0, not 0.25.
                                meter.Preview = Data.NewPoints / (float)Data.Goal;
                                // With 40 points, 65 new ones and a goal of 100 it reads "40 +25 /
                                // 100"; without a gain, "40 / 100".
                                meter.Text = Data.NewPoints > Data.Points ? $"{Data.Points} +{Data.NewPoints - Data.Points} / {Data.Goal}"
                                    : $"{Data.Points} / {Data.Goal}";
                            }),
                            new Grid { Columns = 2, Gap = 6 }.Each(() => Data.Stats, stat => new Row
                            {
                                Gap = 5, Height = 26,
                                Children =
                                [
                                    new Image(stat.Sign, 21) { Tint = Theme.Sky }, new Label($"{stat.Value:0.#}", Theme.Strong.Sized(19)),
                                    stat.Change == 0 ? null : new Label($"+{stat.Change:0.#}", Theme.Strong.Sized(17)) { Color = Theme.Green },
                                ],
                            }),
                        ],
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// Takes a function, since a plain number would freeze the badge at the level it was built
    /// with.
    /// </summary>
    static Panel Level(Func<int> level, Skin skin) => new()
    {
        Width = 66, Height = 50, Skin = skin with { Radius = 16, Lip = 0 },
        Child = new Label(Theme.OnPicture.Sized(21)) { Align = Align.Center }.Bind(label => label.Text = $"<size=70%>Lv</size> {level()}"),
    };

    /// <summary>
    /// Each place carries its index, as empty ones are all null. Indices start at 0, so a Slot of
    /// −1 marks none.
    /// </summary>
    Column Slots() => new()
    {
        Gap = Theme.Space.S,
        Children =
        [
            new Label("Melt down", Theme.Heading.Sized(20)) { Align = Align.Top, Color = Theme.InkSoft },
            new Row { Gap = Theme.Space.M, Height = 104, AlignItems = Align.Fill }
                .Each(() => Data.Chosen.Index().Select(slot => (slot.Index, slot.Item, IsOpen: slot.Index == Data.Slot)),
                    slot => Slot(slot.Index, slot.Item, slot.IsOpen)),
        ],
    };

    /// <summary>
    /// Filled or empty, the whole place reports the same index; the x is only a picture. Being open
    /// is checked first, so green wins over the white border of a filled place.
    /// </summary>
    Button Slot(int index, ItemData? item, bool isOpen) => new(() => OnSlot?.Invoke(index))
    {
        Id = $"slot{index}", Grow = 1,
        Skin = (item == null ? Theme.Well : Theme.Of(item.Rarity).Frame) with { Border = isOpen ? Theme.Green : item == null ? default
            : Theme.White, BorderWidth = isOpen ? 5 : 3 },
        Children = item == null
            ? [new Image("plus-bold", 38) { Tint = isOpen ? Theme.Green : Theme.InkSoft.WithAlpha(120), Align = Align.Center }]
            :
            [
                new Image(item.Picture) { Margin = new(10, 8, 10, 14) },
                new IconPlate("x-bold", 30, Theme.RedButton with { Radius = 15, Lip = 0 })
                {
                    Tint = Theme.White, Align = Align.TopRight, Margin = new(0, -8, -6, 0),
                },
            ],
    };

    /// <summary>
    /// Without materials the empty state shows, whatever Slot is. With materials but no open place,
    /// both stay hidden.
    /// </summary>
    Panel Materials() => new()
    {
        Grow = 1,
        Children =
        [
            new ListView<ItemData, ItemCard>
            {
                Id = "materials", Columns = 4, RowHeight = 130, Gap = 10, Padding = new(4, 8), Prepare = card => card.OnTap = OnMaterial,
            }
                .Bind(list => (list.Items, list.Visible) = (Data.Materials, Data.Slot >= 0 && Data.Materials.Count > 0)),
            new EmptyState("backpack", "Nothing to spare", "Favourites, locked and equipped gear stays safe.")
                .Bind(empty => empty.Visible = Data.Materials.Count == 0),
        ],
    };

    Row Footer() => new()
    {
        Gap = Theme.Space.M,
        Children =
        [
            new QuietButton("Cancel", OnBack) { Id = "cancel", Width = 160, Height = 74 },
            new PrimaryButton("Enhance", OnEnhance) { Id = "enhance", Grow = 1, Height = 74, TextSize = 28 }.Bind(button =>
            {
                // A Cost of 0 keeps the button off. Coins aren't compared, so OnEnhance can also
                // be called when the price is higher than what the player has.
                button.Enabled = Data.Cost > 0 && !Data.IsMaxLevel;
                button.Look = Data.Cost > 0 ? Theme.GoldButton : Theme.GreenButton;
                button.Text = Data.Cost > 0 ? $"Enhance  <sprite name=coin> {Data.Cost:N0}" : "Enhance";
            }),
        ],
    };
}
