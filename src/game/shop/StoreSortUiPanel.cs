/*
 * Shows the sort orders and filters as a popup and reports each press as a whole new choice. The
 * panel keeps no choice of its own: it copies Data.Choice with one property changed, hands the
 * copy to OnChange, and reads what it shows from Data. Its owner sets the three callbacks and
 * supplies the Data.
 */
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <param name="Families">whom the lures attract; empty for other goods</param>
public sealed record StoreSortUiPanelData(StoreSortFilterData Choice, IReadOnlyList<(FishFamilyType Family, FishCardData Card)> Families)
{
    public bool HasRarities { get; init; }
    public bool HasUnusable { get; init; }
    /// <summary>Something is left out.</summary>
    public bool HasFilter { get; init; }
}

/// <summary>The order of the goods, and which of them are shown.</summary>
public sealed class StoreSortUiPanel : PopupView<StoreSortUiPanelData>
{
    /// <summary>
    /// The rows appear in this sequence. None has no row, as pressing the chosen order again leads
    /// to it.
    /// </summary>
    static readonly (SortTypeEnum Type, Term Name)[] Orders =
    [
        (SortTypeEnum.LowToHighPrice, "SV_CHEAP_FIRST"), (SortTypeEnum.HighToLowPrice, "SV_DEAR_FIRST"),
        (SortTypeEnum.HighToLowRarity, "SV_RARE_FIRST"), (SortTypeEnum.LowToHighRarity, "SV_COMMON_FIRST"),
    ];

    public Action? OnClose { get; set; }
    public Action<StoreSortFilterData>? OnChange { get; set; }
    public Action? OnReset { get; set; }

    StoreSortFilterData Choice => Data.Choice;

    public override void OnBackKey() => OnClose?.Invoke();

    /// <summary>
    /// HasRarities and HasUnusable are read while the popup is built and decide whether a section
    /// exists at all, whereas the functions passed along read Choice each time they are called.
    /// HasFilter doesn't count a chosen order, so SortType is checked beside it.
    /// </summary>
    protected override Element Build() => FilterOptions.Popup(OnBackKey, () => OnReset?.Invoke(), () => Data.HasFilter || Choice.SortType != SortTypeEnum.None,
        FilterOptions.Words([.. Orders.Select(order =>
            ($"{order.Type}", order.Name, (string?)null, (Func<bool>)(() => Choice.SortType == order.Type), (Action)(() => Sort(order.Type))))]),
        Data.HasRarities ? FilterOptions.Rarities(() => Choice.RarityFilter, chosen => OnChange?.Invoke(Choice with { RarityFilter = chosen })) : null,
        FilterOptions.Fish(Data.Families, () => Choice.FishFamiliesType, chosen => OnChange?.Invoke(Choice with { FishFamiliesType = chosen })),
        !Data.HasUnusable ? null : new Row
        {
            Gap = Theme.Space.M, Height = 44, AlignItems = Align.Center,
            Children =
            [
                new Label((Term)"SV_SHOW_UNUSABLE", Theme.Strong) { Grow = 1 },
                new Toggle { Id = "unusable", OnChange = on => OnChange?.Invoke(Choice with { ShowUnusableItems = on }) }.Bind(toggle => toggle.IsOn = Choice.ShowUnusableItems),
            ],
        });

    /// <summary>One order at a time; a second press takes it back.</summary>
    void Sort(SortTypeEnum order) => OnChange?.Invoke(Choice with { SortType = Choice.SortType == order ? SortTypeEnum.None : order });
}
