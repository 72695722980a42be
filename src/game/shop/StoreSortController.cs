/*
 * Opens the popup in which the player sorts and filters a store tab, and writes each choice to the
 * filter. OpenView gathers the data and wires the view's callbacks; Change and the reset callback
 * alter the filter first and call Refresh after. The filter holds the state, and its OnChange
 * event tells listeners.
 */
using Kestro.Core;
using Kestro.Runtime.Inventory;
using Kestro.Runtime.Ui;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>Lets the player choose what a tab shows, and in which order. The tab behind follows at once.</summary>
public sealed class StoreSortController(ScreenServices services, StoreSortFilter filter)
    : ScreenController<StoreSortUiPanel, StoreSortUiPanelData>(services, ViewType.PopUp)
{
    public StoreSortFilter Filter => filter;

    /// <summary>Whom the lures are for that are shown; empty for everybody.</summary>
    public string Families => string.Join(", ", filter.Families.Select(family => Texts.GetTranslation($"{family}")));

    public void OpenView(StoreType store, IReadOnlyList<StoreBaseModel> goods)
    {
        bool isLure = store == StoreType.LureStore;
        // Where Here names families, only those get a card: if the lures attract A and B and Here
        // holds B, B alone is offered. With an empty Here, all that the lures attract are.
        var families = isLure
            ? goods.OfType<GearModel>().Select(model => model.GearData).OfType<GearViewData>().SelectMany(lure => lure.AllFishFamilies).Distinct()
                .Where(family => filter.Here.Count == 0 || filter.Here.Contains(family))
                .Select(family => (Family: family, Card: new FishCardData(Texts.GetTranslation($"{family}"), Art.Fish(family)))).OrderBy(fish => fish.Card.Name).ToList()
            : [];
        Open(() => new(filter.Current, families)
        {
            HasRarities = StoreSortFilter.HasRarities(store), HasUnusable = isLure || store == StoreType.EquipmentStore, HasFilter = filter.IsOn(store),
        }, view =>
        {
            (view.OnClose, view.OnChange) = (CloseView, Change);
            view.OnReset = () =>
            {
                // Empties Wanted before it sets Current, whose setter raises OnChange, so
                // listeners find both cleared.
                filter.Reset();
                Refresh();
            };
        });
    }

    void Change(StoreSortFilterData choice)
    {
        filter.Current = choice;
        Refresh();
    }
}
