using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <summary>
/// What the player owns of one kind. It is as high as it needs to be, up to a limit; from there on it scrolls, and takes what room there is. A single line
/// shows by its free places that there is more to be found.
/// </summary>
public sealed class ItemShelf : Panel
{
    const int Columns = 4;
    const float CardHeight = 136, Gap = 10, HeaderHeight = 30;

    readonly ListView<ItemData, ItemCard> list;
    readonly Grid freePlaces = new() { Align = Align.TopBar, Columns = Columns, Gap = Gap, Padding = new(4, 8) };

    public ItemShelf(string id, Action<ItemData> onTap)
    {
        list = new()
        {
            Id = id, Gap = Gap, Padding = new(4, 8), HeaderHeight = HeaderHeight, Columns = Columns, RowHeight = CardHeight,
            Prepare = card => card.OnTap = onTap,
        };
        Children = [freePlaces, list];
    }

    public static int LinesOf(params IReadOnlyList<ItemData>[] parts) => parts.Sum(part => (part.Count + Columns - 1) / Columns);

    /// <summary>The height at which nothing has to scroll.</summary>
    /// <param name="isTitled">also a single part has a title</param>
    public static float HeightOf(bool isTitled, params IReadOnlyList<ItemData>[] parts) =>
        Math.Max(isTitled ? 0 : 1, LinesOf(parts)) * (CardHeight + Gap)
            + (isTitled || parts.Skip(1).Any(part => part.Count > 0) ? parts.Count(part => part.Count > 0) * (HeaderHeight + Gap) : 0) + 6;

    /// <param name="limit">from this height on it scrolls</param>
    /// <param name="sign">marks the free places</param>
    /// <param name="lines">of free places, for a single line of things</param>
    /// <param name="others">what can't be used now</param>
    public void Show(float limit, string? sign, bool isTitled, IReadOnlyList<ItemData> items, IReadOnlyList<ItemData> others, int lines = 1)
    {
        float height = HeightOf(isTitled, items, others);
        (Grow, Height) = height > limit ? (1, float.NaN) : (0, height);
        Visible = !isTitled || items.Count + others.Count > 0;
        list.Sections =
        [
            .. from section in (Section<ItemData>[])[new(isTitled || others.Count > 0 ? "IV_COMPATIBLE" : null, items), new("IV_INCOMPATIBLE", others)]
               where section.Items.Count > 0
               select section,
        ];
        freePlaces.Children = isTitled || LinesOf(items, others) > 1 || others.Count > 0 ? []
            : [.. Enumerable.Range(0, lines * Columns).Select(i => FreePlace(sign, i < items.Count))];
    }

    /// <summary>Leads to what is chosen if it can't be seen.</summary>
    public void Reveal() => list.Animate("reveal", Theme.Time.Fast, _ => { }).Then(() => list.Reveal(list.Items.TakeWhile(item => !item.IsSelected).Count()));

    public static Panel FreePlace(string? sign, bool isTaken, float height = CardHeight) => new()
    {
        Height = height, Skin = Theme.Well, Alpha = isTaken ? 0 : 0.7f,
        Child = new Image { Icon = sign, Width = 48, Height = 48, Tint = Theme.InkSoft.WithAlpha(90), Align = Align.Center },
    };
}
