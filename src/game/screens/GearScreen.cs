/*
 * Lists the player's gear of one kind in two sections, usable or not, and under it the chosen
 * piece with its stats and actions. All that is shown comes from GearData through Bind and Each; a
 * tap only calls out, and the screen changes when new data comes in. OnHome, OnKind and OnFilter
 * are read while Build runs and must be set before it. The actions on the chosen piece look up
 * their callback and the selection at the tap.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Screens;

public sealed record Stat(string Sign, string Name, float Value, float Change);

/// <summary>
/// Kind is the id of the tab to mark, and a null Selected hides the whole lower panel.
/// </summary>
public sealed record GearData(string Kind, IReadOnlyList<ItemData> Usable, IReadOnlyList<ItemData> NotUsable, ItemData? Selected)
{
    public int Coins { get; init; }
    public int Gems { get; init; }
    public IReadOnlyList<Stat> Stats { get; init; } = [];
    /// <summary>
    /// Speaks of the selected piece, so it has to be set anew with each selection; it turns the
    /// Enhance button off.
    /// </summary>
    public bool IsMaxLevel { get; init; }
    /// <summary>
    /// The lock sign follows this value, while the heart follows IsFavorite on the item itself.
    /// </summary>
    public bool IsLocked { get; init; }
}

/// <summary>All the player's gear of one kind, and the chosen piece with what can be done to it.</summary>
public sealed class GearScreen : View<GearData>
{
    public Action? OnHome { get; set; }
    public Action<string>? OnKind { get; set; }
    public Action<ItemData>? OnSelect { get; set; }
    public Action<ItemData>? OnEquip { get; set; }
    public Action<ItemData>? OnEnhance { get; set; }
    public Action<ItemData>? OnFavorite { get; set; }
    public Action<ItemData>? OnLock { get; set; }
    public Action? OnFilter { get; set; }

    protected override Element Build() => new ScreenFrame("Tackle Box", OnBack, OnHome)
    {
        Corner = new RoundButton("funnel-fill", OnFilter, 50, Theme.WhiteButton) { Id = "filter" },
        Content = [Tabs(), List(), Chosen()],
    }.Bind(frame => frame.Money = [("coin", Data.Coins), ("gem-stone", Data.Gems)]);

    TackleTabs Tabs() => new TackleTabs { OnSelect = OnKind }.Bind(tabs => tabs.Selected = Data.Kind);

    /// <summary>
    /// Both sections are passed even when one has no items. Cards get OnSelect in Prepare, so it
    /// must be set by the time cards are prepared.
    /// </summary>
    ListView<ItemData, ItemCard> List() => new ListView<ItemData, ItemCard>
    {
        Id = "items", Grow = 1, Columns = 4, RowHeight = 136, Gap = 10, Padding = new(4, 8), HeaderHeight = 30,
        Prepare = card => card.OnTap = OnSelect,
    }.Bind(list => list.Sections = [new("Ready to use", Data.Usable), new("Not for you yet", Data.NotUsable)]);

    /// <summary>
    /// The visibility set at the end of this method is what the taps below lean on: they pass
    /// Data.Selected on without a null check, which holds only as long as the panel is hidden when
    /// nothing is selected.
    /// </summary>
    Column Chosen() => new Column
    {
        Skin = Theme.Card, Padding = 14, Gap = Theme.Space.M,
        Children =
        [
            new Row
            {
                Gap = Theme.Space.S, Height = 44,
                Children =
                [
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label(Theme.Heading with { LineHeight = 1.1f }).Bind(label => label.Text = Data.Selected?.Name ?? ""),
                            new Label(Theme.Small).Bind(label =>
                            {
                                // Leaves the old text in place, which goes unseen because the
                                // panel is hidden then.
                                if (Data.Selected is not { } item) return;
                                var rarity = Theme.Of(item.Rarity);
                                // Markup colours the rarity's name alone; the level keeps the
                                // label's own colour.
                                label.Text = $"<color={rarity.Color}><b>{rarity.Name}</b></color>  ·  Level {item.Level}";
                            }),
                        ],
                    },
                    Switch("favorite", "heart-fill", () => OnFavorite?.Invoke(Data.Selected!), () => Data.Selected?.IsFavorite == true),
                    Switch("lock", "lock-key-fill", () => OnLock?.Invoke(Data.Selected!), () => Data.IsLocked),
                ],
            },
            new Grid { Columns = 2, Gap = Theme.Space.L }
                .Each(() => Data.Stats, stat => new StatRow(stat.Sign, stat.Name, stat.Value, stat.Change)),
            new Row
            {
                Gap = Theme.Space.M,
                Children =
                [
                    new SecondaryButton("", () => OnEnhance?.Invoke(Data.Selected!)) { Id = "enhance", Grow = 1, Icon = "arrow-fat-up-fill" }
                        .Bind(button => (button.Enabled, button.Text) = Data.IsMaxLevel ? (false, "Max level") : (true, "Enhance")),
                    new PrimaryButton("Equip", () => OnEquip?.Invoke(Data.Selected!)) { Id = "equip", Grow = 1 }
                        .Bind(button => (button.Enabled, button.Text) = Data.Selected is { IsEquipped: true } ? (false, "Equipped")
                            : (true, "Equip")),
                ],
            },
        ],
    }.Bind(panel => panel.Visible = Data.Selected != null);

    /// <summary>
    /// The tap does not flip the colour. It is read from isOn when the binding runs, so the sign
    /// turns red only after the receiver has changed the data and passed it in.
    /// </summary>
    static RoundButton Switch(string id, string sign, Action onTap, Func<bool> isOn) =>
        new RoundButton(sign, onTap, 48, Theme.WhiteButton) { Id = id }.Bind(button => button.Tint = isOn() ? Theme.Red : Theme.InkSoft);
}
