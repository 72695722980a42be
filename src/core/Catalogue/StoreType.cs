/*
 * Member names become ids: ContentIdFinder.Store turns LureStore into "stores.LureStore".
 */
namespace Kestro.Core;

public enum StoreType
{
    ConsumableStore = 0,
    CosmeticStore = 1,
    CurrencyStore = 2,
    EquipmentStore = 3,
    GearboxStore = 4,
    LureStore = 5,
    BundleStore = 6,
    ContextualStore = 7,
}
