using Kestro.Runtime.Inventory;
using Kestro.Ui;

namespace Kestro.Runtime.Shop;

/// <summary>What one thing of an offer or a reward is and can do, below its picture: gear compared with what the player uses, a helper, money, something to wear.</summary>
public sealed class OfferStateDisplay : Panel
{
    /// <summary>Null while it isn't known: then there is nothing to be seen.</summary>
    public void ConfigState(InventoryGearInfoViewData? item)
    {
        Visible = item != null;
        if (item == null) return;
        if (Child is InventoryGearInfoView shown) shown.Update(item);
        else Child = new InventoryGearInfoView { IsNamed = false, Data = item };
    }
}
