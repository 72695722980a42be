/*
 * Shows the boosts a player owns, the bag places they are packed into and the one boost chosen.
 * Build lays out the tree, and the Bind and Each callbacks fill it from Data, so counts, selection
 * and button state come from BagData and not from fields kept here. Taps only leave through the
 * callbacks; packing itself is up to whoever sets them and then hands in new data. OnHome, OnTab
 * and OnStore are read while Build runs, so they must be set before it; OnPlace, OnPack and
 * OnUnpack are looked up at the tap.
 */
using Kestro.Ui;

namespace Kestro.Runtime.Screens;

/// <param name="Boosts">all that the player owns</param>
/// <param name="Bag">what comes along; null is an empty place</param>
/// <param name="Places">all places, of which the last may still be locked</param>
/// <param name="Selected">the boost shown in full</param>
public sealed record BagData(IReadOnlyList<ItemData> Boosts, IReadOnlyList<ItemData?> Bag, int Places, ItemData? Selected)
{
    public string Effect { get; init; } = "";
    /// <summary>
    /// Drawn only on the first locked place: with 3 entries in Bag and 5 Places, place 3 reads this
    /// level and place 4 has just the lock.
    /// </summary>
    public int NextPlaceAtLevel { get; init; }
}

/// <summary>Boosts for the next trip, and the bag they come along in.</summary>
public sealed class BagScreen : View<BagData>
{
    public Action? OnHome { get; set; }
    public Action<string>? OnTab { get; set; }
    public Action<int>? OnPlace { get; set; }
    public Action<ItemData>? OnSelect { get; set; }
    public Action<ItemData>? OnPack { get; set; }
    public Action<ItemData>? OnUnpack { get; set; }
    public Action? OnStore { get; set; }

    protected override Element Build() => new ScreenFrame("Tackle Box", OnBack, OnHome)
    {
        Content = [new TackleTabs("bag") { OnSelect = OnTab }, Bag(), List(), Nothing(), Chosen()],
    };

    /// <summary>
    /// The length of Bag is the number of open places, while Places is the number drawn. With a Bag
    /// of 3 that holds one null, and Places 5, the header reads "2 of 3" and places 3 and 4 come
    /// out locked.
    /// </summary>
    Column Bag() => new()
    {
        Padding = new(14, 10, 14, 14), Gap = Theme.Space.S, Skin = Theme.Feature,
        Children =
        [
            new Row
            {
                Children =
                [
                    new Label("For the next trip", Theme.OnPicture.Sized(21)) { Grow = 1 },
                    new Label(Theme.Small with { Color = Theme.Mist })
                        .Bind(label => label.Text = $"{Data.Bag.Count(item => item != null)} of {Data.Bag.Count}"),
                ],
            },
            new Row { Gap = Theme.Space.S, Height = 74, AlignItems = Align.Fill }
                .Each(() => Enumerable.Range(0, Data.Places)
                    .Select(i => (i, Item: i < Data.Bag.Count ? Data.Bag[i] : null, IsOpen: i < Data.Bag.Count)),
                    place => Place(place.i, place.Item, place.IsOpen)),
        ],
    };

    /// <summary>
    /// A locked place is a plain column that takes no tap. An open one is a button whether filled
    /// or not, and reports just its index, so the receiver of OnPlace has to look up what lies
    /// there.
    /// </summary>
    Element Place(int index, ItemData? boost, bool isOpen)
    {
        var empty = Theme.Track with { Radius = 16 };
        if (!isOpen)
            return new Column
            {
                Grow = 1, AlignItems = Align.Center, Skin = empty, Alpha = 0.8f,
                Children =
                [
                    new Image("lock-key-fill", 26) { Tint = Theme.Mist.WithAlpha(150) },
                    index == Data.Bag.Count ? new Label($"Lv {Data.NextPlaceAtLevel}", Theme.Tiny) { Color = Theme.Mist } : null,
                ],
            };
        return new Button(() => OnPlace?.Invoke(index))
        {
            Id = $"place{index}", Grow = 1, Skin = boost == null ? empty : Theme.Of(boost.Rarity).Frame with { Radius = 16 },
            Child = boost == null
                ? new Image("plus-bold", 28) { Tint = Theme.Mist, Align = Align.Center }
                : new Image(boost.Icon!, 46) { Align = Align.Center, Outline = Theme.White },
        };
    }

    /// <summary>
    /// Shares its space with Nothing: the two test the same count in opposite ways, so one of them
    /// is visible at a time.
    /// </summary>
    ListView<ItemData, ItemCard> List() => new ListView<ItemData, ItemCard>
    {
        Id = "boosts", Grow = 1, Columns = 4, RowHeight = 130, Gap = 10, Padding = new(4, 8), Prepare = card => card.OnTap = OnSelect,
    }.Bind(list => (list.Items, list.Visible) = (Data.Boosts, Data.Boosts.Count > 0));

    Panel Nothing() => new Panel
    {
        Grow = 1, Child = new EmptyState("magnet", "No boosts yet", "Quests and gear boxes bring some.",
            new SecondaryButton("To the store", OnStore)),
    }.Bind(panel => panel.Visible = Data.Boosts.Count == 0);

    /// <summary>
    /// Hidden while nothing is selected. The bindings inside still cope with a null selection,
    /// since they read Data on their own.
    /// </summary>
    Row Chosen() => new Row
    {
        Padding = 14, Gap = Theme.Space.M, Skin = Theme.Card,
        Children =
        [
            new Column
            {
                Grow = 1, Gap = 2,
                Children =
                [
                    new Label(Theme.Heading).Bind(label => label.Text = Data.Selected?.Name ?? ""),
                    new Label(Theme.Body.Sized(17)) { Wrap = true, MaxLines = 2, Color = Theme.InkSoft }.Bind(label => label.Text = Data.Effect),
                ],
            },
            new PrimaryButton("", Act) { Id = "pack", Width = 170, Height = 76 }.Bind(button =>
            {
                if (Data.Selected is not { } boost) return;
                // Kind is judged by icon, so two boosts with the same icon count as one kind even
                // if their rarity differs. IsEquipped has to be tested first, because a packed
                // boost would find its own icon in the bag and read "One is in" instead of "Take
                // out". A bag with no open places counts as full, as All is true for an empty
                // list.
                bool sameKind = Data.Bag.Any(other => other != null && other.Icon == boost.Icon), isFull = Data.Bag.All(other => other != null);
                (button.Text, button.Enabled, button.Look) = boost.IsEquipped ? ("Take out", true, Theme.WhiteButton)
                    : sameKind ? ("One is in", false, Theme.GreenButton) : isFull ? ("Bag is full", false, Theme.GreenButton)
                        : ("Pack", true, Theme.GreenButton);
            }),
        ],
    }.Bind(panel => panel.Visible = Data.Selected != null);

    void Act()
    {
        // Relies on the row being hidden without a selection, hence no null check.
        if (Data.Selected!.IsEquipped) OnUnpack?.Invoke(Data.Selected); else OnPack?.Invoke(Data.Selected);
    }
}
