/*
 * Shows the filters of one type of gear and reports each tap as a complete new FilterData. The
 * cards read Choice, and a tap copies it with one field changed and passes the copy to
 * OnFilterChanged. The view stores nothing: InventoryFilterViewController keeps the copy in
 * FilterUtil, refreshes the view and tells the list. That controller also sets both callbacks when
 * it opens the view.
 */
using Kestro.Core;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Inventory;

/// <param name="SpotFishFamilies">whom the lures can be for; empty for other gear</param>
public sealed record InventoryFilterViewData(FilterData FilterData, IReadOnlyList<(FishFamilyType Family, FishCardData Card)> SpotFishFamilies);

/// <summary>What the gear list shows, and in which order. The list behind follows at once.</summary>
public sealed class InventoryFilterView : PopupView<InventoryFilterViewData>
{
    /// <summary>
    /// Reached by the back key and by the popup's own ways to close, which all go through
    /// OnBackKey. The controller points it at the gear list's filter button.
    /// </summary>
    public Action? OnClose { get; set; }
    public Action<FilterData>? OnFilterChanged { get; set; }

    /// <summary>
    /// Read from Data each time instead of being stored. With a stored copy, choosing favourites
    /// and then locked gear would lose the favourites, as the second tap would start from the old
    /// choice.
    /// </summary>
    FilterData Choice => Data.FilterData;

    public override void OnBackKey() => OnClose?.Invoke();

    void Change(FilterData choice) => OnFilterChanged?.Invoke(choice);

    /// <summary>
    /// Resetting sends an empty FilterData, and is possible only while IsEmpty is false. The order
    /// cards are independent switches: FilterUtil sorts by level if either level card is on, and
    /// lowestFirst alone decides the direction; the amount cards work alike. The fish part is null
    /// for an empty family list.
    /// </summary>
    protected override Element Build() => FilterOptions.Popup(OnBackKey, () => Change(new()), () => !Choice.IsEmpty,
        FilterOptions.Words(
            ("byLevel", "IV_BY_LEVEL", null, () => Choice.LevelOrder, () => Change(Choice with { LevelOrder = !Choice.LevelOrder })),
            ("lowestFirst", "IV_LOWEST_FIRST", null, () => Choice.InvertLevelOrder, () => Change(Choice with { InvertLevelOrder = !Choice.InvertLevelOrder })),
            ("byAmount", "IV_BY_AMOUNT", null, () => Choice.SortAmount, () => Change(Choice with { SortAmount = !Choice.SortAmount })),
            ("fewestFirst", "IV_FEWEST_FIRST", null, () => Choice.InvertAmount, () => Change(Choice with { InvertAmount = !Choice.InvertAmount }))),
        FilterOptions.Words(
            ("favorite", "IV_FAVORITES", "heart-fill", () => Choice.FavoriteFilter, () => Change(Choice with { FavoriteFilter = !Choice.FavoriteFilter })),
            ("locked", "IUV_LOCKED", "lock-key-fill", () => Choice.LockFilter, () => Change(Choice with { LockFilter = !Choice.LockFilter }))),
        FilterOptions.Rarities(() => Choice.CurrentRarityFilter, chosen => Change(Choice with { CurrentRarityFilter = chosen })),
        FilterOptions.Fish(Data.SpotFishFamilies, () => Choice.CurrentFishFamilyFilter, chosen => Change(Choice with { CurrentFishFamilyFilter = chosen })));
}
